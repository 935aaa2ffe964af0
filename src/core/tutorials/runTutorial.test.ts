/*
 * Runs whole tutorials on a clock that the tests advance by hand, and reads the outcome from the
 * shared state and the promise of the run. Most steps have no registered view, so they are shown
 * without a spot.
 */
import { clock } from '@/platform/clock/clock';

import { runTutorial, tutorialControls } from './runTutorial';
import { type RunningTutorial, tutorialState } from './tutorialState';
import { targetsNamed, useTutorialTarget as targetOf } from './tutorialTargets';

jest.mock('@/platform/language/direction', () => ({ isRightToLeft: () => false }));

const SCREEN_MS = 400;
const step = (name: string) => ({
  target: name,
  title: name,
  description: name,
  // Stands for a screen that takes its time to open, and so leaves room to press buttons in
  // between.
  before: () => clock.wait(SCREEN_MS),
});
const steps = ['a', 'b', 'c', 'd'].map(step);
/**
 * Undefined without a tutorial, null before the first step is shown.
 */
const shown = () => (tutorialState.state as RunningTutorial | null)?.current;

test('presses count from the step that is being prepared', async () => {
  const seen = new Set<number | null | undefined>();
  tutorialState.subscribe(() => seen.add(shown()));
  const end = runTutorial(steps);
  await clock.advance(SCREEN_MS);
  expect(shown()).toBe(0);
  // Nothing lies before step 0, so this press does nothing. The two that follow lead to 1 and at
  // once to 2, and step 1 is never shown.
  tutorialControls.previous();
  tutorialControls.next();
  tutorialControls.next();
  await clock.advance(SCREEN_MS);
  expect(shown()).toBe(2);
  expect(seen).not.toContain(1);

  tutorialControls.next();
  await clock.advance(SCREEN_MS);
  tutorialControls.next();
  expect(await end).toEqual({ index: 3, isLast: true });
  expect(tutorialState.state).toBeNull();
});

test('a tutorial that is left while a screen opens does not come back', async () => {
  const end = runTutorial(steps);
  await clock.advance(SCREEN_MS);
  tutorialControls.next();
  tutorialControls.stop();
  // The index is that of the step being prepared, not of the one still shown.
  expect(await end).toEqual({ index: 1, isLast: false });
  await clock.advance(10 * SCREEN_MS);
  expect(tutorialState.state).toBeNull();
});

test('what a step has scrolled is put back when the tutorial goes on, and when it ends', async () => {
  // Needs a size and a place inside the window, or it would count as gone.
  const view = { measureInWindow: (tell: (...spot: number[]) => void) => tell(0, 0, 9, 9) };
  let scrolled = '';
  for (const name of ['a', 'b'])
    targetOf(name, () => {
      scrolled += name;
      return () => void (scrolled = '');
    })(view as never);
  void runTutorial(steps);
  await clock.advance(SCREEN_MS);
  expect(scrolled).toBe('a');
  tutorialControls.next();
  await clock.advance(SCREEN_MS);
  // Had the first scrolling not been put back, this would be "ab".
  expect(scrolled).toBe('b');
  tutorialControls.stop();
  expect(scrolled).toBe('');
});

test('a view that is gone is remembered by no tutorial', () => {
  const [gone, open] = [targetOf('a screen'), targetOf('a screen')];
  gone({} as never);
  open({} as never);
  // The view that closes must take only itself off the list, though both have the same name.
  gone(null);
  expect(targetsNamed('a screen')).toHaveLength(1);
  open(null);
  expect(targetsNamed('a screen')).toEqual([]);
});
