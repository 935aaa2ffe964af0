import type { AgencyFlight, AgencyPackage } from './agencyPackage';
import type { DateText } from './trip';

/** What a traveller who went along says of an agency. */
export interface AgencyReview {
  id: number;
  name?: string | null;
  /** 1 to 5 stars. */
  rating: number;
  departure_name: string;
  body: string;
  /** The agency's public answer. */
  reply: string;
}

export interface Agency {
  id: number;
  slug: string;
  name: string;
  logo_url?: string | null;
  about?: string | null;
  /** Says something once there are reviews. */
  rating: number;
  reviews_count: number;
  /** Within how many hours the agency usually answers. */
  reply_hours?: number | null;
  packages: AgencyPackage[];
  reviews: AgencyReview[];
}

export interface PlanPriceLine {
  label: string;
  detail?: string | null;
  /** As the agency writes it. */
  amount: string;
  amount_cents?: number | null;
}

/** A trip that an agency proposes in a conversation, with what it costs. */
export interface AgencyPlan {
  id: number;
  title: string;
  cover_url?: string | null;
  start_date?: DateText | null;
  end_date?: DateText | null;
  no_of_days: number;
  party_size: number;
  hotels_count: number;
  flights?: AgencyFlight[] | null;
  international_flights?: boolean;
  price_lines?: PlanPriceLine[] | null;
  /** As the agency writes it. */
  total?: string | null;
  total_cents?: number | null;
  /** For one person, in US cents. */
  price_cents: number;
  /** Opens the plan as a public trip. */
  share_token: string;
  /** The traveller's own copy. */
  saved_user_trip_preference_id?: number | null;
  pdf_url?: string | null;
  xlsx_url?: string | null;
}

export interface AgencyMessage {
  id: number;
  /** All but "traveler" is the agency. */
  from: 'traveler' | (string & {});
  body: string;
  /** A group that one can join. */
  departure?: { name: string; short_token: string } | null;
  plan?: AgencyPlan | null;
  /** Of the press that made it. */
  client_key?: string | null;
}

interface ConversationHead {
  id: number;
  agency: { name: string };
  /** The tour that it is about. */
  package?: { title: string } | null;
}

/** A conversation as the list shows it. */
export interface AgencyConversationItem extends ConversationHead {
  last_message?: { body: string } | null;
  unread: boolean;
}

export interface AgencyConversation extends ConversationHead {
  /** The agency sees the traveller's email address. */
  contact_shared: boolean;
  /** Oldest first. */
  messages: AgencyMessage[];
}

export interface ReviewEligibility {
  eligible: boolean;
  reviewed: boolean;
  agency_name: string;
  departure_name: string;
}
