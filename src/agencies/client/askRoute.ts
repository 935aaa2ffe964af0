import type { Agency } from '@/records/agency';
import type { AgencyPackage } from '@/records/agencyPackage';

/** Where a question to an agency comes from. */
export type QuestionSource = 'recommendation' | 'package' | 'profile';

/** The form in which a traveller writes to an agency. */
export function askAgencyRoute(
  { id, name }: Pick<Agency, 'id' | 'name'>,
  source: QuestionSource,
  about?: Record<string, string>,
): string {
  const query = { agency_id: String(id), agency_name: name, source, ...about };
  return `/agency-messages/new?${new URLSearchParams(query)}`;
}

/** The same, to ask about one of its tours. */
export const askRoute = (
  { id, title, agency, departure }: AgencyPackage,
  source: QuestionSource,
): string =>
  askAgencyRoute(agency, source, {
    package_id: String(id),
    package_title: title,
    ...(departure && { departure_id: String(departure.id) }),
  });
