import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { dayChangeOf } from '@/plan/postPlan/dayChange';
import { PostPlanDayBlock } from '@/plan/postPlan/PostPlanDayBlock';
import { PostPlanFloating } from '@/plan/postPlan/PostPlanFloating';
import { formatDate } from '@/trips/words/formatDate';
import { formatDay } from '@/trips/words/formatDay';

import type { DayPage } from '../day.types';
import { dayTexts } from '../dayTexts';
import { useDayTitle } from '../useDayTitle';

/** When the day is, and what it is about. */
export function DayHeader({ page: { day, trip, place, postPlan } }: { page: DayPage }) {
  const t = useTexts(dayTexts);
  const locale = useLocale();
  const { title, number } = useDayTitle(day, trip);
  const date = formatDate(place.date, { weekday: 'long', month: 'long' }, () => locale);
  const { chapter } = place;
  return (
    <View style={styles.head}>
      <PostPlanFloating state={postPlan} trip={trip} />
      <View style={styles.words}>
        <Text size="small" weight="bold" color="primary">
          {formatDay(locale, number, date)}
        </Text>
        <PostPlanDayBlock
          change={dayChangeOf(postPlan, day)}
          checkSize={22}
          title={
            <Text heading size="large" weight="bold">
              {title}
            </Text>
          }
        />
        {chapter && (
          <Text size="small" weight="medium" color="textSecondary">
            {t('day.chapter', {
              number: chapter.section_number,
              title: chapter.title || chapter.name,
            })}
          </Text>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { paddingHorizontal: space.l, paddingTop: space.m },
  words: { gap: space.xs },
});
