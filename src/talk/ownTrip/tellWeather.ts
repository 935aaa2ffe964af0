import type { Place } from '@/records/trip';
import { daysBetween, parseLocalDate } from '@/trips/facts/tripDates';
import { fetchWeatherForDay } from '@/trips/weather/fetchWeather';
import { nightPlace } from '@/trips/weather/nightPlace';
import { forecastOf, formatTemperature } from '@/trips/weather/weatherSummary';

import { weatherOn } from '../offline/dayContext';
import { offlineTexts } from '../offline/offlineTexts';
import { dateInWords } from './dateInWords';
import { findOwnDay } from './ownDay';
import { ownQuestionTexts } from './ownQuestionTexts';
import { findOwnTrip, type OwnDay } from './ownTrips';
import type { Teller } from './teller.types';

const { t } = ownQuestionTexts;

/** Where the day ends, as on the page of the trip. */
const placeOf = ({ day }: Pick<OwnDay, 'day'>) => nightPlace(day) ?? day.destinations?.[0];

function forecastFor(arrival: Place | { name: string }, date: string, today: string) {
  const [from, then] = [today, date].map(parseLocalDate);
  const days = from && then ? daysBetween(from, then) + 1 : 1;
  return fetchWeatherForDay({ arrival, days: Math.max(2, days) });
}

/** The weather of a day of a trip, as it is foreseen now or was when the trip was saved. */
export async function forecastOfDay(
  own: Pick<OwnDay, 'trip' | 'day' | 'date'>,
  today: string,
  isOnline: boolean,
) {
  const place = placeOf(own);
  const live = isOnline && place ? await forecastFor(place, own.date, today) : null;
  return forecastOf(live?.arrival, own.date)?.day ?? weatherOn(own.date, own.day, own.trip);
}

/** The weather where the traveller is on a day, or in the town that was named. */
export const tellWeather: Teller = async ({ name, date, today, context, isOnline }) => {
  const own = await findOwnDay(date, context, isOnline);
  const named = name ? await findOwnTrip(name, context, isOnline) : null;
  const isHere = own && (!name || named?.ref.id === own.trip.ref.id);
  const place = isHere ? placeOf(own) : name && { name: named?.bundle.trip.region ?? name };
  const live = isOnline && place ? await forecastFor(place, date, today) : null;
  const forecast =
    forecastOf(live?.arrival, date)?.day ?? (isHere ? weatherOn(date, own.day, own.trip) : null);
  if (!isHere && !forecast) return null;
  // There may well be a forecast that didn’t reach the phone.
  if (!forecast && !isOnline) return () => offlineTexts.t('common.voice_cmd_needs_connection');
  return () =>
    forecast?.maxtemp_c == null
      ? t('own_question.no_forecast', { date: dateInWords(date) })
      : t('own_question.weather', {
          date: dateInWords(date),
          low: formatTemperature(forecast.mintemp_c),
          high: formatTemperature(forecast.maxtemp_c),
          rain: forecast.daily_chance_of_rain ?? 0,
        });
};
