import type { Answer, Step } from './net/listen';
import type { NamedPlace } from './placeNames';
import { ends, isMark, isSight, isStrange, isWhat, says, type Token } from './token';

/** The one place that was spoken of last; -1 where there was none, or several. */
function placeIn(around: Token[]): number {
  const [at, ...more] = around.flatMap(({ is }, index) => (is === 'place' ? index : []));
  return at === undefined || more.length ? -1 : at;
}

const agreeing = 'it for meal part days praise good can want put see add eat tables is we'.split(
  ' ',
);

/** "Pancakes Amsterdam, for example", and then "that one for lunch on Sunday": it is for that meal. */
export function thatTable(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const at = placeIn(around);
  const { kinds = [] } = (around[at]?.value ?? {}) as Partial<NamedPlace>;
  const words = own.filter(({ is }) => is !== '-' && !ends.includes(is));
  const isMeant = says(words, 'it') && words.every(({ is }) => agreeing.includes(is));
  const [meal, ...more] = words.filter(({ is }) => is === 'meal');
  if (!kinds.includes('table') || !isMeant || !meal || more.length) return answers;
  const day = own.findIndex(({ is }) => is === 'days');
  const on: Step[] = day < 0 ? [] : ['on', around.length + 1 + day];
  const part = meal.value === 'lunch' ? 'afternoon' : 'evening';
  return [{ steps: ['anew', 'put', at, part, ...on], likelihood: 1 }];
}

/** "Ramen on Friday", and then "Kamakura was fine on Monday, put it back there": that isn't about the ramen. */
export function backThere(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const [place, ...more] = own.filter(isWhat);
  const [day, ...others] = own.filter(({ is }) => is === 'days');
  const isBack = says(own, 'undo') && !says(own, 'no', 'not', 'drop', 'instead', 'rather');
  if (place?.is !== 'place' || !day || more.length || others.length || !isBack) return answers;
  const { key } = place.value as NamedPlace;
  if (around.some(({ is, value }) => is === 'place' && (value as NamedPlace).key === key))
    return answers;
  const at = (token: Token) => around.length + 1 + own.indexOf(token);
  return [{ steps: ['put', at(place), 'on', at(day)], likelihood: 1 }];
}

/** "The bath back in", and then "but later in the day": nobody has spoken of dinner. */
export function notOfMeals(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const named = [...around.keys()].filter((at) => isWhat(around[at]!) || isStrange(around[at]!));
  const at = named.length === 1 ? named[0]! : -1;
  const isEaten = [...around, ...own].some(
    ({ is, value }) =>
      /^(?:meal|tables|dish|eat|=lunch|=dinner|=eat.*)$/.test(is) || value === 'evening',
  );
  if (at < 0 || isEaten || own.some(isWhat)) return answers;
  return answers.map((answer) => {
    const meal = answer.steps.findIndex((step) => step === 'lunch' || step === 'dinner');
    return answer.steps[meal - 1] === 'put'
      ? { ...answer, steps: answer.steps.with(meal, at) }
      : answer;
  });
}

const parts = ['forenoon', 'afternoon', 'evening'];

/** "Thursday afternoon off", and then "no, only until four": that hour is all that is said, and it is of the afternoon. */
export function hourSaid(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const [hour, ...more] = own.filter(isMark);
  const at = around.length + 1 + own.indexOf(hour!);
  const meant = answers.find(({ steps }) => steps.includes(at));
  const [best] = answers;
  if (hour?.is !== 'hour' || more.length || !meant || best?.steps[0] !== 'anew') return answers;
  const part = parts.find((one) => says(around, `=${one}`));
  const [anew, deed, ...steps] = meant.steps;
  const isOfPart = deed === 'free' && !!part && !steps.some((step) => parts.includes(`${step}`));
  const now = isOfPart && anew === 'anew' ? [anew, deed, part, ...steps] : meant.steps;
  const likelihood = meant === best ? best.likelihood : best.likelihood + meant.likelihood;
  return [{ steps: now, likelihood }, ...answers.filter((one) => one !== meant && one !== best)];
}

