import { apiFetchJSON } from '@/core/client/apiFetch';
import { given } from '@/core/client/given';
import { pushOnce } from '@/core/ui/pushOnce';
import type { CommandArgs, VoiceTripOption } from '@/records/voiceCommand';
import { buildDayNavigationUrl } from '@/trips/facts/dayNavigation';

import type { CommandContext, CommandResult } from '../commands/command.types';
import { spokenLanguage, tripOptionsOf } from '../commands/searchUserTrips';
import { failed, refused } from '../commands/results';
import { navigateToTrip } from './tripSearch';

interface DayFound {
  /** In the backend's words. */
  error?: string;
  trips?: VoiceTripOption[];
  trips_count?: number;
  day_itinerary?: { id: number; trip_id: number } | null;
}

const searchDay = (dayNumber: unknown, more: Record<string, unknown>): Promise<DayFound> => {
  const query = new URLSearchParams(given({ day_number: dayNumber, ...more }));
  return apiFetchJSON(`/audio_commands/search_day_itinerary?${query}`);
};

function openDay(dayId: number, tripId: number | string, userId?: string | number | null): string {
  const trip = { id: Number(tripId), type: 'user_trip', userId: Number(userId) || null } as const;
  const path = buildDayNavigationUrl(trip, dayId);
  pushOnce(path);
  return path;
}

/** Opens the day with a number, counted from 1, of the trip that was named. */
export async function handleDayItinerarySearch(
  { dayId: dayNumber, region, no_of_days }: CommandArgs,
  { language, userId }: CommandContext,
): Promise<CommandResult> {
  const command = 'NavigateToUserDayItinerary';
  if (!dayNumber) return refused(command, 'common.voice_cmd_specify_day');
  try {
    const { day_itinerary, error, ...found } = await searchDay(dayNumber, {
      region,
      no_of_days: Number(no_of_days) > 0 && no_of_days,
      language: spokenLanguage(language),
    });
    const trips = tripOptionsOf(found.trips);
    const count = found.trips_count ?? trips.length;
    if (error && !(trips.length && count)) return { success: false, command, error };
    if (day_itinerary) {
      const navigatedTo = openDay(day_itinerary.id, day_itinerary.trip_id, userId);
      return { success: true, command, navigatedTo };
    }
    if (!trips.length || !count) return refused(command, 'common.voice_cmd_no_matching_trips');
    return {
      success: true,
      command,
      needsSelection: true,
      tripOptions: trips,
      _destinationTemplate: `/day/:dayId?dayNumber=${encodeURIComponent(String(dayNumber))}`,
    };
  } catch (error) {
    return failed(command, error, 'common.voice_cmd_search_day_failed');
  }
}

/** Opens a day of a trip that the traveller has chosen, or the trip when it has no such day. */
export async function navigateToDayItinerary(
  tripId: string | number,
  dayNumber: number,
  userId?: string | number | null,
): Promise<void> {
  const found = await searchDay(dayNumber, { trip_id: tripId }).catch(() => null);
  if (found?.day_itinerary) openDay(found.day_itinerary.id, tripId, userId);
  else navigateToTrip(tripId);
}
