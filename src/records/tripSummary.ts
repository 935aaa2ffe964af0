import type { AspectRatio } from './styledMap';

/** The two posters of a trip or of one day. */
export type TripSummaryVariant = 'itinerary_map' | 'details_table';
export const TRIP_SUMMARY_VARIANTS: readonly TripSummaryVariant[] = [
  'itinerary_map',
  'details_table',
];

type Texts = Record<string, string>;

/** What the traveller has written in place of the defaults. Days and sections are named by number. */
export interface TripSummaryOverrides {
  title?: string;
  highlights?: string;
  day_legend_label?: string;
  knowledge?: string;
  reasons?: string;
  tips?: string;
  signature?: string;
  day_route_chain?: Record<string, { parts: string[] }>;
  day_blocks?: Record<string, Texts>;
  /** `optional_experiences`: one a line. */
  sections?: Record<string, Texts>;
}

export interface TripSummaryImage {
  id?: number;
  variant?: TripSummaryVariant;
  /** The map style that it was painted with. */
  style?: string | null;
  /** Anything but "completed" and "failed": it is still being made. */
  status?: string;
  image_url?: string | null;
  thumbnail_url?: string | null;
  /** Set in a saved copy, whose other addresses are files. */
  original_url?: string | null;
  error_message?: string | null;
  /** The map behind it is painted first. */
  waiting_for_map?: boolean;
  user_overrides?: TripSummaryOverrides | null;
}

export interface TripSummaryQuota {
  /** None: no limit. */
  monthly_limit?: number | null;
  remaining?: number | null;
  /** Holds over `remaining`. */
  effective_remaining?: number | null;
}

export interface TripSummaryStatus {
  summaries?: TripSummaryImage[] | null;
  quota?: TripSummaryQuota | null;
  /** What was saved last, also before there is a poster that says it. */
  overrides?: Partial<Record<TripSummaryVariant, TripSummaryOverrides>> | null;
  /** Either of them: no poster is being made. */
  all_done?: boolean;
  all_complete?: boolean;
}

export interface TripSummaryStylePreview {
  selected_style?: string | null;
  selected_style_completed?: boolean;
  /** When none is chosen. */
  fallback_style?: string | null;
  fallback_reason?: 'styled_map_not_yet_generated' | (string & {}) | null;
  selected_styled_map_url?: string | null;
  selected_styled_map_thumbnail_url?: string | null;
  selected_styled_map_edge_color?: string | null;
  selected_styled_map_aspect_ratio?: AspectRatio | null;
}

export interface TripSummaryDayRoute {
  day_index?: number | null;
  short_label?: string | null;
  parts?: string[] | null;
  transportation_mode_icon?: string | null;
}

export interface TripSummaryLocator {
  region?: string | null;
  area?: string | null;
  sleep_pin?: string | null;
  continent_hint?: string | null;
}

export interface TripSummaryDayPick {
  day_index?: number | null;
  day_name?: string | null;
  attraction_name?: string | null;
  photo_url?: string | null;
  creator_recommended?: boolean;
  /** The traveller wants none for this day. */
  cleared?: boolean;
  user_day_itinerary_id?: number | null;
  trip_day_destination_id?: number | null;
}

export interface TripSummarySection {
  section_number?: number | null;
  title?: string | null;
  days_label?: string | null;
  day_picks?: TripSummaryDayPick[] | null;
  optional_experiences?: string[] | null;
}

export interface TripSummaryRouteStop {
  label?: string | null;
  day_index?: number | null;
  transportation_mode_icon?: string | null;
  days_count_label?: string | null;
}

/** What the posters say where the traveller has written nothing. */
export interface TripSummaryDefaults {
  title?: string | null;
  highlights?: string | null;
  day_legend_label?: string | null;
  knowledge?: string | null;
  reasons?: string | null;
  day_route_chain?: TripSummaryDayRoute[] | null;
  locator?: TripSummaryLocator | null;
  sections?: TripSummarySection[] | null;
  stops?: TripSummaryRouteStop[] | null;
  day_blocks?: Record<string, Texts> | null;
  /** Of a whole trip. */
  shareable_url?: string | null;
}
