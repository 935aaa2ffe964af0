import { countMarks } from './countMarks';
import { dayMarks, lateDayMarks } from './dayMarks';
import { join, type Rule } from './join';
import { isNamedFor, orElse } from '../words/kindsOf';
import type { NamedPlace } from '../words/placeNames';
import { mealOf, stopsOn, type SeenPlan } from '../seenPlan';
import type { Token } from './token';

const signs = ['.', ',', '??', 'and'];
const qualities = ['good', 'cheap', 'other', 'ease', 'indoors'];
const han = /\p{Script=Han}/u;
const latin = /\p{Script=Latin}/u;
const arabic = /\p{Script=Arabic}/u;
const units = ['day', 'week', 'hours', 'minute'];

/** "The", "a" and words of no meaning leave only a note on what follows them. */
function withoutSmallWords(tokens: Token[]): Token[] {
  const left: Token[] = [];
  let note: Pick<Token, 'isThe' | 'isA' | 'isApart' | 'small'> = {};
  for (const [at, token] of [...tokens, { is: '', said: '' }].entries()) {
    // "Take one out": nothing follows that it could count.
    const isEnd = token.is === '' ? token.said === '' : signs.includes(token.is);
    if (isEnd && note.isA) left.push({ is: 'one', said: 'a' });
    if (isEnd) note = {};
    if (['the', 'a', '', 'of'].includes(token.is) && token.said)
      note.small = [...(note.small ?? []), token.said];
    if (token.is === 'the') note.isThe = true;
    else if (token.is === 'a') note.isA = true;
    else if (token.is === '') note.isApart = true;
    // "El 5 de mayo"
    else if (token.is === 'from' && tokens[at + 1]?.is === 'month') continue;
    else if (!['of', 'that'].includes(token.is)) {
      // "A day", and not "a calmer day", "un día más tranquilo"
      const isNear = ![left.at(-1), tokens[at + 1]].some((one) =>
        qualities.includes(one?.is ?? ''),
      );
      const isOne = note.isA && isNear && units.includes(token.is);
      if (isOne) left.push({ is: 'number', value: 1, said: 'a', ...note });
      left.push({ ...token, ...(!isOne && note) });
      // "A nice viewpoint" is any.
      if (!qualities.includes(token.is)) note = {};
    }
  }
  // "No stairs, please"
  return left.at(-1)?.is === ',' ? left.slice(0, -1) : left;
}

/** One place that is named by two of its names, or with the quarter that it is called after. */
function narrower(one: NamedPlace, other: NamedPlace): NamedPlace | undefined {
  if (one.name.includes(other.name)) return one;
  const isThere = other.kinds.includes('quarter') && !one.kinds.includes('quarter');
  return isThere ? one : other.name.includes(one.name) ? other : undefined;
}

const named = (place: { kinds: string[] }, kind: string) =>
  doneThere.includes(kind) || [kind, orElse(kind) ?? kind].some((one) => place.kinds.includes(one))
    ? place
    : undefined;
