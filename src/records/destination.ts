export type WeekdayKey = 'mo' | 'tu' | 'we' | 'th' | 'fr' | 'sa' | 'su';

/** In minutes after midnight. A place that closes after midnight has a close above 1440. */
export type OpenWindow = [open: number, close: number];

/** A weekday without windows is a day on which the place is closed. */
export type WeekHours = Partial<Record<WeekdayKey, OpenWindow[]>>;

export interface OpenHours {
  hours?: WeekHours | null;
  is_24_7?: boolean;
  /** False when nobody knows the hours. */
  has_hours?: boolean;
  /** As the source writes them. */
  raw?: string | null;
}

/** Hours for a part of the year, both ends "MM-DD" and included. */
export interface SeasonHours extends OpenHours {
  from: string;
  to: string;
  closed?: boolean;
  confirmed_by?: unknown;
}

/** Hours that were seen on single dates. A date within the span that is not listed was closed. */
export interface ObservedHours {
  from: string;
  to: string;
  days?: Record<string, OpenWindow[]> | null;
}

/** Up to version 1 one timetable for all the year; from version 2 on `regular` holds that one. */
export interface ParsedOpenHours extends OpenHours {
  version?: number | string;
  regular?: OpenHours | null;
  seasons?: SeasonHours[] | null;
  observations?: ObservedHours[] | null;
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
