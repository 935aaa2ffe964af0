import type { Answer, Step } from '../net/listen';
import { isSight, ownOf, says, type Token } from '../token';
import { allAfter } from './allAfter';
import { restingThere } from './atRest';
import { bothKept } from './bothKept';
import { bothWanted, notItself } from './bothWanted';
import { dayFree } from './dayFree';
import { dishMeant } from './dishMeant';
import { doingMeant } from './doingMeant';
import { eachOnItsDay } from './eachOnItsDay';
import { inItsPlace } from './inItsPlace';
import { lightThen } from './lightThen';
import { noMoreThan } from './noMoreThan';
import { notSeen } from './notSeen';
import {
  asTopic,
  forDay,
  isOut,
  meantBeside,
  seenNotOut,
  withoutOthers,
  withoutUnwanted,
} from './placeMeant';
import { onlyNamed } from './onlyNamed';
import { onlySoMany } from './onlySoMany';
import { partOnly } from './partOnly';
import { sunMeant } from './sunMeant';

const isChanging = ({ is }: Token) => /^(?:swap|turn|move|other)$/.test(is);

/** "1日目は午後からに": where nothing else is said of it, that is when the day is, and not when it is free. */
function isOnlyWhen(message: Token[]): boolean {
  const own = message.slice(message.findLastIndex(({ is }) => /^(?:[,.|]|so)$/.test(is)) + 1);
  const isWhen = ({ is }: Token) => /^(?:-|days|part|<to|put|can|want|\?\?)$/.test(is);
  return (
    own.some(({ is }) => is === 'part') && own.some(({ is }) => is === '<to') && own.every(isWhen)
  );
}

/** "The palace is too much after the flight. Could it go on Sunday with the zoo?": the palace goes there. */
function itWith(steps: Step[], message: Token[], since: number): Step[] {
  const own = message.slice(since + 1).filter(({ is }) => is !== '-');
  const it = own.findIndex(({ is }) => is === 'it');
  const [place, ...more] = own.slice(0, Math.max(0, it)).filter(({ is }) => is === 'place');
  const at = steps[0] === 'put' ? (steps[1] === 'own' ? 2 : 1) : 0;
  const what = message[steps[at] as number];
  const isBeside = !!what && own[own.indexOf(what) - 1]?.is === 'with' && own.indexOf(what) > it;
  // "Replace it with a garden"
  const isInstead = steps.includes('instead');
  return at && place && !more.length && isBeside && !isInstead
    ? ['put', message.indexOf(place), ...steps.slice(at + 1)]
    : steps;
}

/** "Swap the Albertina for the Prater", which is planned as well: the first one goes. */
function swappedFor(steps: Step[], message: Token[]): Step[] {
  const [deed, one, other, ...more] = steps.filter((step) => step !== 'own');
  if (deed !== 'swap' || typeof one !== 'number' || typeof other !== 'number') return steps;
  // "Swap the museum for something fun"
  if (one === other && message[one]?.is === 'place')
    return ['put', 'stop', 'instead', one, ...more];
  const between = message.slice(one, other).filter(({ is }) => is !== '-');
  const isFor = between.length > 0 && between.at(-1)!.is === 'for' && isSight(message[other]!);
  return isFor ? ['put', other, 'instead', one, ...more] : steps;
}

/** "Swap Friday and Saturday, the market's closed on Sunday": two days change places, whatever is said after them. */
function twoDays(steps: Step[], message: Token[]): Step[] {
  const [deed, on, one, other, third] = steps;
  if (deed !== 'swap' || on !== 'on' || typeof other !== 'number' || typeof third !== 'number')
    return steps;
  const isList = message.slice(other + 1, third).every(({ is }) => /^(?:[-,]|and|the)$/.test(is));
  return isList && third > other ? steps : [deed, on, one!, other];
}

/** "Lunch at one and dinner at seven from Friday on": both are. */
function allSince(steps: Step[]): Step[] {
  const day = steps[steps.indexOf('since') + 1];
  return steps.includes('since')
    ? steps.flatMap((step, at) => (step === 'on' && steps[at + 1] === day ? [step, 'since'] : step))
    : steps;
}

