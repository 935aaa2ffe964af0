/** When a place is open, by weekday and by date. */
export interface ParsedOpenHours {
  has_hours?: boolean;
  [field: string]: unknown;
}

/** The long texts and facts of a planned destination. The guide texts are Markdown. */
export interface DestinationDetails {
  ways_explore?: string | null;
  history?: string | null;
  photo_spots?: string | null;
  tips?: string | null;
  books?: string | null;
  trails?: string | null;
  activities?: string | null;
  food?: string | null;
  open_hours?: string | null;
  parsed_open_hours?: ParsedOpenHours | null;
  timezone?: string | null;
  website_uri?: string | null;
  phone_number?: string | null;
  price_level?: string | null;
  rating?: number | null;
  user_rating_count?: number | null;
  translation_pending?: boolean;
}
