import { Pressable, StyleSheet, View } from 'react-native';

import { timeAgo } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { clock } from '@/platform/clock';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { formatDate, getLocaleForDateFormatting } from '@/trips/words/formatDate';

import { inboxTexts } from './inboxTexts';
import type { InboxNotification } from '@/account/header/notificationsApi';

const WEEK_MS = 7 * 86_400_000;

type Props = { entry: InboxNotification; expanded: boolean; onPress: () => void };

export function NotificationRow({ entry, expanded, onPress }: Props) {
  const t = useTexts(inboxTexts);
  const { colors } = useColors();
  const age = useAge(entry.created_at);
  const { title, body, read } = entry;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={[!read && t('notifications.new'), title, body, age]
        .filter(Boolean)
        .join(', ')}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        { backgroundColor: read ? colors.cardBackground : colors.primaryLight },
        pressed && styles.pressed,
      ]}
    >
      <View style={[styles.dot, !read && { backgroundColor: colors.primary }]} />
      <View style={styles.words}>
        <Text weight={read ? 'medium' : 'bold'} numberOfLines={expanded ? undefined : 1}>
          {title}
        </Text>
        {!!body && (
          <Text size="small" color="textSecondary" numberOfLines={expanded ? undefined : 2}>
            {body}
          </Text>
        )}
        {!!age && (
          <Text size="caption" color="textSecondary" style={styles.age}>
            {age}
          </Text>
        )}
      </View>
    </Pressable>
  );
}

/** "2 hours ago", and the date of what is older than a week. */
function useAge(createdAt: string): string {
  const locale = useLocale();
  const time = new Date(createdAt);
  const now = clock.now();
  if (Number.isNaN(time.getTime())) return '';
  if (now - time.getTime() < WEEK_MS) return timeAgo(locale, time.getTime(), now);
  return formatDate(time, {}, getLocaleForDateFormatting(locale));
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: space.m,
    padding: space.l,
    marginBottom: space.s,
    borderRadius: radius.l,
  },
  pressed: { opacity: 0.85 },
  dot: { width: 8, height: 8, marginTop: 8, borderRadius: radius.round },
  words: { flex: 1, gap: 2 },
  age: { marginTop: space.xs },
});
