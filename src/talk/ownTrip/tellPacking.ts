import type { DayForecast } from '@/records/weather';
import { dateAfter } from '@/trips/facts/tripDates';
import { dayCountOf } from '@/trips/facts/tripDays';
import { formatTemperature } from '@/trips/weather/weatherSummary';

import { savedDay, type SavedTrip } from '../offline/savedTrips';
import { ownQuestionTexts } from './ownQuestionTexts';
import { findOwnTrip } from './ownTrips';
import type { Teller } from './teller.types';
import { forecastOfDay } from './tellWeather';

const { t } = ownQuestionTexts;

/** Nobody foresees the weather for longer. */
const MOST_DAYS = 14;
const lastForeseen = (today: string): string => dateAfter(today, MOST_DAYS) ?? '';

/** In percent. */
const RAINY = 50;

async function forecastsOf(trip: SavedTrip, today: string, isOnline: boolean) {
  const { from_date } = trip.bundle.trip;
  const days = Array.from({ length: dayCountOf(trip.bundle.trip) ?? 0 }, (_, i) => ({
    day: savedDay(trip, i + 1),
    date: dateAfter(from_date, i) ?? '',
  })).filter(({ date }) => date >= today && date <= lastForeseen(today));
  const found = await Promise.all(
    days.map(({ day, date }) => day && forecastOfDay({ trip, day, date }, today, isOnline)),
  );
  const known = found.flatMap((forecast) => (forecast?.maxtemp_c == null ? [] : forecast));
  return { known, isWhole: known.length === days.length };
}

const extreme = (
  days: DayForecast['day'][],
  of: 'mintemp_c' | 'maxtemp_c',
  pick: (...values: number[]) => number,
) => formatTemperature(pick(...days.flatMap((day) => day[of] ?? [])));

/** What to pack for: the weather that the trip will have, once that is foreseen. */
export const tellPacking: Teller = async ({ name, today, context, isOnline }) => {
  const found = await findOwnTrip(name, context, isOnline);
  if (!found) return null;
  const { from_date, ...about } = found.bundle.trip;
  const trip = about.name ?? about.region;
  const { known: days, isWhole } = await forecastsOf(found, today, isOnline);
  if (!days.length) {
    const isLater = !from_date || from_date > lastForeseen(today);
    // The assistant may still know what is worn there at this time of the year.
    return isLater ? () => t('own_question.pack_later', { trip }) : null;
  }
  // Of a saved trip, the phone may know only the next days.
  const isRainy =
    !isWhole || days.some(({ daily_chance_of_rain: chance }) => Number(chance) >= RAINY);
  return () =>
    t(isRainy ? 'own_question.pack_for_rain' : 'own_question.pack', {
      trip,
      low: extreme(days, 'mintemp_c', Math.min),
      high: extreme(days, 'maxtemp_c', Math.max),
    });
};
