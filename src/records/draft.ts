import type { TripStop, UserTrip } from './trip';

/** One stop of a draft day. "start" and "sleep" are where the day begins and ends. */
export type DraftStop = {
  id?: number | string;
  /** The same place has the same key on every day. */
  stop_key?: string;
  name: string;
  place_name?: string;
  place_id?: string;
  type?: string;
  latitude?: number | string | null;
  longitude?: number | string | null;
  lat?: number | string | null;
  lng?: number | string | null;
  address?: string;
  city?: string;
  region?: string;
  region_context?: string;
  stop_kind?: string;
  icon_key?: string;
  icon_name?: string;
  booking?: TripStop['booking'];
  visit?: TripStop['visit'];
  is_airport?: boolean;
  types?: string[];
  en_types?: string[];
};

/** A day as the backend keeps it in a draft. `details` is Markdown. */
export type RawDraftDay = {
  id?: number | string;
  day?: number;
  name?: string;
  details?: string;
  stops?: DraftStop[];
  description_status?: string;
  at_sea?: boolean;
  overnight_aboard?: boolean;
};

export type DraftDayChange = {
  day: number;
  /** Names of stops. */
  added?: string[];
  /** Keys of stops; `names` tells what to show for them. */
  removed?: string[];
  moved_to?: Record<string, number>;
  names?: Record<string, string>;
  /** What is at another time, where nothing has come or gone: "20:00 Dinner at Izuu". */
  hours?: string[];
};

/** What the backend still does after the new days are there: texts, translations. */
export type DraftFinishing = {
  draft_ready?: boolean;
  running?: boolean;
  deadline_at?: string;
  finished_at?: string | null;
  tasks?: { kind: string; day?: number }[];
  changes?: DraftDayChange[];
  /** The first day of the trip, if the run has moved it. */
  moved_to?: string;
};

export type DraftQualityWarning = { code: string; day: number | null; detail: string | null };

/**
 * Where a wish comes true that is none for a draft: in a new trip of so many `days`, with the `query` that
 * asks for it, at the night's stay of a day, where the trip's travelers are set, or it is so already.
 */
export type RejectionHelp =
  | { kind: 'new_trip'; query?: string; days?: number }
  | { kind: 'stay'; day_id: number }
  | { kind: 'travelers' }
  | { kind: 'is_so' };

export type RawDraftSection = {
  trip_section?: { title?: string; no_of_days?: number; region?: string; days?: RawDraftDay[] };
};

/** Changes to a saved trip that aren't part of it yet. */
export type TripDraft = {
  id: number | string;
  status?: string | null;
  updated_at?: string;
  modification_source?: string | null;
  updated_days?: number[];
  trip_sections?: RawDraftSection[];
  day_itineraries?: RawDraftDay[];
  finishing?: DraftFinishing | null;
  quality_warnings?: DraftQualityWarning[];
  /** Why nothing is done that was asked for, or why not all of it. */
  rejection_reason?: string | null;
  /** Null where other words may help. */
  rejection_help?: RejectionHelp | null;
};

export type DraftEditData = { preference: UserTrip; draft: TripDraft };

export type TripDraftStatus = Partial<TripDraft> & {
  new_messages?: unknown;
  has_valid_json?: unknown;
};

export type DraftChatMessage = {
  id: number | string;
  role: string;
  content: string;
  created_at?: string;
  user_name?: string;
};

export type NewDraftStop = {
  name: string;
  place_id?: string;
  place_name: string;
  latitude?: number;
  longitude?: number;
  region?: string;
};
