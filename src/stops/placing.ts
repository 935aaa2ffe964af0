import type { DayItinerary, Trip, TripStop } from '@/records/trip';
import type { DayCardPage } from '@/trips/cardPage.types';
import { sleepStopIndex } from '@/trips/edits/dayEnds';
import type { OwnPlace } from '@/trips/edits/placeEdit.types';
import { type PlaceModeKey, type PlaceSheet, stopWithKey } from '@/trips/edits/placeSheet';
import { type Position, positionOf } from '@/trips/facts/position';
import { isLodging } from '@/trips/facts/sleepPlace';
import { type SleepNights, sleepNightsOf } from '@/trips/facts/sleepNights';
import { isOwnPlace } from '@/trips/facts/stopKey';

/** Where the traveller sleeps after a day. */
export interface NightStay extends SleepNights {
  stop: TripStop;
  /** What a new place does when it becomes the stay. */
  action: 'set_location' | 'add' | 'replace';
}

/** A town or a last museum is no bed, and what is booked isn't given up by a press on the map. */
export function stayActionOf(stop: TripStop): NightStay['action'] {
  if (!positionOf(stop)) return 'set_location';
  return !stop.booking && isLodging(stop) ? 'replace' : 'add';
}

export function nightStayOf(day: DayItinerary, trip: Trip | null): NightStay | null {
  const stop = day.destinations?.[sleepStopIndex(day)];
  const nights = sleepNightsOf(trip, day) ?? { nightFrom: 1, nightTo: 1, currentNight: 1 };
  return stop ? { ...nights, stop, action: stayActionOf(stop) } : null;
}

/** Something that is being placed on the map of a day. */
export interface Placing {
  /** The stop that gets a place. Null for something new. */
  stop: TripStop | null;
  at: Position | null;
  /** That is where the stop is already. */
  isWhereItWas: boolean;
  draft: Partial<Pick<OwnPlace, 'name' | 'icon_key' | 'note'>>;
  night: NightStay | null;
  mode: PlaceModeKey;
  hotelQuery: string;
}

/** What the form of a mode is told. */
export interface ModeProps {
  page: DayCardPage;
  placing: Placing;
  /** The traveller goes to press the place on the map, and comes back to what was entered. */
  onPick: (draft: Pick<OwnPlace, 'name' | 'icon_key' | 'note'>) => void;
  onClose: () => void;
}

interface Rights {
  canAddPins: boolean;
  canSearchHotels: boolean;
}

export function modeFor(
  asked: PlaceModeKey | undefined,
  night: NightStay | null,
  { canAddPins, canSearchHotels }: Rights,
): PlaceModeKey {
  const wanted = asked ?? (canAddPins ? 'pin' : night?.action === 'set_location' ? 'stay' : 'stop');
  if (wanted === 'hotel' && !(night && canSearchHotels)) return night ? 'stay' : 'stop';
  return wanted === 'stay' && !night ? 'stop' : wanted;
}

const draftOf = (stop: TripStop): Placing['draft'] => ({
  name: stop.unnamed ? null : stop.name,
  ...(isOwnPlace(stop) && { icon_key: stop.icon_key ?? undefined, note: stop.note }),
});

/** Null while the day doesn't have the stop that the sheet is about. */
export function placingOf(
  sheet: PlaceSheet | null,
  day: DayItinerary,
  trip: Trip | null,
  rights: Rights,
): Placing | null {
  if (!sheet || sheet.kind === 'details' || sheet.isPicking) return null;
  const night = nightStayOf(day, trip);
  const { at = null, draft = {} } = sheet;
  if (sheet.kind === 'new') {
    const { mode, hotelQuery = '' } = sheet;
    return {
      stop: null,
      at,
      isWhereItWas: false,
      draft,
      night,
      mode: modeFor(mode, night, rights),
      hotelQuery,
    };
  }
  const stop = stopWithKey(day, sheet.stopKey);
  if (!stop) return null;
  return {
    stop,
    at: at ?? positionOf(stop),
    isWhereItWas: !at,
    draft: { ...draftOf(stop), ...draft },
    night,
    mode: stop === night?.stop ? 'stay' : 'stop',
    hotelQuery: '',
  };
}
