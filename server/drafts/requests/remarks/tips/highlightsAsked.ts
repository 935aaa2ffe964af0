import { isInPlan, visitsOf } from '../../../plan';
import { valueOf, type Question } from '../asked';
import { sightsAsked, worthAsked } from '../guideAsked';
import { citiesAsked } from './tipsAsked';

/** So many of a town are named. */
const MOST = 3;

/** So many are why people go to a town. */
const GREAT = 6;

/** "Is three days enough for Venice?": where the plan has nearly all that people go there for. */
export function townEnough(question: Question): string {
  const { plan, words } = question;
  const great = citiesAsked(question).flatMap(({ sights }) => sights.slice(0, GREAT));
  const left = great.filter(({ id }) => !isInPlan(plan, id)).map(({ name }) => name);
  const isEnough = left.length < great.length / 2;
  return [
    words.say(isEnough ? 'time_enough' : 'time_short', {}),
    ...(left.length ? [words.say('highlights', { places: words.list(left.slice(0, MOST)) })] : []),
  ].join('\n');
}

/** "What's the must-see in Florence?", "what's your favourite thing in the plan?" */
export function highlightsAsked(question: Question): string | null {
  const { plan, words, tokens, is } = question;
  if (sightsAsked(question).length) return worthAsked(question);
  const days = valueOf<number[]>(tokens, 'days');
  const isOfPlan = is('planned') || !!days;
  const own = (days ?? [...plan.days.keys()])
    .flatMap((at) => visitsOf(plan.days[at]!))
    .map(({ stop_key }) => stop_key);
  const names = citiesAsked(question)
    .flatMap(({ sights }) => sights.map(({ id, name }, rank) => ({ id, name, rank })))
    .filter(({ id }) => !isOfPlan || own.includes(`d:${id}`))
    .sort((one, other) => one.rank - other.rank)
    .slice(0, MOST)
    .map(({ name }) => name);
  return names.length ? words.say('highlights', { places: words.list(names) }) : null;
}
