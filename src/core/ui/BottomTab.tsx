/*
 * Draws the app's tabs as a pill floating over the foot of the screen, and hides it while the
 * keyboard is shown. It holds no selection of its own: the parent passes the active key, hears of
 * touches and presses by key, and answers with a new active key. The layer around the pill spans
 * the full width only to centre it.
 */
import type { Ref } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Icon, type IconName } from './Icon';
import { tabInset } from './layout';
import { radius, space } from './scale';
import { Text } from './Text';
import { useColors } from './useColors';
import { useKeyboardShown } from './useKeyboardShown';

/**
 * `key` is what `active` is compared with and what the callbacks receive, so it has to be unique
 * among the tabs. `title` is both shown and read out.
 */
type BottomTabItem = {
  key: string;
  icon: IconName;
  title: string;
  testID?: string;
};

type Props = {
  tabs: readonly BottomTabItem[];
  /**
   * With null, or a key that no tab has, none is highlighted.
   */
  active: string | null;
  /** Also called for the tab that is active: it leads back to its first screen. */
  onPress: (key: string) => void;
  /** A finger is on it: it will be pressed in a moment. */
  onTouch?: (key: string) => void;
  /** The pill itself, for a tutorial that points at it. */
  pillRef?: Ref<View>;
};

/** A floating pill at the foot of the app. Touches beside it reach the screen below. */
export function BottomTab({ tabs, active, onPress, onTouch, pillRef }: Props) {
  const { colors, isDarkMode } = useColors();
  const insets = useSafeAreaInsets();
  const typing = useKeyboardShown();
  // Stands after the hooks, which have to run in the same order at every drawing, whether the pill
  // is shown or not.
  if (typing) return null;
  // Darker in dark mode, where a faint shadow would be lost. The second shadow below has no offset
  // or blur, only a hairline of spread: it draws an edge that takes no room from the tabs.
  const shade = isDarkMode ? 'rgba(0, 0, 0, 0.5)' : 'rgba(51, 65, 85, 0.18)';
  return (
    <View style={[styles.layer, { paddingBottom: tabInset(insets.bottom) }]}>
      <View
        ref={pillRef}
        accessibilityRole="tablist"
        style={[
          styles.pill,
          {
            backgroundColor: colors.cardBackground,
            boxShadow: `0px 4px 20px ${shade}, 0px 0px 0px ${StyleSheet.hairlineWidth}px ${colors.cardBorder}`,
          },
        ]}
      >
        {tabs.map((tab) => {
          const selected = tab.key === active;
          // The icon and title share this ink. Selection also shows in the ground and a thicker
          // stroke, so it doesn't hang on the ink alone.
          const ink = selected ? 'tint' : 'textSecondary';
          return (
            <Pressable
              key={tab.key}
              accessibilityRole="tab"
              accessibilityLabel={tab.title}
              aria-selected={selected}
              onPressIn={() => onTouch?.(tab.key)}
              onPress={() => onPress(tab.key)}
              testID={tab.testID}
              style={({ pressed }) => [
                styles.tab,
                selected && { backgroundColor: colors.primaryLight },
                pressed && styles.pressed,
              ]}
            >
              <Icon name={tab.icon} size={22} color={ink} strokeWidth={selected ? 2.25 : 2} />
              <Text
                tinted={selected}
                style={styles.title}
                weight="medium"
                color={ink}
                numberOfLines={1}
                maxFontSizeMultiplier={1.2}
              >
                {tab.title}
              </Text>
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

/**
 * Of the pill's height of 64, the padding leaves 52 for a tab. Icon, gap and title need 22 + 2 +
 * 14 = 38, or about 41 with the title at its largest scale of 1.2, so raising that limit means
 * checking the height. Tabs are 88 wide while they fit; once the pill reaches 96% of the width
 * they shrink, and a long title is cut to one line.
 */
const styles = StyleSheet.create({
  layer: {
    position: 'absolute',
    bottom: 0,
    start: 0,
    end: 0,
    zIndex: 100,
    alignItems: 'center',
    pointerEvents: 'box-none',
  },
  pill: {
    flexDirection: 'row',
    gap: space.xs,
    maxWidth: '96%',
    height: 64,
    padding: 6,
    marginBottom: 6,
    borderRadius: radius.round,
  },
  tab: {
    width: 88,
    flexShrink: 1,
    gap: 2,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { transform: [{ scale: 0.95 }] },
  title: { fontSize: 11, lineHeight: 14, maxWidth: '100%' },
});
