import type { CruiseTracking, FlightTracking, HotelTracking } from '@/records/priceTracking';

export type TrackedFlight = Pick<
  FlightTracking,
  | 'kind'
  | 'origin'
  | 'destination'
  | 'origin_iata'
  | 'destination_iata'
  | 'origin_lat'
  | 'origin_lng'
  | 'destination_lat'
  | 'destination_lng'
  | 'depart_date'
  | 'return_date'
  | 'one_way'
  | 'adults'
  | 'children_ages'
  | 'cabin_class'
  | 'flight_numbers'
>;

export type TrackedStay = Pick<
  HotelTracking,
  | 'kind'
  | 'hotel_id'
  | 'hotel_name'
  | 'destination'
  | 'checkin'
  | 'checkout'
  | 'rooms'
  | 'adults'
  | 'children_ages'
  | 'room_name'
  | 'board'
>;

export type TrackedCruise = Required<
  Pick<CruiseTracking, 'kind' | 'sailing_id' | 'cabin_category'>
>;

/** What a traveller wants the price of. */
export type Tracked = TrackedFlight | TrackedStay | TrackedCruise;

export interface StoredTracking {
  id: number;
  owner: number;
  /** The saved trip that it belongs to. */
  tripId: number | null;
  /** Of its public address. */
  token: string;
  /** When this very offer was first priced. */
  since: number;
  /** The price that its owner was last told of. */
  noticed: number | null;
  currency: string;
  tracked: Tracked;
  /** What of its trip it was set up for. None: the traveller has chosen it. */
  slot?: string;
  /** When its trip began as the traveller chose it. */
  tripStart?: string | null;
  /** Of the press that made it. */
  client_key?: string;
}
