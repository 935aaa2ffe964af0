import { allCities } from '../guide/places';
import type { CityRecord, PlainTown } from '../guide/places.types';
import { largestTowns, listedTowns } from '../guide/towns';
import type { Leg, Taste, Wish, WishedPlace } from '../reading/wish.types';
import { say, town, type Said, type Value } from '../words/said';
import countryCities from './countryCities.json';
import { byCar, isDrive } from './drives';
import { journeyBetween, type End } from './journey';
import { longestWayOut, seenFromCity } from './nearTown';
import { townOf } from './townOf';
import { byTrain, longestOnLastDay } from './trains';

export interface TripRoute {
  legs: Leg[];
  /** What the traveller should know about the choice of towns. */
  note: Said[];
}

/** Days that a city fills without repeating itself. */
function fullDays(city: CityRecord, taste: Taste): number {
  const sights = { relaxed: 2.2, normal: 3, full: 3.8 }[taste.pace];
  const children = taste.kids > 0 ? 0.75 : 1;
  return Math.floor((city.sights.length * children) / sights) + city.day_trips.length;
}

const minutesTo = (from: Leg['place'], to: Leg['place']) =>
  journeyBetween(townOf({ place: from }), townOf({ place: to })).minutes;

/** The order with the least way, beginning at the first. */
function shortestRoad(places: Leg['place'][]): Leg['place'][] {
  const road = places.slice(0, 1);
  const left = places.slice(1);
  while (left.length > 0) {
    const last = road.at(-1)!;
    const next = left.reduce((a, b) => (minutesTo(last, a) <= minutesTo(last, b) ? a : b));
    road.push(next);
    left.splice(left.indexOf(next), 1);
  }
  return road;
}

/** Those to which one can drive, from one to the next. The first is where the trip begins. */
function onRoad(cities: CityRecord[]): CityRecord[] {
  const townOfCity = (city: CityRecord) => townOf({ place: { type: 'city', city } });
  const reached = cities.slice(0, 1);
  for (const from of reached) {
    const next = cities.filter(
      (city) => !reached.includes(city) && isDrive(townOfCity(from), townOfCity(city)),
    );
    reached.push(...next);
  }
  return cities.filter((city) => reached.includes(city));
}

/** The cities of a country that the guide knows, the best known first. */
function ourCities(code: string): CityRecord[] {
  const order: string[] = countryCities[code as keyof typeof countryCities] ?? [];
  return allCities()
    .filter((city) => city.country_code === code)
    .sort((a, b) => order.indexOf(a.city) - order.indexOf(b.city));
}

/** Where those go on who have seen what our guide shows of a country: towns that many travel to. */
function withTowns(cities: Leg['place'][], code: string, days: number, stops: number, wish: Wish) {
  const road = [...cities];
  const towns = listedTowns()
    .filter((town) => town.country_code === code)
    .filter((town) => !wish.byCar || isDrive(townOf({ place: cities[0] }), town))
    .map((town): Leg['place'] => ({ type: 'town', town }));
  while (roomOf(road, wish.taste) + 1 < days || road.length < stops) {
    const [next] = towns
      .filter((town) => road.every((each) => minutesTo(each, town) > longestWayOut))
      .sort((a, b) => minutesTo(road.at(-1)!, a) - minutesTo(road.at(-1)!, b));
    if (!next) break;
    road.push(next);
  }
  return road;
}

/** The days that one stays in a town, and those of a drive through a region. */
const [usualStay, drivenStay] = [3.5, 2.5];

/** Who asks for a region wants to see more of it than one city. Without a car, near towns are seen from there. */
function throughRegion(cities: Leg['place'][], towns: PlainTown[], days: number, wish: Wish) {
  const stops = Math.max(1, Math.round(days / (wish.byCar ? drivenStay : usualStay)));
  const next = towns
    .map((town): Leg['place'] => ({ type: 'town', town }))
    .filter((town) => wish.byCar || cities.every((city) => minutesTo(city, town) > longestWayOut));
  return [...cities, ...next.slice(0, Math.max(0, stops - cities.length))];
}

