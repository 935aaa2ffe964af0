/*
 * Checks that several users of one trip's status share their requests, by counting the calls that
 * reach a scripted backend while the clock is moved by hand.
 */
import { act } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';
import { useTrip } from '@/tripPages/overview/useTrip';
import { whenPlanned } from '@/trips/open/tripStatus';

test('two screens of a trip, its checks and the form that waits for it ask once a turn', async () => {
  const status = 'GET /trips/1/status';
  const post_plan = { run_id: 'a', state: 'running', steps: [] };
  const trip = { id: 1, type: 'trip', state: 'planning', no_of_days: 12, post_plan };
  const { names } = scriptBackend({ [status]: [200, trip] });
  const asked = async (ms: number) => {
    const before = names().length;
    await act(() => clock.advance(ms));
    return names().length - before;
  };

  const shown: ReturnType<typeof useTrip>[] = [];
  function Page({ at }: { at: number }) {
    shown[at] = useTrip({ id: 1, type: 'trip' });
    return null;
  }
  const pages = () => (
    <>
      <Page at={0} />
      <Page at={1} />
    </>
  );
  const { unmount } = renderRouter({ index: pages });
  jest.useRealTimers();
  const planned = whenPlanned(1);
  await asked(0);
  expect(shown).toMatchObject([{ postPlan: { running: true } }, { postPlan: { running: true } }]);
  // Nine seconds at a pace of 3000 ms make three turns. Two pages and the waiting form asking
  // separately would make more.
  expect(await asked(9000)).toBe(3);

  // With the pages gone only `whenPlanned` still waits; the planned answer has to settle it, or
  // the last await would never end.
  unmount();
  scriptBackend({ [status]: [200, { state: 'planned' }] });
  await clock.advance(5000);
  await planned;
});
