/*
 * Answers what comes just before or just after a stop or a meal that was named. The name is first
 * turned into a day and, where there is one, a stop key; the schedule of that day is then searched
 * for the neighbour. A meal without a table has no key, so its place in the day is found by the
 * clock.
 */
import { mealNamed, type NamedMeal } from '@/sentences/mealNamed';
import { stopKeyOf } from '@/trips/facts/stopKey';
import { buildOfflineDayPlan } from '@/trips/timing/dayPlan';
import { daySchedule } from '@/trips/timing/daySchedule';
import { minutesOn } from '@/trips/timing/moments';

import { hourTold } from '../offline/hourTold';
import { findOwnDay } from './ownDay';
import { ownQuestionTexts } from './ownQuestionTexts';
import { dayOfStop, findOwnStop } from './ownStops';
import { ownTripTexts } from './ownTripTexts';
import type { OwnDay } from './ownTrips';
import { tablesOn } from './tellMeals';
import { tellNext } from './tellNext';
import type { Asked, Teller } from './teller.types';

/** When a meal is over for which no table is planned, in minutes after midnight. */
const EATEN: Record<NamedMeal, number> = { breakfast: 570, lunch: 780, dinner: 1170 };

interface Named {
  own: OwnDay;
  stopKey?: string | null;
  meal?: NamedMeal;
}

/** The day that has what was named, and the stop that it is. */
async function findNamed({ name, date, context, isOnline }: Asked): Promise<Named | null> {
  const meal = mealNamed(name);
  if (!meal) {
    const found = await findOwnStop(name, context, isOnline);
    const own = found && dayOfStop(found);
    return own && { own, stopKey: stopKeyOf(found.stop) };
  }
  const own = await findOwnDay(date, context, isOnline);
  // tablesOn has no hours for breakfast, so that is placed by EATEN alone.
  const table = own && meal !== 'breakfast' ? tablesOn(own, meal)[0] : undefined;
  return own && { own, stopKey: table?.stop.stopKey, meal };
}

/** "Where do we go after lunch?" After nothing in particular it goes on from the last answer. */
export const tellBeside =
  (side: 'before' | 'after'): Teller =>
  async (asked) => {
    if (!asked.name) return tellNext(true)(asked);
    const named = await findNamed(asked);
    const plan = named && buildOfflineDayPlan(named.own.trip.bundle, named.own.number);
    if (!plan) return null;
    const visits = daySchedule(plan).filter(
      ({ isVisited, stop }) => isVisited && stop.role !== 'night',
    );
    const at = visits.findIndex(({ stop }) => stop.stopKey === named.stopKey);
    const eaten = named.meal ? EATEN[named.meal] : 0;
    const later = visits.findIndex(({ stop, arrival }) => minutesOn(stop, arrival.at) >= eaten);
    // For a lunch without a table and arrivals at 10:00, 12:00 and 14:00, index 2 is the first to
    // reach 780 minutes: "after" gives 14:00 and "before" gives 12:00. With a table at index 1,
    // they give 2 and 0. If no arrival is late enough, "after" finds nothing and "before" the last
    // visit.
    const first = at >= 0 ? at + 1 : later < 0 ? visits.length : later;
    const next = visits[side === 'after' ? first : (at >= 0 ? at : first) - 1];
    if (next) {
      const told = { place: next.stop.name, time: hourTold(next) };
      return Object.assign(() => ownQuestionTexts.t('own_question.place_at', told), {
        place: told.place,
      });
    }
    // Only today can have nothing left. In all other cases null says that there is no answer here.
    const isToday = named.own.date === asked.today;
    return side === 'after' && isToday ? () => ownTripTexts.t('own_trip.nothing_left') : null;
  };
