import type { AnyPlace } from '../../planner/guide/places.types';
import famousNames from './famousNames.json';

const TEMPLES: Record<string, string> = {
  EG: 'ancient_temple',
  GR: 'ancient_temple',
  IT: 'ancient_temple',
  MX: 'pyramids',
  TH: 'stupa',
};

const famous = famousNames.map(([names, subject]) => ({ names: new RegExp(names, 'i'), subject }));

/** Museums, parks and markets look like what they are, however famous their name. */
const KNOWN_BY_NAME = [
  'bridge',
  'church',
  'cruise',
  'monument',
  'palace',
  'stadium',
  'street',
  'temple',
  'theatre',
  'viewpoint',
];

/** What the picture of a place shows. */
export function subjectOf(found: AnyPlace, countryCode: string): string {
  if (found.type !== 'sight' && found.type !== 'day_trip') return found.type;
  const { kind, name } = found.place;
  const known = KNOWN_BY_NAME.includes(kind) && famous.find(({ names }) => names.test(name));
  if (known) return known.subject;
  return kind === 'temple' ? (TEMPLES[countryCode] ?? 'pagoda') : kind;
}
