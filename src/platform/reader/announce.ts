import { AccessibilityInfo } from 'react-native';

/** Has something read out that changed elsewhere on the screen, once the reader has finished. */
export const announce = (text: string): void => AccessibilityInfo.announceForAccessibility(text);