/** "A Toledo day trip", "a Hyde Park picnic", "Ginza shopping" */
const outings = ['tour', 'outing'];
const doneThere = [...outings, 'walk', 'hike', 'picnic', 'shopping'];
/** Where one goes for them is what they want to see. */
const goings = [...outings, 'walk', 'hike', 'picnic'];
/** "A picnic, Hyde Park" */
const doings = [
  'hike',
  'picnic',
  'cafe',
  'icecream',
  'bar',
  'club',
  'shopping',
  'cruise',
  'pool',
  'family',
  'theatre',
  // "Instead of the bazaar something less crowded"
  'quiet',
  'indoors',
  'hidden',
  'local',
  'romantic',
  'photos',
  'rooftop',
  'gaudi',
  'design',
  'streetart',
  'gratis',
  'spring',
];
/** "The Boboli gardens", "ウフィツィ美術館": the kind is a part of the name. */
const nameMarks: Rule[] = [
  // "The modern art museum"
  ['kinds kind', 'kind', (one: string, other: string) => (one === other ? one : undefined)],
  ['kinds kinds', 'kinds', (one: string, other: string) => (one === other ? one : undefined)],
  // "A gelato stop"
  ['kind stop', 'kind', (kind: string) => kind],
  // "A tour of the castle"
  [
    'kind ~kind|kinds',
    'kind',
    (tour: string, kind: string) => (outings.includes(tour) ? kind : undefined),
  ],
  // "Une balade dans le Marais"
  [
    'kind ~place',
    'place',
    // "A boat ride on the Seine"
    (going: string, place: NamedPlace) =>
      goings.includes(going) === !place.kinds.includes('cruise') &&
      (goings.includes(going) || going === 'cruise')
        ? place
        : undefined,
  ],
  // "Una excursión a Toledo", "un paseo por Triana", "un paseo en barco por el Sena"
  [
    'kind to|for ~place',
    'place',
    (going: string, _: unknown, place: NamedPlace) =>
      goings.includes(going) || place.kinds.includes(going) ? place : undefined,
  ],
  // "Ein Ausflug nach Siena", and not "ein Spaziergang nach dem Louvre"
  [
    'kind toward ~place',
    'place',
    (going: string, _: unknown, place: NamedPlace) =>
      outings.includes(going) && place.isOut ? place : undefined,
  ],
  // "A day trip to the beach"
  [
    'kind to ~kind',
    'kind',
    (tour: string, _: unknown, kind: string) => (outings.includes(tour) ? kind : undefined),
  ],
  // "Pompeii as a day trip"
  [
    'place ~kind',
    'place',
    (place: unknown, tour: string) => (outings.includes(tour) ? place : undefined),
  ],
  // "The bamboo grove in Arashiyama"
  ['place ~place', 'place', narrower],
  ['place kind|kinds', 'place', named],
  // "Das Carmo-Kloster"
  [
    'place to kind',
    'place',
    (place: { kinds: string[] }, _: unknown, kind: string) => named(place, kind),
  ],
  ['kind|kinds place', 'place', (kind: string, place: { kinds: string[] }) => named(place, kind)],
  // "قصر البلفيدير", also where the guide sorts it as a museum
  [
    'kind place',
    'place',
    (kind: string, place: NamedPlace) =>
      doings.includes(kind) || place.kinds.includes('table') ? undefined : place,
  ],
  // "Camden market" is neither Camden nor any market; "the V&A, a tea" are two things.
  [
    'place kind',
    '?',
    (place: { name: string }, kind: string) => (doings.includes(kind) ? undefined : place),
  ],
] as Rule[];

/** "The cathedral museum" is one place, and no cathedral. */
const ofAnother = (plan: SeenPlan): Rule => [
  'kind kind',
  'place',
  (other: string, kind: string) => {
    const stops = stopsOn(plan, null).map(({ stop }) => stop);
    const found = stops.filter(
      ({ name, kinds }) =>
        kinds.includes(kind) && !kinds.includes(other) && isNamedFor(name, other),
    );
    return found.length === 1 ? found[0] : undefined;
  },
];

/** "Our Ramiro dinner": the meal that the plan has at that table is named twice. */
const atItsTable = (plan: SeenPlan): Rule => [
  'place meal',
  'place',
  (place: NamedPlace, meal: string) => {
    const stop = stopsOn(plan, null).find(({ stop }) => stop.key === place.key)?.stop;
    return stop?.kinds.includes('table') && mealOf(stop) === meal ? place : undefined;
  },
];

/** "A day in Sintra": one goes there. */
const dayThere: Rule = [
  'span ~place',
  'place',
  (days: number, place: NamedPlace) => (days === 1 && place.isOut ? place : undefined),
];

/** "12 January 2028" */
const isYear = ({ is, value }: Token) => is === 'number' && /^20\d\d$/.test(String(value));

/** The marks and codes of a request, without the words that mean nothing. */
export function marksIn(all: Token[], plan: SeenPlan): Token[] {
  const [year] = all.filter(isYear);
  const tokens = all.filter((token) => !isYear(token));
  const days = dayMarks(plan, year && `${year.value}`);
  const rules = [...nameMarks, ofAnother(plan), atItsTable(plan), ...days, ...countMarks];
  const joined = join(withoutSmallWords(tokens), rules).map((token): Token => {
    if (token.is === 'ordinal' && /\d/.test(token.said)) return { ...token, is: 'figure' };
    if (token.is === 'ordinal' && Math.abs(token.value as number) === 1)
      return { ...token, is: 'edge', value: token.value === 1 ? 'first' : 'last' };
    // "Goulash on the second"
    if (token.is === 'ordinal' && latin.test(token.said)) return { ...token, is: 'figure' };
    // A number that counts nothing is an hour, in Arabic also "the eighth".
    // In Chinese and Japanese it has a sign of its own: "四个人" are no hour.
    const isBare = token.is === 'number' && token.by !== 'number unit' && !han.test(token.said);
    const isCount = isBare || (token.is === 'ordinal' && arabic.test(token.said));
    if (isCount && (token.value as number) > 0 && (token.value as number) <= 24)
      return { ...token, is: 'hour', value: { at: (token.value as number) * 60, isExact: false } };
    return token;
  });
  return join(joined, [...lateDayMarks(plan), dayThere]);
}
