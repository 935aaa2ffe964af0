import { isCalled } from './kindsOf';
import type { Answer, Step } from './net/listen';
import type { Place } from './order';
import { stopsOn, type SeenPlan } from './seenPlan';
import { deedsOf } from './staysAfterAll';
import { says, type Token } from './token';

/** With these, the day that was spoken of is meant. */
const goingOn = ['days', 'there', 'also', 'then', 'it', 'instead', 'rather', 'other'];

/** The days on which the plan has a place, or "the castle" as it is called. */
function daysWith({ is, said, value }: Token, plan: SeenPlan): number[] {
  const all = stopsOn(plan, null);
  if (is === 'place')
    return all.flatMap(({ stop, day }) => (stop.key === (value as Place).key ? day : []));
  const ofKind = all.filter(({ stop }) => stop.kinds.includes(value as string));
  const called = ofKind.filter(({ stop }) => isCalled(stop.name, said, value as string));
  return (called.length ? called : ofKind).map(({ day }) => day);
}

/** What the last message has said of a day's hours, so that nothing new is wanted then. */
const easing = [
  '=free',
  '=begins',
  '=ends',
  '=begin later',
  '=end earlier',
  '=ease calm',
  '=ease walk',
];

/**
 * "Wednesday afternoon free for shopping", and then "the park in the evening": who names a place, and no day, means the one
 * on which it stands. What is new comes to any day but the free one, or the one that is to begin late.
 */
export function onItsOwnDay(
  answers: Answer[],
  around: Token[],
  own: Token[],
  plan: SeenPlan,
): Answer[] {
  if (!around.length || says(own, ...goingOn)) return answers;
  const since = around.length + 1;
  const isFree = says(around, ...easing);
  const withoutDay = (steps: Step[]): Step[] => {
    const at = steps.indexOf('on');
    const on = at > 0 ? around[steps[at + 1] as number] : undefined;
    // "The castle", and not "a castle"
    const isOwn = steps[1] === 'own';
    // "Something vegetarian on Saturday", and then "a coffee after the Jewish Quarter": on the day on which that is.
    const beside = steps.findIndex((step) => step === 'after' || step === 'before');
    const anchor = beside > 0 ? own[(steps[beside + 1] as number) - since] : undefined;
    if (steps[0] === 'put' && on?.is === 'days' && anchor?.is === 'place') {
      const days = daysWith(anchor, plan);
      const isThere = days.some((day) => (on.value as number[]).includes(day));
      return days.length && !isThere ? [...steps.slice(0, at), ...steps.slice(at + 2)] : steps;
    }
    const what = own[(steps[isOwn ? 2 : 1] as number) - since];
    const isNamed = what?.is === (isOwn ? 'kind' : 'place') || (isFree && what?.is === 'kind');
    if (steps[0] !== 'put' || on?.is !== 'days' || !what || !isNamed) return steps;
    // "And the Colosseum earlier" is about its own day, and "and the Colosseum in the morning" may be about that one.
    const isShift = steps.includes('earlier') || steps.includes('later');
    const isOnlyDay = !isFree && steps.length === (isOwn ? 5 : 4);
    if (!isShift && (says(own, 'and') || isOnlyDay)) return steps;
    const there = isOwn || what.is === 'place' ? daysWith(what, plan) : [];
    const isElsewhere = there.every((day) => !(on.value as number[]).includes(day));
    return isElsewhere && (there.length || isFree)
      ? [...steps.slice(0, at), ...steps.slice(at + 2)]
      : steps;
  };
  return answers.map((answer) =>
    answer.steps[0] === 'anew'
      ? answer
      : { ...answer, steps: deedsOf(answer.steps).flatMap(withoutDay) },
  );
}

/** "The museum in the morning", and then "dinner near the beach": near what they name, and not near what was spoken of. */
export function nearOwn(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const since = around.length + 1;
  const named = own.filter(({ is }) => /^(?:place|kind)$/.test(is));
  const [one, ...more] = named;
  if (!around.length || !one || more.length || !says(own, 'near', '<near')) return answers;
  const at = since + own.indexOf(one);
  const isOld = (step: Step | undefined) => typeof step === 'number' && step < since;
  return answers.map((answer) => {
    const near = answer.steps.indexOf('near') + 1;
    if (!near || answer.steps.includes(at) || !isOld(answer.steps[near])) return answer;
    const there: Step[] = one.is === 'kind' ? ['own', at] : [at];
    return { ...answer, steps: answer.steps.toSpliced(near, 1, ...there) };
  });
}
