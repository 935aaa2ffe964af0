import type { Trip, TripSection } from '@/records/trip';

import type { TripPage } from '../frame/tripPage.types';

/** What every block of a trip's page is given. */
export interface Overview extends TripPage {
  trip: Trip;
  isLong: boolean;
  /** The backend is still planning it. */
  isWriting: boolean;
  /** The trip of somebody who is watched over: its map shows where they have been. */
  isWatching: boolean;
  /** Today's date where the trip is. */
  dateThere: string;
  /** The day of a trip under way, from 1, by the clocks there or by the phone's. */
  dayNow: number | null;
  /** A call for help of their own stands until it is ended, also after the trip. */
  isCallOpen: boolean;
  /** The chapter of a long trip to show first. */
  section: TripSection | null;
  /** The title row lies over the picture at the top of the page. */
  isUnderBar: boolean;
  showPlannedRoute: () => void;
}
