import type { CabinCategory } from './cruiseSailing';
import type { FlightItinerary } from './flightOffer';

/** What a tracked thing cost on one day. */
export interface PriceSeriesPoint {
  /** "YYYY-MM-DD" */
  date: string;
  price: number;
}

export interface AiRecommendation {
  /** "buy", or any other word for waiting. */
  recommendation: string;
  reason: string;
}

/** Why the latest check found no price. */
export interface PollError {
  /** "airport_not_found", "cruise_sailing_not_found", "offer_not_found", or another word. */
  code: string;
  /** The place that nobody could find. */
  location?: string;
}

/** An itinerary of a tracked flight may come without segments, and then names its ends itself. */
export type TrackedItinerary = Partial<FlightItinerary> & {
  carrierCode?: string;
  departure?: { iataCode?: string; at?: string };
  arrival?: { iataCode?: string; at?: string };
};

export interface FlightOfferSummary {
  price?: number | { total?: number; grandTotal?: number; currency?: string };
  currency?: string;
  itineraries?: TrackedItinerary[] | null;
  validatingAirlineCodes?: string[];
}

export interface HotelOfferSummary {
  hotel_name?: string;
  room?: string;
  board?: string;
  price?: number | string;
  currency?: string;
  refundable?: boolean;
  max_occupancy?: number;
  photos?: string[] | null;
  thumbnail?: string | null;
  latitude?: number;
  longitude?: number;
}

export interface CruiseOfferSummary {
  booking_url?: string;
  /** For one person. */
  cabin_prices?: Partial<Record<CabinCategory, number | null>>;
  currency?: string;
  /** The cabin that was priced, where the tracking names none. */
  cabin_category?: CabinCategory;
  /** ISO 8601 */
  scraped_at?: string;
  ports?: { day: number; name: string }[];
  taxes_included?: boolean;
}

interface Tracking<Summary> {
  id: number;
  /** Of the press that made it. */
  client_key?: string | null;
  /** Empty where the title is made of the other fields. */
  label?: string;
  /** The saved trip that it belongs to. */
  user_trip_preference_id?: number | null;
  /** Of every amount here, the series included. */
  currency: string;
  initial_price?: number | null;
  /** Null before the first check, and where no price was found. */
  current_price: number | null;
  /** The traveller's own money, and what one unit of `currency` is worth in it. */
  display_currency?: string | null;
  conversion_rate?: number | null;
  /** Percent below the first price. Negative above it. */
  drop_pct?: number | null;
  /** "down", "up", or another word for neither. */
  trend?: string;
  /** The day of travel has passed: it is kept, but no longer priced or counted. */
  outdated?: boolean;
  travelers?: number | null;
  /** Oldest first. */
  price_series?: PriceSeriesPoint[];
  /** Days with a price. */
  points?: number;
  lowest_price?: number | null;
  avg_price?: number | null;
  buy_now?: boolean;
  ai_recommendation?: AiRecommendation | null;
  poll_error?: PollError | null;
  /** The offer that the traveller picked. */
  offer_summary?: Summary;
  /** The offer of the latest check. */
  last_offer_summary?: Summary;
  /** ISO 8601 */
  last_polled_at?: string | null;
  shareable_url?: string | null;
}

/** Its amounts are for everybody who comes along. */
export interface FlightTracking extends Tracking<FlightOfferSummary> {
  kind: 'flight';
  /** As they were typed or picked. */
  origin: string;
  destination: string;
  origin_iata?: string | null;
  destination_iata?: string | null;
  origin_lat?: number | null;
  origin_lng?: number | null;
  destination_lat?: number | null;
  destination_lng?: number | null;
  depart_date: string;
  return_date?: string | null;
  one_way: boolean;
  adults: number;
  children_ages: number[];
  cabin_class?: string;
  /** "TP1234" for each segment of the tracked offer. None: the cheapest is tracked. */
  flight_numbers: string[];
}

/** Its amounts are for all rooms and nights. */
export interface HotelTracking extends Tracking<HotelOfferSummary> {
  kind: 'hotel';
  hotel_id: string;
  hotel_name: string;
  destination: string;
  checkin: string;
  checkout: string;
  nights?: number;
  rooms: number;
  adults: number;
  children_ages: number[];
  /** Both empty where the cheapest room is tracked. */
  room_name: string;
  board: string;
}

/** Its amounts are for one person. */
export interface CruiseTracking extends Tracking<CruiseOfferSummary> {
  kind: 'cruise';
  sailing_id: string;
  /** Empty where the cheapest cabin is tracked. */
  cabin_category?: CabinCategory | '';
  cruise_line?: string;
  ship_name?: string;
  itinerary_name?: string;
  sail_date?: string;
  nights?: number;
  departure_port?: string;
  booking_url?: string;
  product_url?: string;
  adults?: number;
  children_ages?: number[];
}

/** The tracking of one price. */
export type PriceTracking = FlightTracking | HotelTracking | CruiseTracking;

export interface TrackingListEnvelope {
  trackings: PriceTracking[];
  /** Counted against the limit: those whose day has not passed. */
  used: number;
  limit: number | null;
  tier: string;
}

/** Tracked flights of one route, to be compared. */
export interface TrackingComparisonGroup {
  key: string;
  label: string;
  currency: string;
  display_currency?: string | null;
  recommendation?: AiRecommendation | null;
  best_tracking_id?: number | null;
  biggest_drop_tracking_id?: number | null;
  trackings: (Pick<FlightTracking, 'id'> & Partial<FlightTracking>)[];
}

export interface TrackingPoint {
  latitude?: number;
  longitude?: number;
  lat?: number;
  lng?: number;
}

/** What is known of a trip, for the forms of its trackings. */
export interface TrackingTripContext {
  region?: string;
  from_date?: string;
  to_date?: string;
  /** Where one flies to, and from where one flies home. */
  arrival_city?: string;
  departure_city?: string;
  arrival_point?: TrackingPoint;
  departure_point?: TrackingPoint;
  round_trip?: boolean;
  stays?: { city: string; checkin: string; checkout: string }[];
  no_of_adults?: number | string;
  no_of_kids?: number | string;
  children_ages?: number[] | null;
}
