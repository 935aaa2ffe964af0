import type { Href } from 'expo-router';

import type { AgencyPackage } from '@/records/agencyPackage';

/** Where a question to an agency comes from. */
export type QuestionSource = 'recommendation' | 'package' | 'profile';

/** The form in which a traveller asks an agency about one of its tours. */
export function askRoute(
  { id, title, agency, departure }: AgencyPackage,
  source: QuestionSource,
): Href {
  const query = new URLSearchParams({
    agency_id: String(agency.id),
    agency_name: agency.name,
    package_id: String(id),
    package_title: title,
    source,
    ...(departure && { departure_id: String(departure.id) }),
  });
  return `/agency-messages/new?${query}` as Href;
}
