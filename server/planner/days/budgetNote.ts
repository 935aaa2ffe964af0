import { moneyFormat } from '../guide/money';
import type { Leg, Wish } from '../reading/wish.types';
import type { TripWords } from '../words/tripWords';
import type { PlannedChapter } from './plan.types';
import { tripCost } from './tripCost';

/** Whether a plan keeps within the sum that the traveller named. */
export function budgetNote(
  chapters: PlannedChapter[],
  { money, taste }: Wish,
  legs: Leg[],
  words: TripWords,
): string | null {
  if (!money) return null;
  const { sum, currency } = money;
  const format = moneyFormat(currency, words.language);
  const stranger = legs.find(({ place }) => place.type === 'town')?.place;
  if (stranger?.type === 'town') {
    const place = words.place(stranger.town.name);
    return words.say('budget_unknown', { money: format.format(sum), place });
  }
  const days = chapters.flatMap((chapter) => chapter.days);
  const people = taste.adults + taste.kids;
  const { total_low: low, total_high: high } = tripCost(days, currency, people);
  const key = sum >= high ? 'budget_fits' : sum >= low ? 'budget_tight' : 'budget_over';
  return words.say(key, { money: format.format(sum), cost: format.formatRange(low, high) });
}
