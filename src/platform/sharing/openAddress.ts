import { Linking } from 'react-native';

/** Hands an address to the app that the phone has for it. Fails when there is none. */
export const openAddress = async (address: string): Promise<void> => {
  await Linking.openURL(address);
};

/** The phone's own page about the app, where its permissions are. */
export const openAppSettings = (): Promise<void> => Linking.openSettings().catch(() => undefined);

/** Whether the phone has an app for it. It knows only of those that `app.config.ts` names. */
export const canOpenAddress = (address: string): Promise<boolean> =>
  Linking.canOpenURL(address).catch(() => false);
