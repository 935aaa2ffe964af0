import { Linking } from 'react-native';

/** Hands an address to the app that the phone has for it. Fails when there is none. */
export const openAddress = async (address: string): Promise<void> => {
  await Linking.openURL(address);
};

/** Whether the phone has an app for it. It knows only of those that `withMapApps` names. */
export const canOpenAddress = (address: string): Promise<boolean> =>
  Linking.canOpenURL(address).catch(() => false);
