import { clock } from '@/platform/clock/clock';

import { runTour, tourControls } from './runTour';
import { type RunningTour, tourState } from './tourState';
import { targetsNamed, useTourTarget as targetOf } from './tourTargets';

jest.mock('@/platform/language/direction', () => ({ isRightToLeft: () => false }));

const SCREEN_MS = 400;
const step = (name: string) => ({
  target: name,
  title: name,
  description: name,
  before: () => clock.wait(SCREEN_MS),
});
const steps = ['a', 'b', 'c', 'd'].map(step);
const shown = () => (tourState.state as RunningTour | null)?.current;

test('presses count from the step that is being prepared', async () => {
  const seen = new Set<number | null | undefined>();
  tourState.subscribe(() => seen.add(shown()));
  const end = runTour(steps);
  await clock.advance(SCREEN_MS);
  expect(shown()).toBe(0);
  tourControls.previous();
  tourControls.next();
  tourControls.next();
  await clock.advance(SCREEN_MS);
  expect(shown()).toBe(2);
  expect(seen).not.toContain(1);

  tourControls.next();
  await clock.advance(SCREEN_MS);
  tourControls.next();
  expect(await end).toEqual({ index: 3, isLast: true });
  expect(tourState.state).toBeNull();
});

test('a tour that is left while a screen opens does not come back', async () => {
  const end = runTour(steps);
  await clock.advance(SCREEN_MS);
  tourControls.next();
  tourControls.stop();
  expect(await end).toEqual({ index: 1, isLast: false });
  await clock.advance(10 * SCREEN_MS);
  expect(tourState.state).toBeNull();
});

test('what a step has scrolled is put back when the tour goes on, and when it ends', async () => {
  const view = { measureInWindow: (tell: (...spot: number[]) => void) => tell(0, 0, 9, 9) };
  let scrolled = '';
  for (const name of ['a', 'b'])
    targetOf(name, () => {
      scrolled += name;
      return () => void (scrolled = '');
    })(view as never);
  void runTour(steps);
  await clock.advance(SCREEN_MS);
  expect(scrolled).toBe('a');
  tourControls.next();
  await clock.advance(SCREEN_MS);
  expect(scrolled).toBe('b');
  tourControls.stop();
  expect(scrolled).toBe('');
});

test('a view that is gone is remembered by no tour', () => {
  const [gone, open] = [targetOf('a screen'), targetOf('a screen')];
  gone({} as never);
  open({} as never);
  gone(null);
  expect(targetsNamed('a screen')).toHaveLength(1);
  open(null);
  expect(targetsNamed('a screen')).toEqual([]);
});
