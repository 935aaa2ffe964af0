/*
 * Tells where and when one eats on a day. Restaurants in the schedule come first, and the hour at
 * which a visit begins decides which meal it is. Only a day without such a table falls back on the
 * hours in the headings of its written details.
 */
import { isolated } from '@/core/texts/isolated';
import { mealNamed } from '@/sentences/mealNamed';
import { isRestaurantType, placeTypesOf } from '@/trips/facts/placeTypes';
import { buildOfflineDayPlan } from '@/trips/timing/dayPlan';
import { daySchedule, type ScheduledVisit } from '@/trips/timing/daySchedule';
import { minutesOn } from '@/trips/timing/moments';

import { beginOf, hourTold } from '../offline/hourTold';
import { dateInWords } from './dateInWords';
import { findOwnDay } from './ownDay';
import { ownQuestionTexts } from './ownQuestionTexts';
import type { OwnDay } from './ownTrips';
import type { Teller } from './teller.types';

const { t } = ownQuestionTexts;

const NOON = 11 * 60;
const AFTERNOON = 16 * 60;

/**
 * A visit that begins at 15:59 (959) is lunch, and one at 16:00 (960) is dinner. Before 11:00
 * (660) nothing counts, and breakfast has no entry.
 */
const isMeant = {
  lunch: (minutes: number) => minutes >= NOON && minutes < AFTERNOON,
  dinner: (minutes: number) => minutes >= AFTERNOON,
  meals: (minutes: number) => minutes >= NOON,
};

/** The tables of a day for a meal, by its schedule. */
export function tablesOn({ trip, number }: OwnDay, which: keyof typeof isMeant): ScheduledVisit[] {
  const plan = buildOfflineDayPlan(trip.bundle, number);
  return (plan ? daySchedule(plan) : []).filter((visit) => {
    const { stop } = visit;
    const place = plan?.stopsByKey.get(stop.stopKey);
    return (
      place &&
      isRestaurantType(placeTypesOf(place)) &&
      isMeant[which](minutesOn(stop, beginOf(visit).at))
    );
  });
}

/**
 * matchAll throws without the g flag. Only an en dash joins two times, so "13:40-14:40" with a
 * hyphen is not matched.
 */
const HEADING = /<strong>\s*(\d?\d:\d\d(?:–\d?\d:\d\d)?)\s+([^<]+)<\/strong>/g;

/** "13:40–14:40 Lunch": a meal for which no table is planned stands only in what is written of the day. */
const hoursWritten = ({ day }: OwnDay, which: keyof typeof isMeant): string[] =>
  [...(day.details ?? '').matchAll(HEADING)].flatMap(([, hours, name]) => {
    const meal = mealNamed(name);
    // For "meals" a written breakfast counts as well, though tablesOn starts at 11:00.
    return meal && (meal === which || which === 'meals') ? isolated(hours) : [];
  });

/** Where and when one eats on a day. */
export const tellMeals =
  (which: keyof typeof isMeant): Teller =>
  async ({ date, context, isOnline }) => {
    const own = await findOwnDay(date, context, isOnline);
    if (!own) return null;
    const tables = tablesOn(own, which);
    return () => {
      const day = { date: dateInWords(date) };
      const places = tables.length
        ? tables.map((table) =>
            t('own_question.place_at', { place: table.stop.name, time: hourTold(table) }),
          )
        : hoursWritten(own, which);
      // The key is built from which, so a new entry in isMeant needs a text of its own here and in
      // the next line.
      if (!places.length) return t(`own_question.no_${which}`, day);
      return t(`own_question.${which}`, { ...day, places: places.join(' · ') });
    };
  };
