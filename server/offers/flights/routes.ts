import { kilometres } from '../../planner/guide/distance';
import { type Airport, allAirports } from './airports';
import { isServed } from './timetable';

const MOST = 5;
/** Nobody flies back and forth across the map. */
const DETOUR = 1.5;

const lengthOf = (way: Airport[]) =>
  way.slice(1).reduce((km, airport, i) => km + kilometres(way[i], airport), 0);

const shortest = (ways: Airport[][]) =>
  ways.sort((a, b) => lengthOf(a) - lengthOf(b)).slice(0, MOST);

/** Over one airport where people change planes, or over two when there is no other way. */
function overHubs(from: Airport, to: Airport): Airport[][] {
  const hubs = allAirports().filter(
    (hub) => hub.reach === 'world' && hub.city !== from.city && hub.city !== to.city,
  );
  const start = hubs.filter((hub) => isServed(from, hub));
  const end = hubs.filter((hub) => isServed(hub, to));
  const overOne = start.filter((hub) => end.includes(hub)).map((hub) => [from, hub, to]);
  if (overOne.length) return shortest(overOne);
  return shortest(
    start.flatMap((first) =>
      end.filter((last) => isServed(first, last)).map((last) => [from, first, last, to]),
    ),
  );
}

/** The airports that one comes through, for each way that people take. */
export function waysBetween(from: Airport, to: Airport): Airport[][] {
  const straight = isServed(from, to) ? [[from, to]] : [];
  const isShort = (way: Airport[]) => lengthOf(way) < DETOUR * kilometres(from, to);
  return [...straight, ...overHubs(from, to).filter((way) => way.length > 3 || isShort(way))];
}
