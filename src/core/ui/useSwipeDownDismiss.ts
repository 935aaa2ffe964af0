import { useWindowDimensions } from 'react-native';
import { Gesture } from 'react-native-gesture-handler';
import {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { SHEET_MS } from './sheetTime';

const DISMISS_DISTANCE = 120;
const DISMISS_SPEED = 900;

/**
 * A panel that follows the finger down: far or fast enough closes it, otherwise it springs back.
 * `y` is 0 at rest and the window's height when the panel is out of sight.
 */
export function useSwipeDownDismiss(onClose: () => void) {
  const { height } = useWindowDimensions();
  // Out of sight, or it would show for a moment before it slides in.
  const y = useSharedValue(height);
  const gesture = (enabled = true) =>
    Gesture.Pan()
      .enabled(enabled)
      .activeOffsetY(8)
      .onUpdate((event) => {
        y.set(Math.max(0, event.translationY));
      })
      .onEnd((event) => {
        if (event.translationY > DISMISS_DISTANCE || event.velocityY > DISMISS_SPEED)
          scheduleOnRN(onClose);
        else y.set(withSpring(0, { damping: 30, stiffness: 300 }));
      });
  const move = (to: number, still: boolean) =>
    y.set(
      still ? to : withTiming(to, { duration: SHEET_MS, easing: Easing.bezier(0.2, 0.8, 0.2, 1) }),
    );
  // Never above its place: a browser's first frame can be older than the animation itself.
  const style = useAnimatedStyle(() => ({ transform: [{ translateY: Math.max(0, y.get()) }] }));
  return {
    gesture,
    style,
    y,
    reset: () => y.set(0),
    slideIn: (still: boolean) => {
      y.set(height);
      move(0, still);
    },
    slideOut: (still: boolean) => move(height, still),
  };
}
