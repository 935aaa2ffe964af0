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

/** Who would come along, where that is known. */
export const travelersIn = (travelers: number | undefined) =>
  travelers ? { travelers: String(travelers) } : undefined;

/** The same, to ask about one of its tours. */
export const askRoute = (
  { id, title, agency, departure, party }: AgencyPackage,
  source: QuestionSource,
  travelers = party?.travelers,
): string =>
  askAgencyRoute(agency, source, {
    ...travelersIn(travelers),
    package_id: String(id),
    package_title: title,
    ...(departure && { departure_id: String(departure.id) }),
  });
