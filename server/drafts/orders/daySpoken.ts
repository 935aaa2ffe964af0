import type { Step } from './net/listen';
import { isNextDay } from './making/nextDay';
import { dayNamed } from './making/once';
import type { Days, Order, Place, Read } from './order';
import { stopsOn, type SeenPlan } from './seenPlan';
import { says, type Token } from './token';

const lastOf = (before: Read | undefined) =>
  before && 'orders' in before ? before.orders.at(-1) : undefined;

/** Of several days on which something could be, it is on one by now. */
export function dayOf(before: Read | undefined): Days {
  const days = lastOf(before)?.days ?? null;
  return (days?.length === 1 ? days : before?.on) ?? days;
}

/** The day that a message speaks of which changes nothing yet: it says it, or what it names stands there. */
export function daySpokenOf(plan: SeenPlan, said: Token[], before?: Read): Days {
  const days = said.findLast(({ is }) => is === 'days')?.value as number[] | undefined;
  if (days) return days;
  const what = said.flatMap(({ is, value }) => (is === 'place' ? { place: value as Place } : []));
  const named = dayNamed(plan, [{ do: 'keep', days: null, what }]);
  // "We'll be tired after the castle, so nothing else that day"
  const called = said.flatMap(({ is, value, isThe }) =>
    is === 'kind' && isThe
      ? stopsOn(plan, null).filter(({ stop }) => stop.kinds.includes(value as string))
      : [],
  );
  if (!named && called.length === 1) return [called[0]!.day];
  const town = said.find(({ is }) => is === 'town')?.value;
  const inTown = plan.days.flatMap((day, at) => (day.town === town ? [at] : []));
  if (town && inTown.length) return inTown;
  // "And is that before dinner?"
  return named ?? (says(said, 'and', 'it', 'there', 'then') ? dayOf(before) : null);
}

/** Of these, each day has its own. */
const ofDay = /^(?:lunch|dinner|free|ends)$/;

const isOfHours = (last?: Order) => /^(?:day|free|ease)$/.test(last?.do ?? '');
const isPlanned = (plan: SeenPlan, { is, value, isThe }: Token) =>
  stopsOn(plan, null).some(({ stop }) =>
    is === 'place'
      ? stop.key === (value as Place).key
      : is === 'kind' && isThe && stop.kinds.includes(value as string),
  );

const severalParts =
  /(?:evenings|mornings|afternoons|nights|abende|nachmittage|vormittage|tardes|noches|mañanas|soirs|soirées|matins)$/;

/** "And lunch at one": the day that the last message was about. */
export function daysBefore(
  plan: SeenPlan,
  before: Read | undefined,
  own: Token[],
  steps: Step[],
): Days {
  const last = lastOf(before);
  const [first] = own.filter(({ is }) => !/^(?:\.|,|praise|thanks)$/.test(is));
  const isMore =
    /^(?:and|also|then|so)$/.test(first?.is ?? '') || says(own, 'there') || isNextDay(own);
  // "Dinner at eight on Monday", and then "the others as well"
  if (says(own, 'rest')) return null;
  // "Swap the dinners of Monday and Tuesday", and then "both half an hour later"
  if (says(own, 'both') && last?.days) return last.days;
  // "And every dinner at seven", "earlier dinners in Lisbon"
  if (says(own, 'meal') && says(own, 'each', 'all')) return null;
  // "And leave the evenings free for the festival"
  if (own.some(({ is, said }) => is === 'part' && severalParts.test(said))) return null;
  const town = own.find(({ is }) => is === 'town')?.value;
  const inTown = plan.days.flatMap((day, at) => (town && day.town === town ? [at] : []));
  if (inTown.length && says(own, 'meal')) return inTown;
  // "The bridge in the afternoon", and then "can we rent bikes for that?"
  const isForThat = own.some(({ is }, at) => is === 'for' && own[at + 1]?.is === 'it');
  if (isMore || (isForThat && own.some(({ isDone }) => isDone))) return dayOf(before);
  // "The Orsay before lunch on Tuesday", and then "lunch at one": who changes all lunches says so.
  const isOfDay = says(own, 'meal') || steps.some((step) => ofDay.test(`${step}`));
  if (isOfDay && !says(own, 'each', 'all')) return dayOf(before);
  // "Wednesday afternoon free", and then "the park in the evening": on the day on which that is.
  if (isOfHours(last) && own.some((one) => isPlanned(plan, one))) return null;
  // "Finish early on Friday", and then "all done by two"; "so yes, dinner", and then "at eight"
  const isSame =
    steps[0] === 'anew' ||
    last?.do === 'undo' ||
    // "A lazy Sunday", and then "nothing before eleven"
    ((last?.do === 'day' || (last?.do === 'ease' && last.days?.length === 1)) &&
      steps.some((step) => /^(?:begin|end)/.test(`${step}`)));
  // "What time is dinner on Sunday?", and then "eight would be better"
  const isAsked = !last && says(before?.goesOn ?? [], 'meal');
  // "How many museums are there in Florence?", and then "one is enough"
  const named = steps.find((step) => typeof step === 'number');
  const isNamed = named !== undefined && Number(named) < (before?.goesOn ?? []).length;
  return (last ? isSame : isAsked || isNamed) && !says(own, 'each') ? dayOf(before) : null;
}
