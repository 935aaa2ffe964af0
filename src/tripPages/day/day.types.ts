import type { ComponentType } from 'react';

import type { SelectedMarker } from '@/maps/view/mapCard.types';
import type { DayItinerary, Trip, TripKind } from '@/records/trip';
import type { PostPlan } from '@/plan/postPlan/usePostPlan';

import type { DayProblem } from '@/trips/open/dayLoader';
import type { DayPlace } from './dayPlace';

/** What every block of a day's page is given. */
export interface DayPage {
  day: DayItinerary;
  /** Null when the link told nothing of it. */
  trip: Trip | null;
  tripId: number | null;
  tripType: TripKind;
  shareToken: string | null;
  canEdit: boolean;
  /** Shown from the saved copy. */
  offline: boolean;
  /** Why the last look for news failed. */
  problem: DayProblem | null;
  reload: () => Promise<void>;
  /** Where the day stands in its trip. */
  place: DayPlace;
  postPlan: PostPlan;
  /** The map has a column of its own. */
  isWide: boolean;
  /** The stops that stand out on the map and in the list. */
  selected: SelectedMarker | null;
  select: (marker: SelectedMarker | null) => void;
  /** The list of stops with their pictures can be folded away. */
  stopsOpen: boolean;
  setStopsOpen: (open: boolean) => void;
  /** Scrolls to a stop of that list. */
  showStop: (index: number) => void;
  /** Lets a stop stand out on the map, and scrolls there. */
  showOnMap: (index: number) => void;
  /** Each stop of the list says where it is drawn. */
  placeStop: (index: number) => (view: unknown) => void;
  openDay: (day: DayItinerary) => void;
}

export interface DayBlock {
  key: string;
  /** "map" moves into a column of its own on wide screens. */
  place: 'page' | 'map';
  when: (page: DayPage) => boolean;
  View: ComponentType<{ page: DayPage }>;
}
