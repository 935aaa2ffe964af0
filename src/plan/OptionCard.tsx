/*
 * Draws a pressable row with an icon, two texts, a count and a mark at its end, in one of two
 * forms. Leaving out `open` makes the whole card a button; giving it, true or false, makes the row
 * a toggle with `children` beneath. The card doesn't keep the open state: `onPress` reports the
 * press and the parent passes the new `open`.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { Badge } from '@/core/ui/Badge';
import { Card } from '@/core/ui/Card';
import { Icon, type IconName } from '@/core/ui/Icon';
import { radius, space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

type Props = {
  icon: IconName;
  title: string;
  subtitle: string;
  count?: number;
  onPress: () => void;
  disabled?: boolean;
  /** At its end, where a press doesn't lead elsewhere. */
  mark?: IconName;
  /** Whether `children` are in sight below. */
  open?: boolean;
  children?: ReactNode;
};

/** Something more that can go into a plan. */
export function OptionCard({
  icon,
  title,
  subtitle,
  count = 0,
  onPress,
  disabled,
  mark = 'chevron-forward',
  open,
  children,
}: Props) {
  const { colors } = useColors();
  // False means folded, undefined means it can't unfold, so a plain truth test would confuse the
  // two. An unfolding card shows a chevron and ignores `mark`.
  const unfolds = open !== undefined;
  // An empty subtitle and a count of 0 are left out, so a screen reader hears "title, subtitle, 2"
  // but never a bare zero.
  const label = [title, subtitle, count].filter(Boolean).join(', ');
  const row = (
    <View style={styles.row}>
      <View style={[styles.badge, { backgroundColor: colors.primaryLight }]}>
        <Icon name={icon} size={22} color="primary" />
      </View>
      <View style={styles.words}>
        <Text weight="bold">{title}</Text>
        <Text size="small" color="textSecondary" numberOfLines={3}>
          {subtitle}
        </Text>
      </View>
      {count > 0 && <Badge kind="strong" text={count} />}
      <Icon
        name={unfolds ? (open ? 'chevron-up' : 'chevron-down') : mark}
        size={20}
        color="textLight"
      />
    </View>
  );
  if (!unfolds)
    return (
      <Card label={label} disabled={disabled} onPress={onPress}>
        {row}
      </Card>
    );
  // Only the row is pressable here. The children lie outside it, so a press on them doesn't fold
  // the card, and `disabled` neither dims nor blocks them.
  return (
    <Card style={styles.unfolding}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={label}
        aria-expanded={open}
        aria-disabled={disabled}
        disabled={disabled}
        onPress={onPress}
        style={disabled && styles.disabled}
      >
        {row}
      </Pressable>
      {open && children}
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  badge: {
    width: touch,
    height: touch,
    borderRadius: radius.m,
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { flex: 1, gap: 2 },
  unfolding: { gap: space.l },
  disabled: { opacity: 0.45 },
});
