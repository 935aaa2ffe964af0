/*
 * Turns saved trips and places into the options that a voice command offers, and into the text
 * that is told of a place. The caller passes in the path that an option opens, and the two path
 * builders make such paths from a saved trip. Names, photos and details come out of the saved
 * bundle and its stops.
 */
import { clock } from '@/platform/clock/clock';
import type { VoiceDestinationOption, VoiceTripOption } from '@/records/voiceCommand';
import { buildDayNavigationUrl } from '@/trips/facts/dayNavigation';
import { positionOf } from '@/trips/facts/position';
import { destinationIdOf, stopKeyOf } from '@/trips/facts/stopKey';
import { tripPath } from '@/trips/facts/tripPath';
import { buildGuideSourceText, readableText } from '@/speaking/spokenText';

import type { SavedPlace, SavedTrip } from './savedTrips';

/**
 * Counted in characters, so a summary may end in the middle of a word.
 */
const SUMMARY_LENGTH = 150;

/**
 * The token of the saved trip comes after the spread, so it wins over one that the reference may
 * carry.
 */
export const savedTripPath = ({ ref, bundle }: SavedTrip): string =>
  tripPath({ ...ref, share_token: bundle.trip.share_token });

/** A day of a saved trip, at one of its stops when wished. */
export const savedDayPath = (
  { ref }: SavedTrip,
  dayId: number,
  userId?: string,
  stopKey?: string | null,
): string => buildDayNavigationUrl({ ...ref, userId: Number(userId) || null }, dayId, stopKey);

/**
 * The date of creation stands for the last update, and today does where even that is absent.
 */
export const tripOption = ({ ref, bundle }: SavedTrip, path: string): VoiceTripOption => ({
  id: String(ref.id),
  trip_id: String(ref.id),
  name: bundle.trip.name ?? undefined,
  region: bundle.trip.region ?? undefined,
  no_of_days: bundle.trip.no_of_days ?? undefined,
  updated_at: bundle.trip.created_at ?? clock.today().toISOString(),
  offline_path: path,
});

/**
 * A stop without a destination id is looked up under NaN, which no real id equals, so it has no
 * details.
 */
const detailsOf = ({ stop, trip }: SavedPlace) =>
  trip.bundle.destinationDetails.get(destinationIdOf(stop) ?? NaN);

/** What a voice tells of a place: its guide, or at least its name. */
export const buildAudioGuideText = (place: SavedPlace): string =>
  buildGuideSourceText(detailsOf(place)) || (place.stop.name ?? '');

/** A saved place as it is offered, and as directions take it. */
export function placeOption(place: SavedPlace, path: string): VoiceDestinationOption {
  const { stop, trip, day } = place;
  const photo = stop.photos_with_attribution?.[0];
  return {
    id: stop.id ?? undefined,
    stop_key: stopKeyOf(stop) ?? undefined,
    stop_kind: stop.stop_kind ?? undefined,
    share_token: stop.share_token ?? undefined,
    ...positionOf(stop),
    name: stop.name ?? '',
    region: stop.region ?? '',
    editorial_summary:
      readableText(detailsOf(place)?.ways_explore).slice(0, SUMMARY_LENGTH) || undefined,
    photo_url: photo?.localPath ?? photo?.url,
    user_day_itinerary_id: day.id,
    trip_id: String(trip.ref.id),
    offline_path: path,
  };
}
