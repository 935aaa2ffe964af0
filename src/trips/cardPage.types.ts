import type { View } from 'react-native';

import type { DayItinerary, Trip, TripKind } from '@/records/trip';

import type { DayPlace } from './facts/dayPlace';

/**
 * What the page of a trip or of a day tells its cards, and does for them. A card stands in the room
 * of its feature and takes one of these as `page`; `tripPages` gives it its place.
 */
export interface CardPage {
  /** Null on the page of a day whose link told nothing of its trip. */
  trip: Trip | null;
  tripType: TripKind;
  /** The phone's date: at midnight, every card is drawn anew. */
  today: string;
  /** It is the signed-in traveller's own. */
  isOwner: boolean;
  /** Shown from the saved copy. */
  offline: boolean;
  /** The map has a column of its own. */
  isWide: boolean;
  reload: () => Promise<void>;
  /** Changes fields of the trip, here and on every other page that shows it, without a reload. */
  patch: (fields: Partial<Trip>) => void;
  openDay: (day: DayItinerary, stopIndex?: number) => void;
  /** Scrolls to a view of the page, and says how far below the window's top it will stand. */
  reveal: (view: View | null) => number;
}

export interface TripCardPage extends CardPage {
  trip: Trip;
}

export interface DayCardPage extends CardPage {
  day: DayItinerary;
  /** Where the day stands in its trip. */
  place: DayPlace;
  /** Scrolls to the map. */
  toTop: () => void;
}
