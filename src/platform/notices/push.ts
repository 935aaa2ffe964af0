import type {
  NotificationClickEvent,
  NotificationWillDisplayEvent,
  OneSignal,
} from 'react-native-onesignal';

import { build } from '../app/build';
import type { Push, PushData } from './push.types';

let client: typeof OneSignal;

const dataOf = ({ notification }: { notification: { additionalData?: object } }): PushData => ({
  ...notification.additionalData,
});

export const push = {
  async start({ onTap, shows }) {
    const appId = build.value('oneSignalAppId');
    if (!appId) throw new Error('This build names no notification service');
    client = (await import('react-native-onesignal')).OneSignal;
    client.initialize(appId);
    client.Notifications.addEventListener('click', (event: NotificationClickEvent) =>
      onTap(dataOf(event)),
    );
    client.Notifications.addEventListener(
      'foregroundWillDisplay',
      (event: NotificationWillDisplayEvent) => {
        if (!shows(dataOf(event))) event.preventDefault();
      },
    );
  },
  login: (accountId) => client.login(accountId),
  logout: () => client.logout(),
  accountId: () => client.User.getExternalId(),
  onAccountChange(listener) {
    const tell = ({ current }: { current: { externalId?: string } }) =>
      listener(current.externalId || null);
    client.User.addEventListener('change', tell);
    return () => client.User.removeEventListener('change', tell);
  },
  // Who refused before is shown the way to the system's settings.
  askPermission: () => client.Notifications.requestPermission(true),
} satisfies Push;
