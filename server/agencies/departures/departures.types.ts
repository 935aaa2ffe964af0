import type { AgencyBrand, AgencyDepartureInfo } from '@/records/trip';
import type { DepartureChildren } from '@/records/departure';

interface Agency extends AgencyBrand {
  id: number;
  slug: string;
  name: string;
}

/** What an agency offers again and again. */
export interface Offer {
  code: string;
  /** The agency's id. */
  agency: number;
  name: string;
  query: string;
  /** In so many days from when somebody first asks for it. */
  starts_in: number;
  days: number;
  join_mode: 'open' | 'codes' | 'roster';
  seats: number;
  /** Personal codes, or the email addresses and phone numbers of the guest list. */
  passes?: string[];
  children?: DepartureChildren;
  /** Who signs in with this address leads the group. */
  guide?: { email: string; name: string; whatsapp: string };
  extras?: AgencyDepartureInfo['extras'];
}

/** One group that sets out on an offer. */
export interface Departure {
  id: number;
  /** The trip that everybody gets a copy of. */
  tripId: number;
  from: string;
  to: string;
  offer: Offer;
  agency: Agency;
}

export interface Member {
  departureId: number;
  accountId: number;
  status: 'joined' | 'guide' | 'pending' | 'declined';
  /** The traveller's own copy. */
  tripId: number | null;
  isSharing: boolean;
  /** How many come along. */
  children: number;
}
