import { nightsOf } from '../hotels/stayPrice';

/** What a price is worked out from. Trackings have it, their chips, and flights that are compared. */
export interface PricedTracking {
  kind?: string;
  /** For everybody and the whole stay, but for one person on a cruise. */
  current_price?: number | null;
  currency?: string | null;
  display_currency?: string | null;
  conversion_rate?: number | null;
  travelers?: number | null;
  adults?: number | null;
  children_ages?: number[] | null;
  rooms?: number | null;
  nights?: number | null;
  checkin?: string | null;
  checkout?: string | null;
}

export interface TrackingPriceUnit {
  /** What the price of a tracking is told for. */
  unit: 'person' | 'room_night' | null;
  /** How many of them the whole price is for. Null where nobody knows. */
  divisor: number | null;
  /** Of a hotel. */
  rooms: number | null;
}

const countIn = (value: number | null | undefined): number | null =>
  value && Number.isFinite(value) && value >= 1 ? Math.floor(value) : null;

/** Null where nobody knows, and for a cruise, whose price is for one anyway. */
export function trackingTravelers(tracking: PricedTracking): number | null {
  const { kind, travelers, children_ages } = tracking;
  if (kind === 'cruise') return null;
  if (travelers && travelers > 0 && Number.isInteger(travelers)) return travelers;
  const adults = countIn(tracking.adults);
  return adults && adults + (children_ages?.length ?? 0);
}

const dayOf = (date: string | null | undefined) => date?.slice(0, 10) ?? '';

export function trackingPriceUnit(tracking: PricedTracking): TrackingPriceUnit {
  switch (tracking.kind) {
    case 'cruise':
      return { unit: 'person', divisor: 1, rooms: null };
    case 'flight':
      return { unit: 'person', divisor: trackingTravelers(tracking), rooms: null };
    case 'hotel': {
      const rooms = countIn(tracking.rooms) ?? 1;
      const stay = {
        check_in_date: dayOf(tracking.checkin),
        check_out_date: dayOf(tracking.checkout),
      };
      const nights = countIn(tracking.nights) ?? nightsOf(stay);
      return { unit: 'room_night', divisor: nights ? rooms * nights : null, rooms };
    }
    default:
      return { unit: null, divisor: null, rooms: null };
  }
}
