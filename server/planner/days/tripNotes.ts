/*
 * Gathers the notes on the whole trip in a fixed order: unknown names, kinds of place not found,
 * missing stays, budget, diets, then the other gaps of the wish. The list is empty when none
 * applies.
 */
import type { Leg, Wish } from '../reading/wish.types';
import { soughtName } from '../words/lexicon';
import { say, type Said } from '../words/said';
import type { TripWords } from '../words/tripWords';
import { newBudgetNote } from './budgetNote';
import { dietNotes } from './dietNotes';
import type { PlannedDay } from './plan.types';
import { missingKinds } from './soughtOn';
import { missingStays } from './wantedStay';

const isToldOn = ({ content }: PlannedDay, key: Said['say']): boolean =>
  content.entries.some((entry) => entry.is === 'note' && entry.said.some(({ say }) => say === key));

/** What a traveller hears of the trip as a whole, before its first day: above all what it doesn't have. */
export function tripNotes(
  wish: Wish,
  legs: Leg[],
  days: PlannedDay[],
  { language }: TripWords,
): Said[] {
  // An own plan is not measured against the traveller's tastes.
  const kinds = wish.own ? [] : missingKinds(legs, wish.taste);
  const budget = newBudgetNote(wish, legs, days);
  const drives = days.some((day) => day.transportation_mode === 'car');
  // A diet note that the first day already tells is left out. One day by car is enough to turn
  // no_rental_car into rental_car_ahead.
  return [
    ...(wish.unknown ?? []).map((name) => say('not_known', { name })),
    ...kinds.map((kind) => say('none_for', { name: soughtName(kind, language) })),
    ...missingStays(legs, wish),
    ...(budget ? [budget] : []),
    ...dietNotes(wish.taste.diets).filter((note) => !isToldOn(days[0], note.say)),
    ...(wish.missing ?? []).map((what) =>
      say(drives && what === 'no_rental_car' ? 'rental_car_ahead' : what),
    ),
  ];
}
