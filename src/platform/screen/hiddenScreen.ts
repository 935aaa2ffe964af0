import type { Modal, ViewStyle } from 'react-native';

/** For a screen that another one covers. The phone takes it out of reach by itself. */
export const hiddenScreen: ViewStyle = {};

/** For a window of such a screen. The phone takes it away and brings it back with its screen. */
export const hideWindow = (_window: Modal | null, _isHidden: boolean): void => undefined;
