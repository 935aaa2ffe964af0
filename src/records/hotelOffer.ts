/** What a room costs for the whole stay, for everybody who comes along. */
export interface StayOffer {
  id: string;
  price: { total: number; currency: string };
  room?: { typeEstimated?: { category?: string } };
}

interface HotelFacts {
  name: string;
  /** Stars. */
  rating?: number;
  address?: { formatted: string; city_name?: string };
  latitude?: number;
  longitude?: number;
  description?: string;
  photos: string[];
}

/** A hotel that a search found. */
export interface HotelOffer extends HotelFacts {
  hotelId: string;
  thumbnail?: string;
  /** The cheapest first. None where no room is free for so many people. */
  offers: StayOffer[];
}

export interface HotelRoom {
  /** Without it the room can't be chosen. */
  offerId?: string;
  name: string;
  /** As the hotel calls it. */
  name_original?: string;
  /** What one gets to eat. */
  board?: string;
  /** For the whole stay and all rooms of the search. */
  price?: number;
  currency?: string;
  refundable?: boolean;
  /** Paid to the hotel on top of the price, in the same currency. */
  taxes_at_property?: number;
  max_occupancy?: number;
  photos?: string[];
}

/** The page of one hotel for the days of a search. */
export interface HotelDetails extends HotelFacts {
  /** The cheapest first. */
  rooms: HotelRoom[];
}

/** One search for hotels, with the names that the backend reads. */
export interface HotelSearchParams {
  /** "YYYY-MM-DD", the first night. */
  check_in_date: string;
  /** The day of leaving. */
  check_out_date: string;
  /** A list of `Party` as JSON, one for each room. */
  room_configs: string;
  /** Stars, joined by commas. Empty for any. */
  ratings: string;
  /** As it was typed or picked. A position counts more. */
  city: string;
  latitude?: number;
  longitude?: number;
  /** In kilometres. */
  radius?: number;
}
