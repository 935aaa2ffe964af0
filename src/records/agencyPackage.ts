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
