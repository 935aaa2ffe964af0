/*
 * Draws one notification as a row that can be pressed while it is unread or leads somewhere. A
 * press reports the reading first and then opens the target, if there is one. Unread rows differ
 * by background, dot and bold title, and the spoken label begins with the word for new, since
 * colour alone would not reach a screen reader.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { timeAgo } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { clock } from '@/platform/clock/clock';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { useNow } from '@/core/ui/useNow';
import { formatDate } from '@/trips/words/formatDate';

import { inboxTexts } from './inboxTexts';
import type { InboxNotification } from '@/account/header/notificationsApi';

/**
 * Seven days of 86,400,000 ms each, 604,800,000 in all.
 */
const WEEK_MS = 7 * 86_400_000;

type Props = {
  entry: InboxNotification;
  /** Null for what only tells something. It then stands there in full. */
  open: (() => void) | null;
  /**
   * Called on every press, also for an entry that is read already; the receiver has to put up with
   * that.
   */
  onRead: () => void;
};

export function NotificationRow({ entry, open, onRead }: Props) {
  const t = useTexts(inboxTexts);
  const { colors } = useColors();
  const age = useAge(entry.created_at);
  const { title, body, read } = entry;
  // An entry that leads nowhere is still a button while unread, because pressing it marks it as
  // read. After that it is plain text and disabled.
  const isButton = !!open || !read;
  return (
    <Pressable
      accessibilityRole={isButton ? 'button' : 'text'}
      accessibilityLabel={[!read && t('notifications.new'), title, body, age]
        .filter(Boolean)
        .join(', ')}
      disabled={!isButton}
      onPress={() => {
        onRead();
        open?.();
      }}
      style={({ pressed }) => [
        styles.row,
        { backgroundColor: read ? colors.cardBackground : colors.primaryLight },
        pressed && styles.pressed,
      ]}
    >
      <View style={[styles.dot, !read && { backgroundColor: colors.primary }]} />
      <View style={styles.words}>
        <Text weight={read ? 'medium' : 'bold'}>{title}</Text>
        {!!body && (
          <Text size="small" color="textSecondary" numberOfLines={open ? 2 : undefined}>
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
  return useNow(() => {
    const time = new Date(createdAt);
    const now = clock.now();
    // An unreadable date gives an empty age, which drops out of both the row and the spoken label.
    // Unchecked, its NaN would fail the comparison below and reach `formatDate`.
    if (Number.isNaN(time.getTime())) return '';
    // Three days are 259,200,000 ms and give a relative time; eight days are 691,200,000 and give
    // the date, as does exactly one week.
    if (now - time.getTime() < WEEK_MS) return timeAgo(locale, time.getTime(), now);
    return formatDate(time, {}, () => locale);
  });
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
