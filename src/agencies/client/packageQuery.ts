import { getCurrentLocale } from '@/core/texts/texts';
import { OLDEST_CHILD } from '@/offers/fields/party';

export const MOST_TOUR_ADULTS = 8;
export const MOST_TOUR_CHILDREN = 6;
export const USUAL_TOUR_AGE = 8;

/** What travellers want of a tour. What isn't set matters not. */
export interface PackageQuery {
  /** A country, region or city, as it is typed. */
  place?: string | null;
  /** Country codes. */
  country?: string[];
  /** "YYYY-MM-DD" */
  start_on?: string | null;
  days?: number | null;
  /** How many they are. Counts only where `adults` is not known. */
  party?: number | null;
  adults?: number | null;
  /** One for each child; 0 is less than a year. */
  ages?: number[];
  /** What the guide should speak. */
  language?: string | null;
  /** For one person, in whole US dollars. */
  budget?: number | null;
  /** One of the traveller's trips, to search for in place of criteria. */
  trip?: number | null;
}

type Criterion = keyof PackageQuery;

/** In the order in which they are sent. */
const criteria: Criterion[] = [
  ...(['place', 'country', 'start_on', 'days', 'party', 'adults', 'ages'] as const),
  ...(['language', 'budget', 'trip'] as const),
];

/** What is set of a query, as the body of a travel request. */
export function packageBody(query: PackageQuery): PackageQuery {
  const { adults, ages = [] } = query;
  const counted = { ...query, party: adults ? adults + ages.length : query.party };
  const isSet = (value: PackageQuery[Criterion]) => (Array.isArray(value) ? value.length : value);
  return Object.fromEntries(
    criteria.flatMap((name) => (isSet(counted[name]) ? [[name, counted[name]]] : [])),
  );
}

/** The same for an address. The backend words the price of a known party, so it hears the language. */
export function packageQueryParams(query: PackageQuery): string {
  const params = new URLSearchParams();
  for (const [name, value] of Object.entries(packageBody(query)))
    for (const one of [value].flat())
      params.append(Array.isArray(value) ? `${name}[]` : name, String(one));
  if (query.adults || query.ages?.length) params.append('locale', getCurrentLocale());
  return params.toString();
}

export type PackageAddress = Partial<Record<Criterion, string>>;

/** As the parameters of a route. */
export const packageAddress = (query: PackageQuery): Record<string, string> =>
  Object.fromEntries(
    Object.entries(packageBody(query)).map(([name, value]) => [name, [value].flat().join(',')]),
  );

/** An address may come from anywhere, so what is no such value counts as not set. */
export function readPackageAddress(address: PackageAddress): PackageQuery {
  const number = (name: Criterion) => Math.max(0, parseInt(address[name] ?? '', 10) || 0) || null;
  const list = (name: Criterion) => (address[name] ?? '').split(',').filter(Boolean);
  return {
    place: address.place || null,
    country: list('country'),
    start_on: address.start_on || null,
    days: number('days'),
    party: number('party'),
    adults: number('adults'),
    ages: list('ages')
      .filter((age) => /^\d+$/.test(age.trim()) && Number(age) <= OLDEST_CHILD)
      .map(Number)
      .slice(0, MOST_TOUR_CHILDREN),
    language: address.language || null,
    budget: number('budget'),
    trip: number('trip'),
  };
}
