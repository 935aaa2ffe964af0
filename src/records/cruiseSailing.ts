export const CABIN_CATEGORIES = ['interior', 'outside', 'balcony', 'suite'] as const;
export type CabinCategory = (typeof CABIN_CATEGORIES)[number];

/** One cruise of one ship. Prices are for one person. */
export interface CruiseSailing {
  /** The key of its line, a colon, and what the line calls it. */
  sailing_id: string;
  /** A key of `CRUISE_LINES`. */
  cruise_line?: string;
  ship_name: string;
  itinerary_name?: string;
  /** "YYYY-MM-DD" */
  sail_date?: string;
  nights?: number | null;
  departure_port_name?: string;
  /** In order. A day without one is called "At sea". */
  ports?: { name: string; day: number }[];
  /** Null where a kind of cabin is sold out. */
  cabin_prices?: Partial<Record<CabinCategory, number | null>>;
  lowest_price?: number | null;
  currency?: string | null;
  /** Absent where nobody knows. */
  taxes_included?: boolean;
  /** Both on the line's own site. */
  booking_url?: string;
  product_url?: string;
}

/** The backend gathers prices from the sites of the lines, and that takes a while. */
export interface CruiseScrape {
  id: number | string;
  status: 'pending' | 'running' | 'succeeded' | 'failed';
}

export interface CruiseSailingsResponse {
  /** False where nobody gathers prices. */
  enabled: boolean;
  sailings: CruiseSailing[];
  lines?: { line: string; name?: string }[];
  /** The latest for this search. */
  scrape?: CruiseScrape | null;
  /** The price trackings of the traveller, by the id of their sailing. */
  tracked?: Record<string, number | null>;
  /** When these prices were true, as ISO 8601. */
  last_scraped_at?: string | null;
}

/** What the form holds, as an address carries it. */
export interface CruiseSearchForm {
  /** "YYYY-MM-DD": the days on which one may set sail. */
  start_date: string;
  end_date: string;
  /** Nights. */
  min_duration: string;
  max_duration: string;
  /** Ids of regions. */
  selected_destinations: string[];
}
