/*
 * Heads the page of a day with its count and date, title, chapter, summary and details. The
 * details are folded behind a button only when there is a summary to read instead; without one
 * they are open from the start and there is no button.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { RichText } from '@/core/ui/RichText';
import { space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { formatDate, getLocaleForDateFormatting } from '@/trips/store/formatDate';

import type { DayPage } from '../day.types';
import { dayTexts } from '../dayTexts';
import { useDayTitle } from '../useDayTitle';

/** When the day is, what it is about, and its hours for those who want to know. */
export function DayHeader({ page: { day, place } }: { page: DayPage }) {
  const t = useTexts(dayTexts, commonTexts);
  const locale = getLocaleForDateFormatting(useLocale());
  const { title, count } = useDayTitle(day, place);
  // Read only when the header mounts. An empty summary counts as none, so `''` starts open; with a
  // summary the details start closed, and later changes come from the button alone.
  const [open, setOpen] = useState(!day.summary);
  // The date may come out empty; the line then shows the count alone, without the dot between
  // them.
  const date = formatDate(place.date, { weekday: 'long', month: 'long', day: 'numeric' }, locale);
  // A day can stand outside any chapter, and then the line is left out. An empty chapter title
  // falls back to the chapter's name, because `||` passes over an empty string where `??` would
  // keep it.
  const { chapter } = place;
  return (
    <View style={styles.header}>
      <Text size="small" weight="bold" color="primary">
        {date ? `${count} · ${date}` : count}
      </Text>
      <Text heading size="large" weight="bold">
        {title}
      </Text>
      {chapter && (
        <Text size="small" weight="medium" color="textSecondary">
          {`${t('trip.chapter')} ${chapter.section_number}: ${chapter.title || chapter.name}`}
        </Text>
      )}
      {!!day.summary && <Text color="textSecondary">{day.summary}</Text>}
      {!!day.details && !!day.summary && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={t('day.more')}
          aria-expanded={open}
          onPress={() => setOpen(!open)}
          style={styles.more}
        >
          <Icon name="clock" size={18} color="link" />
          <Text size="small" weight="medium" color="link">
            {t('day.more')}
          </Text>
          <Icon name={open ? 'chevron-up' : 'chevron-down'} size={18} color="link" />
        </Pressable>
      )}
      {open && !!day.details && <RichText html={day.details} />}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { gap: space.xs },
  more: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 6,
    minHeight: touch,
  },
});
