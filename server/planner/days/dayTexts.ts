import { areaOf } from '../guide/placeRecord';
import type { DayTrip } from '../guide/places.types';
import { say, tell, town, type Said, type Value } from '../words/said';
import { english } from '../words/tripWords';
import { isBetweenMeals } from './chooseMeals';
import type { StayDay } from './planDays';

/** "Greenwich Park" for "Greenwich Park and the Royal Observatory", but "Victoria and Albert Museum". */
const shortName = (name: string) => /^(.+ .+?)(?:: | and |, )/.exec(name)?.[1] ?? name;

/** The quarter of the day and what one goes there for. */
export function dayName(stay: StayDay, taken: Set<string>): Value {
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
  const options: Value[] = [
    ...(away?.type === 'day_trip'
      ? [say(`by_${away.place.travel}`, { place: outing(away.place) })]
      : []),
    ...(quarter && inQuarter ? [{ all: [quarter.split(' and ')[0], inQuarter] }] : []),
    ...(names.length ? [{ all: names.slice(0, 2) }, { all: names.slice(-2) }] : []),
    say('own_pace', { place: town(city) }),
  ];
  const name =
    options.find((option) => !taken.has(tell(option, english))) ?? nextFreeDay(city, taken);
  taken.add(tell(name, english));
  if (quarter) taken.add(quarter);
  return name;
}

/** "Work, then Covent Garden" */
export function workingDayName({ city, items }: StayDay): Said {
  const [first] = items.flatMap(({ what }) =>
    what.type === 'sight' || what.type === 'area' ? [shortName(what.place.name)] : [],
  );
  return first ? say('work_then', { place: first }) : say('work_only', { place: town(city.city) });
}

/** "A free day in Sydney (2)" after "Sydney at your own pace" */
function nextFreeDay(city: string, taken: Set<string>, number = 2): Said {
  const name = say('free_day', { place: town(city), number });
  return taken.has(tell(name, english)) ? nextFreeDay(city, taken, number + 1) : name;
}

const rankOf = ({ city }: StayDay, { id }: { id: number }) =>
  city.sights.findIndex((sight) => sight.id === id);

/** "Sintra and Pena Palace" for "Sintra: Pena Palace" */
const outing = ({ name }: DayTrip): Value => ({ all: name.split(': ') });

const OF_STOPS = [
  'by_train',
  'by_bus',
  'by_car',
  'by_boat',
  'own_pace',
  'free_day',
  'free_time',
  'at_sea',
];

/** Whether a day is called after its stops, and has another name once they are others. */
export const isNamedByStops = (name: Value | null): boolean =>
  typeof name === 'object' &&
  (!name || 'all' in name || ('say' in name && OF_STOPS.includes(name.say)));

const sharesWord = (name: Value, quarter: string) =>
  quarter.split(/[ -]/).some((word) => word.length > 3 && tell(name, english).includes(word));

export function daySummary(stay: StayDay): Said {
  if (stay.kind === 'journey') return say('on_the_way', { place: town(stay.city.city) });
  if (stay.kind === 'occasion') return say('occasion_note');
  if (stay.kind === 'home') return say('sentence', { text: say('way_home') });
  const names = stay.items.flatMap(({ what }) =>
    what.type === 'break' || what.type === 'restaurant'
      ? []
      : [what.type === 'own' ? what.name : shortName(what.place.name)],
  );
  const sights: Value = names.length ? { all: names } : '';
  const light = sights ? say('light_day_with', { places: sights }) : say('light_day');
  const day = stay.kind === 'light' ? light : sights;
  const table = stay.items.find(
    ({ what, from }) => what.type === 'restaurant' && what.meal && !isBetweenMeals(from),
  )?.what;
  if (table?.type !== 'restaurant' || !table.meal) return say('sentence', { text: day });
  const { name } = table.place;
  const text = day ? say(`${table.meal}_at`, { day, table: name }) : name;
  return say('sentence', { text });
}
