import { isFarFromStops } from '@/maps/legs/nearness';
import type { Box } from '@/platform/map/map.types';
import type { TripStop } from '@/records/trip';
import type { Position } from '@/trips/facts/position';

/** Pins further away than this would make the day itself too small to be read. */
const NEAR_KM = 20;
/** A marker stands above its place: so much of the map's height is kept free for it. */
const ABOVE = 0.25;

/** What the map of a day shows from the beginning: the places of its pins, and their markers. */
export const pinsInSight = (
  pins: Position[],
  stops: TripStop[],
  [, south, , north]: Box,
): Position[] =>
  pins
    .filter((pin) => !isFarFromStops(pin, stops, NEAR_KM))
    .flatMap(({ latitude, longitude }) => [
      { latitude, longitude },
      { latitude: latitude + ABOVE * (north - south), longitude },
    ]);
