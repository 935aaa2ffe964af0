import { isTreat } from '../../../planner/guide/treats';
import { named } from './meant';
import { isDoneAgain } from '../doneAgain';
import { orElse } from '../kindsOf';
import type { Step } from '../net/listen';
import type { Part } from '../order';
import { placeNames } from '../placeNames';
import { stopsOn, type SeenPlan } from '../seenPlan';
import { isStrange, ownOf, says, type Token } from '../token';
import { walkedAt } from './placeMeant';
import { nameOfDoing } from '../tokens/doings';
import type { Told } from './whatsOf';
import type { Wish } from './wishesOf';

type Own = Omit<Told, 'unclear'>;

/** Whether the guide has such sights there; a wine tasting is none of its bars, and a tea ceremony no café. */
const isSeen = (kind: string, plan: SeenPlan): boolean =>
  kind !== 'bar' &&
  !isTreat(kind) &&
  placeNames(plan).some((names) =>
    [...names.values()].some(({ kinds }) =>
      [kind, orElse(kind) ?? kind].some((one) => kinds.includes(one)),
    ),
  );

/** "A cooking class, say fresh pasta" is no plate of it. */
function isTaught(dish: number, message: Token[]): boolean {
  const done = message.findLastIndex(({ isDone }, at) => at < dish && isDone);
  const said = message.slice(done, dish);
  // "Something to eat before the concert, nothing heavy"
  const before = message.slice(0, Math.max(done, 0)).findLast(({ is }) => is !== '-');
  if (before?.is === 'before' || before?.is === 'after') return false;
  const { is, value } = message[dish] ?? { is: '' };
  const isEaten = is === 'dish' || (is === 'kind' && isTreat(value as string));
  return isEaten && !!said[0]?.isDone && !says(said, 'and', 'then', '.', '|');
}

/** "A cooking class" and "a Vespa tour", and not the boat tour that the guide has */
function isActivity(step: Step, { message, plan }: Own): boolean {
  const token = typeof step === 'number' ? message[step] : undefined;
  if (typeof step === 'number' && isTaught(step, message)) return true;
  if (token && isDoneAgain(token, message)) return true;
  // "A karaoke bar"
  const before = typeof step === 'number' ? message[step - 1] : undefined;
  if (token?.is === 'kind' && before?.isDone && isStrange(before))
    return !isSeen(token.value as string, plan);
  // "A street art tour", and not "a boat tour"
  const next = typeof step === 'number' ? message[step + 1] : undefined;
  const isLed = next?.value === 'tour' && !!next.isDone && token?.value !== 'cruise';
  if (token?.is === 'kind' && isLed && token.value !== 'tour') return true;
  // "A boat trip to the islands", where the guide has none
  if (/^(?:cruise|puppets|theatre)$/.test(`${token?.value}`) && !token!.isThe)
    return !isSeen(token!.value as string, plan);
  if (!token?.isDone) return false;
  // "A brewery tour", where there is one to see
  if (token.is === 'kind') return !isSeen(token.value as string, plan) && !token.told?.length;
  return token.is !== '?' || named(message, step as number, plan).is !== 'place';
}

/** "A walk along the river", where the guide has no place for that: one needs an hour for it, and no sight. */
const isStroll = (step: Step, { message, plan }: Own): boolean =>
  message.some((_, at) => walkedAt(message, at) === step) &&
  message[step as number]!.value === 'river' &&
  !isSeen('river', plan);

const [NOON, SUPPER] = [12 * 60, 17 * 60];
/** The part of the day in which something stands that makes room; who cooks instead of a dinner has the evening. */
function partThen(steps: Step[] = [], { message, plan }: Own): Part[] {
  if (steps.includes('dinner')) return ['evening'];
  const keys = steps.map((step) => {
    const value = typeof step === 'number' ? message[step]?.value : undefined;
    return (value as { key?: string } | undefined)?.key;
  });
  const old = stopsOn(plan, null).find(({ stop }) => keys.includes(stop.key))?.stop;
  if (!old?.at) return [];
  const isDinner = old.kinds.includes('table') && old.at > SUPPER;
  return [isDinner ? 'evening' : old.at < NOON ? 'forenoon' : 'afternoon'];
}

/** "A tapas tour one evening", heard as a dinner */
function partSaid({ message }: Own): Part[] | null {
  const [part, ...more] = ownOf(message).filter(({ is }) => is === 'part');
  return part && !more.length ? [part.value as Part] : null;
}

/** "A pasta class in Florence", also where that was heard for the day of the last message. */
function daysFor(on: Step[] | undefined, { message }: Own): Step[] | undefined {
  const since = message.findLastIndex(({ is }) => is === '|');
  const town = message.findIndex(({ is }, at) => at > since && is === 'town');
  const isOwn = on?.some((step) => typeof step !== 'number' || step > since);
  return town < 0 || isOwn ? on : [town];
}

const isPart = (one: string) => /^(?:forenoon|afternoon|evening)$/.test(one);

const isReplacing = (message: Token[]): boolean =>
  says(message, 'instead', 'rather', 'swap', 'turn', 'no', 'not', 'drop', 'than', 'for', 'less');

/** "We'd rather do a tapas tour than another dinner" */
function mealLeft({ message }: Own): Step[] | undefined {
  const at = message.findLastIndex(({ is }) => is === 'instead' || is === 'than');
  const next = message.slice(at + 1).find(({ is }) => !/^(?:-|other|the)$/.test(is));
  return at >= 0 && next?.is === 'meal' ? [next.value as Step] : undefined;
}

/**
 * "A cooking class on Friday instead of the castle": the guide has none, but there can be time for it. What was to
 * make room goes, and the hours are free.
 */
export const withTimeFor = (wishes: Wish[], told: Own): Wish[] =>
  wishes.flatMap((wish): Wish | Wish[] => {
    const { deed, has } = wish;
    const { what = [], instead, at, ...when } = has;
    const [own, ...more] = what.filter((step) => typeof step === 'number');
    const isMeant = /^(?:put|eat)$/.test(deed) && own !== undefined && !more.length;
    const isAfoot = isMeant && isStroll(own, told);
    if (!isMeant || !(isAfoot || isActivity(own, told))) return wish;
    // "Cycle across the Golden Gate Bridge" is in place of nothing.
    const old = isReplacing(told.message) ? (instead ?? mealLeft(told)) : undefined;
    // "A dumpling class": nobody has said that it is in the evening.
    const is = says(told.message, 'part', 'meal') ? wish.is : wish.is.filter((one) => !isPart(one));
    // "Yoga at sunrise"
    const sun = is.includes('sunrise') ? 'forenoon' : is.includes('sunset') ? 'evening' : null;
    const said = sun ? [sun] : is.some(isPart) || at ? [] : (partSaid(told) ?? partThen(old, told));
    const on = old ? when.on : daysFor(when.on, told);
    return [
      ...(old ? [{ deed: 'drop', has: { what: old, on }, is: [] }] : []),
      {
        deed: 'free',
        has: { ...when, on, from: at },
        is: [...is, ...said, ...(isAfoot ? ['while'] : [])],
        ...(!isAfoot && { activity: nameOfDoing(told.message, own) }),
      },
    ];
  });
