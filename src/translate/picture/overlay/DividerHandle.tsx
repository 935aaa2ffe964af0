import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';

import { formatPercent } from '@/core/texts/format';
import { useLocale } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, touch } from '@/core/ui/scale';
import { sliderProps } from '@/core/ui/sliderProps';

type Props = {
  label: string;
  percent: number;
  /** By so many tenths of the width to the right. */
  onMove: (steps: number) => void;
  style: ComponentProps<typeof Animated.View>['style'];
};

/** The part of a divider that says where it stands, and is moved by keys and screen readers. */
export function DividerHandle({ label, percent, onMove, style }: Props) {
  const text = formatPercent(useLocale(), percent);
  return (
    <Animated.View
      {...sliderProps({ label, value: percent, max: 100, text, onMove })}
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
