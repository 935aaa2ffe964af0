import { StyleSheet, View } from 'react-native';

import { space } from '@/core/ui/scale';

import type { Overview } from '../overview.types';
import { daysAtHand } from './daysAtHand';
import { TodayDayCard } from './TodayDayCard';
import { useDayWeather } from './useDayWeather';

/** The days that matter now: today's and tomorrow's, or the first of a trip that starts soon. */
export function TodaySection({ page }: { page: Overview }) {
  const near = daysAtHand(page);
  const weather = useDayWeather(page, near);
  return (
    <View style={styles.days}>
      {near.map((atHand) => (
        <TodayDayCard
          key={atHand.day.id}
          page={page}
          atHand={atHand}
          weather={weather[atHand.day.id]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ days: { gap: space.m } });
