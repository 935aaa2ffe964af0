import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';

/** Makes an agency's plan a trip of the traveller's own, and answers its id. */
export async function saveAgencyPlan(planId: number): Promise<number> {
  const path = apiPath`/api/mobile/agency_plans/${planId}/save`;
  const saved = await apiFetchJSON<{ user_trip_preference_id: number }>(path, { method: 'POST' });
  return saved.user_trip_preference_id;
}
