import type { AgencyPackage } from '@/records/agencyPackage';
import type { Backend } from '../../core/backend';
import { dateAt } from '../../core/dates';
import agencies from '../agencies.json';
import profiles from './profiles.json';

/** A tour as its agency keeps it. */
export interface Tour {
  id: number;
  title: string;
  /** Whose picture stands for it. */
  city: string;
  query: string;
  days: number;
  /** The month and day on which a group sets out each year. */
  departs?: string;
  seats_left?: number;
  min_age?: number;
  international_flights?: boolean;
  /** What it is made of, for one person. */
  prices: { label: string; cents: number }[];
}

export type Agency = (typeof agencies)[number];

export const agencyWith = (field: 'id' | 'slug', value: unknown): Agency | null =>
  agencies.find((agency) => agency[field] === value) ?? null;

export const profileOf = ({ id }: Agency) => profiles.find((profile) => profile.id === id)!;

export const toursOf = (agency: Agency): Tour[] => profileOf(agency).tours;

export const priceOf = ({ prices }: Tour): number =>
  prices.reduce((sum, { cents }) => sum + cents, 0);

export const coverOf = ({ city }: Tour) => `/pictures/city/${city}.png`;

/** The next day on which the tour sets out. */
export function nextStart({ departs }: Tour, now: number): string | null {
  if (!departs) return null;
  const today = dateAt(now);
  const year = Number(today.slice(0, 4));
  const start = `${year}-${departs}`;
  return start > today ? start : `${year + 1}-${departs}`;
}

/** A tour as the app shows it. `rating` is the agency's. */
export function packageOf(
  { now }: Backend,
  agency: Agency,
  tour: Tour,
  rating: number,
): AgencyPackage {
  const start = nextStart(tour, now());
  const { id, slug, name } = agency;
  return {
    id: tour.id,
    title: tour.title,
    kind: 'tour',
    cover_url: coverOf(tour),
    price_cents: priceOf(tour),
    agency: { id, slug, name, rating, reply_hours: profileOf(agency).reply_hours },
    departure: start
      ? { id: 10 * tour.id, start_date: start, seats_left: tour.seats_left ?? 0 }
      : null,
    flights: [],
    international_flights: !!tour.international_flights,
    differences: [],
    no_of_days: tour.days,
  };
}
