import { deviceTimeZoneName } from '@/core/client/deviceLocale';
import type { DestinationDetails } from '@/records/destination';
import type { DayItinerary, Place, Trip, TripStop } from '@/records/trip';

import { placesOfDay } from '../copies/tripBundle';
import { mapPositionOf, metresBetween, type Position } from '../facts/position';
import { destinationIdOf } from '../facts/stopKey';

/** What the phone knows of a trip's places. */
interface TripPlaces {
  trip: Pick<Trip, 'timezone'>;
  dayItineraries: ReadonlyMap<number, DayItinerary>;
  destinationDetails: ReadonlyMap<number, DestinationDetails>;
}

const ownZoneOf = (stop: TripStop, { destinationDetails }: TripPlaces): string | null =>
  destinationDetails.get(destinationIdOf(stop) ?? NaN)?.timezone || stop.timezone || null;

/** Farther away than this nobody goes by the same clocks. */
const SAME_CLOCKS_METRES = 1_500_000;

/** By the sun, which is right to an hour or two. "Etc/GMT-9" is nine hours ahead. */
function zoneBySun({ longitude }: Position): string {
  const hours = Math.round(longitude / 15);
  return `Etc/GMT${hours > 0 ? '-' : '+'}${Math.abs(hours)}`;
}

/** Of the nearest place on the trip that has one: own places say nothing of it. */
export function zoneNear(place: Place, trip: TripPlaces): string | null {
  const at = mapPositionOf(place);
  if (!at) return null;
  const known = [...trip.dayItineraries.values()].flatMap(placesOfDay).flatMap((stop) => {
    const [timezone, position] = [ownZoneOf(stop, trip), mapPositionOf(stop)];
    return timezone && position ? { timezone, metres: metresBetween(at, position) } : [];
  });
  const [nearest] = known.sort((a, b) => a.metres - b.metres);
  if (!nearest) return null;
  return nearest.metres > SAME_CLOCKS_METRES ? zoneBySun(at) : nearest.timezone;
}

/** The zone that holds where nobody knows more: the first that the trip knows, or else the phone's. */
export const zoneOfTrip = ({ trip, destinationDetails }: TripPlaces): string =>
  [...destinationDetails.values()].find(({ timezone }) => timezone)?.timezone ||
  trip.timezone ||
  deviceTimeZoneName() ||
  'UTC';

/** By whose clocks one goes at the stops of a day. One that nobody has located goes by those beside it. */
export function zonesOf(stops: TripStop[], trip: TripPlaces): string[] {
  const known = stops.map((stop) => ownZoneOf(stop, trip) ?? zoneNear(stop, trip));
  return known.map(
    (zone, i) =>
      zone ??
      known.slice(0, i).findLast(Boolean) ??
      known.slice(i).find(Boolean) ??
      zoneOfTrip(trip),
  );
}
