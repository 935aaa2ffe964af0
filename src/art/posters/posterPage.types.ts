import type { TripSummaryDayPick, TripSummaryVariant } from '@/records/tripSummary';
import type { Position } from '@/trips/facts/position';

import type { PosterArea } from './posterAreas';
import type { PosterScope } from './posterCalls';
import type { PosterDesk } from './posterDesk';
import type { PosterDeskState } from './posterDeskState';

export interface PosterDay {
  id: number;
  day_index: number;
  /** Where its stops are. */
  way: readonly Position[];
}

/** What lies over the page. One at a time. */
export type PosterSheet =
  | { kind: 'area'; variant: TripSummaryVariant; area: PosterArea }
  | { kind: 'pick'; pick: TripSummaryDayPick }
  | { kind: 'style' }
  | { kind: 'poster'; variant: TripSummaryVariant }
  | { kind: 'share'; variant: TripSummaryVariant };

/** What all parts of the page know. */
export interface PosterPage {
  scope: PosterScope;
  desk: PosterDesk;
  state: PosterDeskState;
  tripName: string;
  days: readonly PosterDay[];
  /** What the map of the trip or of the day shows. */
  way: readonly Position[];
  /** Null: the whole trip. */
  dayId: number | null;
  chooseDay: (dayId: number | null) => void;
  open: (sheet: PosterSheet) => void;
}
