import type { Leg, Wish } from '../reading/wish.types';
import { say, town, type Said } from '../words/said';
import type { PlannedChapter } from './plan.types';
import { costIn } from './tripCost';

/** Whether a plan keeps within the sum that the traveller named. */
export function budgetNote(
  chapters: PlannedChapter[],
  { money, taste }: Wish,
  legs: Leg[],
): Said | null {
  if (!money) return null;
  const { sum, currency } = money;
  const stranger = legs.find(({ place }) => place.type === 'town')?.place;
  if (stranger?.type === 'town') {
    const place = town(stranger.town.name);
    return say('budget_unknown', { money: { money: sum, currency }, place });
  }
  const days = chapters.flatMap((chapter) => chapter.days);
  const people = taste.adults + taste.kids;
  const { total_low: low, total_high: high } = costIn(currency, days, people);
  const key = sum >= high ? 'budget_fits' : sum >= low ? 'budget_tight' : 'budget_over';
  const cost = { money: low, upTo: high, currency };
  return say(key, { money: { money: sum, currency }, cost });
}
