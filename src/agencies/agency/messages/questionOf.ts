import { withPlainDigits } from '@/wording/plainDigits';

import type { AgencyQuestion } from '../../client/agencyCalls';

/** The address of the form says whom and what the question is about. */
export type QuestionParams = Partial<
  Record<
    | 'agency_id'
    | 'agency_name'
    | 'package_id'
    | 'package_title'
    | 'source'
    | 'departure_id'
    | 'travelers',
    string
  >
>;

const idIn = (text: string | undefined) => Number(text) || null;

export function questionOf(
  params: QuestionParams,
  written: { travelers: string; body: string; shareContact: boolean },
): AgencyQuestion {
  const { agency_id, package_id, departure_id, source } = params;
  return {
    agencyId: Number(agency_id),
    packageId: idIn(package_id),
    departureId: idIn(departure_id),
    partySize: idIn(withPlainDigits(written.travelers)),
    body: written.body.trim(),
    shareContact: written.shareContact,
    source:
      source === 'recommendation' ? 'recommendation' : idIn(package_id) ? 'package' : 'profile',
  };
}
