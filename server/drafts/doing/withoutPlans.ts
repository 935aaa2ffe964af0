import { note } from '../../planner/days/stayEntries';
import { say } from '../../planner/words/said';
import { entriesOf } from '../../trips/hours/dayEntries';
import { withEntries } from '../hours/fitting';
import type { Outcome, Work } from '../plan';

/** Nothing on a day but a word on why. */
export function withoutPlans({ plan, telling, words }: Work, at: number): Outcome {
  const day = plan.days[at]!;
  if (!entriesOf(day).some(({ stop }) => stop)) return { refused: words.say('easy_already', {}) };
  const entry = note(say('nothing_planned'));
  return { plan: { ...plan, days: plan.days.with(at, withEntries(day, [entry], telling)) } };
}
