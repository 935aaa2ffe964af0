import { kilometres } from '../../planner/guide/distance';
import { needsClimbing } from '../../planner/guide/stairs';
import { entriesOf, isSame, type DayEntry } from '../../trips/hours/dayEntries';
import { knownPlace, spotOf } from '../../trips/hours/stopEntries';
import { withEntries, worthOf } from '../hours/fitting';
import { withoutHole } from '../hours/withoutHole';
import { daysAt, type Outcome, type Work } from '../plan';
import type { StoredDay } from '../../trips/trips';
import { chiefOf, isCalm, sightsOf } from './calmer';
import { onEachDay } from './eachDay';

/** A hill takes so many minutes on foot, however short the way is. */
const CLIMB = 30;
/** In kilometres: what is as near is on the same hill. */
const SAME_HILL = 0.6;
/** The kinds of which one sees the most on foot, and how much of the time there one walks. */
const onFoot = [
  'park',
  'garden',
  'zoo',
  'street',
  'neighborhood',
  'theme_park',
  'island',
  'mountain',
];
const WALKED = 0.5;
/** Who sees something outdoors for so long is on their feet, whatever it is. */
const LONG = 120;
/** Farther than that one goes by bus, and walks to its stops. */
const [WALKABLE, MINUTES_A_KILOMETRE, TO_THE_BUS] = [1.8, 16, 10];

const placeOf = ({ stop }: DayEntry) => {
  const found = stop && knownPlace(stop);
  return found?.type === 'sight' || found?.type === 'area' ? found : null;
};
const isHill = (entry: DayEntry) => {
  const found = placeOf(entry);
  return !!found && needsClimbing(found.place);
};

function isOnFoot(entry: DayEntry): boolean {
  const found = placeOf(entry);
  if (found?.type !== 'sight') return !!found;
  const { kind, indoor, minutes } = found.place;
  return onFoot.includes(kind) || (!indoor && minutes >= LONG);
}

/** So many minutes one walks on a day: between its stops, up its hills and at what one sees on foot. */
function walkedOn(entries: DayEntry[]): number {
  let minutes = 0;
  let last: DayEntry | null = null;
  const hills: DayEntry[] = [];
  for (const entry of entries.filter(({ stop, from }) => stop && from !== null && spotOf(stop))) {
    const kmTo = (other: DayEntry) => kilometres(spotOf(other.stop!)!, spotOf(entry.stop!)!);
    const km = last ? kmTo(last) : 0;
    minutes += km < WALKABLE ? km * MINUTES_A_KILOMETRE : TO_THE_BUS;
    if (isOnFoot(entry)) minutes += (entry.to! - entry.from!) * WALKED;
    if (isHill(entry) && !hills.some((hill) => kmTo(hill) < SAME_HILL)) {
      minutes += CLIMB;
      hills.push(entry);
    }
    last = entry;
  }
  return minutes;
}

/** Less isn't worth a sight, and one for which all come is worth more; who names a day wants less in any case. */
const [ANY, WORTH_IT, WORTH_FAME, FAMOUS] = [5, 12, 20, 94];
/** What saves so much of what the most does, and what each minute makes up for of a place's name. */
const [NEARLY, MINUTE] = [0.5, 0.1];

/** What one leaves out for fewer steps: of all that save about the most, what would be missed the least. */
function leastForSteps(day: StoredDay, isNamed: boolean): DayEntry | undefined {
  const sights = sightsOf(day);
  const entries = entriesOf(day);
  const walked = walkedOn(entries);
  const longest = chiefOf(sights);
  const best = Math.max(...sights.map(({ stop }) => worthOf(stop!)));
  // What one spends the most time at may be what costs the most steps, and another sight be why one comes.
  const isSpared = !!longest && isOnFoot(longest) && worthOf(longest.stop!) < best;
  const chief = isSpared ? sights.find(({ stop }) => worthOf(stop!) === best) : longest;
  const ways = sights
    .filter((entry) => !entry.stop!.booking && entry !== chief)
    .map((entry) => ({
      entry,
      worth: worthOf(entry.stop!),
      minutes: walked - walkedOn(entries.filter((one) => !isSame(one, entry))),
    }));
  const saving = ways.filter(
    ({ minutes, worth }) => minutes >= (isNamed ? ANY : worth >= FAMOUS ? WORTH_FAME : WORTH_IT),
  );
  // For a few steps, a small sight goes before the one for which all come.
  const isBest = ({ minutes, worth }: (typeof ways)[number]) =>
    worth === best && minutes < WORTH_FAME;
  const saved = (saving.length && saving.every(isBest) ? ways : saving).filter(
    (one) => !isBest(one) && one.minutes > 0,
  );
  const most = Math.max(...saved.map(({ minutes }) => minutes));
  // Where all save little, it is the one that saves the most.
  const enough = most < WORTH_IT ? most : most * NEARLY;
  return saved
    .filter(({ minutes }) => minutes >= enough)
    .map((one) => ({ ...one, missed: one.worth - one.minutes * MINUTE }))
    .sort((one, other) => one.missed - other.missed)[0]?.entry;
}

/** Leaves out what saves the most steps, and tells of a hill that is left on the only day that it is about. */
export function withoutLongWays(task: Work): Outcome {
  const { words, telling, plan } = task;
  const days = daysAt(task);
  const outcome = onEachDay(
    task,
    (day) => {
      const least = !isCalm(day, task) && leastForSteps(day, days.length === 1);
      return least
        ? withEntries(day, withoutHole(day, entriesOf(day), least, task), telling)
        : null;
    },
    days.some((at) => !isCalm(plan.days[at]!, task)) ? 'ways_are_short' : 'easy_already',
  );
  const [at, ...more] = days;
  const now = 'plan' in outcome ? outcome.plan : plan;
  const hill = at !== undefined && !more.length && entriesOf(now.days[at]!).find(isHill);
  const climb = hill ? [words.say('climb_left', { place: hill.stop!.name ?? '' })] : [];
  return 'plan' in outcome
    ? { ...outcome, told: [words.say('less_walking', {}), ...climb] }
    : { refused: [outcome.refused, ...climb].join(' ') };
}
