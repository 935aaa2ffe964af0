import type { PackageQuery } from '@/agencies/client/packageQuery';
import type { PackageSearchResult } from '@/records/agencyPackage';

/** What agencies are told: the search as the backend has understood it, else as it was asked. */
export function travelRequest(
  asked: PackageQuery,
  read: PackageSearchResult['query'],
): PackageQuery {
  return {
    place: read.place ?? asked.place,
    country: read.country_codes?.length ? read.country_codes : asked.country,
    start_on: read.start_on ?? asked.start_on,
    days: read.days ?? asked.days,
    party: read.party_size ?? asked.party,
    adults: read.adults ?? asked.adults,
    ages: read.adults ? (read.children_ages ?? []) : asked.ages,
    language: read.guide_language ?? asked.language,
    budget: read.budget_cents ? Math.round(read.budget_cents / 100) : asked.budget,
    trip: asked.trip,
  };
}
