import { wishesOf } from './making/wishesOf';
import type { Answer, Step } from './net/listen';
import { deedsOf } from './staysAfterAll';
import { ends, isMark, isWhat, says, type Token } from './token';

/** "Only Monday, put the other days back": nobody who says so wants all days but Monday. */
export function onlyThere(answers: Answer[], message: Token[]): Answer[] {
  const words = message.filter(({ is }) => is !== '-');
  const isOnly = (step?: Step) => {
    const token = typeof step === 'number' ? message[step] : undefined;
    const at = token?.is === 'days' ? words.indexOf(token) : -1;
    return at >= 0 && (words[at - 1]?.is === 'only' || words[at + 1]?.is === 'only');
  };
  return answers.map((answer) => ({
    ...answer,
    steps: answer.steps.filter((step, at, steps) => step !== 'not' || !isOnly(steps[at + 1])),
  }));
}

/** "Not on Thursday", and not "why not Thursday?" */
const isDenied = (message: Token[], at: number): boolean => {
  const words = message.slice(0, at).filter(({ is }) => is !== '-');
  return words.at(-1)?.is === 'not' && !/^(?:\?|ask)$/.test(words.at(-2)?.is ?? '');
};

/**
 * "Not on Thursday", and then "the windmills instead": not on Thursday either. "But not on the first day" is any other than
 * that, and may be the one on which it is.
 */
export function stillNotThen(answers: Answer[], message: Token[]): Answer[] {
  const since = message.findLastIndex(({ is }) => is === '|');
  const out = message.findIndex(
    ({ is }, at) => is === 'days' && at > since && isDenied(message, at),
  );
  // "Another day than Sunday", and then "no dinner that night"
  const own = message.slice(since + 1).filter(({ is }) => !/^(?:-|\.|\?\?)$/.test(is));
  const isThat = says(own, 'there') || own.at(-1)?.is === 'then';
  const meant = (step: Step, at: number, steps: Step[]): Step[] => {
    const isAny = (step === 'other' || step === 'next') && steps[at - 1] === 'on';
    // "Can it go somewhere else?" still holds.
    if (isAny && out >= 0 && !says(message.slice(0, since), '=other')) return ['not', out];
    const isDay = typeof step === 'number' && message[step]?.is === 'days';
    const isOut =
      isDay && ((!isThat && message[step - 1]?.is === '=not') || isDenied(message, step));
    return isOut && steps[at - 1] !== 'not' ? ['not', step] : [step];
  };
  return answers.map((answer) => ({ ...answer, steps: answer.steps.flatMap(meant) }));
}

const correcting = 'no not only correct rather instead swap move other it'.split(' ');

const valuesOf = (tokens: Token[], is: RegExp) =>
  tokens.flatMap((token) => (is.test(token.is) ? JSON.stringify(token.value) : []));

/**
 * "Something fun instead of the Orangerie", and then "a zoo on Thursday": another thing on another day takes the place of
 * nothing, unless they say so.
 */
function isOtherWish(around: Token[], own: Token[]): boolean {
  const [days, old] = [own, around].map((tokens) => valuesOf(tokens, /^days$/));
  // "After dinner on Saturday" is still about what was to be in the evening.
  const words = own.filter(({ is }) => is !== '-');
  const named = words.filter((_one, at) => !/^(?:after|before)$/.test(words[at - 1]?.is ?? ''));
  const things = valuesOf(named, /^(?:place|kinds?|dish|meal)$/);
  const known = valuesOf(around, /^(?:place|kinds?|dish|meal)$/);
  const isDenied = own.some(({ is }, at) => is === 'not' && isMark(own[at + 1] ?? own[at]!));
  return (
    things.length > 0 &&
    !things.some((one) => known.includes(one)) &&
    (says(own, 'also') || (!!days?.length && !days.some((one) => old?.includes(one)))) &&
    !isDenied &&
    !says(own, 'no', 'only', 'correct', 'rather', 'instead', 'swap', 'move', 'it', 'other')
  );
}

const isEaten = ({ is }: Token) => /^(?:meal|tables|dish|=lunch|=dinner|=eat.*)$/.test(is);

/** "Kamakura on Monday", and then "I meant parks, not food": that corrects an answer, and not the plan. */
function isOfAnswer(around: Token[], own: Token[]): boolean {
  const words = own.filter(({ is }) => is !== '-');
  const isOut = (one: Token, at: number) => isEaten(one) && words[at - 1]?.is === 'not';
  return says(own, 'correct') && words.some(isOut) && !around.some(isEaten);
}

