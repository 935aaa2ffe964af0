import { createStateStore } from '@/core/tools/createStateStore';
import { useStore } from '@/core/tools/useStore';
import type { DayItinerary, TripKind, TripStop } from '@/records/trip';

import { type Position, positionOf } from '../facts/position';
import { isOwnPlace, stopKeyOf } from '../facts/stopKey';
import { stopsOf } from './dayEnds';
import { pendingStopKeyFor } from './pendingStop';
import type { OwnPlace } from './placeEdit.types';

/** What a place on the map of a day can become. */
export type PlaceModeKey = 'pin' | 'stop' | 'stay' | 'hotel';

interface Entered {
  /** Where the traveller has pressed the map. */
  at?: Position | null;
  draft?: Pick<OwnPlace, 'name' | 'icon_key' | 'note'>;
  /** Out of sight until the traveller presses the place on the map. */
  isPicking?: boolean;
}

/** What is open on the page of a day to place something, or to look at it. */
export type PlaceSheet =
  | ({ kind: 'new'; mode?: PlaceModeKey; hotelQuery?: string } & Entered)
  /** A stop gets its place on the map, or another one. */
  | ({ kind: 'locate'; stopKey: string } & Entered)
  /** A place of the traveller's own, with all that is known of it. */
  | { kind: 'details'; stopKey: string };

/**
 * By the day's id. Any room may ask for a sheet: it opens with the page of the day, and as soon as
 * the day has the stop.
 */
const placeSheets = createStateStore<Record<number, PlaceSheet | null>>(
  {},
  { name: 'placeSheets' },
);

export const openPlaceSheet = (dayId: number, sheet: PlaceSheet | null): void =>
  placeSheets.setState({ [dayId]: sheet });

export const usePlaceSheet = (dayId: number): PlaceSheet | null =>
  useStore(placeSheets, (all) => all[dayId] ?? null);

/** Nobody who comes back later still means to press the map for what was begun before. */
export function endPicking(dayId: number): void {
  const sheet = placeSheets.state[dayId];
  if (sheet && sheet.kind !== 'details' && sheet.isPicking) openPlaceSheet(dayId, null);
}

/** The stop stays the same one when the backend has given it a key of its own. */
export const stopWithKey = (day: DayItinerary, key: string): TripStop | null =>
  stopsOf(day).find(
    (stop) =>
      stopKeyOf(stop) === key || (stop.client_key && pendingStopKeyFor(stop.client_key) === key),
  ) ?? null;

interface Page {
  day: DayItinerary;
  tripType: TripKind;
  isOwner: boolean;
}

/**
 * Shows all that is known of an own place; of one that nobody has located, its owner is asked where
 * it is. Answers false for any other stop.
 */
export function openOwnPlace(
  { day, tripType, isOwner }: Page,
  stop: TripStop | null | undefined,
): boolean {
  const stopKey = stopKeyOf(stop);
  if (!stopKey || !isOwnPlace(stop) || tripType === 'trip') return false;
  const isLocated = !!positionOf(stop);
  if (!isLocated && !isOwner) return false;
  openPlaceSheet(day.id, { kind: isLocated ? 'details' : 'locate', stopKey });
  return true;
}
