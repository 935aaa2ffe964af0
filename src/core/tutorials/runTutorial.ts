/*
 * Leads through the steps of one tutorial at a time and publishes its state, from which the
 * overlay is drawn. Going to a step puts back the last scrolling, waits for the step's
 * preparation, reveals and measures the target, then shows it. Meanwhile a clock measures the
 * shown target again and again. Both work across awaits, so each result is published only if its
 * visit is still the current one.
 */
import { Dimensions, type View } from 'react-native';

import { clock } from '@/platform/clock/clock';
import { latest } from '../tools/latest';
import { isRightToLeft } from '@/platform/language/direction';

import { measuredSpot, type Spot } from './tutorialGeometry';
import { type RunningTutorial, tutorialState, type TutorialStep } from './tutorialState';
import { targetsNamed } from './tutorialTargets';

/** Screens scroll, load and turn under a tutorial; the hole follows. */
const FOLLOW_MS = 120;

interface TutorialEnd {
  index: number;
  isLast: boolean;
}

/** What the card's buttons do. */
interface TutorialControls {
  next: () => void;
  previous: () => void;
  stop: () => void;
}

let running: TutorialControls | null = null;

/**
 * These stay the same from run to run, so buttons can hold them. Without a running tutorial they
 * do nothing.
 */
export const tutorialControls: TutorialControls = {
  next: () => running?.next(),
  previous: () => running?.previous(),
  stop: () => running?.stop(),
};

const measure = (view: View) =>
  new Promise<Spot | null>((done) =>
    view.measureInWindow((x, y, width, height) => {
      const window = Dimensions.get('window');
      // The measured x is counted from the left. From right to left, a view 60 wide at 300 in a
      // window of 400 starts at 40.
      const start = isRightToLeft() ? window.width - x - width : x;
      done(measuredSpot({ x: start, y, width, height }, window.height));
    }),
  );

async function spotOf({ target }: TutorialStep): Promise<Spot | null> {
  // Several views can bear one name; the last in the list is tried first, and those without a
  // visible spot are passed over.
  for (const { view } of [...targetsNamed(target)].reverse()) {
    const spot = await measure(view);
    if (spot) return spot;
  }
  return null;
}

/** Walks through the steps until the traveller ends the tutorial. */
export function runTutorial(
  steps: readonly TutorialStep[],
  { onScreen = false } = {},
): Promise<TutorialEnd> {
  // Must come before the new controls are set, or it would end the new run. It also settles the
  // promise of the old one.
  running?.stop();
  return new Promise((done) => {
    const visits = latest();
    let isCurrent = visits.begin();
    /** Shown or being prepared: presses count from it. */
    let pending = 0;
    let putBack: (() => void) | void | null;
    let tutorial: RunningTutorial = { steps, current: null, spot: null, preparing: true, onScreen };

    function show(change: Partial<RunningTutorial>): void {
      tutorial = { ...tutorial, ...change };
      tutorialState.replaceState(tutorial);
    }

    async function goTo(index: number): Promise<void> {
      const step = steps[index];
      // Every visit outdates the one before. The check is shared with follow, which begins no
      // visit of its own and so can't cancel a step on its way.
      const isWanted = (isCurrent = visits.begin());
      pending = index;
      putBack?.();
      putBack = undefined;
      if (step.before) {
        show({ preparing: true });
        // A failed preparation is only logged; the step is shown all the same.
        await step.before().catch((error) => console.warn('[Tutorial] A step has failed:', error));
        if (!isWanted()) return;
      }
      // Scrolls before measuring, so that the spot is where the target has come to stand.
      putBack = targetsNamed(step.target).at(-1)?.reveal?.();
      const spot = await spotOf(step);
      if (isWanted()) show({ current: index, spot, preparing: false });
    }

    async function follow(): Promise<void> {
      // Between two steps the shown index and the pending one differ, and a new spot would belong
      // to the wrong card.
      if (tutorial.preparing || tutorial.current !== pending) return;
      const isWanted = isCurrent;
      const spot = await spotOf(steps[pending]);
      // Each measurement makes a new object, so spots are compared by content; a target at rest
      // publishes nothing.
      if (isWanted() && JSON.stringify(spot) !== JSON.stringify(tutorial.spot)) show({ spot });
    }

    const stopFollowing = clock.every(FOLLOW_MS, () => void follow());
    running = {
      next: () => (pending < steps.length - 1 ? void goTo(pending + 1) : tutorialControls.stop()),
      previous: () => void (pending > 0 && goTo(pending - 1)),
      // Puts back the scrolling, outdates whatever is still awaited and ends the clock before the
      // state is cleared, so nothing can bring the tutorial back.
      stop() {
        running = null;
        putBack?.();
        visits.cancel();
        stopFollowing();
        tutorialState.replaceState(null);
        done({ index: pending, isLast: pending === steps.length - 1 });
      },
    };
    // Published before the first step is ready, so the app is dimmed at once.
    show({});
    void goTo(0);
  });
}
