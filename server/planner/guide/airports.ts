/*
 * Finds an airport by the start of its name or by its exact code, and makes a trip's place record
 * from the latter. Both share one search through the cities, where the first match wins and no
 * match gives null, or undefined for the record.
 */
import type { Place } from '../../../src/records/trip';
import { placeRecord } from './placeRecord';
import { allCities } from './places';
import type { Airport } from './places.types';

/** An airport of the guide, with the city that it serves. */
function findAirport(is: (airport: Airport) => boolean) {
  for (const city of allCities()) {
    const place = city.airports.find(is);
    if (place) return { city, place };
  }
  return null;
}

/** "Incheon" */
export const airportNamed = (town: string) => findAirport(({ name }) => name.startsWith(town));

export function airportRecord(code: string): Place | undefined {
  const found = findAirport(({ iata }) => iata === code);
  return found ? placeRecord({ type: 'airport', place: found.place }, found.city) : undefined;
}