/** "The train gets to Porto at two on Friday", and then "earlier dinners in Lisbon": on the days there. */
export function inTownSaid(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const town = own.findIndex(({ is }) => is === 'town');
  if (town < 0 || !says(own, 'meal') || says(own, 'days')) return answers;
  const isOld = (step: Step | undefined) => typeof step === 'number' && around[step]?.is === 'days';
  return answers.map((answer) => {
    const on = answer.steps.indexOf('on') + 1;
    return on && isOld(answer.steps[on])
      ? { ...answer, steps: answer.steps.with(on, around.length + 1 + town) }
      : answer;
  });
}

/** "Let's do Sea Life on Thursday afternoon, then": whatever that is, they want to see it, and no free afternoon. */
export function strangeSeen(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const words = own.filter(({ is }) => is !== '-');
  const seen = words.slice(words.findIndex(({ is }) => is === 'see') + 1);
  const name = seen.find(({ is }) => is !== 'kind');
  if (!name || !isStrange(name) || !says(own, 'see') || says(own, 'no', 'not', 'free', 'drop'))
    return answers;
  const at = around.length + 1 + own.indexOf(name);
  const isPut = ({ steps }: Answer) => steps.find((step) => step !== 'anew') === 'put';
  const meant = answers.find((answer) => isPut(answer) && answer.steps.includes(at));
  return !meant || isPut(answers[0]!) ? answers : [{ ...meant, likelihood: 1 }];
}

const replacing = ['instead', '<instead', 'rather', 'swap', 'turn', 'drop', 'other'];

/** "Not another museum", of which nothing has come, and then "a drink with a view": that takes the place of none. */
export function insteadOfNone(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  if (around.some(({ is }) => is.startsWith('=')) || says(own, ...replacing)) return answers;
  return answers.map((answer) => {
    const at = answer.steps.indexOf('instead');
    const [own, old] = answer.steps.slice(at + 1);
    const length = own === 'own' ? 3 : 2;
    const what = own === 'own' ? old : own;
    return at > 0 && typeof what === 'number' && what < around.length
      ? { ...answer, steps: answer.steps.toSpliced(at, length) }
      : answer;
  });
}

/** "No, go back to how it was", and then "just the tower on Thursday": only that of it, and Thursday keeps all else. */
export const onlyThat = (answers: Answer[], around: Token[]): Answer[] =>
  says(around, '=undo')
    ? answers.map((answer) =>
        answer.steps.slice(0, 3).join() === 'drop,all,but' && answer.steps.includes('on')
          ? { ...answer, steps: ['put', ...answer.steps.slice(3)] }
          : answer,
      )
    : answers;

/** "Dinner near the theatre", and then "Thursday would be better for the musical": that is about the musical. */
export function namedNotNear(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const [what, ...more] = own.filter(isWhat);
  const at = what ? around.length + 1 + own.indexOf(what) : -1;
  const isMoved = says(own, 'days') && says(own, 'want', 'rather', 'move');
  if (what?.is !== 'place' || more.length || !isMoved || says(own, 'near', '<near', 'there'))
    return answers;
  return answers.map((answer) => {
    const near = answer.steps.indexOf('near');
    const on = answer.steps.indexOf('on');
    return near > 0 && answer.steps[near + 1] === at && on > near
      ? { ...answer, steps: ['put', at, ...answer.steps.slice(on)] }
      : answer;
  });
}

/** "Dinner at six, except on Saturday", and then "nine would be good then": on Saturday. */
export function onThatDay(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const not = around.findIndex(({ is }, at) => is === '=not' && around[at + 1]?.is === 'days');
  const words = own.filter(({ is }) => is !== '-' && !ends.slice(0, -1).includes(is));
  const isThen = words.length > 1 && words.at(-1)?.is === 'then' && says(own, 'hour');
  if (not < 0 || !isThen || own.some(isWhat) || says(own, 'days')) return answers;
  return answers.map(({ steps, ...answer }) => {
    const then = steps.filter((step) => step !== 'anew');
    return { ...answer, steps: then.includes('on') ? steps : [...then, 'on', not + 1] };
  });
}