/** "Drop a museum on Wednesday", and then "and one on Tuesday": that takes the place of nothing. */
export function moreNotAnew(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const [first] = own.filter(
    ({ is }) => is !== '-' && !ends.includes(is) && !/^(?:praise|thanks|\?)$/.test(is),
  );
  const at = own.findIndex((token) => token === first);
  const isMore = first?.is === 'also' || own[at - 1]?.is === 'and';
  const isOn = isMore && says(own, 'days') && !says(own, ...correcting);
  if (isOfAnswer(around, own))
    return answers.map((answer) => {
      const [deed = '', ...steps] = answer.steps.filter((step) => step !== 'anew');
      const on = steps.indexOf('on');
      return { ...answer, steps: [deed, ...(on < 0 ? steps : steps.slice(0, on))] };
    });
  if (!isOn && !isOtherWish(around, own)) return answers;
  return answers.map((answer) =>
    answer.steps[0] === 'anew' ? { ...answer, steps: answer.steps.slice(1) } : answer,
  );
}

/** With these, more of the last message is meant than is said. */
const widening = 'instead also keep undo both all rest each other'.split(' ');

const hasOf = (steps: Step[]) => wishesOf(steps)[0]?.has ?? {};
const isAbout = (steps: Step[]) => `${steps[0]} ${hasOf(steps).what}`;

const lastDeeds = (around: Token[]): Step[][] =>
  deedsOf(around.map(({ is }, at) => (is.startsWith('=') ? is.slice(1) : at)));

/** "One museum less", and then "not that one, the other": that is still one of them. */
export function stillOne(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const last = lastDeeds(around).find(([deed]) => deed === 'drop') ?? [];
  const [one, old, ...more] = hasOf(last).what ?? [];
  if (one !== 'one' || more.length || says(own, 'also', 'all', 'both', 'rest')) return answers;
  return answers.map((answer) =>
    answer.steps.slice(0, 2).join() === 'anew,drop' && !answer.steps.includes('one')
      ? {
          ...answer,
          steps: answer.steps.flatMap((step) => (step === old ? ['one', step] : [step])),
        }
      : answer,
  );
}

/** An order of a correction, with what it leaves unsaid of the one that it corrects. */
function withOld(steps: Step[], last: Step[][]): Step[] {
  const [old, ...more] = last.filter((one) => isAbout(one) === isAbout(steps));
  const now = hasOf(steps);
  if (!old || more.length || !now.what) return steps;
  const { on = [], instead = [] } = hasOf(old);
  const isThen = !now.on || `${now.on}` === `${on}`;
  return [
    ...steps,
    ...(instead.length && !now.instead && isThen ? ['instead', ...instead] : []),
    ...(on.length && !now.on ? ['on', ...on] : []),
    // "The zoo instead of the brewery", and then "no, on Wednesday": nobody wants the brewery.
    ...(instead.length && !now.instead && !isThen ? ['drop', ...instead] : []),
  ];
}

/**
 * "A park instead of the castle", and then "go there after lunch": the castle stays out, and the park on its day, though
 * nobody speaks of them any more.
 */
export function stillSo(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  if (says(own, ...widening)) return answers;
  const last = lastDeeds(around);
  return answers.map((answer) =>
    answer.steps[0] === 'anew'
      ? {
          ...answer,
          steps: ['anew', ...deedsOf(answer.steps).flatMap((one) => withOld(one, last))],
        }
      : answer,
  );
}

const EASED = ['=ease calm', '=ease walk'];

const tried = [
  ...ends,
  '??',
  'we',
  'no',
  'not',
  'tell',
  'other',
  'it',
  'correct',
  'is',
  'ask',
  'want',
];

/** "Take something out", and then "not that one, something else": that takes the place of what has gone. */
export function notThatOne(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const isOther = says(own, 'other', 'turn');
  const isNotIt = says(own, 'not', 'instead', '<instead') && (isOther || says(own, 'it'));
  // "We want to see that one, drop another"
  const isSeen = says(own, 'see') && says(own, 'it') && says(own, 'drop') && says(own, 'more');
  // "Hmm, we've been there. Something else?"
  const isKnown = isOther && own.every(({ is }) => is === '-' || tried.includes(is));
  const isMeant =
    isSeen ||
    isNotIt ||
    isKnown ||
    (isOther && says(own, 'it') && says(own, 'keep', 'correct', 'drop'));
  // "A park on Sunday", and then "no, not that one, another one"
  const isOneOf = ([deed, what]: Step[]) =>
    deed === 'put' && typeof what === 'number' && around[what]?.is === 'kind';
  const last = lastDeeds(around);
  const isEased = last.every((one) => `${one[0]}`.startsWith('ease') || isOneOf(one));
  const isNamed = own.some((token) => isWhat(token) || token.is === 'days');
  if (!isMeant || !isEased || isNamed || !says(around, ...EASED, '=put')) return answers;
  return [{ steps: ['anew', ...last.flat()], likelihood: 1 }];
}
