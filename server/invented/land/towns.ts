import { allCities } from '../../planner/guide/places';
import type { AnyPlace, CityRecord } from '../../planner/guide/places.types';
import { metersBetween, type LatLng } from './geometry';
import { allSettlements } from './settlements';

/** A place that streets must reach, and that must not stand in the water. */
export interface Anchor extends LatLng {
  name: string;
  kind: string;
}

/** A town with a street net of its own. */
export interface Town {
  key: string;
  name: string;
  countryCode: string;
  middle: LatLng;
  /** Metres. */
  radius: number;
  anchors: Anchor[];
  /** True for the cities that we know places of. */
  guided: boolean;
  /** A valley or a park: woods, a few roads and no houses. */
  wild?: true;
  isDayTrip?: true;
}

const SMALLEST_RADIUS = 450;
const LARGEST_RADIUS = 15_600;
/** People on a square metre. */
const DENSITY = 0.0035;
/** Degrees; wider than the largest town, also far north. */
const CELL = 0.5;
const SMALLEST_POPULATION = 2500;
const OUTPOST_RADIUS = 1500;

const radiusFor = (population: number): number =>
  Math.min(9000, Math.max(700, Math.sqrt(population / DENSITY / Math.PI)));

let towns: Town[] | null = null;
const byKey = new Map<string, Town>();
const byCell = new Map<number, Town[]>();

export const cityKey = (city: string): string => city.toLowerCase().replaceAll(' ', '-');

const anchorOf = (place: { name: string } & LatLng, kind: string): Anchor => ({
  name: place.name,
  kind,
  lat: place.lat,
  lng: place.lng,
});

function anchorsOf(city: CityRecord): Anchor[] {
  return [
    ...city.sights.map((sight) => anchorOf(sight, sight.kind)),
    ...city.restaurants.map((place) => anchorOf(place, 'restaurant')),
    ...city.stays.map((place) => anchorOf(place, 'hotel')),
    ...city.areas.map((place) => anchorOf(place, 'area')),
    anchorOf(city.station, 'station'),
  ];
}

function guidedTown(city: CityRecord): Town {
  const middle = { lat: city.lat, lng: city.lng };
  const anchors = anchorsOf(city).filter((at) => metersBetween(at, middle) < LARGEST_RADIUS - 800);
  const reach = Math.max(...anchors.map((anchor) => metersBetween(anchor, middle)));
  return {
    key: cityKey(city.city),
    name: city.city,
    countryCode: city.country_code,
    middle,
    radius: Math.max(3500, reach + 800),
    anchors,
    guided: true,
    ...(city.wild && { wild: true }),
  };
}

/** A day trip may lead to a village or to a town like Verona, which is as large as it is. */
function radiusAround(place: LatLng): number {
  const town = allSettlements().find(
    (one) =>
      Math.abs(one.lat - place.lat) < 0.1 &&
      metersBetween(one, place) < Math.max(OUTPOST_RADIUS, radiusFor(one.population)),
  );
  return Math.max(OUTPOST_RADIUS, town ? radiusFor(town.population) : 0);
}

/** Day trips, airports and far stations stand outside the city and get a few streets of their own. */
function outposts(city: CityRecord): Town[] {
  const places: [string, AnyPlace['place'] & { name: string }, string][] = [
    ...city.day_trips.map((place) => ['trip', place, place.kind] as [string, typeof place, string]),
    ...city.airports.map((place) => ['air', place, 'airport'] as [string, typeof place, string]),
    ['rail', city.station, 'station'],
  ];
  return places.map(([sort, place, kind]) => ({
    key: `${cityKey(city.city)}.${sort}.${place.id}`,
    name: place.name,
    countryCode: city.country_code,
    middle: { lat: place.lat, lng: place.lng },
    radius: sort === 'trip' ? radiusAround(place) : OUTPOST_RADIUS,
    anchors: [anchorOf(place, kind)],
    guided: false,
    ...(sort === 'trip' && { isDayTrip: true }),
  }));
}

const cellOf = (at: LatLng, right = 0, up = 0): number =>
  (Math.floor(at.lat / CELL) + up) * 10_000 + Math.floor(at.lng / CELL) + right;

function neighbours(at: LatLng, reach = 1): Town[] {
  const found: Town[] = [];
  for (let right = -reach; right <= reach; right++) {
    for (let up = -reach; up <= reach; up++) {
      const cell = byCell.get(cellOf(at, right, up));
      if (cell) found.push(...cell);
    }
  }
  return found;
}

/** Takes a town in, made smaller where a larger one stands in its way. */
function settle(town: Town): void {
  let radius = town.radius;
  for (const other of neighbours(town.middle)) {
    // Most neighbours are too far north or south to be in the way: no need to measure those.
    const north = (other.middle.lat - town.middle.lat) * 111_000;
    if (north ** 2 > (other.radius + radius) ** 2) continue;
    radius = Math.min(radius, metersBetween(other.middle, town.middle) - other.radius);
  }
  if (radius < SMALLEST_RADIUS) return;
  const settled = { ...town, radius };
  byKey.set(town.key, settled);
  const cell = cellOf(town.middle);
  const others = byCell.get(cell);
  if (others) others.push(settled);
  else byCell.set(cell, [settled]);
}

export function allTowns(): Town[] {
  if (towns) return towns;
  const cities = allCities();
  cities.map(guidedTown).forEach(settle);
  cities.flatMap(outposts).forEach(settle);
  for (const place of allSettlements()) {
    if (place.population < SMALLEST_POPULATION) continue;
    settle({
      key: `town-${place.id}`,
      name: place.name,
      countryCode: place.countryCode,
      middle: { lat: place.lat, lng: place.lng },
      radius: radiusFor(place.population),
      anchors: [{ name: place.name, kind: 'town', lat: place.lat, lng: place.lng }],
      guided: false,
    });
  }
  towns = [...byKey.values()];
  return towns;
}

export function townOf(key: string): Town | null {
  allTowns();
  return byKey.get(key) ?? null;
}

/** Towns whose streets may reach the point, or come within `margin` metres of it. */
export function townsNear(at: LatLng, margin = 0): Town[] {
  allTowns();
  const cellWidth = CELL * 111_000 * Math.cos((at.lat * Math.PI) / 180);
  return neighbours(at, 1 + Math.floor(margin / cellWidth)).filter(
    (town) => metersBetween(town.middle, at) <= town.radius + margin,
  );
}
