import type { TrackingSetup } from './conciergeRun';
import type { FlightStopTime } from './flightOffer';
import type { StyledMap } from './styledMap';
import type { DateFitAlert, TimingAlert } from './timingAlert';
import type { CostEstimate, SafetyAlert } from './tripReports';
import type { TripSummaryImage } from './tripSummary';

/**
 * What the backend says about trips. The app keeps each record whole, with fields that it does not
 * know, so these types name what is read and close nothing. An absent field and null mean the same.
 */

export type TripKind = 'trip' | 'user_trip' | 'public_trip';
export type TripState = 'created' | 'planning' | 'planned' | 'plan_failed';

/** "YYYY-MM-DD", read as a local calendar date. */
export type DateText = string;
/** ISO 8601. */
export type TimeText = string;

export type TravelMode = 'walking' | 'bike' | 'bus' | 'train' | 'car' | 'plane' | 'boat';

export interface Photo {
  url: string;
  width?: number;
  height?: number;
  author_name?: string;
  author_url?: string;
  /** Where it comes from; most come from Google and say nothing. */
  provider?: 'gaode' | (string & {});
  /** Set in a saved copy: the file that holds the picture of `url`. */
  localPath?: string;
}

/** What describes a place, wherever it stands. */
export interface Place {
  id?: number | string | null;
  stop_key?: string | null;
  stop_kind?: string | null;
  custom_place_id?: number | null;
  client_key?: string;
  pending_sync?: boolean;
  unnamed?: boolean;
  name?: string | null;
  en_name?: string | null;
  /** What it is called in other languages. */
  other_names?: string[] | null;
  place_name?: string | null;
  formatted_address?: string | null;
  region?: string | null;
  /** What the region lies in. */
  region_context?: string | null;
  city?: string | null;
  description?: string | null;
  editorial_summary?: string | null;
  review_summary?: string | null;
  place_id?: string | null;
  latitude?: number | string | null;
  longitude?: number | string | null;
  lat?: number | string | null;
  lng?: number | string | null;
  /** IANA name of the clocks that people go by there. */
  timezone?: string | null;
  types?: string[] | string | null;
  en_types?: string[] | null;
  icon_key?: string | null;
  accuracy_m?: number | null;
  source?: 'pin' | 'paste' | 'gps' | null;
  note?: string | null;
  photos_with_attribution?: Photo[] | null;
  focus_tags?: string[] | null;
  is_airport?: boolean;
  is_train_station?: boolean;
  is_bus_station?: boolean;
  is_ferry_terminal?: boolean;
  transit_hub_type?: 'airport' | 'train_station' | 'bus_station' | 'ferry_terminal' | null;
  has_details?: boolean;
  can_fix_name?: boolean;
  shareable_url?: string | null;
  /** Leads to the page of the place. */
  share_token?: string | null;
  sleep_marked?: boolean;
  place_result?: { geometry?: { location?: { lat: number; lng: number } } } | null;
}

/**
 * When the day's plan has somebody at a stop, in minutes after the day's midnight on the clock of the
 * place. What belongs to the night lies above 1440.
 */
export interface PlannedVisit {
  from: number;
  to: number;
  /** The traveller has written the time, so that it stays when the day around it changes. */
  is_written?: boolean;
  /** The traveller has said how long it takes, and it does when the day around it changes. */
  keeps_length?: boolean;
  /** How many minutes the way there takes, where it leads to another town or back. */
  way?: number;
  /** When one sets out for it from what comes before on that day, on the clock there. */
  leave?: number;
}

/** A stop of one day: a place, and the facts of its row in that day. */
export interface TripStop extends Place {
  trip_day_destination_id?: number | null;
  trip_day_destination_ids?: number[] | null;
  booking?: Record<string, unknown> | null;
  visit?: PlannedVisit | null;
  /** When the place opens on this day, "HH:MM". */
  first_opening_time?: string | null;
  creator_recommended?: boolean;
  creator_note?: string | null;
  sleep?: boolean;
  start?: boolean;
}

export interface RoutePoint extends Place {
  day_itinerary_id?: number | null;
  icon_name?: string | null;
  leg_transportation_mode?: string | null;
  is_at_sea?: boolean;
  /** Set by the app on the filler of a day that has no point of its own. */
  no_stops?: boolean;
}

