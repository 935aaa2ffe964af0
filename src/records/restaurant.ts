import type { ParsedOpenHours } from './destination';
import type { Place } from './trip';

/** A restaurant that a search found. Its details come later, and lie over what is known. */
export interface Restaurant extends Pick<Place, 'latitude' | 'longitude'> {
  location_id: string | number;
  name?: string | null;
  /** From 0 to 5. */
  rating?: number | string | null;
  review_count?: number | null;
  /** The same, as some searches call it. */
  num_reviews?: number | null;
  description?: string | null;
  cuisine?: string[] | null;
  price_level?: string | null;
  address?: string | { formatted?: string | null; city?: string | null } | null;
  photos?: { url: string }[] | { url: string } | null;
  booking_url?: string | null;
  tripadvisor_url?: string | null;
  /** The same, as some searches call it. */
  web_url?: string | null;
  is_closed?: boolean | null;
  /** When it is open, if the search knows that. */
  parsed_open_hours?: ParsedOpenHours | null;
}
