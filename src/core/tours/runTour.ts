import { Dimensions, type View } from 'react-native';

import { clock } from '@/platform/clock/clock';
import { latest } from '../tools/latest';
import { isRightToLeft } from '@/platform/language/direction';

import { measuredSpot, type TourSpot } from './tourGeometry';
import { type RunningTour, tourState, type TourStep } from './tourState';
import { targetsNamed } from './tourTargets';

/** Screens scroll, load and turn under a tour; the hole follows. */
const FOLLOW_MS = 120;

interface TourEnd {
  index: number;
  isLast: boolean;
}

/** What the card's buttons do. */
interface TourControls {
  next: () => void;
  previous: () => void;
  stop: () => void;
}

let running: TourControls | null = null;

export const tourControls: TourControls = {
  next: () => running?.next(),
  previous: () => running?.previous(),
  stop: () => running?.stop(),
};

const measure = (view: View) =>
  new Promise<TourSpot | null>((done) =>
    view.measureInWindow((x, y, width, height) => {
      const window = Dimensions.get('window');
      const start = isRightToLeft() ? window.width - x - width : x;
      done(measuredSpot({ x: start, y, width, height }, window.height));
    }),
  );

async function spotOf({ target }: TourStep): Promise<TourSpot | null> {
  for (const { view } of [...targetsNamed(target)].reverse()) {
    const spot = await measure(view);
    if (spot) return spot;
  }
  return null;
}

/** Walks through the steps until the traveller ends the tour. */
export function runTour(steps: readonly TourStep[], { onScreen = false } = {}): Promise<TourEnd> {
  running?.stop();
  return new Promise((done) => {
    const visits = latest();
    let isCurrent = visits.begin();
    /** Shown or being prepared: presses count from it. */
    let pending = 0;
    let putBack: (() => void) | void | null;
    let tour: RunningTour = { steps, current: null, spot: null, preparing: true, onScreen };

    function show(change: Partial<RunningTour>): void {
      tour = { ...tour, ...change };
      tourState.replaceState(tour);
    }

    async function goTo(index: number): Promise<void> {
      const step = steps[index];
      const isWanted = (isCurrent = visits.begin());
      pending = index;
      putBack?.();
      putBack = undefined;
      if (step.before) {
        show({ preparing: true });
        await step.before().catch((error) => console.warn('[Tour] A step has failed:', error));
        if (!isWanted()) return;
      }
      putBack = targetsNamed(step.target).at(-1)?.reveal?.();
      const spot = await spotOf(step);
      if (isWanted()) show({ current: index, spot, preparing: false });
    }

    async function follow(): Promise<void> {
      if (tour.preparing || tour.current !== pending) return;
      const isWanted = isCurrent;
      const spot = await spotOf(steps[pending]);
      if (isWanted() && JSON.stringify(spot) !== JSON.stringify(tour.spot)) show({ spot });
    }

    const stopFollowing = clock.every(FOLLOW_MS, () => void follow());
    running = {
      next: () => (pending < steps.length - 1 ? void goTo(pending + 1) : tourControls.stop()),
      previous: () => void (pending > 0 && goTo(pending - 1)),
      stop() {
        running = null;
        putBack?.();
        visits.cancel();
        stopFollowing();
        tourState.replaceState(null);
        done({ index: pending, isLast: pending === steps.length - 1 });
      },
    };
    show({});
    void goTo(0);
  });
}
