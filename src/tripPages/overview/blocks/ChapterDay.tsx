import { Pressable, StyleSheet } from 'react-native';

import type { DayItinerary, Trip } from '@/records/trip';
import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { DaySummary } from '@/itinerary/DaySummary';
import { useWhen, WhenBadge } from '@/itinerary/WhenBadge';
import { allDaysOf, dateOfDay, dayNumberOf } from '@/trips/facts/tripDays';

import { overviewTexts } from '../overviewTexts';

type Props = {
  day: DayItinerary;
  trip: Trip;
  isOwner: boolean;
  onPress: () => void;
};

/** A day of a chapter. The traveller's own says when it is today's. */
export function ChapterDay({ day, trip, isOwner, onPress }: Props) {
  const t = useTexts(overviewTexts);
  const { colors } = useColors();
  const date = isOwner ? dateOfDay(day, trip) : null;
  const when = useWhen(date, day);
  const number = dayNumberOf(day, allDaysOf(trip)) ?? 1;
  const title = day.translation_pending ? t('trip.section_translating') : day.name;
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [
        styles.day,
        when && { borderColor: colors[when === 'today' ? 'primary' : 'info'] },
        pressed && { backgroundColor: colors.primaryLight },
      ]}
    >
      <DaySummary
        day={day}
        number={number}
        title={title ?? undefined}
        date={date}
        end={
          when ? (
            <WhenBadge when={when} />
          ) : (
            <Icon name="chevron-forward" size={16} color="textSecondary" />
          )
        }
      />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  day: {
    marginHorizontal: space.s,
    padding: space.s,
    paddingVertical: space.m,
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: radius.m,
  },
});
