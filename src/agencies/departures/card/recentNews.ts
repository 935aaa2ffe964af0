import type { AgencyDepartureInfo } from '@/records/trip';

const RECENT_MS = 14 * 24 * 60 * 60 * 1000;

/** What the agency has changed or written in the last two weeks. */
export function recentNews({ last_update: update, messages }: AgencyDepartureInfo, now: number) {
  const isRecent = (time: string) => now - Date.parse(time) < RECENT_MS;
  return {
    update: update && isRecent(update.at) ? update : null,
    message: messages?.find(({ sent_at }) => isRecent(sent_at)) ?? null,
  };
}
