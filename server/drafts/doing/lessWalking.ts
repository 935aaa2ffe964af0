import { entriesOf, isSame, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { arrange } from '../hours/arrange';
import { isWished } from '../hours/askedHours';
import { ALL_DAY } from '../hours/dayItems';
import { withEntries, worthOf } from '../hours/fitting';
import { withoutHole } from '../hours/withoutHole';
import { isDayTrip } from '../hours/whatStays';
import type { Wish } from '../hours/wishedOrder';
import { daysAt, type Outcome, type Work } from '../plan';
import { sightOf } from '../sightOf';
import { chiefOf, isCalm, leastFirst, sightsOf } from './calmer';
import { onEachDay } from './eachDay';
import { isHill, isOnFoot, onTheMap, savedOnWays, savedWithout, walkedAt, waysOf } from './onFoot';

/** So many minutes on foot are worth a sight, one for which all come, and another order. */
const [A_SIGHT, A_FAMOUS_ONE, AN_ORDER] = [15, 25, 10];
/** For a few, something goes all the same where they name the day, and there is more than that to see. */
const [A_FEW, ENOUGH] = [5, 2];
const FAMOUS = 94;
/** What saves so much of what the most does, and what each minute makes up for of a place's name. */
const [NEARLY, MINUTE] = [0.5, 0.1];
/** What each minute on foot costs beside hours that change. */
const STEPS = 10;

/** What one leaves out for fewer steps: of all that save about the most, the one that would be missed the least. */
export function leastForSteps(
  day: StoredDay,
  least = A_SIGHT,
): { entry: DayEntry; minutes: number } | null {
  const [sights, all] = [sightsOf(day), onTheMap(entriesOf(day))];
  const best = Math.max(...sights.map(({ stop }) => worthOf(stop!)));
  const chief = chiefOf(sights);
  // One comes for the best, and for what takes the most of the day, unless that is what costs the most steps.
  const stays = (one: DayEntry) =>
    !!one.stop!.booking ||
    isWished(day, one) ||
    worthOf(one.stop!) === best ||
    (!!chief && isSame(one, chief) && !isOnFoot(one));
  const ways = all
    .filter((one) => sights.some((sight) => isSame(sight, one)) && !stays(one))
    .map((entry) => ({ entry, minutes: savedWithout(entry, all), worth: worthOf(entry.stop!) }))
    .filter(({ minutes, worth }) => minutes >= (worth < FAMOUS ? least : A_FAMOUS_ONE));
  const most = Math.max(...ways.map(({ minutes }) => minutes));
  const missed = ({ worth, minutes }: (typeof ways)[number]) => worth - minutes * MINUTE;
  const [first = null] = ways
    .filter(({ minutes }) => minutes >= most * NEARLY)
    .sort((one, other) => missed(one) - missed(other));
  return first;
}

/** All that there is in an order with shorter ways, and the minutes that they save. */
function inShorterOrder(day: StoredDay, task: Work) {
  const all = entriesOf(day);
  const order: Wish = (entries) => waysOf(onTheMap(entries)).minutes * STEPS;
  const [best] = sightsOf(day)
    .filter(({ from }) => from !== null)
    .flatMap((entry) => {
      const others = all.filter((one) => !isSame(one, entry));
      const entries = arrange(day, others, [{ entry, begins: ALL_DAY, order }], task);
      return entries ? [{ entries, minutes: savedOnWays(onTheMap(all), onTheMap(entries)) }] : [];
    })
    .sort((one, other) => other.minutes - one.minutes);
  return best && best.minutes >= AN_ORDER ? best : null;
}

/** A day without what has to be climbed, but for what it is for. */
function withoutHills(day: StoredDay, task: Work): StoredDay | null {
  const chief = chiefOf(sightsOf(day));
  // Who can't climb gives up the mountain that takes the morning before anything else.
  const isHardest = !!chief && sightOf(chief)?.kind === 'mountain';
  const [hill] = [...(isHardest ? [chief] : []), ...leastFirst(day)].filter(
    (one) => isHill(one) && !isWished(day, one),
  );
  if (!hill || hill.stop!.booking) return null;
  const less = withEntries(day, withoutHole(day, entriesOf(day), hill, task), task.telling);
  return withoutHills(less, task) ?? less;
}

/** Nobody loses a sight for a few steps, where another order saves about as many. */
function withLessWalking(day: StoredDay, task: Work): StoredDay | null {
  if (isCalm(day, task)) return null;
  const turned = inShorterOrder(day, task);
  const isNamed = !turned && daysAt(task).length === 1 && sightsOf(day).length > ENOUGH;
  const least = leastForSteps(day) ?? (isNamed ? leastForSteps(day, A_FEW) : null);
  const isTurned = !!turned && turned.minutes >= (least?.minutes ?? 0) * NEARLY;
  const entries = isTurned
    ? turned.entries
    : least && withoutHole(day, entriesOf(day), least.entry, task);
  return entries && withEntries(day, entries, task.telling);
}

/** Where one still climbs on a day, or, if nothing has changed there, walks the most. */
export function hardestOn(day: StoredDay, isChanged: boolean): DayEntry | undefined {
  const all = onTheMap(entriesOf(day));
  const hill = all.find(isHill);
  if (hill || isChanged) return hill;
  return (
    all.find(isDayTrip) ??
    all.filter(isOnFoot).sort((one, other) => walkedAt(other, []) - walkedAt(one, []))[0]
  );
}

export function strainOn(
  day: StoredDay,
  isChanged: boolean,
  { words }: Pick<Work, 'words'>,
): string | null {
  const entry = hardestOn(day, isChanged);
  const place = entry?.stop?.name ?? '';
  return entry ? words.say(isHill(entry) ? 'climb_left' : 'most_on_foot', { place }) : null;
}

/** Less to walk on each day, and what is left of it on the only day that it is about. */
export function withoutLongWays(task: Work, isFlat = false): Outcome {
  const { words, plan } = task;
  const days = daysAt(task);
  const outcome = onEachDay(
    task,
    (day) => (isFlat ? withoutHills(day, task) : null) ?? withLessWalking(day, task),
    days.some((at) => !isCalm(plan.days[at]!, task)) ? 'ways_are_short' : 'easy_already',
  );
  const isChanged = 'plan' in outcome;
  const [at, ...more] = days;
  const now = isChanged ? outcome.plan : plan;
  const strain = at === undefined || more.length ? null : strainOn(now.days[at]!, isChanged, task);
  const left = strain ? [strain] : [];
  return isChanged
    ? { ...outcome, told: [words.say('less_walking', {}), ...left] }
    : { refused: [outcome.refused, ...left].join(' ') };
}