/** An answer of the net as it makes sense beside the words that it is made of. */
function meantBy(given: Step[], message: Token[]): Step[] {
  const said = itWith(
    allSince(twoDays(swappedFor(given, message), message)),
    message,
    message.findLastIndex(({ is }) => is === '|'),
  );
  const since = message.findLastIndex(({ is }) => is === '|');
  const wanted = withoutUnwanted(
    seenNotOut(withoutOthers(asTopic(said, message), message, since), message, since),
    message,
    since,
  );
  const steps = noMoreThan(wanted, message, since);
  const find = (isMeant: (token: Token) => boolean) =>
    message.findIndex((token, at) => at > since && isMeant(token));
  const [place, day] = [find(isOut), find(({ is }) => is === 'days')];
  // "Potsdam on Thursday" is no other town for the trip: they come back in the evening.
  const there = steps.includes('refuse towns') ? forDay(message, since) : -1;
  const isLate = find(({ is, value }) => is === 'part' && value === 'evening') >= 0;
  if (there >= 0)
    return ['put', there, ...(isLate ? ['evening'] : []), ...(day >= 0 ? ['on', day] : [])];
  const own = meantBeside(steps, message, since);
  if (own !== null) return steps.with(1, own);
  // "To Reims for the champagne": that is why they go there.
  const [deed, what, ...others] = steps;
  const isWhy =
    typeof what === 'number' &&
    message[what]?.is === 'kind' &&
    message.slice(Math.max(0, what - 2), what).some(({ is }) => is === 'for');
  if (deed === 'put' && isWhy && place >= 0 && !steps.includes(place))
    return ['put', place, ...others];
  const sun = sunMeant(steps, message, since);
  if (sun) return sun;
  if (steps[0] === 'free' && isOnlyWhen(message)) return ['put', 'all', ...steps.slice(1)];
  // "Wednesday or Thursday" changes no days.
  const isEither = find(({ is }) => is === 'or') >= 0;
  if (steps[0] === 'swap' && isEither && find(isChanging) < 0) return ['ask'];
  // "A day in Toledo", and then "Segovia instead"
  const old = message.findLastIndex((token, at) => at < since && isOut(token));
  const isOther = old >= 0 && find(({ is }) => is === 'rather') >= 0;
  return isOther && steps.join() === ['put', place].join() ? [...steps, 'instead', old] : steps;
}

/** So likely beside the first, an answer that has the days as well is what was said. */
const ABOUT_AS_LIKELY = 0.5;

/** "Dinner at six every evening from Sunday on": "dinner at six" leaves out a part of that. */
function withDaysSaid(answers: Answer[], message: Token[]): Answer[] {
  const [best] = answers;
  // "Every day from Friday"
  const isSince = (steps: Step[]) => steps.includes('since') && says(ownOf(message), 'each');
  const fuller = answers.find(
    ({ steps, likelihood }) =>
      (likelihood >= best!.likelihood * ABOUT_AS_LIKELY || isSince(steps)) &&
      `${steps.slice(0, best!.steps.length + 1)}` === `${[...best!.steps, 'on']}`,
  );
  if (!fuller || !best!.steps.length || best!.steps.includes('on')) return answers;
  const likelihood = best!.likelihood + fuller.likelihood;
  return [{ ...fuller, likelihood }, ...answers.filter((one) => one !== fuller)];
}

export function madeSensible(answers: Answer[], message: Token[]): Answer[] {
  const only =
    partOnly(message) ??
    onlySoMany(message) ??
    allAfter(message) ??
    lightThen(message) ??
    eachOnItsDay(message) ??
    dayFree(message) ??
    inItsPlace(message) ??
    notSeen(message);
  if (only) return [{ steps: only, likelihood: 1 }];
  // Answers that come to the same are as likely as all of them.
  const found = new Map<string, Answer>();
  for (const answer of answers) {
    const heard = onlyNamed(notItself(bothKept(answer.steps, message), message), message);
    const meant = meantBy(restingThere(dishMeant(heard, message), message), message);
    const steps = bothWanted(meant, message);
    const likelihood = (found.get(steps.join())?.likelihood ?? 0) + answer.likelihood;
    found.set(steps.join(), { ...answer, steps, likelihood });
  }
  const sorted = [...found.values()].sort((one, other) => other.likelihood - one.likelihood);
  return doingMeant(withDaysSaid(sorted, message), message);
}
