import { apiFetchJSON, apiSend } from '@/core/client/apiFetch';
import { onePress, postOnce } from '@/core/client/onePress';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import type {
  Agency,
  AgencyConversation,
  AgencyConversationItem,
  AgencyMessage,
  ReviewEligibility,
} from '@/records/agency';
import { tellNewTrip } from '@/trips/open/newTrips';

import type { QuestionSource } from './askRoute';

export interface AgencyQuestion {
  agencyId: number;
  packageId: number | null;
  departureId: number | null;
  partySize: number | null;
  body: string;
  /** Lets the agency see the traveller's email address. */
  shareContact?: boolean;
  source: QuestionSource;
}

export const fetchAgency = (slug: string): Promise<Agency> =>
  apiFetchJSON(apiPath`/api/mobile/agencies/${slug}`);

export async function fetchConversations(): Promise<AgencyConversationItem[]> {
  const { conversations } = await apiFetchJSON<{
    conversations?: AgencyConversationItem[] | null;
  }>('/api/mobile/agency_conversations');
  return conversations ?? [];
}

export const fetchConversation = (id: number): Promise<AgencyConversation> =>
  apiFetchJSON(apiPath`/api/mobile/agency_conversations/${id}`);

export const startConversation = (question: AgencyQuestion): Promise<{ id: number }> =>
  postOnce('/api/mobile/agency_conversations', {
    agency_id: question.agencyId,
    package_id: question.packageId ?? undefined,
    departure_id: question.departureId ?? undefined,
    party_size: question.partySize ?? undefined,
    body: question.body,
    share_contact: !!question.shareContact,
    source: question.source,
  });

export const sendMessage = (id: number, body: string): Promise<AgencyMessage> =>
  postOnce(apiPath`/api/mobile/agency_conversations/${id}/messages`, { body });

export const shareContact = (id: number): Promise<void> =>
  apiSend(apiPath`/api/mobile/agency_conversations/${id}/share_contact`, repeatable('POST'));

/** Makes an agency's plan a trip of the traveller's own, and answers its id. */
export async function saveAgencyPlan(planId: number): Promise<number> {
  const path = apiPath`/api/mobile/agency_plans/${planId}/save`;
  const saved = await apiFetchJSON<{ user_trip_preference_id: number }>(path, repeatable('POST'));
  tellNewTrip();
  return saved.user_trip_preference_id;
}

export const fetchReviewEligibility = (tripId: number): Promise<ReviewEligibility> =>
  apiFetchJSON(apiPath`/api/mobile/agency_reviews/eligibility?user_trip_preference_id=${tripId}`);

export function submitReview(tripId: number, rating: number, body: string): Promise<void> {
  const path = '/api/mobile/agency_reviews';
  const review = { user_trip_preference_id: tripId, rating, body };
  return onePress(path, review, (client_key) =>
    apiSend(path, repeatable('POST', { client_key, ...review })),
  );
}
