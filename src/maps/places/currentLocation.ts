import type { FieldPlace } from './place.types';

/** In place of an id, where the traveller chose to search from where the phone is. */
export const CURRENT_LOCATION = 'current_location';

export const isCurrentLocation = (place: FieldPlace): boolean => place.placeId === CURRENT_LOCATION;
