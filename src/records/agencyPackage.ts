import type { DateText } from './trip';

export interface AgencyFlight {
  from: string;
  to: string;
}

export interface PackageDeparture {
  id: number;
  start_date: DateText;
  seats_left: number;
}

export interface PackageAgency {
  id: number;
  /** Addresses the agency's profile. Its own profile leaves it out. */
  slug?: string;
  name: string;
  /** 0 where nobody has rated the agency yet. */
  rating?: number | null;
  /** Within how many hours the agency usually answers. */
  reply_hours?: number | null;
}

/** How the travellers that were searched for fit a tour. */
export interface PackageParty {
  ok: boolean;
  /** "adults_only", or another word. */
  reason?: string | null;
  /** Why they don't fit, in the traveller's language. */
  reason_text?: string | null;
  children_ages: number[];
  travelers: number;
  /** For all of them, in US cents. */
  total_cents?: number | null;
  /** What the total is made of, in the traveller's language. */
  summary?: string | null;
}

/** A tour that a travel agency sells. */
export interface AgencyPackage {
  id: number;
  title: string;
  /** "custom" is planned for the dates that were searched for, any other is ready-made. */
  kind?: string;
  cover_url?: string | null;
  /** For one person, in US cents. */
  price_cents: number;
  agency: PackageAgency;
  departure?: PackageDeparture | null;
  flights?: AgencyFlight[] | null;
  international_flights?: boolean;
  /** How it differs from what was asked for, as codes. */
  differences?: string[] | null;
  no_of_days?: number | null;
  min_days?: number | null;
  max_days?: number | null;
  min_age?: number | null;
  party?: PackageParty | null;
}

export interface PackageSearchResult {
  best: AgencyPackage[];
  /** Each says in its `differences` how it isn't what was asked for. */
  close: AgencyPackage[];
  /** The criteria as they were understood. */
  query: {
    place?: string | null;
    country_codes?: string[] | null;
    start_on?: DateText | null;
    days?: number | null;
    party_size?: number | null;
    adults?: number | null;
    children_ages?: number[] | null;
    guide_language?: string | null;
    /** For one person. */
    budget_cents?: number | null;
  };
  /** Nobody knows where the place is. */
  needs_place: boolean;
  /** What could be searched for in place of criteria. */
  my_trips?: { id: number; name?: string | null; from_date?: DateText | null }[] | null;
}

/** Why a tour was picked: for a trip that is planned, or after a search. */
export interface RecommendationReason {
  kind: 'trip' | (string & {});
  trip_name?: string | null;
  /** When the trip begins, or the days that were searched. */
  start_on?: DateText | null;
  end_on?: DateText | null;
  search_kind?: string | null;
  place?: string | null;
}

export interface FeedRecommendation {
  id: number;
  reason: RecommendationReason;
  package: AgencyPackage;
}
