/*
 * Finds out which days a wish is about, as sorted indices from 0 without doubles. The steps under
 * `on` are read one by one, some with a look at their neighbours; words like "next" count from
 * where the wished things stand, others from `lately` or `named`.
 */
import type { Step } from './net/listen';
import type { What } from '../order';
import { standsAt, type Said } from './said';
import { thingsIn } from './things';
import type { Wish } from './wishes';

/** The days that a wish names; null where it names none. `lately` is the one that was spoken of last. */
export function daysOf({ has }: Wish, lately: number[] | null, named: number[], said: Said) {
  const { words, plan } = said;
  const all = [...plan.days.keys()];
  const own = (): number[] => {
    // An own list of questions keeps anything asked during this lookup out of `said`.
    const things = thingsIn(has.what, { ...said, questions: [] }, { isEach: true });
    return things.flatMap((what: What) => standsAt(what, null, said).map(({ day }) => day));
  };
  const daysAt = (step: Step | undefined): number[] => {
    const { is, value } = (typeof step === 'number' && words[step]) || { is: '' };
    if (is === 'days') return value as number[];
    if (is === 'town') return all.filter((at) => plan.days[at].town === value);
    if (is === 'edge') return [value === 'first' ? 0 : all.length - 1];
    return is === 'place'
      ? standsAt({ place: value as never }, null, said).map(({ day }) => day)
      : [];
  };
  const found = (has.on ?? []).flatMap((step, at, steps): number[] => {
    if (step === 'next') return own().map((day) => day + 1);
    if (step === 'previous') return own().map((day) => day - 1);
    if (step === 'there') return lately ?? [];
    if (step === 'rest') return all.filter((day) => !named.includes(day));
    if (step === 'other') {
      const here = own().length ? own() : (lately ?? []);
      // Without a day to compare with, each day is held against itself, and so all pass.
      return all.filter(
        (day) => !here.includes(day) && plan.days[day].town === plan.days[here[0] ?? day].town,
      );
    }
    const days = daysAt(step);
    if (!days.length) return [];
    if (steps[at + 1] === 'through') {
      // "Monday through Wednesday" from index 0 to 2 gives 0, 1 and 2; without a readable end it
      // is the first day alone.
      const last = daysAt(steps[at + 2]).at(-1) ?? days[0];
      return all.filter((day) => day >= days[0] && day <= last);
    }
    if (steps[at - 1] === 'not') return all.filter((day) => !days.includes(day));
    return steps[at - 1] === 'since' ? all.filter((day) => day >= days[0]) : days;
  });
  // The day after the last one of three has index 3: it isn't in the plan and drops out.
  const days = [...new Set(found)]
    .filter((day) => day in plan.days)
    .sort((one, other) => one - other);
  return days.length ? days : null;
}
