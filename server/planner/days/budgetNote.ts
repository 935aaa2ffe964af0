import type { Money } from '../reading/readBudget';
import type { Leg, Wish } from '../reading/wish.types';
import { say, town, type Said } from '../words/said';
import type { Entry } from './entry.types';
import { townOf } from './townOf';
import { costIn, type CostedDay } from './tripCost';

/** Whether days keep within the sum that the traveller has named. */
export function budgetNote({ sum, currency }: Money, days: CostedDay[], people: number): Said {
  const { total_low: low, total_high: high } = costIn(currency, days, people);
  const key = sum >= high ? 'budget_fits' : sum >= low ? 'budget_tight' : 'budget_over';
  const cost = { money: low, upTo: high, currency };
  return say(key, { money: { money: sum, currency }, cost });
}

/** The same for a new trip. What a town without a guide costs, nobody knows. */
export function newBudgetNote({ money, taste }: Wish, legs: Leg[], days: CostedDay[]): Said | null {
  if (!money) return null;
  const { sum, currency } = money;
  const bare = legs.find(({ place }) => place.type === 'town');
  return bare
    ? say('budget_unknown', { money: { money: sum, currency }, place: town(townOf(bare).name) })
    : budgetNote(money, days, taste.adults + taste.kids);
}

/** The sum with which such a note compares the days. */
export function budgetIn<Stop>(entry: Entry<Stop>): Money | null {
  const [said] = entry.is === 'note' ? entry.said : [];
  const money = said?.say.startsWith('budget_') && said.with?.cost ? said.with.money : null;
  return typeof money === 'object' && money && 'money' in money
    ? { sum: money.money, currency: money.currency as Money['currency'] }
    : null;
}
