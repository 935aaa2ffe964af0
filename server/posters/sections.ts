/*
 * Turns the days of a trip into the sections and the chain of stops on a poster. Both start from
 * legsOf, which groups neighbouring days by town; sectionsOf then has the legs joined until three
 * at most are left, while routeOf keeps them all. Days have to come in travel order, because the
 * grouping looks at neighbours and the labels at the first and last day.
 */
import type { PosterLanguage } from '../../src/posters/posterWords';
import type { TripSummaryRouteStop, TripSummarySection } from '../../src/records/tripSummary';
import { inUnits, type TripWords } from '../planner/words/tripWords';
import type { ToldDay } from '../trips/day/tellDay';
import { pickOfDay, sightsOfDay } from './dayPicks';
import { sayOnPoster } from './posterTexts';

interface Leg {
  town: string;
  days: ToldDay[];
}

const MOST_SECTIONS = 3;
const MOST_EXPERIENCES = 3;

/**
 * Takes what stands before the first Latin, Arabic or ideographic comma: 'Lisbon, Portugal' gives
 * 'Lisbon'. If that is missing or blank, the name of the route point steps in.
 */
const townOf = ({ record, routePoint }: ToldDay, { place }: TripWords): string =>
  place(record.trip_region?.split(/[,،、]/)[0]?.trim() || routePoint.name || '');

/** Days in the same town that follow each other. */
export function legsOf(days: ToldDay[], words: TripWords): Leg[] {
  const legs: Leg[] = [];
  for (const day of days) {
    const town = townOf(day, words);
    // Compares with the last leg alone, so Rome, Florence, Rome stays three legs and the order of
    // the trip is kept.
    if (legs.at(-1)?.town === town) legs.at(-1)!.days.push(day);
    else legs.push({ town, days: [day] });
  }
  return legs;
}

/** As many as stand beside each other. The two shortest neighbours share one until it is so. */
function joined(legs: Leg[]): Leg[] {
  const left = [...legs];
  while (left.length > MOST_SECTIONS) {
    // Each size is the days of a leg and the next one together. Legs of 1, 3, 1 and 1 days give 4,
    // 4 and 2, so the last two are joined and 1, 3, 2 remain. Of equal pairs the first is taken.
    const sizes = left.slice(1).map((leg, i) => leg.days.length + left[i].days.length);
    const at = sizes.indexOf(Math.min(...sizes));
    const [a, b] = left.slice(at, at + 2) as [Leg, Leg];
    left.splice(at, 2, { town: `${a.town} · ${b.town}`, days: [...a.days, ...b.days] });
  }
  return left;
}

/**
 * Needs at least one day. Days 2, 3 and 4 give 'Days 2–4' in English, and day 2 alone gives 'Day
 * 2'. A day without an index counts as 1.
 */
export function daysLabel(days: ToldDay[], language: PosterLanguage): string {
  const [from, to] = [days[0], days.at(-1)!].map(({ record }) => record.day_index ?? 1);
  return from === to
    ? sayOnPoster(language, 'day', { day: from })
    : sayOnPoster(language, 'days', { from, to });
}

export const sectionsOf = (days: ToldDay[], words: TripWords): TripSummarySection[] =>
  joined(legsOf(days, words)).map((leg, i) => {
    const picks = leg.days.flatMap(pickOfDay);
    const picked = new Set(picks.map((pick) => pick.attraction_name));
    // One of each day before a second of any.
    const others = leg.days.map((day) => sightsOfDay(day).filter(({ name }) => !picked.has(name)));
    // With sights A, B on one day and C, D, E on the next, the turns give A, C, B, D, E, and A, C,
    // B are kept. A day that has run out adds nothing.
    const inTurn = [0, 1, 2].flatMap((turn) =>
      others.flatMap((sights) => sights[turn]?.name ?? []),
    );
    return {
      section_number: i + 1,
      title: leg.town,
      days_label: daysLabel(leg.days, words.language as PosterLanguage),
      day_picks: picks,
      optional_experiences: [...new Set(inTurn)].slice(0, MOST_EXPERIENCES),
    };
  });

/** The towns of a trip; the days of one that stays in a single town. */
export function routeOf(days: ToldDay[], words: TripWords): TripSummaryRouteStop[] {
  const legs = legsOf(days, words);
  const language = words.language as PosterLanguage;
  if (legs.length > 1) {
    return legs.map(({ town, days: stay }) => ({
      label: town,
      day_index: stay[0].record.day_index,
      transportation_mode_icon: stay[0].record.transportation_mode_icon,
      days_count_label: inUnits(stay.length, 'day', language),
    }));
  }
  // With a single town the chain is made of the days' picks instead, and a day whose picks are all
  // cleared has no stop in it.
  return days.flatMap((day) =>
    pickOfDay(day)
      .filter(({ cleared }) => !cleared)
      .map((pick) => ({
        label: pick.attraction_name,
        day_index: pick.day_index,
        transportation_mode_icon: day.record.transportation_mode_icon,
        days_count_label: daysLabel([day], language),
      })),
  );
}
