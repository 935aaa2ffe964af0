import type { ComponentType } from 'react';

import type { DayItinerary, Trip, TripKind, TripSection } from '@/records/trip';
import type { PostPlan } from '@/plan/postPlan/usePostPlan';

/** What every block of the overview is given. */
export interface Overview {
  trip: Trip;
  tripType: TripKind;
  /** It is the signed-in traveller's own. */
  isOwner: boolean;
  isLong: boolean;
  /** The backend is still planning it. */
  isWriting: boolean;
  /** The trip of somebody who is watched over: its map shows where they have been. */
  isWatching: boolean;
  /** Shown from the saved copy. */
  offline: boolean;
  /** The chapter of a long trip to show first. */
  section: TripSection | null;
  postPlan: PostPlan;
  /** The map has a column of its own. */
  isWide: boolean;
  /** The title row lies over the picture at the top of the page. */
  isUnderBar: boolean;
  openDay: (day: DayItinerary, stopIndex?: number) => void;
  reload: () => Promise<void>;
  showPlannedRoute: () => void;
}

export interface OverviewBlock {
  key: string;
  /** "map" moves into a column of its own on wide screens, "actions" stands in the title row. */
  place: 'page' | 'map' | 'actions';
  /** It reaches the edges of the screen. */
  bleeds?: boolean;
  when: (overview: Overview) => boolean;
  View: ComponentType<{ overview: Overview }>;
}
