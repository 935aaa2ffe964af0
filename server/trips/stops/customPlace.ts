import type { Place } from '../../../src/records/trip';

/** A place of a traveller's own, of which the guide knows nothing. */
export const customPlace = (id: number): Place => ({
  id,
  custom_place_id: id,
  stop_key: `c:${id}`,
  stop_kind: 'custom',
  types: [],
  en_types: [],
  focus_tags: [],
  photos_with_attribution: [],
  has_details: false,
});
