/*
 * Lays out an icon, an optional title, a text and optional buttons on a tinted ground. The kind
 * selects one row of `looks`, which settles ground, ink, icon and icon colour together. It also
 * decides how the message is announced: an error has the role of an alert, while the other kinds
 * are just polite live regions.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Icon, type IconName } from './Icon';
import { radius, space } from './scale';
import { Text } from './Text';
import type { ColorName } from './themeColors';
import { useColors } from './useColors';

/**
 * `ink` colours the words and `mark` the icon. They differ except for errors, so that ordinary
 * messages stay in the normal text colour.
 */
const looks = {
  info: { fill: 'primaryLight', ink: 'text', mark: 'primary', icon: 'info' },
  success: { fill: 'successBackground', ink: 'text', mark: 'priceLowest', icon: 'check-circle' },
  warning: { fill: 'warningBackground', ink: 'text', mark: 'warningText', icon: 'warning' },
  error: { fill: 'errorBackground', ink: 'errorText', mark: 'errorText', icon: 'error' },
} satisfies Record<string, { fill: ColorName; ink: ColorName; mark: ColorName; icon: IconName }>;

type Props = {
  text: string;
  title?: string;
  kind?: keyof typeof looks;
  /**
   * Replaces only the shape: the colour still comes from the kind, so a warning with its own icon
   * keeps the warning's `mark`.
   */
  icon?: IconName;
  /** Buttons: below the text, at its start. */
  children?: ReactNode;
  testID?: string;
};

/** A message that stays in the page, beside what it is about. */
export function Banner({ text, title, kind = 'info', icon, children, testID }: Props) {
  const { colors } = useColors();
  const look = looks[kind];
  return (
    <View
      accessibilityRole={kind === 'error' ? 'alert' : undefined}
      aria-live="polite"
      style={[styles.banner, { backgroundColor: colors[look.fill] }]}
      testID={testID}
    >
      <Icon name={icon ?? look.icon} size={20} color={look.mark} />
      <View style={styles.words}>
        {!!title && (
          <Text size="small" weight="bold" color={look.ink}>
            {title}
          </Text>
        )}
        <Text size="small" color={look.ink}>
          {text}
        </Text>
        {children && <View style={styles.actions}>{children}</View>}
      </View>
    </View>
  );
}

/**
 * `words` takes the width that the icon leaves, so long texts wrap beside it instead of pushing
 * past the edge. Buttons that don't fit in one row go on to the next.
 */
const styles = StyleSheet.create({
  banner: { flexDirection: 'row', gap: space.m, padding: space.l, borderRadius: radius.l },
  words: { flex: 1, gap: 2 },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s, marginTop: space.m },
});
