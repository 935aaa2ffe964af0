import type { What } from '../../server/changes/order';
import type { NamedPlace } from '../../server/changes/read/words/placeNames';
import { mealOf, stopsOn, type SeenPlan } from '../../server/changes/read/seenPlan';
import { isStrange, type Token } from '../../server/changes/read/tokens/token';
import type { Hour } from '../../server/changes/read/tokens/hour';
import { plainText } from '../../server/planner/words/plainText';
import type { Sought } from './notation';

/** Whether a word can be what is sought. */
export type Look = (word: Token) => boolean;

/** What something can look like in a message: the first of these that any word fits. */
export interface Looks {
  known: Look[];
  /** Only for words that nothing else was found at. */
  guessed?: Look[];
}

const is =
  (...those: string[]): Look =>
  (word) =>
    those.includes(word.is);
const isKind = is('kind', 'kinds');
const isOfKind =
  (...kinds: string[]): Look =>
  (word) =>
    isKind(word) && kinds.includes(word.value as string);
const picks =
  (...kinds: string[]): Look =>
  ({ is: own, value }) =>
    own === 'pick' &&
    (value as What[]).some(
      (one) => typeof one === 'object' && 'kind' in one && kinds.includes(one.kind),
    );
const isPlace =
  (isCalled: (name: string) => boolean): Look =>
  ({ is: own, value }) =>
    own === 'place' && isCalled((value as NamedPlace).name);

/** "The museum" may be the Louvre, "our second stop" as well, and "dinner" a restaurant. */
function looksOfStop(name: string, plan: SeenPlan): Look[] {
  const stop = stopsOn(plan, null).find((one) => one.stop.name === name)?.stop;
  if (!stop) return [];
  const isMeal: Look = (word) => word.is === 'meal' && word.value === mealOf(stop);
  const isOne: Look = (word) => word.is === 'kind' && stop.kinds.includes(word.value as string);
  return [
    // "We've had enough of churches, drop the cathedral"
    isOne,
    isOfKind(...stop.kinds),
    picks(...stop.kinds, 'stop'),
    ...(stop.kinds.includes('table') ? [is('tables'), isMeal] : []),
  ];
}

/** "museum", "2 museum" and "#-1 stop", but not "de Young Museum" */
export const kindNamed = (name: string): string | undefined =>
  /^(?:#?-?\d+ )*([a-z][^A-Z]*)$/.exec(name)?.[1];

function looksOfWhat(name: string, plan: SeenPlan): Looks {
  if (name === 'hotel') return { known: [is(name)] };
  // "Ice cream" is one word in the lists.
  const kind = kindNamed(name)?.replaceAll(' ', '');
  if (kind === 'stop') return { known: [isOfKind(kind), picks(kind)] };
  // What the plan has is known by all that people call it.
  const isOwn = stopsOn(plan, null).some(({ stop }) => stop.name === name);
  const parts = plainText(name).split(' ');
  const isPartOf: Look = (word) =>
    isStrange(word) &&
    parts.some(
      (part) => part.startsWith(word.said) || (part.length > 2 && word.said.includes(part)),
    );
  const known = kind
    ? [isOfKind(kind), picks(kind)]
    : [isPlace((own) => own.includes(name) || name.includes(own)), ...looksOfStop(name, plan)];
  return {
    known: [isPlace((own) => own === name), ...known, isPartOf],
    guessed: kind ? [is('kind', 'kinds', 'dish'), isStrange] : isOwn ? [] : [isStrange],
  };
}

function looksOfHour(hour: number): Look[] {
  const isAt =
    (isSo: (at: number) => boolean): Look =>
    ({ is: own, value }) =>
      own === 'hour' && isSo((value as Partial<Hour>).at ?? -1);
  return [
    isAt((at) => at === hour),
    // "Eight" in the evening
    isAt((at) => at % 720 === hour % 720),
    ({ is: own, value }) => own === 'hour' && value === 'that',
  ];
}

const isLength =
  (minutes: number): Look =>
  ({ is: own, value }) =>
    own === 'length' && value === minutes;

function looksOfDish(name: string): Looks {
  const dish = name.toLowerCase();
  return {
    known: [
      ({ is: own, value }) => own === 'dish' && value === dish,
      is('dish'),
      (word) => isStrange(word) && dish.includes(word.said),
    ],
    guessed: [isKind, isStrange],
  };
}

function looksOfDate(date: string, plan: SeenPlan): Look[] {
  const isOwn: Look = ({ is: own, value }) =>
    own === 'days' && plan.days[(value as number[])[0]!]?.date === date;
  return [is('date'), isOwn, is('days', 'figure', 'hour')];
}

/** "A bit later" is half an hour or a whole one, whatever else the message says of lengths. */
export const isUsual = (shift: number): boolean => [30, 60].includes(shift);

export function looksOf(sought: Exclude<Sought, { days: number[] }>, plan: SeenPlan): Looks {
  if ('what' in sought) return looksOfWhat(sought.what, plan);
  if ('dish' in sought) return looksOfDish(sought.dish);
  if ('hour' in sought) return { known: looksOfHour(sought.hour) };
  if ('date' in sought) return { known: looksOfDate(sought.date, plan) };
  if ('span' in sought) return { known: [is('span'), is('length', 'days')] };
  if ('length' in sought) {
    // "1h30 is enough"
    const isHour: Look = ({ is: own, value }) =>
      own === 'hour' && (value as Partial<Hour>).at === sought.length;
    return { known: [isLength(sought.length), isHour, is('length')] };
  }
  const { shift } = sought;
  return { known: [isLength(shift), ...(isUsual(shift) ? [] : [is('length')])] };
}
