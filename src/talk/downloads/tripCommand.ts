import type { CommandArgs } from '@/records/voiceCommand';
import { getNextTrip, getReadiness, refreshReadiness } from '@/saving/ready/tripReadiness';
import { recentTrips } from '@/trips/open/recentTrips';

import type { CommandContext, CommandResult } from '../commands/command.types';
import { failed, refused } from '../commands/results';
import { searchUserTrips, spokenLanguage } from '../commands/searchUserTrips';
import { downloadCommandTexts } from './downloadCommandTexts';
import { saveTripForVoice, tripFromSearchResult, type TripToSave } from './saveTripForVoice';

const command = 'DownloadTripOffline';

async function saveNamedTrip(
  region: string,
  dayCount: unknown,
  context: CommandContext,
): Promise<CommandResult> {
  try {
    const { count, trips } = await searchUserTrips(
      region,
      dayCount,
      spokenLanguage(context.language),
    );
    if (!count || !trips.length) return refused(command, 'common.voice_cmd_no_matching_trips');
    return trips.length === 1
      ? await saveTripForVoice(tripFromSearchResult(trips[0]), context)
      : { success: true, command, needsSelection: true, tripOptions: trips, _downloadTrip: true };
  } catch (error) {
    return failed(command, error, 'common.voice_cmd_search_trips_failed');
  }
}

/** The trip on the screen. It may be months away, and then only its page knows its name. */
function tripInSight(tripId: string, userId?: string): TripToSave {
  const id = Number(tripId);
  const listed = getReadiness().trips.find((trip) => trip.id === id);
  if (listed) return { ...listed, tripId };
  const shown = recentTrips.get({ id, type: 'user_trip', userId: Number(userId) })?.trip;
  return {
    tripId,
    name: shown?.name ?? '',
    dayCount: shown?.no_of_days ?? undefined,
    updatedAt: shown?.updated_at ?? undefined,
  };
}

/** Saves the trip that was named, if only by its days, else the one in sight, else the next one. */
export async function handleDownloadTripOffline(
  { region, no_of_days, own }: CommandArgs,
  context: CommandContext,
): Promise<CommandResult> {
  const name = typeof region === 'string' ? region.trim() : '';
  if (name || (no_of_days && !own)) return saveNamedTrip(name, no_of_days, context);
  const { tripId, userId } = context;
  await refreshReadiness({ userId: Number(userId) || null });
  if (tripId) return saveTripForVoice(tripInSight(tripId, userId), context);
  const next = getNextTrip();
  return next
    ? saveTripForVoice({ ...next, tripId: next.id }, context)
    : {
        success: false,
        command,
        error: downloadCommandTexts.t('common.voice_cmd_no_upcoming_trip'),
      };
}
