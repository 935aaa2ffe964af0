import { refusal } from '@/core/client/apiError';
import { apiFetchJSON } from '@/core/client/apiFetch';

export interface OpinionAnswer {
  success?: boolean;
  up_votes_count?: number;
  down_votes_count?: number;
}

/** A vote or a comment has arrived only when the answer says so. */
export async function sendOpinion(call: Promise<OpinionAnswer | null>): Promise<OpinionAnswer> {
  const answer = await call;
  if (answer?.success !== true) throw refusal({ status: 422, statusText: '' }, answer);
  return answer;
}

/** Takes a vote or a comment back. One that isn't there any more comes without counts. */
export const takeBackOpinion = async (path: string): Promise<OpinionAnswer> =>
  (await apiFetchJSON<OpinionAnswer | null>(path, { method: 'DELETE' })) ?? { success: true };
