import { checkFreeSpace, estimateTripDownloadBytes } from '@/core/downloads/freeSpace';
import type { VoiceTripOption } from '@/records/voiceCommand';
import {
  getDownloadCenterSnapshot,
  initDownloadCenter,
  resumeItem,
  saveTrip,
} from '@/saving/center/downloadCenter';
import { getTripDownload } from '@/saving/download/tripDownloads';
import { copyStates } from '@/saving/ready/copyStates';

import type {
  CommandContext,
  CommandResult,
  VoiceDownloadVerdict,
} from '../commands/command.types';
import { accepted, refused } from './downloadResults';
import { savableOf, tripOf, unfinishedItemOf } from './downloadTarget';

export interface TripToSave {
  tripId: string | number;
  /** Empty when it isn't known. */
  name: string;
  dayCount?: number;
  /** As the backend says. */
  updatedAt?: string;
}

export const tripFromSearchResult = (trip: VoiceTripOption): TripToSave => ({
  tripId: trip.id,
  name: trip.name || trip.region || '',
  dayCount: trip.no_of_days || undefined,
  updatedAt: trip.updated_at || undefined,
});

/** Does what a trip still needs to be on the phone. The download goes on after the answer. */
export async function saveTripForVoice(
  { tripId, name, dayCount, updatedAt }: TripToSave,
  context: CommandContext,
): Promise<CommandResult> {
  const target = {
    kind: 'trip',
    tripId: String(tripId),
    tripType: 'user_trip',
    userId: context.userId ?? '',
    name,
    dayCount,
  } as const;
  const about = { command: 'DownloadTripOffline', target } as const;
  const start = (verdict: VoiceDownloadVerdict['verdict']): CommandResult => {
    void saveTrip(savableOf(target));
    return accepted({ ...about, verdict }, context);
  };

  const running = getTripDownload(tripOf(target));
  if (running?.status === 'downloading') {
    const progress = running.progress.overallProgress;
    // One that the phone began by itself is now the traveller's, who waits to hear of its end.
    if (running.automatic) void saveTrip(savableOf(target));
    return accepted({ ...about, verdict: 'running', progress }, context);
  }

  await initDownloadCenter();
  const unfinished = unfinishedItemOf(target, getDownloadCenterSnapshot().items);
  if (unfinished) {
    const user = unfinished.userId ?? savableOf(target).userId;
    const item = { ...unfinished, userId: user, name: unfinished.name || name };
    resumeItem(item)?.catch(() => undefined);
    return accepted({ ...about, verdict: 'resumed', progress: unfinished.progress ?? 0 }, context);
  }

  const copy = await copyStates.of({ id: tripOf(target).id, updatedAt });
  if (copy === 'saved') return accepted({ ...about, verdict: 'already_saved' }, context);
  if (copy === 'stale') return start('updating');
  const { ok, bytesNeeded, bytesFree } = await checkFreeSpace(estimateTripDownloadBytes(dayCount));
  return ok
    ? start('started')
    : refused({ ...about, verdict: 'no_space', bytesNeeded, bytesFree: bytesFree ?? undefined });
}

/** The traveller has chosen among several trips of one name. */
export const saveSelectedTripForVoice = (
  trip: VoiceTripOption,
  context: CommandContext,
): Promise<CommandResult> => saveTripForVoice(tripFromSearchResult(trip), context);
