/*
 * A button that calls for help after it has been held for a second and a half. Pressing starts a
 * timer and a bar that fills at the same pace. Letting go early stops both, and the end of the
 * timer activates the call. The timer alone decides, and the bar only shows it.
 */
import { useEffect, useRef, useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { clock } from '@/platform/clock/clock';
import { vibrate } from '@/platform/notices/vibration';

import { sosTexts } from './sosTexts';

const HOLD_MS = 1500;
const LET_GO_MS = 150;
/** A hand that trembles still holds. */
const ROOM = { top: 100, bottom: 100, left: 100, right: 100 };

/**
 * A phone that can't vibrate may throw here. Within begin() that would stop the hold before its
 * timer is set.
 */
function buzz(pattern: number | number[]): void {
  try {
    vibrate(pattern);
  } catch {
    // The call for help doesn't depend on it.
  }
}

/**
 * onBegin runs at the start of each hold, also of one that is let go too soon, so it must not call
 * for help itself. onActivate does.
 */
type Props = { onBegin: () => void; onActivate: () => void; disabled: boolean };

/** Has to be held, so that no pocket ever calls for help. */
export function SosHoldButton({ onBegin, onActivate, disabled }: Props) {
  const t = useTexts(sosTexts);
  const { colors } = useColors();
  const [isHolding, setHolding] = useState(false);
  const filled = useSharedValue(0);
  // Cancels the running timer. It starts as a function that does nothing, so that stopping is
  // possible before any hold.
  const cancel = useRef(() => {});
  // The share of the hold that has passed, as a width: after 750 of 1500 ms it is 0.5, or 50%.
  const fill = useAnimatedStyle(() => ({ width: `${100 * filled.get()}%` }));
  // A button that goes away in the middle of a hold must not call for help afterwards. The ref is
  // read at that moment, so the latest timer is the one cancelled.
  useEffect(() => () => cancel.current(), []);

  function stop(ms: number): void {
    cancel.current();
    setHolding(false);
    filled.set(withTiming(0, { duration: ms }));
  }

  function begin(): void {
    setHolding(true);
    buzz(20);
    onBegin();
    filled.set(withTiming(1, { duration: HOLD_MS, easing: Easing.linear }));
    cancel.current = clock.after(HOLD_MS, () => {
      // Ends the hold before the finger is lifted, so that the release which follows has nothing
      // left to stop.
      stop(0);
      buzz([0, 120, 80, 120]);
      onActivate();
    });
  }

  // A screen reader's long press activates at once, without the timer and without onBegin, as such
  // users can't be asked to hold.
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={t('sharing.sos')}
      accessibilityHint={t('sharing.sos_holding')}
      accessibilityActions={[{ name: 'longpress' }]}
      onAccessibilityAction={onActivate}
      aria-disabled={disabled}
      disabled={disabled}
      pressRetentionOffset={ROOM}
      onPressIn={begin}
      onPressOut={() => isHolding && stop(LET_GO_MS)}
      style={[styles.button, { borderColor: colors.danger }, disabled && styles.disabled]}
    >
      <Animated.View style={[styles.fill, { backgroundColor: colors.errorBackground }, fill]} />
      <Icon name="warning" color="errorText" />
      <Text weight="bold" color="errorText">
        {t(isHolding ? 'sharing.sos_holding' : 'sharing.sos')}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    minHeight: 60,
    borderWidth: 2,
    borderRadius: radius.l,
    overflow: 'hidden',
    userSelect: 'none',
  },
  disabled: { opacity: 0.5 },
  fill: { position: 'absolute', top: 0, bottom: 0, start: 0, zIndex: -1 },
});
