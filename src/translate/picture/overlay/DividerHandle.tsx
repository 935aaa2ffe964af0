import type { ComponentProps } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import Animated from 'react-native-reanimated';

import { Icon } from '@/core/ui/Icon';
import { radius, touch } from '@/core/ui/scale';

/** In tenths of the width. The photo isn't mirrored, so neither are the arrows. */
const STEPS: Partial<Record<string, number>> = {
  ...{ ArrowRight: 1, ArrowUp: 1, ArrowLeft: -1, ArrowDown: -1 },
  ...{ Home: -10, End: 10 },
};

type KeyEvent = { nativeEvent: { key: string }; preventDefault: () => void };

type Props = {
  label: string;
  percent: number;
  /** By so many tenths to the right. */
  onMove: (steps: number) => void;
  style: ComponentProps<typeof Animated.View>['style'];
};

/** The part of a divider that says where it stands, and is moved by keys and screen readers. */
export function DividerHandle({ label, percent, onMove, style }: Props) {
  // Both forms know it, only the types of views don't.
  const keys = {
    onKeyDown(event: KeyEvent) {
      const steps = STEPS[event.nativeEvent.key];
      if (!steps) return;
      event.preventDefault();
      onMove(steps);
    },
  } as ViewProps;
  return (
    <Animated.View
      accessible
      tabIndex={0}
      role="slider"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={percent}
      aria-valuetext={`${percent}%`}
      accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
      onAccessibilityAction={({ nativeEvent: { actionName } }) =>
        onMove(actionName === 'increment' ? 1 : -1)
      }
      {...keys}
      style={[styles.handle, style]}
    >
      <View style={styles.sideways}>
        <Icon name="swap" size={22} tint="#111111" />
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  handle: {
    position: 'absolute',
    start: -touch / 2,
    width: touch,
    height: touch,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#FFFFFF',
    boxShadow: '0px 1px 6px rgba(0, 0, 0, 0.4)',
  },
  sideways: { transform: [{ rotate: '90deg' }] },
});