function citiesFor(place: WishedPlace, days: number, wish: Wish): Leg['place'][] {
  if (place.type === 'city' || place.type === 'town') return [place];
  const wanted = (place.type === 'region' ? place.cities : ourCities(place.code)).filter(
    ({ id }) => !wish.taste.unwanted?.includes(id),
  );
  const ours = wish.byCar ? onRoad(wanted) : wanted;
  const count = Math.max(1, Math.round(days / usualStay));
  if (ours.length === 0 && place.type === 'country') {
    return largestTowns(place.code, Math.min(3, count)).map((town) => ({ type: 'town', town }));
  }
  const road = shortestRoad(ours.slice(0, count).map((city) => ({ type: 'city', city })));
  if (place.type === 'region') return throughRegion(road, place.towns, days, wish);
  // A road trip leads on, even where one city would fill all its days.
  const moves = wish.byCar || wish.byTrain;
  return withTowns(road, place.code, days, moves ? count : 1, wish);
}

/** Whether there is a town in each place of a wish: nobody sleeps in Antarctica. */
export const hasTowns = (wish: Wish): boolean =>
  wish.places.every((place) => citiesFor(place, 1, wish).length > 0);

/** A town that the guide doesn't know is worth a few days all the same. */
const daysFor = (place: Leg['place'], taste: Taste) =>
  place.type === 'city' ? fullDays(place.city, taste) : 3;

/** Shares the days out by what each town can fill. Who names three wants more than a look at two. */
function shareDays(places: Leg['place'][], days: number, taste: Taste): Leg[] {
  const most = (1.5 * days) / places.length;
  const legs = places.map((place) => ({ place, days: 1 }));
  const fill = (leg: Leg) => {
    const room = daysFor(leg.place, taste);
    return leg.days / (leg.days < room ? Math.min(room, most) : room);
  };
  for (let left = days - places.length; left > 0; left -= 1) {
    legs.reduce((a, b) => (fill(b) < fill(a) ? b : a)).days += 1;
  }
  return legs;
}

const roomOf = (places: Leg['place'][], taste: Taste) =>
  places.reduce((sum, place) => sum + daysFor(place, taste), 0);

const wayBetween = (from: End, to: End, wish: Wish) =>
  wish.byCar ? byCar(from, to).journey : journeyBetween(from, to);

/** Neighbours that take the days which the named towns cannot fill. */
function withNeighbours(places: Leg['place'][], days: number, wish: Wish): Leg['place'][] {
  const road = [...places];
  while (roomOf(road, wish.taste) + 1 < days) {
    const last = townOf({ place: road.at(-1)! });
    const next = allCities()
      .filter((city) => !road.some((place) => place.type === 'city' && place.city === city))
      .map((city) => ({
        city,
        way: wayBetween(last, townOf({ place: { type: 'city', city } }), wish),
      }))
      .filter(({ way }) => way.km < 2000 && (!wish.byCar || way.mode === 'car'))
      .sort((a, b) => a.way.minutes - b.way.minutes)[0];
    if (!next) break;
    road.push({ type: 'city', city: next.city });
  }
  return road;
}

const namesOf = (places: Leg['place'][]): Value => ({
  all: places.map((place) => town(townOf({ place }).name)),
});

/** From one end of a country to the other, when the traveller says so. */
function inHeading(legs: Leg[], heading: Wish['heading']): Leg[] {
  if (!heading) return legs;
  const way = (leg: Leg) => {
    const { lat, lng } = townOf(leg);
    return { north: lat, south: -lat, east: lng, west: -lng }[heading];
  };
  return [...legs].sort((a, b) => way(a) - way(b));
}

