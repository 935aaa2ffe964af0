import type { Trip, TripSection } from '@/records/trip';
import type { KnownDetails } from '@/trips/timing/daysNear';

import type { TripPage } from '../frame/tripPage.types';

/** What every block of a trip's page is given. */
export interface Overview extends TripPage {
  trip: Trip;
  isLong: boolean;
  /** The backend is still planning it. */
  isWriting: boolean;
  /** The trip of somebody who is watched over: its map shows where they have been. */
  isWatching: boolean;
  /** The day of a trip under way, from 1, by the clocks there. */
  dayNow: number | null;
  /** The chapter of a long trip to show first. */
  section: TripSection | null;
  /** By whose clocks one goes in its towns, as soon as it is known. */
  townDetails?: KnownDetails;
  /** The title row lies over the picture at the top of the page. */
  isUnderBar: boolean;
  showPlannedRoute: () => void;
}