/** One end of a flight, with its airport where that is known; else `iataCode` may name the town. */
export interface FlightEnd extends FlightStopTime {
  airport?: Place;
}

export interface FlightStatus {
  status?: string;
  revisedDeparture?: TimeText;
  delayMinutes?: number;
  /** Whoever changes planes departs at the first airport and arrives at the last. */
  departure?: FlightEnd;
  arrival?: FlightEnd;
}

export interface DayItinerary {
  id: number;
  day_index?: number | null;
  day_number?: number | null;
  date?: DateText | null;
  name?: string | null;
  destinations?: TripStop[] | null;
  stops_count?: number | string | null;
  location_to_start?: Place | null;
  /** Older records hold the bare name of the place. */
  location_for_sleep?: Place | string | null;
  stay?: Record<string, unknown> | null;
  summary?: string | null;
  en_name?: string | null;
  en_description?: string | null;
  /** HTML. */
  details?: string | null;
  trip_region?: string | null;
  transportation_mode?: string | null;
  transportation_mode_icon?: string | null;
  transportation_mode_locked?: boolean;
  transportation_mode_stale?: boolean;
  route_segments?: unknown[] | null;
  timing_alerts?: TimingAlert[] | null;
  editable?: boolean;
  updated_at?: TimeText | null;
  description_status?: string | null;
  at_sea?: boolean;
  /** When work ends on it, or who has flown through the night is in town: in minutes after midnight. */
  free_from?: number;
  overnight_aboard?: boolean;
  translation_pending?: boolean;
  recent_visited_location?: { latitude: number; longitude: number } | null;
  recent_visited_location_updated_at?: TimeText | null;
  /** They were there when they called for help, or (false) when they said that all is well. */
  recent_visited_location_sos?: boolean;
  needs_arrival_flight?: boolean;
  needs_departure_flight?: boolean;
  arrival_flight_no?: string | null;
  departure_flight_no?: string | null;
  arrival_flight_status?: FlightStatus | null;
  departure_flight_status?: FlightStatus | null;
  styled_map_url?: string | null;
  styled_map_stale?: boolean;
  map_style?: string | null;
  styled_map_variants?: StyledMap[] | null;
  trip_summary_images?: TripSummaryImage[] | null;
}

/** One chapter of a trip of more than seven days. */
export interface TripSection {
  id: number | string;
  section_number: number;
  title?: string | null;
  name?: string | null;
  region?: string | null;
  map_query_name?: string | null;
  description?: string | null;
  /** The text "..." on a chapter that is not written yet. */
  days?: number | string | null;
  start_day_index?: number | null;
  end_day_index?: number | null;
  started_at?: TimeText | null;
  completed_at?: TimeText | null;
  translation_pending?: boolean;
  day_itineraries?: DayItinerary[] | null;
  /** Set by the app on a chapter that the backend has not begun. */
  isPlaceholder?: boolean;
}

export interface PostPlanItem {
  code: string;
  day?: number;
  from_day?: number;
  to_day?: number;
  count?: number;
  minutes?: number;
  month?: number;
  season?: string;
  name?: string;
  reason?: string;
  detail?: string;
}

export interface PostPlanStep {
  key: string;
  state: 'pending' | 'running' | 'done' | 'skipped' | 'failed';
  summary?: string | null;
  items?: PostPlanItem[] | null;
  days?: number[] | null;
  hours_days?: number[] | null;
}

/** The checks that follow the planning of a trip. */
export interface PostPlanRun {
  run_id: string | number;
  state: string;
  kind?: string | null;
  started_at?: TimeText | null;
  finished_at?: TimeText | null;
  steps?: PostPlanStep[] | null;
  season?: string;
  month?: number;
  from_date?: DateText;
  to_date?: DateText;
}

/** Stops that may stand in the wrong place. */
export interface RegionAlert {
  count?: number;
  /** How many the backend puts right by itself, and how many the traveller has to look at. */
  correcting?: number;
  needs_review?: number;
  destinations?: {
    id: number;
    day: number;
    name: string;
    status: 'needs_review' | (string & {});
  }[];
}

