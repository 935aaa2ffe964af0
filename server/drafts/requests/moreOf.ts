import { suits } from '../../planner/days/sightWorth';
import type { Sight } from '../../planner/guide/places.types';
import { interestPatterns } from '../../planner/words/lexicon';
import type { DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { frameIn, knownPlace, plainTaste } from '../../trips/hours/stopEntries';
import { entriesOf } from '../writeDay';
import { askedAt, asks, type ChangeWord } from './changeWords';
import { eachDay } from './eachDay';
import { fit, withEntries, worthOf } from './fitting';
import {
  cityOfDay,
  daysAt,
  entryOn,
  isInPlan,
  mostVisits,
  newStop,
  visitsOf,
  type Change,
  type Outcome,
  type Standing,
  type Task,
} from './plan';

const themes = [
  'family_friendly',
  'cultural_sites',
  'photography_spots',
  'outdoor_adventures',
  'shopping',
  'local',
] as const satisfies ChangeWord[];

/** The focus tags that a request is about. */
function tagsIn(plain: string): string[] {
  const spoken = interestPatterns.filter(([, pattern]) => pattern.test(plain)).map(([tag]) => tag);
  return [...new Set([...themes.filter((theme) => asks(plain, theme)), ...spoken])];
}

const hasTag = ({ tags, kind }: Sight, wanted: string[]) =>
  wanted.some((tag) => tags.includes(tag)) ||
  (wanted.includes('art_galleries') && ['museum', 'gallery'].includes(kind));

/** "No more churches" is about these, and not about all that is old. */
const kindsNamed = {
  museums: ['museum', 'gallery'],
  worship: ['church', 'temple', 'mosque'],
} satisfies Partial<Record<ChangeWord, string[]>>;

const kindsIn = (plain: string): string[] =>
  (['museums', 'worship'] as const).flatMap((word) => (asks(plain, word) ? kindsNamed[word] : []));

export const sightOf = ({ stop }: DayEntry): Sight | null => {
  const found = stop && knownPlace(stop);
  return found?.type === 'sight' ? found.place : null;
};

export const isFamous = ({ tags }: Sight) => tags.includes('iconic_sites');

/** So much way is worth it. */
const longestDetour = 45;
const fullDay = 5;

/** One more sight of a kind, or one in place of the least of the others. */
export function withSight(
  task: Task,
  day: StoredDay,
  isWanted: (sight: Sight) => boolean,
  isNight = false,
): StoredDay | null {
  const { plan, telling, newRow } = task;
  const city = cityOfDay(day);
  if (!city) return null;
  const entries = entriesOf(day);
  const frame = frameIn(day.record.date, telling.month);
  const free = city.sights
    .filter((sight) => isWanted(sight) && (isNight || sight.kind !== 'nightlife'))
    .filter((sight) => !isInPlan(plan, sight.id) && suits(sight, plainTaste, frame))
    .slice(0, 12);
  const isSpare = (entry: DayEntry) => {
    const sight = sightOf(entry);
    return !!sight && !isWanted(sight) && !isFamous(sight) && !entry.stop!.booking;
  };
  const spare = entries.filter(isSpare).sort((a, b) => worthOf(a.stop!) - worthOf(b.stop!))[0];
  const isFull = visitsOf(day).length >= fullDay;
  const kept = isFull && spare ? entries.filter((entry) => entry !== spare) : entries;
  if (isFull && !spare && visitsOf(day).length >= mostVisits) return null;
  const options = free.flatMap((sight, rank) => {
    const stop = newStop({ type: 'sight', place: sight }, city, newRow());
    const fitted = fit(day, kept, telling, entryOn(stop, day, telling)!);
    return fitted && fitted.addedMinutes <= longestDetour
      ? [{ entries: fitted.entries, cost: fitted.addedMinutes + rank * 3 }]
      : [];
  });
  const best = options.sort((a, b) => a.cost - b.cost)[0];
  return best ? withEntries(day, best.entries, telling) : null;
}

/** Why there is nothing more of a kind to add. */
function nothingMore(task: Task, isWanted: (sight: Sight) => boolean) {
  const cities = new Set(daysAt(task).map((at) => cityOfDay(task.plan.days[at]!)));
  const all = [...cities].flatMap((city) => city?.sights.filter(isWanted) ?? []);
  const isPlanned = all.length > 0 && all.every(({ id }) => isInPlan(task.plan, id));
  return isPlanned ? 'all_planned' : 'nothing_fits';
}

/** "Something for the children", in place of what has left the day; null when no kind is named. */
export function anotherKind(task: Task, rest: string, { stop, at }: Standing): Outcome | null {
  if (!asks(rest, 'something')) return null;
  // Japanese and Korean say last that it is something.
  const isLast = /[\p{Script=Hiragana}\p{Script=Hangul}]/u.test(rest);
  const said = isLast ? rest : rest.slice(askedAt(rest, 'something'));
  const other = askedAt(said, 'insteadOf');
  const tags = tagsIn(other < 0 ? said : said.slice(0, other));
  if (!tags.length) return null;
  const isWanted = (sight: Sight) => hasTag(sight, tags) && stop.stop_key !== `d:${sight.id}`;
  const day = withSight(task, task.plan.days[at]!, isWanted, tags.includes('nightlife'));
  if (day) return { plan: { ...task.plan, days: task.plan.days.with(at, day) } };
  return { refused: task.words.say(nothingMore({ ...task, at }, isWanted), {}) };
}

/** More of what the traveller likes, or none of what they don't. */
export const moreOf: Change = (task) => {
  const { plain, telling } = task;
  const excursion = asks(plain, 'excursion');
  const tags = excursion ? [] : tagsIn(plain);
  if (!tags.length && !excursion) return null;
  const isWanted = (sight: Sight) => excursion || hasTag(sight, tags);
  const isNight = tags.includes('nightlife');
  if (asks(plain, 'remove')) {
    const kinds = kindsIn(plain);
    const isUnwanted = (sight: Sight | null) =>
      !!sight && (kinds.length > 0 ? kinds.includes(sight.kind) : isWanted(sight));
    return eachDay(
      task,
      (day) => {
        const entries = entriesOf(day);
        const left = entries.filter((entry) => !isUnwanted(sightOf(entry)));
        return left.length < entries.length ? withEntries(day, left, telling) : null;
      },
      'nothing_fits',
    );
  }
  const refusal = nothingMore(task, isWanted);
  return eachDay(task, (day, _at, now) => withSight(now, day, isWanted, isNight), refusal);
};