/** "Lisbon and Sintra": all nights in Lisbon, and a day in Sintra; null where a stay has no day for it. */
function withOutings(wish: Wish): TripRoute | null {
  const outings = seenFromCity(wish);
  if (outings.length === 0) return null;
  const isOuting = (place: WishedPlace) =>
    place.type === 'town' && outings.some(({ town }) => town === place.town);
  const daysOut = (place: WishedPlace) =>
    outings.filter(({ city }) => place.type === 'city' && place.city === city).length;
  const places = wish.places.filter((place) => !isOuting(place));
  const stays =
    wish.stays &&
    wish.places.flatMap((place, at) => (isOuting(place) ? [] : wish.stays![at] + daysOut(place)));
  const route = chooseRoute({ ...wish, places, stays });
  // One comes on the first day and leaves on the last.
  const hasRoom = ({ place, days }: Leg) => daysOut(place) <= Math.max(0, days - 2);
  const isReached = ({ city }: (typeof outings)[number]) =>
    route.legs.some(({ place }) => place.type === 'city' && place.city === city);
  if (!route.legs.every(hasRoom) || !outings.every(isReached)) return null;
  const legs = route.legs.map((leg) => ({
    ...leg,
    outings: outings.filter(({ city }) => leg.place.type === 'city' && leg.place.city === city),
  }));
  return { ...route, legs };
}

/** Whoever spends the last day but one on a train or at the wheel has another one in the town that it leads to. */
function withTimeToArrive(legs: Leg[], wish: Wish): Leg[] {
  const [from, to] = legs.slice(-2);
  const isByLand = wish.byTrain || wish.byCar;
  if (!isByLand || wish.stays || !to || to.days > 1 || from.days < 2) return legs;
  const towns = [townOf(from), townOf(to)] as const;
  const way = wish.byCar ? byCar(...towns) : byTrain(...towns, journeyBetween(...towns));
  if ('missing' in way || way.journey.minutes <= longestOnLastDay) return legs;
  return [...legs.slice(0, -2), { ...from, days: from.days - 1 }, { ...to, days: to.days + 1 }];
}

/** "Lisbon, Porto, Lisbon": some days of the first stay are the last ones. */
function withWayBack(legs: Leg[], { lastDays }: Wish): Leg[] {
  const [first, ...others] = legs;
  if (!lastDays || !others.length || first.days <= lastDays) return legs;
  const { place, days } = first;
  return [{ ...first, days: days - lastDays }, ...others, { place, days: lastDays }];
}

/** `goesOut`: towns next to a city may be seen from there. */
export function tripRoute(wish: Wish, goesOut = true): TripRoute {
  const route = (goesOut && withOutings(wish)) || chooseRoute(wish);
  return {
    ...route,
    legs: withWayBack(withTimeToArrive(inHeading(route.legs, wish.heading), wish), wish),
  };
}

function chooseRoute(wish: Wish): TripRoute {
  const { days, stays: own, taste } = wish;
  if (own) {
    const legs = wish.places.flatMap((place, at) =>
      shareDays(citiesFor(place, own[at], wish), own[at], taste),
    );
    return { legs, note: [] };
  }
  const wished = wish.places.flatMap((place) => citiesFor(place, days / wish.places.length, wish));
  const named = wished.filter((place, at) => {
    const { name } = townOf({ place });
    return wished.findIndex((other) => townOf({ place: other }).name === name) === at;
  });
  const reached = named.slice(0, days);
  // Who asks for a country does not want to be sent to the next one.
  const stays =
    taste.interests.includes('one_hotel_only') || wish.places.some(({ type }) => type !== 'city');
  const road = stays ? reached : withNeighbours(reached, days, wish);
  const room = roomOf(road, taste);
  const note: Said[] = [];
  if (named.length > reached.length) {
    note.push(say('route_left_out', { places: namesOf(named.slice(days)) }));
  }
  if (road.length > reached.length) {
    const more = namesOf(road.slice(reached.length));
    note.push(say('route_goes_on', { places: namesOf(reached), count: days, more }));
  }
  if (days > room + 1 && road.some(({ type }) => type === 'city')) {
    note.push(say('route_easy', { room, count: days }));
  }
  return { legs: shareDays(road, days, taste), note };
}