/** A file of the traveller's that belongs to the trip. */
export interface BookingDocument {
  id: number;
  filename: string;
  /** An address, or a path on the backend that opens without a login. */
  file_url?: string | null;
  file_type: 'pdf' | 'image' | (string & {});
  source_type: 'email' | (string & {});
  created_at?: TimeText | null;
}

/** What a creator made of a place that another trip goes to as well. */
export interface RelatedTrip {
  id: number;
  name?: string | null;
  no_of_days: number;
  region: string;
  created_by?: string | null;
  total_destinations?: number;
}

export interface TripSharing {
  is_public?: boolean;
  share_token?: string | null;
  shareable_url?: string | null;
  social_share_url?: string | null;
  short_token?: string | null;
  likes_count?: number;
  views_count?: number;
  liked_by_current_user?: boolean;
}

/** A day in port. Both times are "HH:MM" on the ship's clocks. */
export interface PortCall {
  port?: string | null;
  arrive?: string | null;
  all_aboard?: string | null;
}

/** What an agency offers on one day, beside what is part of the trip. */
export interface AgencyExtra {
  id: number | string;
  title: string;
  description?: string | null;
  photo_url?: string | null;
  /** For one person, in US cents. */
  price_cents?: number | null;
  booking?: 'whatsapp' | 'wechat' | 'link' | 'guide' | (string & {});
  /** A phone number, a WeChat id or a web address, after `booking`. */
  contact?: string | null;
}

export interface AgencyBrand {
  name?: string | null;
  logo_url?: string | null;
  color?: string | null;
  contacts?: { wechat?: string | null; phone?: string | null; whatsapp?: string | null } | null;
}

/** To a whole group. */
export interface DepartureMessage {
  body: string;
  sent_at: TimeText;
}

/** What an agency says of a trip that it leads for a group. */
export interface AgencyDepartureInfo {
  activities_search_enabled?: boolean;
  /** By the number of the day, from 1. */
  port_times?: Record<string, PortCall> | null;
  ship_time_zone?: string | null;
  /** By the number of the day, from 1. */
  extras?: Record<string, AgencyExtra[]> | null;
  brand?: AgencyBrand | null;
  /** Who leads the group. `whatsapp` is a phone number. */
  guide?: { name?: string | null; whatsapp?: string | null } | null;
  /** Whether the guide sees where this traveller checks in. */
  share_checkins?: boolean;
  /** The name of who sees it. */
  sharing_with?: string | null;
  /** The last change of the itinerary, with the days that kept the traveller's own changes. */
  last_update?: { at: TimeText; days?: number[] | null; kept_days?: number[] | null } | null;
  /** The newest first. */
  messages?: DepartureMessage[] | null;
  review_eligible?: boolean;
  [more: string]: unknown;
}

export interface CreatorAvatar {
  /** "original" is their own photo. */
  style?: string | null;
  image_url?: string | null;
  thumbnail_url?: string | null;
}

