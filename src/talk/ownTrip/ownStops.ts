import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import type { DestinationDetails } from '@/records/destination';
import type { TripStop } from '@/records/trip';
import { nameMatcher } from '@/sentences/nameMatcher';
import { MIN_MATCH_SCORE } from '@/sentences/pickBest';
import { destinationIdOf } from '@/trips/facts/stopKey';
import { dateAfter } from '@/trips/facts/tripDates';
import { stopKindOf } from '@/trips/words/stopKind';
import { stopKindTexts } from '@/trips/words/stopKindTexts';

import type { CommandContext } from '../commands/command.types';
import {
  cachedDestinations,
  dayNumberOn,
  findNamed,
  savedDay,
  scoreDestination,
  type SavedPlace,
  type SavedTrip,
} from '../offline/savedTrips';
import { findOwnTrip, type OwnDay } from './ownTrips';

/** "The castle" is the only castle of the trip, in whichever language it is said. */
function onlyOfKind(places: SavedPlace[], name: string): SavedPlace | undefined {
  const fits = nameMatcher(name.replace(/^(お|ال)/, ''));
  const ofKind = places.filter(({ stop }) =>
    Object.values(stopKindTexts.rows[stopKindOf(stop).text]).some(
      (kind) => typeof kind === 'string' && fits(kind) >= MIN_MATCH_SCORE,
    ),
  );
  return ofKind.length === 1 ? ofKind[0] : undefined;
}

function stopIn(trip: SavedTrip, name: string): SavedPlace | undefined {
  const places = cachedDestinations([trip]);
  const { picked, isSure } = findNamed(places, scoreDestination, name);
  return picked.find(isSure) ?? onlyOfKind(places, name);
}

/** A stop of the traveller's own by its name: of the trip under way, else of the one that has it. */
export async function findOwnStop(
  name: string,
  context: CommandContext,
  isOnline: boolean,
): Promise<SavedPlace | null> {
  const current = await findOwnTrip('', context, isOnline);
  const found = current && stopIn(current, name);
  if (found) return found;
  const other = await findOwnTrip(name, context, isOnline);
  return (other && stopIn(other, name)) || null;
}

/** The day on which a stop is visited. */
export function dayOfStop({ trip, day }: SavedPlace): OwnDay | null {
  const { from_date, no_of_days } = trip.bundle.trip;
  const count = no_of_days ?? trip.bundle.dayItineraries.size;
  for (let number = 1; number <= count; number += 1) {
    const date = dateAfter(from_date, number - 1);
    if (date && dayNumberOn(date, trip) && savedDay(trip, number)?.id === day.id)
      return { trip, day, number, date };
  }
  return null;
}

/** What is known of a stop beside its place in the trip. */
export async function detailsOf(
  stop: TripStop,
  { bundle }: SavedTrip,
  isOnline: boolean,
): Promise<DestinationDetails | null> {
  const id = destinationIdOf(stop);
  if (id === null) return null;
  const saved = bundle.destinationDetails.get(id);
  if (saved?.parsed_open_hours || !isOnline) return saved ?? null;
  return apiFetchJSON<DestinationDetails | null>(apiPath`/destinations/${id}/details`);
}
