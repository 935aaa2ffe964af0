import { areaOf } from '../guide/placeRecord';
import type { DayTrip } from '../guide/places.types';
import { english, type TripWords } from '../words/tripWords';
import { isBetweenMeals } from './mealTexts';
import type { StayDay } from './planDays';

/** "Greenwich Park" for "Greenwich Park and the Royal Observatory", but "Victoria and Albert Museum". */
const shortName = (name: string) => /^(.+ .+?)(?:: | and |, )/.exec(name)?.[1] ?? name;

/** A text that can be said in any of the languages. */
type Said = (words: TripWords) => string;

/** The quarter of the day and what one goes there for. */
export function dayName(stay: StayDay, taken: Set<string>): Said {
  const sights = stay.items.flatMap(({ what }) =>
    what.type === 'sight' || what.type === 'area' ? [what.place] : [],
  );
  const away = stay.items.find(({ what }) => what.type === 'day_trip')?.what;
  const known = [...sights]
    .sort((a, b) => rankOf(stay, a) - rankOf(stay, b))
    .map(({ name }) => shortName(name));
  const own = stay.items.flatMap(({ what }) => (what.type === 'own' ? [what.name] : []));
  const names = known.length > 0 ? known : own;
  const areas = sights.map((place) => areaOf(stay.city, place)).filter((area) => area !== null);
  const quarter = areas.find((area, at) => areas.indexOf(area) !== at && !taken.has(area));
  const inQuarter = names.find((name) => quarter && !sharesWord(name, quarter));
  const { city } = stay.city;
  const options: Said[] = [
    ...(away?.type === 'day_trip'
      ? [
          (words: TripWords) =>
            words.say(`by_${away.place.travel}`, { place: outing(away.place, words) }),
        ]
      : []),
    ...(quarter && inQuarter ? [pair([quarter.split(' and ')[0]!, inQuarter])] : []),
    ...(names.length > 1 ? [pair(names.slice(0, 2)), pair(names.slice(-2))] : names.map(alone)),
    (words) => words.say('own_pace', { place: words.place(city) }),
  ];
  const name = options.find((option) => !taken.has(option(english))) ?? nextFreeDay(city, taken);
  taken.add(name(english));
  if (quarter) taken.add(quarter);
  return name;
}

/** "Work, then Covent Garden" */
export function workingDayName({ city, items }: StayDay): Said {
  const [first] = items.flatMap(({ what }) =>
    what.type === 'sight' || what.type === 'area' ? [shortName(what.place.name)] : [],
  );
  return (words) =>
    first
      ? words.say('work_then', { place: first })
      : words.say('work_only', { place: words.place(city.city) });
}

/** "A free day in Sydney (2)" after "Sydney at your own pace" */
function nextFreeDay(city: string, taken: Set<string>, number = 2): Said {
  const name: Said = (words) => words.say('free_day', { place: words.place(city), number });
  return taken.has(name(english)) ? nextFreeDay(city, taken, number + 1) : name;
}

const rankOf = ({ city }: StayDay, { id }: { id: number }) =>
  city.sights.findIndex((sight) => sight.id === id);

/** "Sintra and Pena Palace" for "Sintra: Pena Palace" */
const outing = ({ name }: DayTrip, words: TripWords) => words.list(name.split(': '));

const alone =
  (name: string): Said =>
  () =>
    name;

/** Two names with one "and" between them at most. */
const pair =
  (names: string[]): Said =>
  (words) =>
    names.some((name) => / and /.test(name)) ? names.join(', ') : words.list(names);

const sharesWord = (name: string, quarter: string) =>
  quarter.split(/[ -]/).some((word) => word.length > 3 && name.includes(word));

export function daySummary(stay: StayDay, words: TripWords): string {
  if (stay.kind === 'journey') {
    return words.say('on_the_way', { place: words.place(stay.city.city) });
  }
  if (stay.kind === 'occasion') return words.say('occasion_note', {});
  if (stay.kind === 'home') return words.say('sentence', { text: words.say('way_home', {}) });
  const names = stay.items.flatMap(({ what }) =>
    what.type === 'break' || what.type === 'restaurant'
      ? []
      : [what.type === 'own' ? what.name : shortName(what.place.name)],
  );
  const sights = words.list(names);
  const light = words.say('light_day', {});
  const day = stay.kind !== 'light' ? sights : sights ? `${light}: ${sights}` : light;
  const table = stay.items.find(
    ({ what, from }) => what.type === 'restaurant' && !isBetweenMeals(from),
  )?.what;
  if (table?.type !== 'restaurant') return words.say('sentence', { text: day });
  const { name } = table.place;
  const text = day ? words.say(`${table.meal}_at`, { day, table: name }) : name;
  return words.say('sentence', { text });
}
