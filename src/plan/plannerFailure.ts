import { asRecord } from '@/core/client/apiError';
import { failureOf } from '@/core/client/failure';
import { isNetworkError } from '@/core/client/networkErrors';
import type { TextParameters } from '@/core/texts/texts';

import type { planTexts } from './planTexts';

/** Why a trip was not planned. The text is made where it is shown, in the language of the moment. */
export type PlannerFailure =
  | { kind: 'no_destination' | 'not_understood' | 'network' | 'unknown' }
  /** The account is at its limit, or the backend can't plan what was asked. */
  | { kind: 'upgrade_required' | 'validation'; message: string | null }
  /** `retryAfter`: seconds, where the backend said anything at all. */
  | { kind: 'rate_limited'; message: string | null; retryAfter: number | null }
  | ImportFailure;

/** Of what a traveller has from elsewhere. */
interface ImportFailure {
  kind: 'import';
  error: unknown;
}

/** Codes of limits that an account may lift. */
const LIMITS = new Set(['day_limit_exceeded', 'trip_limit_reached']);
/** Codes of requests that no trip can be made of, however often they are sent. */
const NOT_UNDERSTOOD = new Set(['not_travel_content', 'security_threat']);

export function plannerFailureOf(error: unknown): Exclude<PlannerFailure, ImportFailure> {
  const { kind, status, code, data, message } = failureOf(error);
  const isLimit =
    data.upgrade_required === true ||
    (code !== null && LIMITS.has(code)) ||
    (status === 403 && message);
  if (kind === 'refused' && isLimit) return { kind: 'upgrade_required', message };
  if (!status) {
    if (code && NOT_UNDERSTOOD.has(code)) return { kind: 'not_understood' };
    return { kind: isNetworkError(error) ? 'network' : 'unknown' };
  }
  if (status === 422) {
    return message ? { kind: 'validation', message } : { kind: 'unknown' };
  }
  if (status === 429) {
    if (!asRecord(error).data) return { kind: 'rate_limited', message: null, retryAfter: null };
    const seconds = Number(data.retry_after);
    return { kind: 'rate_limited', message, retryAfter: seconds > 0 ? seconds : 60 };
  }
  return { kind: 'unknown' };
}

export const importFailureOf = (error: unknown): PlannerFailure => ({ kind: 'import', error });

/** The way on leads through the text: sent again as it is, the request fails again. */
export const isAboutRequest = ({ kind }: PlannerFailure): boolean =>
  kind === 'no_destination' || kind === 'not_understood' || kind === 'validation';

type Say = (key: keyof typeof planTexts.rows, parameters?: TextParameters) => string;

export function plannerFailureText(
  failure: Exclude<PlannerFailure, ImportFailure>,
  t: Say,
): string {
  switch (failure.kind) {
    case 'no_destination':
      return t('trip.enter_destination');
    case 'network':
      return t('trip.network_error');
    case 'not_understood':
    case 'unknown':
      return t('trip.planning_error');
    case 'upgrade_required':
    case 'validation':
      return failure.message ?? t('trip.planning_error');
    case 'rate_limited': {
      if (!failure.retryAfter) return t('trip.rate_limited');
      const minutes = Math.ceil(failure.retryAfter / 60);
      const wait = t('trip.rate_limited_retry_minutes', { count: minutes });
      return failure.message ? `${failure.message} ${wait}` : wait;
    }
  }
}