export interface Trip extends TripSharing {
  /** Of the press that made it. */
  client_key?: string | null;
  /**
   * Of a plain trip its own id, of a user trip the id of the copy that the user keeps (the
   * "preference"), of a public trip the record behind the share token.
   */
  id: number;
  type?: TripKind | (string & {});
  /** On a user trip: the planned trip behind it. */
  trip_id?: number | null;
  user_id?: number | null;
  name?: string | null;
  region?: string | null;
  state?: TripState;
  no_of_days?: number | null;
  from_date?: DateText | null;
  to_date?: DateText | null;
  planned_month?: number | string | null;
  planned_reason?: string | null;
  no_of_adults?: number | null;
  no_of_kids?: number | null;
  /** As far as the traveller has written how old the children are. */
  children_ages?: number[] | null;
  focus_tags?: string[] | null;
  timezone?: string | null;
  country_codes?: string[] | null;
  /** Towns of the trip whose sights the planner doesn't know. Stands in its first answer already. */
  places_without_guide?: string[] | null;
  created_at?: TimeText | null;
  updated_at?: TimeText | null;
  day_itineraries?: DayItinerary[] | null;
  trip_sections?: TripSection[] | null;
  total_sections?: number | null;
  route?: RoutePoint[] | null;
  start_location?: Place | null;
  end_location?: Place | null;
  translation_pending?: boolean;
  timing_alert?: { alerts?: TimingAlert[] | null } | null;
  date_fit_alerts?: DateFitAlert[] | null;
  dates_assumed?: boolean;
  region_alert?: RegionAlert | null;
  cost_estimate?: CostEstimate | null;
  safety_alert?: SafetyAlert | null;
  peace_of_mind_enabled?: boolean;
  booking_documents?: BookingDocument[] | null;
  agency_departure?: AgencyDepartureInfo | null;
  post_plan?: PostPlanRun | null;
  created_by?: string | null;
  /** Of a shared trip: the picture that its maker lets travel along. */
  creator_avatar?: CreatorAvatar | null;
  post_url?: string | null;
  is_watch_over_me?: boolean;
  watch_over_me_share_token?: string | null;
  watch_over_me_url?: string | null;
  watch_over_me_can_watch?: boolean;
  watch_over_me_watching?: boolean;
  /** Of one's own trip. */
  calls_for_help?: CallsForHelp;
  styled_avatar_url?: string | null;
  styled_map_url?: string | null;
  static_map_url?: string | null;
  map_style?: string | null;
  styled_map_variants?: StyledMap[] | null;
  trip_summary_images?: TripSummaryImage[] | null;
  animation_video_url?: string | null;
  animation_thumbnail_url?: string | null;
  price_trackings?: Record<string, unknown>[] | null;
  price_trackings_stale?: boolean;
  price_trackings_missing?: boolean;
  tracking_setup?: TrackingSetup | null;
  tracking_limit_reached?: boolean;
  arrival_from?: string | null;
  arrival_to?: string | null;
  departure_from?: string | null;
  departure_to?: string | null;
  user?: { home_location?: string | null; [field: string]: unknown } | null;
  /** On a user trip: the planned trip behind it, read where the user trip lacks a field. */
  trip?: Pick<
    Trip,
    'name' | 'no_of_days' | 'planned_month' | 'planned_reason' | 'country_codes'
  > | null;
  /** The next three are set by the app. */
  public_source?: 'user_trip_preference' | 'trip';
  save_requires_upgrade?: boolean;
  upgrade_message?: string | null;
}

/** A trip that a user keeps: `type` "user_trip", addressed by its preference id. */
export type UserTrip = Trip;

/** Whether each call for help still stands, by the key that its phone has given it. */
export type CallsForHelp = Readonly<Record<string, boolean>>;

/** How far the planning of a trip is. Any field of the trip may stand in it. */
export interface TripPlanStatus extends Partial<Trip> {
  failure_reason?: string | null;
  error_code?: string | null;
  user_trip_preference?: UserTrip | null;
  trip_data?: Trip | null;
  copy_trip_id?: number | null;
}

/** One row of the list of a traveller's trips. */
export interface TripListItem extends TripSharing {
  id: number;
  /** Of the press that made it. */
  client_key?: string | null;
  name?: string | null;
  region?: string | null;
  from_date?: DateText | null;
  to_date?: DateText | null;
  planned_month?: number | null;
  no_of_days?: number | null;
  no_of_adults?: number | null;
  no_of_kids?: number | null;
  children_ages?: number[] | null;
  focus_tags?: string[] | null;
  created_at?: TimeText | null;
  updated_at?: TimeText | null;
  pinned?: boolean;
  is_watched?: boolean;
  watch_over_me_share_token?: string | null;
  price_trackings?: Record<string, unknown>[] | null;
  /** They were found for other dates, places or travellers than the trip has now. */
  price_trackings_stale?: boolean;
  tracking_limit_reached?: boolean;
  country_codes?: string[] | null;
  timezone?: string | null;
  /** The next three are added on the phone. */
  offline_available?: boolean;
  offline_stale?: boolean;
  offline_incomplete?: boolean;
}

export interface FeaturedTrip {
  id: number | string;
  trip: { name?: string; region?: string; no_of_days?: number; focus_tags?: string[] };
  preference: {
    name?: string;
    share_token: string;
    no_of_adults?: number;
    no_of_kids?: number;
    views_count?: number;
    likes_count?: number;
  };
  cost_estimation?: CostEstimate | null;
  user?: {
    full_name?: string | null;
    avatar_url?: string | null;
    avatar_thumbnail_url?: string | null;
  };
  photos: string[];
}
