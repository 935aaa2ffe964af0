import { Pressable, StyleSheet } from 'react-native';

import { timeTexts } from '@/core/texts/timeTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { Card } from '@/core/ui/Card';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Skeleton } from '@/core/ui/Skeleton';
import { useColors } from '@/core/ui/useColors';
import { useNow } from '@/core/ui/useNow';
import { DaySummary } from '@/itinerary/DaySummary';
import { nightPlaceOf } from '@/itinerary/stayView';
import { WhenBadge } from '@/itinerary/WhenBadge';
import { clock } from '@/platform/clock/clock';
import type { TravelMode } from '@/records/trip';
import type { DayWeather } from '@/trips/copies/tripBundle';
import { allDaysOf, dayNumberOf } from '@/trips/facts/tripDays';
import { tripClock } from '@/trips/timing/tripClock';
import { getWeatherSummary } from '@/trips/weather/weatherSummary';
import { formatDate } from '@/trips/words/formatDate';

import { TRANSPORT_ICONS } from '../../frame/transport/transportIcons';
import type { Overview } from '../overview.types';
import { dayCardRows } from './dayCardRows';
import type { DayAtHand } from './daysAtHand';
import { hoursToShow } from './hoursToShow';
import { temperaturesOf } from './temperaturesOf';
import { todayTexts } from './todayTexts';
import { STRIP_HEIGHT, WeatherStrip } from './WeatherStrip';

type Props = {
  page: Overview;
  atHand: DayAtHand;
  /** Nothing while it is awaited, null where there is none. */
  weather: DayWeather | null | undefined;
};

/** A day that is near: what it holds, its weather, and the way to it. */
export function TodayDayCard({ page, atHand, weather }: Props) {
  const { trip, openDay } = page;
  const { when, day, daysUntilStart } = atHand;
  const t = useTexts(todayTexts, timeTexts);
  const locale = useLocale();
  const { colors } = useColors();
  const town = day.destinations?.findLast(({ timezone }) => timezone);
  const zone = town?.timezone ?? trip.timezone;
  const hour = useNow(() => Math.floor(tripClock(clock.today(), zone).minutes / 60));
  const badge =
    when === 'upcoming' ? t('trip.upcoming_in_days', { count: daysUntilStart }) : t(`time.${when}`);
  const summary = getWeatherSummary(weather?.arrival, day.date);
  const mode = TRANSPORT_ICONS[day.transportation_mode as TravelMode];
  const label = [
    badge,
    formatDate(day.date, { weekday: 'short' }, () => locale),
    day.name,
    nightPlaceOf(day)?.name,
    summary && temperaturesOf(summary),
    !!summary?.chanceOfRain && t('weather.chance_of_rain', { percent: summary.chanceOfRain }),
  ];
  return (
    <Card
      padded={false}
      style={when === 'today' && [styles.today, { borderColor: colors.primary }]}
    >
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={label.filter(Boolean).join(', ')}
        onPress={() => openDay(day)}
        style={({ pressed }) => [styles.body, pressed && { backgroundColor: colors.primaryLight }]}
      >
        <DaySummary
          day={day}
          number={dayNumberOf(day, allDaysOf(trip)) ?? 1}
          date={day.date}
          pictures={when !== 'tomorrow'}
          end={
            <>
              {mode && <Icon name={mode} size={18} color="textSecondary" />}
              {when === 'upcoming' ? (
                <Badge kind="strong" text={badge} />
              ) : (
                <WhenBadge when={when} />
              )}
              <Icon name="chevron-forward" size={16} color="textSecondary" />
            </>
          }
        />
        {weather === undefined && <Skeleton height={STRIP_HEIGHT} radius={radius.m} />}
        {weather && summary && (
          <WeatherStrip summary={summary} hours={hoursToShow(atHand, weather, hour)} />
        )}
      </Pressable>
      {dayCardRows
        .filter((row) => row.when(page, atHand))
        .map(({ key, View }) => (
          <View key={key} page={page} atHand={atHand} />
        ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  today: { borderWidth: 2 },
  body: { padding: space.l, gap: space.m },
});
