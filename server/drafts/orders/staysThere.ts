import { wishesOf } from './making/wishesOf';
import type { Answer, Step } from './net/listen';
import type { NamedPlace } from './placeNames';
import { deedsOf, partsOf } from './staysAfterAll';
import { isStrange, says, type Token } from './token';

/** What can stand beside something that only stays: "that was meant to stay on Friday". */
const light =
  'keep no not correct it is ask tell saying to we they want can also days hour part praise'.split(
    ' ',
  );
/** And beside what was moved as it should be: "only the Orsay was meant to move". */
const moved = [...light, 'only', 'move', 'see', 'put'];

const isThing = ({ is }: Token) => /^(?:place|kind|meal)$/.test(is);
const isLight = (token: Token, codes: string[]): boolean =>
  isThing(token) || isStrange(token) || codes.includes(token.is);

/** What a part of a message says to stay; "that" is what the part before it has named. */
function keptIn(part: Token[], before: Token[] = []): Token[] {
  const isStill = says(part, 'keep') && part.every((one) => isLight(one, light));
  const own = part.filter(isThing);
  const named = before.filter(isThing);
  const isIt = !own.length && named.length === 1 && says(part, 'it');
  return isStill ? (isIt ? named : own) : [];
}

/** "The Louvre", and "the museum" that it is */
function isSame(one: Token, other: Token): boolean {
  if (one.is !== other.is) {
    const [place, kind] = one.is === 'place' ? [one, other] : [other, one];
    const { kinds = [] } = (place.value ?? {}) as Partial<NamedPlace>;
    return place.is === 'place' && kinds.includes(kind.value as string);
  }
  return one.is === 'place'
    ? (one.value as NamedPlace).key === (other.value as NamedPlace).key
    : one.value === other.value;
}

const whatOf = (steps: Step[]): Step[] => wishesOf(steps)[0]?.has.what ?? [];
/** "The Louvre on Friday", "dinner at seven": as steps of a message. */
function stays(thing: Token, part: Token[], at: (token: Token) => number): Step[] {
  const [on, hour] = ['days', 'hour'].map((code) => part.find(({ is }) => is === code));
  if (thing.is === 'meal')
    return hour ? ['put', thing.value as Step, 'at', at(hour), ...(on ? ['on', at(on)] : [])] : [];
  const what: Step[] = [...(thing.is === 'kind' ? (['own'] as const) : []), at(thing)];
  return on ? ['put', ...what, 'on', at(on)] : ['keep', ...what];
}

/** "No museums on Sunday", and then "the one on Saturday can stay": nobody who says so wants that to go. */
function oneStays(answers: Answer[], own: Token[]): Answer[] {
  const isOnly = own.every((one) => isLight(one, light) || /^(?:-|one|\.)$/.test(one.is));
  if (!isOnly || !says(own, 'it') || own.some(isThing)) return answers;
  return answers.map((answer) =>
    answer.steps.slice(0, 2).join() === 'anew,drop'
      ? { ...answer, steps: ['keep', ...answer.steps.slice(2)] }
      : answer,
  );
}

/** The same where nothing was said before: what only moves, each to its day. */
function onlyMoved(answers: Answer[], own: Token[]): Answer[] {
  const parts = partsOf(own);
  const kept = parts.filter((part, at) => keptIn(part, parts[at - 1]).length);
  const others = parts.filter((part) => !kept.includes(part) && part.some(isThing));
  const isMoved = (part: Token[]) =>
    says(part, 'move') &&
    part.filter(isThing).length === 1 &&
    part.filter(({ is }) => is === 'days').length === 1 &&
    part.every((one) => isLight(one, moved));
  const isRest = (part: Token[]) => part.some(isThing) || part.every((one) => isLight(one, moved));
  // "Leave the Colosseum alone, but move the Forum" is clear.
  const isKnown = !!answers[0]?.steps.includes('keep');
  const isMeant = !isKnown && kept.length > 0 && others.length > 0 && others.every(isMoved);
  if (!isMeant || !parts.every(isRest)) return answers;
  const at = (token: Token) => own.indexOf(token);
  const steps = others.flatMap((part): Step[] => stays(part.find(isThing)!, part, at));
  return [{ steps, likelihood: 1 }];
}

/**
 * "Sorry, the Louvre should stay on Thursday, only the Orsay was meant to move": what stays is as it was before, and what the
 * last message has done to anything else is as it was said.
 */
export function staysThere(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  if (!around.length) return says(own, 'keep') ? onlyMoved(answers, own) : answers;
  const last = deedsOf(around.map(({ is }, at) => (is.startsWith('=') ? is.slice(1) : at)));
  if (says(own, 'keep') && says(around, '=drop')) return oneStays(answers, own);
  if (!says(own, 'keep') || !says(around, '=put')) return answers;
  const parts = partsOf(own);
  const all = parts.map((part, at) => ({ part, kept: keptIn(part, parts[at - 1]) }));
  const kept = all.flatMap((one) => one.kept);
  const isAt = (thing: Token) => (step: Step) =>
    typeof step === 'number' ? isSame(thing, around[step]!) : thing.value === step;
  const isSpoken = (thing: Token) => last.flatMap(whatOf).some(isAt(thing));
  const isRest = ({ part, kept: own }: (typeof all)[number]) =>
    own.length > 0 ||
    part.every((one) => (isThing(one) ? kept.includes(one) || isSpoken(one) : isLight(one, moved)));
  const isMeant = ({ part }: (typeof all)[number]) =>
    says(own, 'correct') && part.every((one) => one.is === 'place' || one.is === 'correct');
  if (!kept.length || !all.every((one) => isRest(one) || isMeant(one))) return answers;
  const at = (token: Token) => around.length + 1 + own.indexOf(token);
  const old = kept.filter(isSpoken);
  // "I meant on top of it, the boat trip should stay": the park is still wanted.
  const isMore = answers[0]?.steps.includes('keep') && deedsOf(answers[0].steps).length > 1;
  if (!old.length && isMore) return answers;
  if (!old.length) {
    const still = all.flatMap((one) => one.kept.flatMap((thing) => stays(thing, one.part, at)));
    return still.length ? [{ steps: still, likelihood: 1 }] : answers;
  }
  const isOld = (step: Step) => old.some((thing) => isAt(thing)(step));
  // "I meant Casa Batlló, La Pedrera can stay": that is to go where the other one went.
  const [meant, ...more] = own.filter((one) => one.is === 'place' && !kept.includes(one));
  if (meant && !more.length && old.length === 1 && says(own, 'correct') && !isSpoken(meant)) {
    const steps = last.flat().map((step) => (isOld(step) ? at(meant) : step));
    return [{ steps: ['anew', ...steps.filter((step) => step !== 'own')], likelihood: 1 }];
  }
  const rest = last.flatMap((steps) => {
    const left = steps.filter((step) => !whatOf(steps).includes(step) || !isOld(step));
    return whatOf(left).length ? left : [];
  });
  return rest.length ? [{ steps: ['anew', ...rest], likelihood: 1 }] : answers;
}
