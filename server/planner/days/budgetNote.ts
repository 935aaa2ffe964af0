import type { Money } from '../reading/readBudget';
import { say, type Said } from '../words/said';
import type { Entry } from './entry.types';
import { costIn, type CostedDay } from './tripCost';

/** Whether days keep within the sum that the traveller has named. */
export function budgetNote({ sum, currency }: Money, days: CostedDay[], people: number): Said {
  const { total_low: low, total_high: high } = costIn(currency, days, people);
  const key = sum >= high ? 'budget_fits' : sum >= low ? 'budget_tight' : 'budget_over';
  const cost = { money: low, upTo: high, currency };
  return say(key, { money: { money: sum, currency }, cost });
}

/** The sum of such a note. */
export function budgetIn<Stop>(entry: Entry<Stop>): Money | null {
  const [said] = entry.is === 'note' ? entry.said : [];
  const money = said?.say.startsWith('budget_') && said.with?.cost ? said.with.money : null;
  return typeof money === 'object' && money && 'money' in money
    ? { sum: money.money, currency: money.currency as Money['currency'] }
    : null;
}
