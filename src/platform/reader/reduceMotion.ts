import { AccessibilityInfo } from 'react-native';

/** The phone's setting for people whom moving things make unwell. */
export const reduceMotion = {
  isOn: (): Promise<boolean> => AccessibilityInfo.isReduceMotionEnabled(),
  onChange(listener: (on: boolean) => void): () => void {
    const change = AccessibilityInfo.addEventListener('reduceMotionChanged', listener);
    return () => change.remove();
  },
};
