import type { ParsedOpenHours } from './destination';
import type { Place } from './trip';

/** A tour or a ticket that a partner sells. Not all partners say where it is. */
export interface Activity extends Pick<Place, 'latitude' | 'longitude'> {
  id: string | number;
  title: string;
  flags?: string[] | null;
  images?: { url: string; is_hero?: boolean }[] | null;
  rating?: number | null;
  review_count?: number | null;
  /** Ready to be shown, like the price. */
  duration?: string | null;
  /** When it is open, if the search knows that. */
  parsed_open_hours?: ParsedOpenHours | null;
  price?: { formatted?: string | null } | null;
  /** Where the partner sells it. Some are known only by the second address. */
  affiliate_url?: string | null;
  booking_url?: string | null;
}
