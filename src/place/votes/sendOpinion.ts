import { refusal } from '@/core/client/apiError';
import { apiFetchJSON } from '@/core/client/apiFetch';

interface Answer {
  success?: boolean;
  up_votes_count?: number;
  down_votes_count?: number;
}

/** Sends a vote or a comment. It has arrived only when the answer says so. */
export async function sendOpinion(
  method: 'POST' | 'PATCH' | 'DELETE',
  path: string,
  body?: object,
): Promise<Answer> {
  const answer = await apiFetchJSON<Answer | null>(path, {
    method,
    body: body && JSON.stringify(body),
  });
  if (answer?.success !== true) throw refusal({ status: 422, statusText: '' }, answer);
  return answer;
}
