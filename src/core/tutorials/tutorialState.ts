import { createStateStore } from '../tools/createStateStore';

import type { Arrow, Spot } from './tutorialGeometry';

export interface TutorialStep {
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

export interface RunningTutorial {
  steps: readonly TutorialStep[];
  /** Null while the first step is prepared. */
  current: number | null;
  /** Of the current step's target. */
  spot: Spot | null;
  /** The next step is on its way, and its screen may be another. */
  preparing: boolean;
  /** A tutorial of one screen ends by a tap on its title row. */
  onScreen: boolean;
}

/** A question whether the tutorial is wanted. */
interface TutorialOffer {
  answer: (yes: boolean) => void;
  /** The path of the screen that it belongs to. A link may open another one over it. */
  on: string;
}

export type TutorialState = TutorialOffer | RunningTutorial | null;

/** Small, because every start loads it. What draws and runs a tutorial loads with the first one. */
export const tutorialState = createStateStore<TutorialState>(null, { name: 'Tutorial' });
