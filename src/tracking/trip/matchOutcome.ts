import type { TrackingMatch, TrackingMatchResult } from '@/records/conciergeRun';

import type { matchTexts } from './matchTexts';

type Key = keyof typeof matchTexts.rows;

interface MatchOutcome {
  tone: 'success' | 'warning' | 'error';
  parts: { key: Key; count?: number; names?: string }[];
}

const MOST_NAMES = 2;
const ACTIONS = ['updated', 'added', 'retired', 'failed'] as const;
const REASONS: Record<string, Key> = {
  tracking_limit: 'trip_trackings.reconcile_failed_limit',
  no_hotels: 'trip_trackings.reconcile_failed_no_hotels',
};
const OTHER: Key = 'trip_trackings.reconcile_failed';

const ofAction = ({ changes }: TrackingMatchResult, action: string) =>
  (changes ?? []).filter((change) => change.action === action);

function matchCounts(result: TrackingMatchResult): Record<(typeof ACTIONS)[number], number> {
  const { summary } = result;
  const countOf = (action: (typeof ACTIONS)[number]) => {
    if (!summary) return ofAction(result, action).length;
    const count = Number(summary[action] ?? 0);
    return Number.isFinite(count) ? Math.max(0, count) : 0;
  };
  return Object.fromEntries(ACTIONS.map((action) => [action, countOf(action)])) as ReturnType<
    typeof matchCounts
  >;
}

/** Failures by their reason. Those that only the count knows have none. */
function failuresIn(result: TrackingMatchResult, count: number): MatchOutcome['parts'] {
  const keys = ofAction(result, 'failed').map(({ reason = '' }) => REASONS[reason] ?? OTHER);
  while (keys.length < count) keys.push(OTHER);
  return [...Object.values(REASONS), OTHER]
    .map((key) => ({ key, count: keys.filter((one) => one === key).length }))
    .filter((part) => part.count > 0);
}

function added(result: TrackingMatchResult, count: number): MatchOutcome['parts'][number] {
  const labels = ofAction(result, 'added').flatMap(({ label }) => label?.trim() || []);
  return count <= MOST_NAMES && labels.length === count
    ? { key: 'trip_trackings.reconcile_added_named', count, names: labels.join(', ') }
    : { key: 'trip_trackings.reconcile_added', count };
}

/** What has come of bringing the trackings in line with their trip. Null while nothing has. */
export function matchOutcome(match: TrackingMatch | null): MatchOutcome | null {
  if (match?.status === 'failed')
    return { tone: 'error', parts: [{ key: 'trip_trackings.reconcile_error' }] };
  if (match?.status === 'timeout')
    return { tone: 'warning', parts: [{ key: 'trip_trackings.reconcile_timeout' }] };
  if (match?.status !== 'done') return null;
  const result = match.result ?? {};
  const { updated, added: more, retired, failed } = matchCounts(result);
  const changed = updated + more + retired;
  if (!changed && !failed)
    return { tone: 'success', parts: [{ key: 'trip_trackings.reconcile_nothing' }] };
  return {
    tone: failed ? 'warning' : 'success',
    parts: [
      ...(changed ? [{ key: 'trip_trackings.reconcile_done' } as const] : []),
      ...(updated ? [{ key: 'trip_trackings.reconcile_updated', count: updated } as const] : []),
      ...(more ? [added(result, more)] : []),
      ...(retired ? [{ key: 'trip_trackings.reconcile_retired', count: retired } as const] : []),
      ...failuresIn(result, failed),
    ],
  };
}

export const hitLimit = ({ status, result }: TrackingMatch): boolean =>
  status === 'done' &&
  ofAction(result ?? {}, 'failed').some(({ reason }) => reason === 'tracking_limit');