/** "Oxford isn't for us, can we do something fun that day?": the one on which that is, whatever was said before. */
export const onDayOfOld = (answers: Answer[], around: Token[]): Answer[] =>
  answers.map((answer) => {
    const { steps } = answer;
    const isOwn = (step?: Step) => typeof step === 'number' && step > around.length;
    const [old, on] = [steps.indexOf('instead'), steps.indexOf('on')];
    const named = steps.slice(old).find((step) => typeof step === 'number');
    const isOther = steps[0] === 'put' && isOwn(steps[1]) && old > 0 && isOwn(named);
    return isOther && on > 0 && !isOwn(steps[on + 1])
      ? { ...answer, steps: steps.toSpliced(on, 2) }
      : answer;
  });

/** "Arthur's Seat on Wednesday", and then "let's do Calton Hill instead": in its place, and not after it. */
export function insteadOfThat(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const isMeant = says(own, 'rather', 'instead') && !says(own, 'after', 'before', 'hour');
  if (!isMeant || !says(around, '=put')) return answers;
  return answers.map((answer) => {
    const at = answer.steps.findIndex((step) => step === 'after' || step === 'before');
    const old = around[answer.steps[at + 1] as number];
    return answer.steps[0] === 'put' && old?.is === 'place'
      ? { ...answer, steps: answer.steps.with(at, 'instead') }
      : answer;
  });
}

/** "Dinner near the hotel", and then "no, seven's too late for them": at seven is just when they don't want it. */
export function notAtHour(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const words = own.filter(({ is }) => is !== '-');
  const at = words.findIndex(({ is }) => is === 'hour');
  const [is, way] = words.slice(at + 1);
  const isLess = way?.is === 'earlier' || way?.is === 'later';
  if (at < 0 || is?.is !== 'is' || !isLess || words.slice(at + 1).some((one) => one.is === 'hour'))
    return answers;
  const hour = around.length + 1 + own.indexOf(words[at]!);
  return answers.map((answer) => {
    const then = answer.steps.indexOf(hour);
    if (then < 1 || answer.steps[then - 1] !== 'at') return answer;
    const steps = answer.steps.toSpliced(then - 1, 2, way.is as Step);
    return { ...answer, steps: steps.filter((step) => step !== 'anew') };
  });
}

/** "The aquarium on Tuesday", and then "leave the rest of Tuesday free", "nothing else that day": that stays. */
export function restFree(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const what = around.findIndex(isWhat);
  const isRest = says(own, says(own, 'free') ? 'rest' : 'only') && !own.some(isWhat);
  const isPut = around[0]?.is === '=put' || around[1]?.is === '=put';
  if (!isRest || !isPut || what < 0) return answers;
  const kept: Step[] = ['keep', ...(around[what]!.is === 'kind' ? (['own'] as const) : []), what];
  return answers.map((answer) =>
    answer.steps[0] === 'free' && !answer.steps.includes('keep')
      ? { ...answer, steps: [...answer.steps, ...kept] }
      : answer,
  );
}

/** "The aquarium on Monday", and then "add it, but not on Monday": on another day. */
export function notThatDay(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const words = own.filter(({ is }) => is !== '-');
  const out = words.find(({ is }, at) => is === 'days' && words[at - 1]?.is === 'except');
  const isSame = (step?: Step) =>
    typeof step === 'number' &&
    around[step]?.is === 'days' &&
    `${around[step].value}` === `${out?.value}`;
  if (!out || !says(around, '=put') || own.some(isWhat)) return answers;
  const not: Step[] = ['not', around.length + 1 + own.indexOf(out)];
  return answers.map((answer) => ({
    ...answer,
    steps: answer.steps.flatMap((step, at) =>
      answer.steps[at - 1] === 'on' && isSame(step) ? not : step,
    ),
  }));
}

/** "Is the park far from the cathedral?", and then "both on Friday, please" */
export function bothThen(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const places = around.flatMap((one, at) => (isSight(one) ? [at] : []));
  const [day, ...more] = [...own.keys()].filter((at) => own[at]!.is === 'days');
  const isMeant = says(own, 'both') && !own.some(isWhat) && !says(own, 'drop', 'no', 'not');
  if (places.length !== 2 || day === undefined || more.length || !isMeant) return answers;
  const both = places.flatMap((at): Step[] => (around[at]!.is === 'kind' ? ['own', at] : [at]));
  return [{ steps: ['put', ...both, 'on', around.length + 1 + day], likelihood: 1 }];
}
