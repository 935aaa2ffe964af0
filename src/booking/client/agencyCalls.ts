import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import type {
  Agency,
  AgencyConversation,
  AgencyConversationItem,
  AgencyMessage,
  ReviewEligibility,
} from '@/records/agency';
import type { AgencyPackage } from '@/records/agencyPackage';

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

const send = <T = unknown>(method: 'POST' | 'PATCH', path: string, body?: object): Promise<T> =>
  apiFetchJSON<T>(path, { method, ...(body && { body: JSON.stringify(body) }) });

export const fetchAgency = (slug: string): Promise<Agency> =>
  apiFetchJSON(apiPath`/api/mobile/agencies/${slug}`);

export async function fetchPackageRecommendations(tripId: number): Promise<AgencyPackage[]> {
  const { packages } = await apiFetchJSON<{ packages?: AgencyPackage[] | null }>(
    apiPath`/api/mobile/package_recommendations?user_trip_preference_id=${tripId}`,
  );
  return packages ?? [];
}

export const dismissRecommendation = (packageId: number, tripId: number): Promise<unknown> =>
  send('POST', '/api/mobile/package_recommendations/dismiss', {
    package_id: packageId,
    user_trip_preference_id: tripId,
  });

/** Whether tours are recommended to the traveller. */
export async function fetchRecommendationsEnabled(): Promise<boolean> {
  const { user } = await apiFetchJSON<{
    user?: { package_recommendations_enabled?: boolean | null } | null;
  }>('/api/mobile/user_preferences');
  return user?.package_recommendations_enabled !== false;
}

export const setRecommendationsEnabled = (enabled: boolean): Promise<unknown> =>
  send('PATCH', '/api/mobile/user_preferences', {
    user: { package_recommendations_enabled: enabled },
  });

export async function fetchConversations(): Promise<AgencyConversationItem[]> {
  const { conversations } = await apiFetchJSON<{
    conversations?: AgencyConversationItem[] | null;
  }>('/api/mobile/agency_conversations');
  return conversations ?? [];
}

export const fetchConversation = (id: number): Promise<AgencyConversation> =>
  apiFetchJSON(apiPath`/api/mobile/agency_conversations/${id}`);

export const startConversation = (question: AgencyQuestion): Promise<{ id: number }> =>
  send('POST', '/api/mobile/agency_conversations', {
    agency_id: question.agencyId,
    package_id: question.packageId ?? undefined,
    departure_id: question.departureId ?? undefined,
    party_size: question.partySize ?? undefined,
    body: question.body,
    share_contact: !!question.shareContact,
    source: question.source,
  });

export const sendMessage = (id: number, body: string): Promise<AgencyMessage> =>
  send('POST', apiPath`/api/mobile/agency_conversations/${id}/messages`, { body });

export const shareContact = (id: number): Promise<unknown> =>
  send('POST', apiPath`/api/mobile/agency_conversations/${id}/share_contact`);

export const fetchReviewEligibility = (tripId: number): Promise<ReviewEligibility> =>
  apiFetchJSON(apiPath`/api/mobile/agency_reviews/eligibility?user_trip_preference_id=${tripId}`);

export const submitReview = (tripId: number, rating: number, body: string): Promise<unknown> =>
  send('POST', '/api/mobile/agency_reviews', { user_trip_preference_id: tripId, rating, body });
