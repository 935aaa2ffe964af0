import type { Sight } from '../../../planner/guide/places.types';
import { interestPatterns } from '../../../planner/words/lexicon';
import type { DayEntry } from '../../../trips/hours/dayEntries';
import { knownPlace } from '../../../trips/hours/stopEntries';
import { asks, type ChangeWord } from './changeWords';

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
  cruises: ['cruise'],
  beaches: ['beach'],
  zoos: ['zoo'],
  aquariums: ['aquarium'],
  stadiums: ['stadium'],
} satisfies Partial<Record<ChangeWord, string[]>>;

export const kindWords = Object.keys(kindsNamed) as (keyof typeof kindsNamed)[];

export const kindsIn = (plain: string): string[] =>
  kindWords.flatMap((word) => (asks(plain, word) ? kindsNamed[word] : []));

/** What a stop can be called by, whatever else is said: "tour" is a tower in French alone. */
export const callWords = [...kindWords, 'monasteries'] as const satisfies ChangeWord[];

/** The words by which one calls a sight: "the tower", "the castle". */
export const kindWordsOf = ({ name, kind }: Sight): ChangeWord[] => [
  ...(/\btower\b/i.test(name) ? ['towers' as const] : []),
  ...(/\bcathedral\b/i.test(name) ? ['cathedrals' as const] : []),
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

export const sightOf = ({ stop }: Pick<DayEntry, 'stop'>): Sight | null => {
  const found = stop && knownPlace(stop);
  return found?.type === 'sight' ? found.place : null;
};

export const isNightly = (plain: string) => tagsIn(plain).includes('nightlife');
