import { allCities } from '../guide/places';
import type { CityRecord } from '../guide/places.types';
import { largestTowns } from '../guide/towns';
import type { Leg, Taste, Wish, WishedPlace } from '../reading/wish.types';
import type { TripWords } from '../words/tripWords';
import countryCities from './countryCities.json';
import { journeyBetween } from './journey';
import { townOf } from './townOf';

export interface TripRoute {
  legs: Leg[];
  /** What the traveller should know about the choice of towns. */
  note: string | null;
}

/** Days that a city fills without repeating itself. */
export function fullDays(city: CityRecord, taste: Taste): number {
  const sights = { relaxed: 2.2, normal: 3, full: 3.8 }[taste.pace];
  const children = taste.kids > 0 ? 0.75 : 1;
  return Math.floor((city.sights.length * children) / sights) + city.day_trips.length;
}

/** The order with the least way, beginning at the first. */
function shortestRoad(cities: CityRecord[]): CityRecord[] {
  const road = cities.slice(0, 1);
  const left = cities.slice(1);
  const minutesTo = (city: CityRecord) => {
    const [from, to] = [road.at(-1)!, city].map((each) =>
      townOf({ place: { type: 'city', city: each } }),
    );
    return journeyBetween(from!, to!).minutes;
  };
  while (left.length > 0) {
    const next = left.reduce((a, b) => (minutesTo(a) <= minutesTo(b) ? a : b));
    road.push(next);
    left.splice(left.indexOf(next), 1);
  }
  return road;
}

/** The cities of a country that the guide knows, the best known first. */
function ourCities(code: string): CityRecord[] {
  const order: string[] = countryCities[code as keyof typeof countryCities] ?? [];
  return allCities()
    .filter((city) => city.country_code === code)
    .sort((a, b) => order.indexOf(a.city) - order.indexOf(b.city));
}

function citiesFor(place: WishedPlace, days: number, { unwanted }: Taste): Leg['place'][] {
  if (place.type === 'city' || place.type === 'town') return [place];
  const ours = (place.type === 'region' ? place.cities : ourCities(place.code)).filter(
    ({ id }) => !unwanted?.includes(id),
  );
  const count = Math.max(1, Math.round(days / 3.5));
  if (ours.length === 0 && place.type === 'country') {
    return largestTowns(place.code, Math.min(3, count)).map((town) => ({ type: 'town', town }));
  }
  return shortestRoad(ours.slice(0, count)).map((city) => ({ type: 'city', city }));
}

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

/** Neighbours that take the days which the named towns cannot fill. */
function withNeighbours(places: Leg['place'][], days: number, taste: Taste): Leg['place'][] {
  const road = [...places];
  while (roomOf(road, taste) + 1 < days) {
    const last = townOf({ place: road.at(-1)! });
    const next = allCities()
      .filter((city) => !road.some((place) => place.type === 'city' && place.city === city))
      .map((city) => ({
        city,
        way: journeyBetween(last, townOf({ place: { type: 'city', city } })),
      }))
      .filter(({ way }) => way.km < 2000)
      .sort((a, b) => a.way.minutes - b.way.minutes)[0];
    if (!next) break;
    road.push({ type: 'city', city: next.city });
  }
  return road;
}

const namesOf = (places: Leg['place'][], words: TripWords) =>
  words.list(places.map((place) => words.place(townOf({ place }).name)));

/** From one end of a country to the other, when the traveller says so. */
function inHeading(legs: Leg[], heading: Wish['heading']): Leg[] {
  if (!heading) return legs;
  const way = (leg: Leg) => {
    const { lat, lng } = townOf(leg);
    return { north: lat, south: -lat, east: lng, west: -lng }[heading];
  };
  return [...legs].sort((a, b) => way(a) - way(b));
}

export function tripRoute(wish: Wish, words: TripWords): TripRoute {
  const route = chooseRoute(wish, words);
  return { ...route, legs: inHeading(route.legs, wish.heading) };
}

function chooseRoute(wish: Wish, words: TripWords): TripRoute {
  const { days, stays: own, taste } = wish;
  if (own) {
    const legs = wish.places.flatMap((place, at) =>
      shareDays(citiesFor(place, own[at]!, taste), own[at]!, taste),
    );
    return { legs, note: null };
  }
  const wished = wish.places.flatMap((place) => citiesFor(place, days / wish.places.length, taste));
  const named = wished.filter((place, at) => {
    const { name } = townOf({ place });
    return wished.findIndex((other) => townOf({ place: other }).name === name) === at;
  });
  const reached = named.slice(0, days);
  // Who asks for a country does not want to be sent to the next one.
  const stays =
    taste.interests.includes('one_hotel_only') || wish.places.some(({ type }) => type !== 'city');
  const road = stays ? reached : withNeighbours(reached, days, taste);
  const room = roomOf(road, taste);
  const notes: string[] = [];
  if (named.length > reached.length) {
    notes.push(words.say('route_left_out', { places: namesOf(named.slice(days), words) }));
  }
  if (road.length > reached.length) {
    const more = namesOf(road.slice(reached.length), words);
    notes.push(words.say('route_goes_on', { places: namesOf(reached, words), count: days, more }));
  }
  if (days > room + 1 && road.some(({ type }) => type === 'city')) {
    notes.push(words.say('route_easy', { room, count: days }));
  }
  return { legs: shareDays(road, days, taste), note: notes.join(' ') || null };
}
