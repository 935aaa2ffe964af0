import { GoogleSignin } from '@react-native-google-signin/google-signin';

/** Many phones, those sold in China among them, have no Google services. */
export const hasPlayServices = (): Promise<boolean> =>
  GoogleSignin.hasPlayServices({ showPlayServicesUpdateDialog: false }).catch(() => false);
