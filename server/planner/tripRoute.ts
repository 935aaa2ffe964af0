import { countryName } from './countryNames';
import { kilometres } from './distance';
import { journeyBetween } from './journey';
import type { CityRecord } from './places.types';
import { allCities } from './places';
import { largestTowns } from './towns';
import type { Leg, Taste, Wish, WishedPlace } from './wish.types';

export interface TripRoute {
  legs: Leg[];
  /** What the traveller should know about the choice of towns. */
  note: string | null;
}

const spotOf = (place: Leg['place']) => (place.type === 'city' ? place.city : place.town);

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
  while (left.length > 0) {
    const next = left.reduce((a, b) =>
      kilometres(road.at(-1)!, a) <= kilometres(road.at(-1)!, b) ? a : b,
    );
    road.push(next);
    left.splice(left.indexOf(next), 1);
  }
  return road;
}

function citiesFor(place: WishedPlace, days: number): Leg['place'][] {
  if (place.type === 'city' || place.type === 'town') return [place];
  const ours =
    place.type === 'region'
      ? place.cities
      : allCities()
          .filter((city) => city.country_code === place.code)
          .sort((a, b) => importance(b) - importance(a));
  if (ours.length === 0 && place.type === 'country') {
    const count = Math.min(3, Math.max(1, Math.round(days / 3.5)));
    return largestTowns(place.code, count).map((town) => ({ type: 'town', town }));
  }
  const count = Math.min(ours.length, Math.max(1, Math.round(days / 3.5)));
  return shortestRoad(ours.slice(0, count)).map((city) => ({ type: 'city', city }));
}

/** Which city of a country comes first: the one that fills most days, and the best known. */
const famous = [
  'Rome',
  'Madrid',
  'Barcelona',
  'Lisbon',
  'Tokyo',
  'Beijing',
  'New York',
  'Florence',
];
const importance = (city: CityRecord) =>
  famous.includes(city.city) ? famous.length - famous.indexOf(city.city) : 0;

/** Shares the days out by what each town can fill. */
function shareDays(places: Leg['place'][], days: number, taste: Taste): Leg[] {
  const room = places.map((place) => (place.type === 'city' ? fullDays(place.city, taste) : 2));
  const legs = places.map((place) => ({ place, days: 1 }));
  for (let left = days - places.length; left > 0; left -= 1) {
    const fill = legs.map((leg, at) => leg.days / room[at]!);
    legs[fill.indexOf(Math.min(...fill))]!.days += 1;
  }
  return legs;
}

const roomOf = (places: Leg['place'][], taste: Taste) =>
  places.reduce((sum, place) => sum + (place.type === 'city' ? fullDays(place.city, taste) : 2), 0);

/** Neighbours that take the days which the named towns cannot fill. */
function withNeighbours(places: Leg['place'][], days: number, taste: Taste): Leg['place'][] {
  const road = [...places];
  while (roomOf(road, taste) + 1 < days) {
    const last = spotOf(road.at(-1)!);
    const next = allCities()
      .filter((city) => !road.some((place) => place.type === 'city' && place.city === city))
      .map((city) => ({ city, way: journeyBetween(endOf(last), endOf(city)) }))
      .filter(({ way }) => way.km < 2000)
      .sort((a, b) => a.way.minutes - b.way.minutes)[0];
    if (!next) break;
    road.push({ type: 'city', city: next.city });
  }
  return road;
}

export const endOf = (spot: ReturnType<typeof spotOf>) => ({
  name: 'city' in spot ? spot.city : spot.name,
  lat: spot.lat,
  lng: spot.lng,
});

export function tripRoute(wish: Wish): TripRoute {
  const { days, taste } = wish;
  const named = wish.places
    .flatMap((place) => citiesFor(place, days / wish.places.length))
    .filter((place, at, all) => all.findIndex((each) => spotOf(each) === spotOf(place)) === at);
  const reachable = named.slice(0, days);
  // Who asks for a country does not want to be sent to the next one.
  const stays =
    taste.interests.includes('one_hotel_only') ||
    wish.places.some((place) => place.type !== 'city') ||
    reachable.every((each) => each.type === 'town');
  const road = stays ? reachable : withNeighbours(reachable, days, taste);
  const nameOf = (place: Leg['place']) => endOf(spotOf(place)).name;
  const notes = [
    named.length > reachable.length
      ? `${days} days are too few for ${named.length} towns, so the plan leaves out ${named.slice(days).map(nameOf).join(' and ')}.`
      : '',
    road.length > reachable.length
      ? `${nameOf(reachable.at(-1)!)} does not fill ${days} days without repeating itself, so the trip goes on to ${road.slice(reachable.length).map(nameOf).join(' and ')}.`
      : '',
    stays && days > roomOf(road, taste) + 1 && road.some((each) => each.type === 'city')
      ? `Our guide fills about ${roomOf(road, taste)} of the ${days} days with places it can vouch for. The others are left easy: add what you like.`
      : '',
  ].filter(Boolean);
  return { legs: shareDays(road, days, taste), note: notes.join(' ') || null };
}

export const countryOf = (place: Leg['place']) =>
  place.type === 'city' ? place.city.country : countryName(place.town.country_code);

export const countryCodeOf = (place: Leg['place']) =>
  place.type === 'city' ? place.city.country_code : place.town.country_code;
