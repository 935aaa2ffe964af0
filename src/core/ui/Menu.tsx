import { Pressable, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Backdrop } from './Backdrop';
import { Icon, type IconName } from './Icon';
import { Overlay } from './Overlay';
import { radius, space, touch } from './scale';
import { Text } from './Text';
import type { ColorName } from './themeColors';
import { useColors } from './useColors';

export interface MenuItem {
  key: string;
  label: string;
  icon: IconName;
  color?: ColorName;
  onPress: () => void;
  disabled?: boolean;
}

/** Where the menu's button stands in the window. */
export interface Anchor {
  x: number;
  y: number;
  width: number;
  height: number;
}

type Props = {
  /** What the actions are about: the name of the menu's button. */
  label: string;
  items: readonly MenuItem[];
  anchor: Anchor;
  onClose: () => void;
};

const GAP = 6;
const EDGE = 8;
const LOWEST = 160;

/** An open menu. It hangs from its button: see `MenuButton`. */
export function Menu({ label, items, anchor, onClose }: Props) {
  const { colors } = useColors();
  const window = useWindowDimensions();
  const insets = useSafeAreaInsets();
  const top = anchor.y + anchor.height + GAP;
  // The button stands at the end of its row, which is the near edge in every language.
  const end = Math.max(Math.min(anchor.x, window.width - anchor.x - anchor.width), EDGE);
  const maxHeight = Math.max(window.height - top - insets.bottom - 2 * EDGE, LOWEST);
  const line = { borderColor: colors.border };
  return (
    <Overlay label={label} onClose={onClose}>
      <View style={styles.shade}>
        <Backdrop onPress={onClose} />
        <View
          accessibilityRole="menu"
          style={[
            styles.card,
            line,
            { top, end, maxHeight, backgroundColor: colors.cardBackground },
          ]}
        >
          <ScrollView bounces={false} showsVerticalScrollIndicator={false}>
            {items.map(({ key, label, icon, color = 'text', onPress, disabled }, i) => (
              <Pressable
                key={key}
                accessibilityRole="menuitem"
                accessibilityLabel={label}
                aria-disabled={disabled}
                disabled={disabled}
                onPress={() => {
                  onClose();
                  onPress();
                }}
                style={({ pressed }) => [
                  styles.row,
                  i > 0 && [styles.ruled, line],
                  pressed && { backgroundColor: colors.backgroundTertiary },
                  disabled && styles.disabled,
                ]}
              >
                <Icon name={icon} size={22} color={color} />
                <Text numberOfLines={2} style={styles.label}>
                  {label}
                </Text>
              </Pressable>
            ))}
          </ScrollView>
        </View>
      </View>
    </Overlay>
  );
}

const styles = StyleSheet.create({
  shade: { flex: 1, backgroundColor: 'rgba(0, 0, 0, 0.15)' },
  card: {
    position: 'absolute',
    minWidth: 210,
    maxWidth: 300,
    borderRadius: radius.m,
    borderWidth: StyleSheet.hairlineWidth,
    overflow: 'hidden',
    boxShadow: '0px 8px 28px rgba(0, 0, 0, 0.2)',
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: touch + 4,
    paddingVertical: space.s,
    paddingHorizontal: space.l,
  },
  ruled: { borderTopWidth: StyleSheet.hairlineWidth },
  label: { flexShrink: 1 },
  disabled: { opacity: 0.4 },
});
