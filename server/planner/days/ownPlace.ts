import type { Leg } from '../reading/wish.types';
import type { PlannedStop } from './plan.types';
import { townOf } from './townOf';

/** A stop that the traveller named and nobody can place: it has no position, and no id until it is stored. */
export function ownPlace(name: string, place: Leg['place']) {
  const town = townOf({ place });
  return {
    stop_kind: 'custom',
    name,
    en_name: name,
    place_name: town.name,
    region: town.country,
    city: town.name,
    latitude: null,
    longitude: null,
    types: [],
    en_types: [],
    has_details: false,
  } satisfies PlannedStop;
}
