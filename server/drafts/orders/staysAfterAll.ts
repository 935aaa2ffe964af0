import type { Answer, Step } from './net/listen';
import type { NamedPlace } from './placeNames';
import { ends, isMark, isWhat, says, type Token } from './token';
import { isDeed, wishesOf } from './making/wishesOf';

/** What can stand beside a name that only comes back: "put the Uffizi back", "no, I do want to see the Uffizi". */
const light =
  'keep undo put want see not no correct we they can it is later more rather praise also all both'.split(
    ' ',
  );
const comesBack = ['keep', 'undo', 'put', 'want', 'see', 'not'];

/** The parts of a message; places with "and" between them are in one. */
export function partsOf(own: Token[]): Token[][] {
  const words = own.filter(({ is }) => is !== '-');
  const isPlace = (at: number) => words[at]?.is === 'place';
  // "The castle and the bridge", and not "the castle. The bridge can stay"
  const isBetween = (at: number) => words[at]?.is !== '.' && isPlace(at - 1) && isPlace(at + 1);
  const parts: Token[][] = [[]];
  for (const [at, word] of words.entries())
    if (!ends.includes(word.is) || isBetween(at)) parts.at(-1)!.push(word);
    else parts.push([]);
  return parts;
}

/** Steps of an answer, one order after the other. */
export function deedsOf(steps: Step[]): Step[][] {
  const deeds: Step[][] = [];
  for (const step of steps)
    if (isDeed(step)) deeds.push([step]);
    else deeds.at(-1)?.push(step);
  return deeds;
}

/** "Drop Petřín Hill", and then "keep the hill": the one of that kind that has gone. */
function calledByKind(own: Token[], gone: Token[]): Token[] {
  return own.map((token) => {
    const [place, ...more] = gone.filter(({ value }) =>
      (value as NamedPlace).kinds.includes(token.value as string),
    );
    return token.is === 'kind' && !token.isA && place && !more.length
      ? { ...token, is: 'place', value: place.value }
      : token;
  });
}

const whatOf = (steps: Step[]): Step[] => wishesOf(steps)[0]?.has.what ?? [];
const keyOf = (token: Token | undefined) =>
  token?.is === 'place' ? (token.value as NamedPlace).key : null;

/** What a message names to stay of all that has gone: by its name, or, where that is null, as one of a kind. */
function keptIn(own: Token[], gone: (string | null)[]): Token[] {
  return partsOf(own).flatMap((part) => {
    const places = part.filter(({ is }) => is === 'place');
    if (!says(part, ...comesBack) || says(part, 'drop', 'only')) return [];
    const isOnly = part.every(({ is }) => is === 'place' || light.includes(is));
    const isKept = says(part, 'keep') && part.filter(isMark).length === places.length;
    return places.filter((one) =>
      gone.includes(keyOf(one)) ? isOnly || isKept : gone.includes(null) && isKept,
    );
  });
}

/** "Drop the castle", and then "keep the castle", with not a word on anything else */
function isSameKind([gone, ...more]: Token[], own: Token[]): boolean {
  const [named, ...others] = own.filter(isWhat);
  const isIt = gone?.is === 'kind' && named?.is === 'kind' && gone.value === named.value;
  return isIt && !more.length && !others.length && !named.isA && !says(own, 'drop', 'only');
}

/** An answer that says the last message once more, with its own days, but for what is `kept`. */
export type Again = Answer & { isAgain?: true; kept?: Token[] };

/**
 * "No, leave the Uffizi, and drop the Accademia instead": of all that the last message has taken out, only what is
 * named comes back. The rest of it stays as it was said, whatever the answers make of that.
 */
export function staysAfterAll(answers: Answer[], around: Token[], said: Token[]): Again[] {
  const last = deedsOf(around.map(({ is }, at) => (is.startsWith('=') ? is.slice(1) : at)));
  const dropped = last.flatMap((steps) =>
    steps[0] === 'drop' ? whatOf(steps).flatMap((step) => around[step as number] ?? []) : [],
  );
  const own = calledByKind(
    said,
    dropped.filter(({ is }) => is === 'place'),
  );
  const whole = [...around, { is: '|', said: '' }, ...own];
  const keyAt = (step: Step) => keyOf(typeof step === 'number' ? whole[step] : undefined);
  const gone = last.flatMap((steps) => (steps[0] === 'drop' ? whatOf(steps).map(keyAt) : []));
  const kept = keptIn(own, gone);
  // "Skip the Bargello for more time at Santa Croce", and then "actually, keep both"
  const isAll = says(own, 'both', 'all') && !own.some(isMark) && !says(own, 'drop', 'only', 'rest');
  const isBack = (isAll || isSameKind(dropped, own)) && says(own, 'keep');
  if (gone.length && isBack) return [{ steps: ['undo'], likelihood: 1 }];
  if (!kept.length) return answers;
  const keys = kept.map(keyOf);
  const isKept = (step: Step) => keyAt(step) !== null && keys.includes(keyAt(step));
  const rest = last.flatMap((steps) => {
    const left = steps[0] === 'drop' ? steps.filter((step) => !isKept(step)) : steps;
    return whatOf(left).length || !whatOf(steps).length ? left : [];
  });
  const ofKind = kept.filter((one) => !gone.includes(keyOf(one)));
  const keeps = ofKind.flatMap((one): Step[] => ['keep', whole.indexOf(one)]);
  /** What is wanted beside that. */
  const isNew = (steps: Step[]) => {
    const said = steps.filter((step) => typeof step === 'number');
    return (
      !/^(?:keep|undo|ask)$/.test(`${steps[0]}`) &&
      (said.length
        ? said.some((step) => step > around.length && !isKept(step))
        : !last.some((one) => one.join() === steps.join()))
    );
  };
  const found = new Map<string, Again>();
  for (const { steps, likelihood } of answers) {
    const all = [...rest, ...keeps, ...deedsOf(steps).filter(isNew).flat()];
    const now = all.length ? ['anew', ...all] : ['undo'];
    const sum = (found.get(now.join())?.likelihood ?? 0) + likelihood;
    found.set(now.join(), { steps: now, likelihood: sum, isAgain: true, kept });
  }
  return [...found.values()].sort((one, other) => other.likelihood - one.likelihood);
}
