import type { ViewStyle } from 'react-native';

/** For a screen that another one covers. The phone takes it out of reach by itself. */
export const hiddenScreen: ViewStyle = {};
