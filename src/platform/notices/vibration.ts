import { Vibration } from 'react-native';

/** One buzz of so many milliseconds, or pauses and buzzes in turn. */
export const vibrate = (pattern: number | number[]): void => Vibration.vibrate(pattern);
