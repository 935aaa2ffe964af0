import { session } from '../session/session';
import { clock } from '@/platform/clock/clock';
import { push } from '@/platform/notices/push';

import { createPushLogin } from './createPushLogin';
import { openFromPush } from './openNotification';

/** What the traveller sees happen anyway while the app is in front. */
const SUPPRESSED_FOREGROUND_TYPES = new Set<unknown>(['pin_photos_synced']);
/** The app comes to the front first. */
const TAP_DELAY_MS = 100;

const userId = () => session.store.getState().user?.id;

/** Joins the notification service for the life of the app. */
export async function followPushes(): Promise<void> {
  await push.start({
    onTap: (data) => void clock.after(TAP_DELAY_MS, () => openFromPush(data, userId())),
    shows: ({ type }) => !SUPPRESSED_FOREGROUND_TYPES.has(type),
  });
  const account = createPushLogin(push);
  if (userId()) account.login(userId());
  // The app may have been closed before the service heard of a sign-out.
  void session.start().then(() => userId() ?? account.logout());
  session.onUserChanged((user) => {
    if (user) account.login(user.id);
    else account.logout();
  });
}
