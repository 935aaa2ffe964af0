import type { Days, Meal, Part, When } from './order';
import { takeWhats, withCase, type Said } from './said';
import { whats } from './token';

export interface Hour {
  at: number;
  isExact: boolean;
}

/** Since when "eight" is in the morning, and before that in the evening. */
const usual = { lunch: 660, dinner: 1020, begin: 330, end: 720, visit: 480 };
type Use = keyof typeof usual;
export const NOON = 720;

const hourOf = (hour: Hour, use: Use) =>
  !hour.isExact && hour.at < usual[use] && hour.at < NOON ? hour.at + NOON : hour.at;

/** "Can we eat at eight?" */
export const mealAt = ({ at }: Hour): Meal =>
  at >= usual.dinner || (at >= 330 && at < usual.lunch) ? 'dinner' : 'lunch';

export const hourIn = (said: Said) =>
  said.left().find(({ is }) => is === 'hour')?.value as Hour | undefined;

const anyHour = ['hour', ...withCase(['hour'], 'latest', 'from', 'until', 'before', 'after')];

export function takeHour(said: Said, use: Use, types = anyHour) {
  const token = said.take(...types);
  return token && { at: hourOf(token.value as Hour, use), case: token.case };
}

/** "An hour later", "earlier" */
export function takeShift(said: Said): number | undefined {
  const isEarlier = said.says('earlier');
  if (!isEarlier && !said.says('later')) return undefined;
  const minutes = (said.take('length')?.value as number | undefined) ?? 60;
  return isEarlier ? -minutes : minutes;
}

/** "A quieter evening tonight" names it twice. */
export function takePart(said: Said): Part | undefined {
  const [part, ...more] = said.left().filter((one) => one.is === 'part' && !one.case);
  if (part && more.every(({ value }) => value === part.value)) said.takeAll('part');
  return part?.value as Part | undefined;
}

const limits: Record<string, When['limit']> = {
  latest: 'latest',
  until: 'latest',
  before: 'latest',
  from: 'earliest',
  after: 'earliest',
};

/** When something shall be. Where `on` names other days than its own, "later" is about no hour. */
export function takeWhen(
  said: Said,
  meal: Meal | undefined,
  on: Days,
  own?: When['edge'],
  isThere = false,
): When | undefined {
  const [before] = takeWhats(said, withCase(whats, 'before'), { on });
  const [after] = takeWhats(said, withCase(whats, 'after'), { on });
  const part = takePart(said);
  const sun = said.take('sun')?.value as When['sun'];
  const hour = takeHour(said, part === 'forenoon' ? 'begin' : part ? 'end' : (meal ?? 'visit'));
  const edge = own ?? (said.take('edge')?.value as When['edge']);
  const isBeforeDinner = typeof before === 'object' && 'meal' in before && before.meal === 'dinner';
  // "Last on Monday, before dinner" is last, and "first after lunch" only after it.
  const isLast = edge === 'last' && isBeforeDinner;
  const isAfter = edge === 'first' && !before && !!after;
  // "At nine, as soon as it opens"
  const isOpening = edge === 'first' && !!hour;
  const beside = isLast ? undefined : (before ?? after);
  const isDated = !!on && !meal && !isThere;
  const isSet = isDated || !!(hour ?? edge ?? (meal ? undefined : part) ?? sun ?? beside);
  const isCounted = said.left().some(({ is }) => is === 'length');
  const by = isSet && !isCounted ? undefined : takeShift(said);
  const when: When = {
    ...(hour && { at: hour.at }),
    // "Push dinner back until nine"
    ...(hour?.case &&
      !(hour.case === 'until' && said.says('later')) && { limit: limits[hour.case] }),
    ...(by !== undefined && { by }),
    // "First thing in the morning"
    ...(part && !hour && !meal && !(edge === 'first' && part === 'forenoon') && { part }),
    ...(sun && { sun }),
    ...(beside && { beside: { side: before ? 'before' : 'after', what: beside } }),
    ...(edge && !isAfter && !isOpening && { edge }),
  };
  return Object.keys(when).length ? when : undefined;
}
