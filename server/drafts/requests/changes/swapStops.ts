import { findPlaces } from '../../../planner/reading/findPlaces';
import { knownPlace } from '../../../trips/hours/stopEntries';
import { calledOn } from '../words/calledOn';
import { asks } from '../words/changeWords';
import { placesNamed } from '../words/findNamed';
import { halvesOf } from '../words/halves';
import { callWords, kindWords, kindWordsOf } from '../words/sightsMeant';
import { todayIn, cityOfDay, visitsOf, type Change, type Standing, type Task } from '../plan';
import { numbersIn, withoutDays } from '../words/daysNamed';
import { namesStrange } from './replaceByKind';
import { asksToReplace } from '../words/replaced';
import { isStill } from '../words/wholeTrip';
import { turnStops } from '../../doing/turnStops';

const standingOn = ({ plan }: Task, at: number): Standing[] =>
  visitsOf(plan.days[at]!).map((stop) => ({ stop, at }));

/** "The first two stops", "stops 2 and 4", "the first and the last stop" of a day. */
function byPlace(task: Task, at: number): Standing[] {
  const plain = withoutDays(task.plain);
  if (!asks(plain, 'stops')) return [];
  const all = standingOn(task, at);
  const [first, last] = [asks(plain, 'first'), asks(plain, 'last')];
  const digits = /\d/.test(plain) ? numbersIn(plain, all.length) : [];
  if (digits.length === 2) return digits.flatMap((number) => all[number - 1] ?? []);
  // Nobody wants lunch in the place of the first visit.
  const visits = all.filter(({ stop }) => knownPlace(stop)?.type !== 'restaurant');
  if (first && last) return [visits[0]!, visits.at(-1)!];
  return last ? visits.slice(-2) : first ? visits.slice(0, 2) : [];
}

/** "The cathedral and the castle", or "both museums": the only ones on a day. */
function byKind(task: Task, at: number): Standing[] {
  const called = calledOn(task, at).flatMap(({ entry }) => entry.stop ?? []);
  if (called.length) return called.map((stop) => ({ stop, at }));
  const said = kindWords.filter((word) => asks(task.plain, word));
  return standingOn(task, at).filter(({ stop }) => {
    const found = knownPlace(stop);
    return (
      said.length === 1 && found?.type === 'sight' && kindWordsOf(found.place).includes(said[0]!)
    );
  });
}

/** "The Zorblat Museum" isn't the museum of the day. */
function namesNew(task: Task, { at }: Standing): boolean {
  const city = cityOfDay(task.plan.days[at]!);
  const { old, next } = halvesOf(city ? findPlaces(task.text, city).rest : task.plain);
  return namesStrange(task, old) || namesStrange(task, next);
}

/** "For the museum", and not "for a museum" or "for another one" */
const forThisOne =
  / (?:for|gegen|por|contre) (?!(?:an?|another|some\p{L}*|eine?n?|etwas|une?|una?|otr[oa]) )/u;

/** The two stops that a request names, if it does. */
function pairIn(task: Task): Standing[] | null {
  const { inPlan, others } = placesNamed(task);
  if (others.length) return null;
  if (inPlan.length === 2) return inPlan;
  if (asksToReplace(task) && !forThisOne.test(task.plain)) return null;
  const { plan, telling } = task;
  const today = todayIn(plan, telling);
  const days = task.at === null ? [...plan.days.keys()] : [task.at];
  const pairs = days
    .flatMap((at) => [...(inPlan.length ? [] : [byPlace(task, at)]), byKind(task, at)])
    .filter(([one, other, third]) => one && other && one !== other && !third);
  const ofToday = pairs.find(([one]) => one!.at === today);
  return (
    ofToday ?? (pairs.length === 1 ? pairs[0]! : inPlan.length ? null : acrossDays(task, days))
  );
}

/** "The cathedral and the tower" where each is the only one, on days of their own. */
function acrossDays(task: Task, days: number[]): Standing[] | null {
  const called = days.flatMap((at) =>
    calledOn(task, at).flatMap(({ entry, spot }) =>
      entry.stop ? [{ stop: entry.stop, at, spot }] : [],
    ),
  );
  return called.length === 2 && called[0]!.spot !== called[1]!.spot ? called : null;
}

/** "Swap the first and last stop" is about stops, even where it doesn't say which. */
const isAboutStops = (task: Task): boolean =>
  (asks(task.plain, 'stops', 'towers', ...callWords) || !isStill(placesNamed(task))) &&
  !asksToReplace(task) &&
  !asks(task.plain, 'remove', 'other', 'something', 'one');

/** "Swap the cathedral and the castle": each is seen when the other was to be. */
export const swapStops: Change = (task) => {
  const { plain, words } = task;
  if (!asks(plain, 'swap')) return null;
  const [one, other] = pairIn(task) ?? [];
  if ((!one || !other) && isAboutStops(task)) {
    const isOfDay = task.at === null && asks(plain, 'stops');
    return { refused: words.say(isOfDay ? 'which_day' : 'which_stop', {}) };
  }
  // "Swap the tower for the castle" of another day brings it here, and the tower goes.
  if (!one || !other || (asksToReplace(task) && one.at !== other.at)) return null;
  if (namesNew(task, one)) return { refused: words.say('unknown_stop', {}) };
  return turnStops(task, one, other);
};
