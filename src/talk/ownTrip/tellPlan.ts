import { clock } from '@/platform/clock/clock';
import { isKnownRegion } from '@/sentences/looksNamed';
import { mealNamed } from '@/sentences/mealNamed';
import { placeAmong } from '@/sentences/tripWish';
import { hear } from '@/sentences/understand';
import { dateAfter, daysBetween, parseLocalDate } from '@/trips/facts/tripDates';
import { dayCountOf } from '@/trips/facts/tripDays';
import { buildOfflineDayPlan } from '@/trips/timing/dayPlan';
import { daySchedule, type ScheduledVisit } from '@/trips/timing/daySchedule';
import { clockText } from '@/trips/timing/moments';

import { dayTexts } from '../offline/dayTexts';
import { hourTold } from '../offline/hourTold';
import { endOfVisit } from '../offline/nextStop';
import type { SavedPlace, SavedTrip } from '../offline/savedTrips';
import { dateInWords } from './dateInWords';
import { dayNamed } from './dayNamed';
import { ownQuestionTexts } from './ownQuestionTexts';
import { dayOfStop } from './ownStops';
import { ownTripTexts } from './ownTripTexts';
import { datesOf, dayOn, findOwnTrip, type OwnDay } from './ownTrips';
import { planCuesIn, type PlanCues } from './planCues';
import { planTexts } from './planTexts';
import { stayInTown } from './stayInTown';
import { stopsMentioned, townMentioned, townsMentioned } from './stopsMentioned';
import { tellMeals } from './tellMeals';
import { tellNext } from './tellNext';
import { tellPlaces } from './tellOfDay';
import { tellDates, tellVisitOf } from './tellOfTrip';
import type { Asked, Teller } from './teller.types';

const { t } = planTexts;

/** Of a longer trip, the next days are told. */
const DAYS_TOLD = 7;
const STOPS_TOLD = 3;
/** Less is no time of one's own. */
const LEAST_FREE_MS = 45 * 60_000;

/** Those that are still to come, or all of a trip that is over. */
function daysOf(trip: SavedTrip, today: string): OwnDay[] {
  const { from_date } = trip.bundle.trip;
  const days = Array.from({ length: dayCountOf(trip.bundle.trip) ?? 0 }, (_, i) =>
    dayOn(trip, dateAfter(from_date, i) ?? ''),
  ).filter((day) => day !== null);
  const left = days.filter(({ date }) => date >= today);
  return (left.length ? left : days).slice(0, DAYS_TOLD);
}

function visitsOn({ trip, number }: OwnDay): ScheduledVisit[] {
  const plan = buildOfflineDayPlan(trip.bundle, number);
  return (plan ? daySchedule(plan) : []).filter(
    ({ isVisited, stop }) => isVisited && stop.role !== 'night',
  );
}

/** The time between the stops, today from now on, and after the last one. */
function writeFree(visits: ScheduledVisit[], isToday: boolean): string {
  const now = isToday ? clock.now() : 0;
  const ends = visits.map((visit) => ({ ...visit.arrival, at: Math.max(now, endOfVisit(visit)) }));
  const begins = visits.map(({ leaveBy }) => leaveBy);
  const starts = isToday ? [{ ...begins[0], at: now }, ...ends] : ends;
  const hours = starts.flatMap((from, i) => {
    const next = begins[isToday ? i : i + 1];
    // Who is at the airport has left.
    if (!next)
      return visits.at(-1)?.stop.role === 'hub'
        ? []
        : t('own_plan.from', { time: clockText(from) });
    const isFree = next.at - from.at >= LEAST_FREE_MS;
    return isFree ? t('own_plan.hours', { from: clockText(from), to: clockText(next) }) : [];
  });
  return hours.length
    ? t('own_plan.free', { hours: hours.join(dayTexts.t('offline_day.comma')) })
    : t('own_plan.no_free');
}

/** "Friday, June 12: São Jorge Castle at 10:00 · Bonjardim at 13:00." */
function writeDay(own: OwnDay, today: string, { isFree = false, isWhole = false } = {}): string {
  const visits = visitsOn(own);
  if (!visits.length) return tellPlaces(own);
  const places = visits.map((visit) =>
    ownQuestionTexts.t('own_question.place_at', {
      place: visit.stop.name,
      time: hourTold(visit),
    }),
  );
  const free = isFree ? [writeFree(visits, own.date === today)] : [];
  return ownTripTexts.t('own_trip.day', {
    date: dateInWords(own.date),
    places: [...(isFree && isWhole ? [] : places), ...free].join(' · '),
  });
}

interface Question extends Asked {
  trip: SavedTrip;
  cues: PlanCues;
  /** The day that is named. */
  day?: string;
  stops: SavedPlace[];
}

