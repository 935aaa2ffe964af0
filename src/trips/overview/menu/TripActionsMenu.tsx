/*
 * Opens a modal menu just below the button that called it, or near the top of the window when no
 * anchor is known. The place and the greatest height are worked out anew on each render from the
 * anchor, the window's size and the safe area, so the menu follows a rotation as far as its anchor
 * does. Whether it is open is up to the caller: the backdrop, the system's back action and each
 * row only ask for it through `onClose`.
 */
import { Modal, Pressable, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Backdrop } from '@/core/ui/Backdrop';
import { Icon, type IconName } from '@/core/ui/Icon';
import { radius, space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { ColorName } from '@/core/ui/themeColors';
import { useColors } from '@/core/ui/useColors';

/** One thing that can be done with a trip. */
export interface TripActionItem {
  key: string;
  label: string;
  icon: IconName;
  /**
   * Colours the icon only; the label keeps its usual colour.
   */
  color?: ColorName;
  onPress: () => void;
  disabled?: boolean;
}

/** Where the menu's button stands in the window. */
export interface Anchor {
  /**
   * Counted from the left edge of the window, also where the language runs from right to left.
   */
  x: number;
  y: number;
  width: number;
  height: number;
}

type Props = {
  visible: boolean;
  onClose: () => void;
  actions: readonly TripActionItem[];
  anchor: Anchor | null;
};

const GAP = 6;
const EDGE = 8;
/**
 * The least the menu's height limit can shrink to, however little room is left below the button.
 */
const LOWEST = 160;
const HEADER = 56;

/** Drops down from its button, with a row for each action. */
export function TripActionsMenu({ visible, onClose, actions, anchor }: Props) {
  const { colors } = useColors();
  const window = useWindowDimensions();
  const insets = useSafeAreaInsets();
  // Stands after the hooks, which must run on closed renders too. An empty list opens no menu at
  // all.
  if (!visible || !actions.length) return null;

  // A button at y 50 that is 40 high puts the menu at 96. Without an anchor, a header's height
  // below the top inset stands in for the button.
  const top = (anchor ? anchor.y + anchor.height : insets.top + HEADER) + GAP;
  // The button stands at the end of its row, which is the near edge in every language.
  const gaps = anchor ? [anchor.x, window.width - anchor.x - anchor.width] : [];
  // In a window 400 wide, a button 44 wide at x 340 has gaps of 340 and 16, so the menu ends 16
  // from the edge. Mirrored, at x 16, the result is the same. EDGE keeps it from touching the
  // border.
  const end = Math.max(Math.min(...gaps, window.width), EDGE);
  // With a height of 800, a top of 96 and a bottom inset of 34, this leaves 654. Rows that don't
  // fit are reached by scrolling.
  const maxHeight = Math.max(window.height - top - insets.bottom - 2 * EDGE, LOWEST);
  return (
    <Modal
      visible
      transparent
      animationType="fade"
      statusBarTranslucent
      navigationBarTranslucent
      supportedOrientations={['portrait', 'landscape']}
      onRequestClose={onClose}
    >
      <View style={styles.shade}>
        <Backdrop onPress={onClose} />
        <View
          accessibilityRole="menu"
          style={[
            styles.card,
            {
              top,
              end: anchor ? end : EDGE,
              maxHeight,
              backgroundColor: colors.cardBackground,
              borderColor: colors.border,
            },
          ]}
        >
          <ScrollView bounces={false} showsVerticalScrollIndicator={false}>
            {actions.map(({ key, label, icon, color = 'text', onPress, disabled }, i) => (
              <Pressable
                key={key}
                accessibilityRole="menuitem"
                accessibilityLabel={label}
                aria-disabled={disabled}
                disabled={disabled}
                onPress={() => {
                  // Closing is asked for first, so the request has been made even if the action
                  // throws or opens another screen.
                  onClose();
                  onPress();
                }}
                style={({ pressed }) => [
                  styles.row,
                  i > 0 && {
                    borderTopWidth: StyleSheet.hairlineWidth,
                    borderTopColor: colors.border,
                  },
                  pressed && { backgroundColor: colors.backgroundTertiary },
                  disabled && styles.disabled,
                ]}
              >
                <Icon name={icon} size={22} color={color} />
                <Text numberOfLines={1} style={styles.label}>
                  {label}
                </Text>
              </Pressable>
            ))}
          </ScrollView>
        </View>
      </View>
    </Modal>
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
    paddingHorizontal: space.l,
  },
  label: { flexShrink: 1 },
  disabled: { opacity: 0.4 },
});
