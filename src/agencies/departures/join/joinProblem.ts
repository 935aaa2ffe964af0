import { asRecord } from '@/core/client/apiError';
import { failureOf } from '@/core/client/failure';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';

import type { joinTexts } from './joinTexts';

const KEYS = {
  full: 'state_full',
  full_request: 'state_full',
  not_joinable: 'state_closed',
  code_required: 'err_code_required',
  code_invalid: 'err_code_invalid',
  roster_required: 'err_roster_required',
  roster_no_match: 'err_roster_no_match',
} as const;

export interface JoinProblem {
  key: keyof typeof joinTexts.rows;
  /** To be said in place of the key's words. */
  text: string | null;
}

export const NOT_FOUND: JoinProblem = { key: 'agency_departure.not_found', text: null };

/** Why somebody can't join, can't ask for a seat, or doesn't even see the departure. */
export function joinProblem(error: unknown): JoinProblem {
  const { message, server_message } = asRecord(error);
  const code = String(message);
  if (Object.hasOwn(KEYS, code))
    return { key: `agency_departure.${KEYS[code as keyof typeof KEYS]}`, text: null };
  const text = typeof server_message === 'string' ? server_message.trim() : '';
  if (text) return { ...NOT_FOUND, text };
  // Only the backend knows whether a link is wrong.
  const isRefused = failureOf(error).kind === 'refused';
  return isRefused ? NOT_FOUND : { ...NOT_FOUND, text: getNetworkErrorMessage(error) };
}
