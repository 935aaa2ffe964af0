import type { DateText, TimeText } from './trip';

/** Rules for children who come along. */
export interface DepartureChildren {
  allowed?: boolean;
  min_age?: number | null;
  max_children?: number | null;
  /** In the agency's own words. */
  note?: string | null;
  prices?: string | null;
}

/** A trip that an agency leads for a group, as somebody sees it who may join. */
export interface AgencyDeparture {
  name: string;
  /** "waitlist" is full, but seats can be asked for. */
  state: 'joinable' | 'waitlist' | 'full' | 'ended' | 'closed' | (string & {});
  /** "codes": everybody has a code of their own. "roster": only those on the guest list. */
  join_mode?: 'codes' | 'roster' | 'open' | (string & {});
  children?: DepartureChildren | null;
  /** Of who has joined: the trip they got. */
  membership?: { user_trip_preference_id: number } | null;
  join_request?: 'pending' | 'declined' | null;
  no_of_days: number;
  start_date?: DateText | null;
  end_date?: DateText | null;
  /** The first ones. `more_days` counts the others. */
  days?: { number: number; name?: string | null }[] | null;
  more_days?: number;
  brand?: { name?: string | null; logo_url?: string | null; color?: string | null } | null;
}

export type JoinSource = 'link' | 'qr' | 'code' | 'app';

/** A traveller who lets the guide see where they check in. */
export interface GuidedTraveler {
  name: string;
  checked_in_at?: TimeText | null;
  location_name?: string | null;
  sos?: boolean;
  /** Their live map. */
  watch_url?: string | null;
}

/** A group, as its guide sees it. */
export interface GuideDeparture {
  id: number;
  name: string;
  agency_name?: string | null;
  start_date?: DateText | null;
  end_date?: DateText | null;
  running?: boolean;
  /** From 1, while the trip is under way. */
  day_number?: number | null;
  joined_count: number;
  sharing_count: number;
  last_checkin_at?: TimeText | null;
  /** The guide's own copy of the trip. */
  my_copy_id?: number | null;
  travelers?: GuidedTraveler[] | null;
}

export type DepartureUsage = 'opened' | 'offline_downloaded' | 'viator_click' | 'extra_click';

/** Something that was done with an agency's trip. */
export interface DepartureUsageEvent {
  user_trip_preference_id: number;
  kind: DepartureUsage;
  /** Sent twice, it counts once. */
  client_key: string;
  occurred_at: TimeText;
}
