import { Linking } from 'react-native';

/** Hands an address to the app that the phone has for it. Fails when there is none. */
export const openAddress = async (address: string): Promise<void> => {
  await Linking.openURL(address);
};
