import { createStateStore } from '../tools/createStateStore';

import type { Arrow, TourSpot } from './tourGeometry';

export interface TourStep {
  /** The name of a marked view. */
  target: string;
  /** Keys of texts. */
  title: string;
  description: string;
  /** Where the card stands when there is no room beside the target. */
  dock?: 'top' | 'center' | 'bottom';
  /** Without a target to point at. */
  arrow?: Arrow;
  shape?: 'rectangle' | 'circle';
  /** Room around the target. */
  padding?: number;
  /** What has to happen first, such as opening a screen. */
  before?: () => Promise<unknown>;
}

export interface RunningTour {
  steps: readonly TourStep[];
  /** Null while the first step is prepared. */
  current: number | null;
  /** Of the current step's target. */
  spot: TourSpot | null;
  /** The next step is on its way, and its screen may be another. */
  preparing: boolean;
  /** A tour of one screen ends by a tap on its title row. */
  onScreen: boolean;
}

/** A question whether the tour is wanted. */
interface TourOffer {
  answer: (yes: boolean) => void;
  /** The path of the screen that it belongs to. A link may open another one over it. */
  on: string;
}

export type TourState = TourOffer | RunningTour | null;

/** Small, because every start loads it. What draws and runs a tour loads with the first one. */
export const tourState = createStateStore<TourState>(null, { name: 'Tour' });
