import type { RouteStop } from '../../directions/directionRoutes';
import { metersBetween } from '../../invented/land/geometry';
import { cityKey } from '../../invented/land/towns';
import { cityPicture, placePicture } from '../../invented/pictures/pictureRoutes';
import { allCities, placeById } from '../../planner/guide/places';
import type { Landmark } from './landmarks';

/** What is painted on a map: where the traveller goes, and what there is to see. */
interface Journey {
  stops: RouteStop[];
  landmarks: Landmark[];
}

/** As a painting keeps it. */
export interface StoredJourney {
  stops: JourneyStop[];
  /** Of a trip, what its days hold beside the stops of the way. */
  sights: JourneyStop[];
}

const isSight = ({ placeId }: JourneyStop): boolean =>
  !!placeId && placeById(placeId)?.type === 'sight';

export interface JourneyStop extends RouteStop {
  /** Of the place in the guide. */
  placeId: number | null;
}

/** Stops farther apart than this are in different towns, which then stand for what is in them. */
const ONE_TOWN_M = 60_000;
const IN_TOWN_M = 25_000;

function townAround(stop: JourneyStop): Landmark | null {
  const city = allCities().find((one) => metersBetween(one, stop) < IN_TOWN_M);
  const picture = city && cityPicture(cityKey(city.city));
  return picture ? { ...stop, ...picture, name: city.city } : null;
}

function sightAt(stop: JourneyStop): Landmark {
  const picture = stop.placeId === null ? null : placePicture(stop.placeId);
  return { ...stop, ...(picture ?? { subject: 'cruise', seed: stop.name ?? '', land: 'cool' }) };
}

/** With more stops than there is room for on a wall, the first ones are shown. */
const MOST_SIGHTS = 9;

export function journeyOf({ stops, sights }: StoredJourney): Journey {
  const isWide = stops.some((stop) => metersBetween(stop, stops[0]) > ONE_TOWN_M);
  const all = isWide
    ? stops.map((stop) => townAround(stop) ?? sightAt(stop))
    : [...stops.map(sightAt), ...sights.filter(isSight).map(sightAt)];
  const landmarks = all.filter(
    ({ name }, i) => !!name && all.findIndex((other) => other.name === name) === i,
  );
  return { stops, landmarks: landmarks.slice(0, Math.max(MOST_SIGHTS, stops.length)) };
}
