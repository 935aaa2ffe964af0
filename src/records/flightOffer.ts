/** The people of one room. Flights are asked for with one such party as well. */
export interface Party {
  adults: number;
  /** Ages in years. */
  children: number[];
}

export interface FlightStopTime {
  iataCode: string;
  /** ISO 8601 by the clock of the place, with or without an offset. */
  at: string;
}

export interface FlightSegment {
  carrierCode: string;
  number: string;
  departure: FlightStopTime;
  arrival: FlightStopTime;
  /** ISO 8601, such as "PT7H30M". */
  duration: string;
}

export interface FlightItinerary {
  duration: string;
  segments: FlightSegment[];
}

/** One way to fly there, and back where that was asked for, at one price for the whole party. */
export interface FlightOffer {
  id: string;
  /** Who sells it. "DUFFEL" can be booked in the app. */
  source: string;
  price: { total: number; currency: string };
  /** The way there first. */
  itineraries: FlightItinerary[];
  validatingAirlineCodes?: string[];
}

/** One search for flights, with the names that the backend reads. */
export interface FlightSearchParams {
  /** An airport's code, or a place as it was typed. */
  start_location: string;
  end_location: string;
  /** "YYYY-MM-DD" */
  start_date: string;
  /** Empty for one way. */
  end_date: string;
  adults: number;
  /** Joined by commas. */
  children_ages: string;
  one_way: boolean;
  cabin_class?: string;
  start_lat?: number;
  start_lng?: number;
  end_lat?: number;
  end_lng?: number;
}

/** The cheapest price of a search on one of the days around it. */
export interface DatePriceEntry {
  date: string;
  status: 'ready' | 'none' | 'pending' | 'failed';
  price?: number;
  currency?: string;
  /** What changes in the search for this day. */
  search?: Record<string, string>;
}

export interface DatePrices {
  dates: DatePriceEntry[];
  complete: boolean;
}
