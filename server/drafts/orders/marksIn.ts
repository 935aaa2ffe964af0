import { countMarks } from './countMarks';
import { dayMarks, lateDayMarks } from './dayMarks';
import { join, type Rule } from './join';
import { isNamedFor, orElse } from './kindsOf';
import { withLeftOutStop } from './leftOutStop';
import type { NamedPlace } from './placeNames';
import { stopsOn, type SeenPlan } from './seenPlan';
import { ends, type Token } from './token';
import { NOON, type Hour } from './when';

const signs = ['.', ',', '??', 'and'];
const qualities = ['good', 'cheap', 'other', 'ease', 'indoors'];
const han = /\p{Script=Han}/u;
const latin = /\p{Script=Latin}/u;
const units = ['day', 'week', 'hours', 'minute'];

/** "The", "a" and words of no meaning leave only a note on what follows them. */
function withoutSmallWords(tokens: Token[]): Token[] {
  const left: Token[] = [];
  let note: Pick<Token, 'isThe' | 'isA' | 'isApart' | 'isOf' | 'small'> = {};
  for (const [at, token] of [...tokens, { is: '', said: '' }].entries()) {
    const last = tokens[at - 1];
    // "Take one out": nothing follows that it could count.
    const isEnd = token.is === '' ? token.said === '' : signs.includes(token.is);
    if (isEnd && note.isA) left.push({ is: 'one', said: 'a' });
    if (isEnd) note = {};
    if (['the', 'a', '', 'of'].includes(token.is) && token.said)
      note.small = [...(note.small ?? []), token.said];
    if (token.is === 'the') note.isThe = true;
    else if (token.is === 'a') note.isA = true;
    else if (token.is === '') note.isApart = true;
    // "Ich möchte, dass": what follows belongs to the part before.
    else if (token.is === 'that') {
      if (left.at(-1)?.is === ',') left.pop();
    } else if (token.is === ',' && last?.is === 'that') continue;
    // "El 5 de mayo"
    else if (token.is === 'from' && tokens[at + 1]?.is === 'month') continue;
    else if (token.is === 'of') note.isOf = true;
    else {
      // "A day"
      // "A calmer day", "un día más tranquilo"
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
  return left;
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
/** "A Toledo day trip", "a Hyde Park picnic" */
const doneThere = ['tour', 'walk', 'hike', 'picnic'];
/** "A picnic, Hyde Park" */
const doings = ['hike', 'picnic', 'cafe', 'bar', 'shopping', 'cruise', 'pool', 'family', 'theatre'];
/** "The Boboli gardens", "ウフィツィ美術館": the kind is a part of the name. */
const nameMarks: Rule[] = [
  // "A gelato stop"
  ['kind stop', 'kind', (kind: string) => kind],
  // "A tour of the castle"
  [
    'kind kind|kinds|place',
    'kind',
    (tour: string, kind: unknown) =>
      tour === 'tour' && typeof kind === 'string' ? kind : undefined,
  ],
  ['kind ~place', 'place', (tour: string, place: unknown) => (tour === 'tour' ? place : undefined)],
  // "Una excursión a Toledo"
  [
    'kind to place',
    'place',
    (tour: string, _: unknown, place: unknown) => (tour === 'tour' ? place : undefined),
  ],
  ['place place', 'place', (one: never, other: never) => (one === other ? one : undefined)],
  // "The bamboo grove in Arashiyama"
  ['place ~place', 'place', (one: NamedPlace, other: NamedPlace) => narrower(one, other)],
  // "The bamboo grove in Arashiyama"
  [
    'place ~place',
    'place',
    (one: { name: string }, quarter: { name: string; kinds: string[] }) =>
      quarter.kinds.includes('quarter') && one.name.includes(quarter.name) ? one : undefined,
  ],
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
  // "Camden market" is neither Camden nor any market.
  ['place kind', '?', (place: { name: string }) => place],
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
    const isLunch = (stop?.at ?? 0) < LATE_LUNCH;
    return stop?.kinds.includes('table') && isLunch === (meal === 'lunch') ? place : undefined;
  },
];
const LATE_LUNCH = 16 * 60;

/** "Two things: the castle on Saturday, and …" */
function withoutHead(marks: Token[]): Token[] {
  const [{ kind, count }] = (marks[0]?.is === 'pick' ? marks[0].value : [{}]) as [Counted];
  return kind === 'stop' && count && marks[1]?.is === ',' ? marks.slice(2) : marks;
}
interface Counted {
  kind?: string;
  count?: number;
  nth?: number;
}

const isNoon = ({ is, value, said }: Token) =>
  is === 'hour' && (value as Hour).at === NOON && !/\d/.test(said);

/** "1 pm at noon", "al mediodía a las 13", and not "from noon to three" */
function isBesideHour(marks: Token[], at: number): boolean {
  const next = marks[at + 1]?.is === 'to' ? marks[at + 2] : marks[at + 1];
  const isFrom = marks[at]!.isOf || marks[at - 1]?.is === 'from';
  return !isFrom && (next?.is === 'hour' || marks[at - 1]?.is === 'hour');
}

/** "Samedi midi à 13h30": beside another hour, noon is lunch. */
const withLunch = (marks: Token[]): Token[] =>
  marks.flatMap((token, at) => {
    if (!isNoon(token) || !(marks[at - 1]?.is === 'days' || isBesideHour(marks, at))) return token;
    const from = marks.findLastIndex(({ is }, index) => index < at && ends.includes(is)) + 1;
    const end = marks.findIndex(({ is }, index) => index > at && ends.includes(is));
    const clause = marks.slice(from, end < 0 ? undefined : end);
    if (clause.filter(({ is }) => is === 'hour').length < 2) return token;
    const isMeal = clause.some(({ is }) => is === 'meal' || is === 'tables');
    return isMeal ? [] : { ...token, is: 'meal', value: 'lunch' };
  });

/** "Comemos en Botín y cenamos en Casa Lucio": beside dinner, who eats has lunch. */
const withEaten = (marks: Token[]): Token[] => {
  const [meal, ...more] = marks.filter(({ is }) => is === 'meal');
  const eaten = marks.findIndex(({ is }) => is === 'tables');
  const next = marks[eaten + 1];
  const isTable = next?.is === 'place' && (next.value as NamedPlace).kinds.includes('table');
  const isLunch =
    isTable && meal?.value === 'dinner' && !more.length && marks[eaten + 2]?.is === 'and';
  return isLunch && marks.indexOf(meal) === eaten + 3
    ? marks.with(eaten, { ...marks[eaten]!, is: 'meal', value: 'lunch' })
    : marks;
};

const changing = ['drop', 'begin', 'end', 'move', 'swap', 'turn', 'later', 'earlier'];
/** "Tuesday is fine, only on Thursday drop the castle" leaves nothing but the castle out. */
const isNoOnlyDay = ({ is }: Token, at: number, marks: Token[]) =>
  is !== 'only' ||
  marks[at + 1]?.is !== 'days' ||
  !signs.includes(marks[at - 1]?.is ?? '.') ||
  !marks.slice(at).some((one) => changing.includes(one.is));

const removing = ['drop', 'no', 'clear', 'swap', 'turn', 'instead', 'before', 'after', 'toward'];
/** "The shrine should be the last stop on Tuesday" says when. */
function asEdges(marks: Token[]): Token[] {
  if (!marks.some(({ is }) => is === 'place') || marks.some(({ is }) => removing.includes(is)))
    return marks;
  return marks.map((token) => {
    const [{ kind, nth = 0 } = {}, more] = (token.is === 'pick' ? token.value : []) as Counted[];
    const isEdge = kind === 'stop' && Math.abs(nth) === 1 && !more;
    return isEdge ? { ...token, is: 'edge', value: nth === 1 ? 'first' : 'last' } : token;
  });
}

const measured = ['later', 'earlier', 'busy', 'dear', 'full', 'longer', 'good', 'ease'];
/** "Why is the tower so late?" gives no reason for anything. */
const isHowMuch = ({ is }: Token, at: number, marks: Token[]) => {
  const from = marks.findLastIndex((one, index) => index < at && ends.includes(one.is)) + 1;
  const isAsked = marks.slice(from, at).some((one) => one.is === 'ask' || one.is === 'askFirst');
  return is === 'so' && isAsked && measured.includes(marks[at + 1]?.is ?? '');
};

/** The marks and codes of a request, without the words that mean nothing. */
export function marksIn(tokens: Token[], plan: SeenPlan): Token[] {
  const rules = [...nameMarks, ofAnother(plan), atItsTable(plan), ...dayMarks(plan), ...countMarks];
  // "Ramen, ramen", and "删掉删掉"
  const once = tokens.filter(
    ({ is, said }, at) =>
      !/^[a-z]/.test(is) || is !== tokens[at - 1]?.is || said !== tokens[at - 1]?.said,
  );
  const joined = withLeftOutStop(join(withoutSmallWords(once), rules)).map((token): Token => {
    if (token.is === 'ordinal' && /\d/.test(token.said)) return { ...token, is: 'figure' };
    if (token.is === 'ordinal' && Math.abs(token.value as number) === 1)
      return { ...token, is: 'edge', value: token.value === 1 ? 'first' : 'last' };
    // "Goulash on the second"
    if (token.is === 'ordinal' && latin.test(token.said)) return { ...token, is: 'figure' };
    // A number that counts nothing is an hour, in Arabic also "the eighth".
    // In Chinese and Japanese it has a sign of its own: "四个人" are no hour.
    const isBare = token.is === 'number' && token.by !== 'number unit' && !han.test(token.said);
    const isCount = isBare || token.is === 'ordinal';
    if (isCount && (token.value as number) > 0 && (token.value as number) <= 24)
      return { ...token, is: 'hour', value: { at: (token.value as number) * 60, isExact: false } };
    return token;
  });
  // "Add a museum, one", "it's 34 degrees": what only counts says nothing more.
  const isCounting = ({ is, by }: Token) => is === 'number' && by === 'number unit';
  const marks = withEaten(
    withLunch(
      join(joined, lateDayMarks(plan)).filter(
        (token) => !['one', 'unit'].includes(token.is) && !isCounting(token),
      ),
    ),
  );
  // "Stop at two" ends a day, and "stop at the market" sees it.
  const own = marks.filter((one, at) => isNoOnlyDay(one, at, marks) && !isHowMuch(one, at, marks));
  return asEdges(withoutHead(own)).map((token, at, marks) =>
    token.is === 'halt' ? { ...token, is: marks[at + 1]?.is === 'hour' ? 'end' : 'see' } : token,
  );
}
