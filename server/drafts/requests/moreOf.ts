import { suits } from '../../planner/days/sightWorth';
import type { Sight } from '../../planner/guide/places.types';
import { interestPatterns } from '../../planner/words/lexicon';
import type { DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { frameIn, knownPlace, plainTaste } from '../../trips/hours/stopEntries';
import { entriesOf } from '../writeDay';
import { asks, type ChangeWord } from './changeWords';
import { eachDay } from './eachDay';
import { fit, withEntries, worthOf } from './fitting';
import { ordersMore } from './ordersMore';
import { partsOf } from './readRequests';
import {
  cityOfDay,
  daysAt,
  entryOn,
  isInPlan,
  mostVisits,
  newStop,
  visitsOf,
  type Change,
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
  castles: ['castle', 'palace'],
  gardens: ['garden'],
  parks: ['park', 'garden'],
  markets: ['market'],
  viewpoints: ['viewpoint'],
} satisfies Partial<Record<ChangeWord, string[]>>;

export const kindWords = Object.keys(kindsNamed) as (keyof typeof kindsNamed)[];

export const kindsIn = (plain: string): string[] =>
  kindWords.flatMap((word) => (asks(plain, word) ? kindsNamed[word] : []));

/** What a stop can be called by, whatever else is said: "tour" is a tower in French alone. */
export const callWords = [...kindWords, 'monasteries'] as const satisfies ChangeWord[];

/** The words by which one calls a sight: "the tower", "the castle". */
export const kindWordsOf = ({ name, kind }: Sight): ChangeWord[] => [
  ...(/\btower\b/i.test(name) ? ['towers' as const] : []),
  ...(/\bmonastery\b/i.test(name) ? ['monasteries' as const] : []),
  ...kindWords.filter((word) => (kindsNamed[word] as string[]).includes(kind)),
];

/** Many a temple or palace is seen for its garden. */
const hasGarden = ({ summary }: Sight) => /\bgardens?\b/.test(summary);

/** Which sights a plain text asks for; null when it names no kind of them. */
export function sightsMeant(plain: string): ((sight: Sight) => boolean) | null {
  const tags = tagsIn(plain);
  const kinds = kindsIn(plain);
  if (!tags.length && !kinds.length) return null;
  const isOfKind = (sight: Sight) =>
    kinds.includes(sight.kind) || (kinds.includes('garden') && hasGarden(sight));
  // "Temples and shopping" are more than a kind.
  return (sight) =>
    isOfKind(sight) || (tags.length > Math.sign(kinds.length) && hasTag(sight, tags));
}

export const sightOf = ({ stop }: DayEntry): Sight | null => {
  const found = stop && knownPlace(stop);
  return found?.type === 'sight' ? found.place : null;
};

export const isFamous = ({ tags }: Sight) => tags.includes('iconic_sites');

/** So much way is worth it. */
const longestDetour = 45;
/** The same in place of a stop that took a way as well. */
const wayOfAnother = 90;
const fullDay = 5;

/** One more sight of a kind, or one in place of the least of the others. */
export function withSight(
  task: Task,
  day: StoredDay,
  isWanted: (sight: Sight) => boolean,
  isNight = false,
  hasRoom = task.hasRoom,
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
  const isFull = !hasRoom && visitsOf(day).length >= fullDay;
  const kept = isFull && spare ? entries.filter((entry) => entry !== spare) : entries;
  if (isFull && !spare && visitsOf(day).length >= mostVisits) return null;
  const options = free.flatMap((sight, rank) => {
    const stop = newStop({ type: 'sight', place: sight }, city, newRow());
    const fitted = fit(day, kept, telling, entryOn(stop, day, telling)!);
    return fitted && fitted.addedMinutes <= (hasRoom ? wayOfAnother : longestDetour)
      ? [{ entries: fitted.entries, cost: fitted.addedMinutes + rank * 3 }]
      : [];
  });
  const best = options.sort((a, b) => a.cost - b.cost)[0];
  return best ? withEntries(day, best.entries, telling) : null;
}

/** Why there is nothing more of a kind to add. */
export function nothingMore(task: Task, isWanted: (sight: Sight) => boolean) {
  const cities = new Set(daysAt(task).map((at) => cityOfDay(task.plan.days[at]!)));
  const all = [...cities].flatMap((city) => city?.sights.filter(isWanted) ?? []);
  const isPlanned = all.length > 0 && all.every(({ id }) => isInPlan(task.plan, id));
  return isPlanned ? 'all_planned' : 'nothing_fits';
}

export const isNightly = (plain: string) => tagsIn(plain).includes('nightlife');

/** More of what the traveller likes, or none of what they don't. */
export const moreOf: Change = (task) => {
  const { plain, telling } = task;
  // "Drop it and add something else"
  const isAny = task.hasRoom && asks(plain, 'other', 'something') && !sightsMeant(plain);
  const isWanted = isAny || asks(plain, 'excursion') ? () => true : sightsMeant(plain);
  if (!isWanted) return null;
  if (asks(plain, 'remove')) {
    const isNamed = (part: string) =>
      asks(part, 'remove') &&
      !!sightsMeant(part) &&
      // "One sight fewer", "the children don't want to"
      (kindsIn(part).length > 0 || !asks(part, 'stops', 'family_friendly'));
    if (!partsOf(plain).some(isNamed)) return null;
    // "Drop it and a garden instead" doesn't say what.
    if (asks(plain, 'instead')) return null;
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
      'nothing_changed',
    );
  }
  const isNamed = (part: string) => !!sightsMeant(part) || asks(part, 'excursion');
  if (!isAny && !ordersMore(plain, isNamed)) return null;
  const refusal = nothingMore(task, isWanted);
  return eachDay(task, (day, _at, now) => withSight(now, day, isWanted, isNightly(plain)), refusal);
};
