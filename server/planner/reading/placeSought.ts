import { kilometres, type Position } from '../guide/distance';
import { allCities } from '../guide/places';
import type { CityRecord } from '../guide/places.types';
import { findNamed } from './gazetteer';
import { spotNamed } from './spotNamed';
import { citiesIn } from './spots';
import { townsSaid } from './townsSaid';
import type { WishedPlace } from './wish.types';

/** Where something is looked for. */
interface Sought {
  /** What is sold by the town is sold there. None where the guide knows nothing nearby. */
  cities: CityRecord[];
  /** What is sold all over the town is best close to this. */
  at?: Position;
}

const NEAR_KM = 4;

const spotsIn = (city: CityRecord): Position[] => [city, ...city.areas, ...city.sights];

/** The city that has something to see near a place. The guide knows too few hotels to go by them. */
export function around(at: Position): Sought {
  const [nearest] = allCities()
    .flatMap((city) => spotsIn(city).map((spot) => ({ city, km: kilometres(at, spot) })))
    .sort((a, b) => a.km - b.km);
  return { at, cities: nearest.km <= NEAR_KM ? [nearest.city] : [] };
}

function within(place: WishedPlace): Sought {
  if (place.type === 'town') return around(place.town);
  const cities = citiesIn(place);
  return { at: cities[0], cities };
}

/**
 * The place where a text looks for something, and what it calls it: "Lisbon, Portugal", "Trastevere, Rome",
 * "a hotel close to the Louvre", "two nights in Trier, find a hotel".
 */
export function placeSought(text: string): (Sought & { called: string }) | null {
  const whole = findNamed(text);
  if (whole) return { ...within(whole), called: text };
  const spot = spotNamed(text);
  if (spot) return { ...around(spot), called: spot.called };
  const [town] = townsSaid(text);
  return town ? { ...within(town.place), called: town.called } : null;
}