/** "Which day is the castle?" Whoever asks for time beside it wants to see its day. */
function tellStops({ cues, stops, day }: Question): (() => string) | null {
  if (cues.freeTime) return null;
  const onDay = stops.filter((stop) => dayOfStop(stop)?.date === day);
  const visits = (onDay.length ? onDay : stops).flatMap((stop) => tellVisitOf(stop) ?? []);
  return visits.length ? () => visits.map((write) => write()).join('\n') : null;
}

/** "How many nights are we in Prague?", "How many days are left?" */
async function tellLength(question: Question): Promise<(() => string) | null> {
  const { trip, cues, day, said, today } = question;
  const town = townMentioned(trip, said);
  const isOfTown = town && (cues.daysLeft || cues.wholeTrip || cues.isPlanned);
  if (isOfTown && !cues.freeTime) return tellDates({ ...question, name: town });
  if (!cues.daysLeft || day) return null;
  // "How many nights in Venice?" on a trip that doesn't lead there.
  if (!town && placeAmong(hear(said), isKnownRegion))
    return tellDays({ ...question, cues: { ...cues, isPlanned: true } });
  const { to } = datesOf(trip.bundle.trip);
  const [now, last] = [today, to].map(parseLocalDate);
  if (!now || !last || !dayOn(trip, today)) return tellDates({ ...question, name: '' });
  const count = daysBetween(now, last) + 1;
  return () => t('own_plan.days_left', { count, date: dateInWords(to) });
}

/** All days, where a question names none: "When are we free?", "Did I add the market?" */
function tellDays({ trip, today, cues, day, stops }: Question): (() => string) | null {
  const { freeTime: isFree, wholeTrip: isWhole, isPlanned } = cues;
  if (day || stops.length || !(isWhole || isPlanned)) return null;
  const days = daysOf(trip, today);
  const { name } = trip.bundle.trip;
  return () => {
    const told = days.map((own) => writeDay(own, today, { isFree, isWhole }));
    return [...(isPlanned && !isFree ? [t('own_plan.missing', { trip: name })] : []), ...told].join(
      '\n',
    );
  };
}

/** "What are we doing in Florence?" asks for the days there. */
function tellDaysIn({ trip, said, today, cues, day, stops }: Question): (() => string) | null {
  const town = day || stops.length ? undefined : townMentioned(trip, said);
  const stay = town && stayInTown(trip, town);
  if (!stay) return null;
  const there = Array.from({ length: stay.count }, (_, i) =>
    dayOn(trip, dateAfter(stay.from, i) ?? ''),
  ).filter((own) => own !== null);
  const left = there.filter(({ date }) => date >= today);
  const days = (left.length ? left : there).slice(0, DAYS_TOLD);
  return () => days.map((own) => writeDay(own, today, { isFree: cues.freeTime })).join('\n');
}

/** The programme of the day that is named or has the stop that is, or else of today or the first. */
function tellProgramme({ trip, today, cues, day: named, stops }: Question): (() => string) | null {
  const { from, to } = datesOf(trip.bundle.trip);
  const day = named ?? (stops[0] && dayOfStop(stops[0])?.date);
  if (!day && to < today) return null;
  const date = day ?? (from > today ? from : today);
  const own = dayOn(trip, date);
  return () =>
    own
      ? writeDay(own, today, { isFree: cues.freeTime })
      : ownTripTexts.t('own_trip.no_trip', { date: dateInWords(date) });
}

/** "How do we get from Florence to Venice?" is told by the day on which they go there. */
export const tellWay: Teller = async ({ said, today, context, isOnline }) => {
  const trip = await findOwnTrip('', context, isOnline);
  const [, next] = trip ? townsMentioned(trip, said) : [];
  const own = trip && next && dayOn(trip, stayInTown(trip, next)?.from ?? '');
  return own ? () => writeDay(own, today) : null;
};

/**
 * Whatever else is asked about one’s own plan. What the question names is told as far as the trip has
 * it: stops, a town, a day. The programme of a day answers most of the rest.
 */
export const tellPlan: Teller = async (asked) => {
  const { said, today, context, isOnline } = asked;
  const trip = await findOwnTrip('', context, isOnline);
  if (!trip?.bundle.trip.from_date) return null;
  const dates = datesOf(trip.bundle.trip);
  const cues = planCuesIn(said);
  const stops = stopsMentioned(trip, said).slice(0, STOPS_TOLD);
  const day = dayNamed(said, today, dates, cues);
  const question = { ...asked, trip, cues, day, stops };
  const found = tellStops(question) ?? (await tellLength(question));
  if (found) return found;
  const meal = cues.wholeTrip && !cues.freeTime && mealNamed(said);
  if (meal === 'lunch' || meal === 'dinner')
    return tellMeals(meal)({ ...asked, date: day ?? today });
  const days = tellDays(question) ?? tellDaysIn(question);
  const isNow = cues.now && !cues.freeTime && !day && !stops.length;
  return days ?? (isNow ? await tellNext(false)(asked) : null) ?? tellProgramme(question);
};
