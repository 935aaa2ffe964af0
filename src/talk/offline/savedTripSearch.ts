import { isReferring } from '@/sentences/cues';
import type { VoiceCommandType, VoiceTripOption } from '@/records/voiceCommand';
import { stopKeyOf } from '@/trips/facts/stopKey';

import type { CommandResult } from '../commands/command.types';
import { openDirections } from '../online/directions';
import { openScreen } from '../commands/openScreen';
import {
  buildAudioGuideText,
  placeOption,
  savedDayPath,
  savedTripPath,
  tripOption,
} from './choices';
import { dayNotFound, refusal } from './refusal';
import {
  cachedDestinations,
  findNamed,
  loadCachedTrips,
  savedDay,
  scoreDestination,
  scoreTrip,
  tripsUnderWay,
  type SavedPlace,
  type SavedTrip,
} from './savedTrips';

const COMMANDS = {
  page: 'NavigateToDestination',
  directions: 'DirectionsToDestination',
  guide: 'DestinationAudioGuide',
} as const;

export type PlaceSearchMode = keyof typeof COMMANDS;

interface SearchOptions {
  /** The whole request, in which the name may stand too. */
  said?: string;
  userId?: string;
  /** How one wants to get there. */
  means?: unknown;
}

const chooseTrip = (command: VoiceCommandType, tripOptions: VoiceTripOption[]): CommandResult => ({
  success: true,
  command,
  needsSelection: true,
  tripOptions,
});

const openTrip = (command: VoiceCommandType, trip: SavedTrip, path: string): CommandResult => ({
  ...openScreen(command, path),
  tripName: trip.bundle.trip.name ?? undefined,
});

/** Leads to a place, tells of it, or opens the path where it is seen. */
export function doWithPlace(
  place: SavedPlace,
  mode: PlaceSearchMode,
  path: string,
  means?: unknown,
): CommandResult {
  const { trip, day } = place;
  const command = COMMANDS[mode];
  const _selectedDestination = placeOption(place, path);
  if (mode === 'guide')
    return {
      success: true,
      command,
      responseText: buildAudioGuideText(place),
      _selectedDestination,
    };
  const opened =
    mode === 'directions'
      ? openDirections(_selectedDestination, { ...trip.ref, dayId: day.id }, means)
      : openScreen(command, path);
  return { ...opened, _selectedDestination };
}

/** Opens a place of a saved trip, the way there, or tells of it. */
export async function searchOfflineDestinations(
  name: string,
  mode: PlaceSearchMode,
  { said, userId, means }: SearchOptions = {},
): Promise<CommandResult> {
  const command = COMMANDS[mode];
  const trips = await loadCachedTrips();
  if (!trips.length) return refusal(command, 'common.voice_cmd_no_offline_trips_download');
  // "This place" is no "Place du Commerce".
  if (isReferring(name)) return refusal(command, 'common.voice_cmd_which_place');
  const find = (among: SavedTrip[]) =>
    findNamed(cachedDestinations(among), scoreDestination, name, said);
  const underWay = find(tripsUnderWay(trips));
  const found = underWay.picked.some(underWay.isSure) ? underWay : find(trips);
  const isNamed = found.named && !!name;
  if (!found.picked.length && !isNamed) return refusal(command, 'common.voice_cmd_which_place');
  if (!found.picked.length)
    return refusal(command, 'common.voice_cmd_no_offline_place_match', { name: name || said });

  // The page of a place needs a network; the day that it stands on doesn't.
  const pathOf = ({ trip, day, stop }: SavedPlace) =>
    savedDayPath(trip, day.id, userId, stopKeyOf(stop));
  const { picked } = found;
  const places = [...new Map(picked.map((one) => [stopKeyOf(one.stop), one])).values()];
  const [place] = places;
  if (places.length === 1 && found.isSure(place)) {
    if (mode !== 'page' || picked.length === 1)
      return doWithPlace(place, mode, pathOf(place), means);
    return chooseTrip(
      command,
      picked.map((one) => tripOption(one.trip, pathOf(one))),
    );
  }
  return {
    success: true,
    command,
    needsSelection: true,
    destinationOptions: places.map((one) => ({
      ...placeOption(one, pathOf(one)),
      ...(mode === 'guide' && { audio_guide_text: buildAudioGuideText(one) }),
    })),
    _directions: mode === 'directions',
    ...(mode === 'guide' && { _autoPlayAudioGuide: true }),
  };
}

/** Opens a saved trip. When it isn't clear which one is meant, the traveller chooses. */
export async function searchOfflineTrips(
  name: string,
  { said }: SearchOptions = {},
): Promise<CommandResult> {
  const command = 'NavigateToUserTripPreferenceOverview';
  const trips = await loadCachedTrips();
  if (!trips.length) return refusal(command, 'common.voice_cmd_no_offline_trips');
  const { named, picked, isSure } = findNamed(trips, scoreTrip, name, said);
  const likely = picked.length ? picked : trips;
  const [trip] = likely;
  if (likely.length === 1 && (!named || (picked.length && isSure(trip))))
    return openTrip(command, trip, savedTripPath(trip));
  return chooseTrip(
    command,
    likely.map((one) => tripOption(one, savedTripPath(one))),
  );
}

/** Opens a day of a saved trip, by its number as people count. */
export async function searchOfflineDayItinerary(
  dayNumber: string,
  name = '',
  { said, userId }: SearchOptions = {},
): Promise<CommandResult> {
  const command = 'NavigateToUserDayItinerary';
  const trips = await loadCachedTrips();
  if (!trips.length) return refusal(command, 'common.voice_cmd_no_offline_trips');
  const number = parseInt(dayNumber, 10);
  if (!(number >= 1)) return refusal(command, 'common.voice_cmd_specify_valid_day');
  const hasDay = (trip: SavedTrip) => !!savedDay(trip, number);
  if (!trips.some(hasDay))
    return refusal(command, 'common.voice_cmd_no_offline_day', { day: number });

  const { picked, isSure } = findNamed(trips, scoreTrip, name, said);
  const likely = (picked.length ? picked : trips).filter(hasDay);
  if (!likely.length) return { success: false, command, error: dayNotFound(picked[0], number) };
  const pathOf = (trip: SavedTrip) => savedDayPath(trip, savedDay(trip, number)!.id, userId);
  const [trip] = likely;
  // Words beside the day may be no name at all, but one that was heard as a name has to fit.
  if (likely.length === 1 && (picked.length ? isSure(trip) : !name))
    return openTrip(command, trip, pathOf(trip));
  return chooseTrip(
    command,
    likely.map((one) => tripOption(one, pathOf(one))),
  );
}
