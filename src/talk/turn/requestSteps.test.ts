/*
 * Runs `understand` and `execute` against a saved trip without a network, with the clock and the
 * position held still. One test ties "this place" to the stop where the user stands, the other
 * carries a place named in an answer over to the next request.
 */
import { location } from '@/platform/location/location';
import { setNetwork } from '@/platform/network/network.node';
import { setTimeZone } from '@/core/tools/timeZone.testkit';
import type { TripStop } from '@/records/trip';

import { setRecentEntitiesFromHistory } from '../context/recentEntities';
import { saveTrip, stop } from '../offline/savedTrips.testkit';
import { execute, understand } from './requestSteps';

const context = { userId: '7', language: 'en-US' };
/**
 * Visits last an hour and are counted in minutes from midnight: hour 10 gives 600 to 660, hour 13
 * gives 780 to 840.
 */
const visit = (name: string, hour: number) =>
  stop(name, { visit: { from: hour * 60, to: hour * 60 + 60 } });
const castle = visit('São Jorge Castle', 10);
const square = visit('Place du Commerce', 13);
/**
 * Half past nine in Lisbon's summer time, thirty minutes before the castle visit begins.
 */
const NOW = +new Date('2026-06-08T09:30:00+01:00');

/**
 * Only the last known position carries `at`; the current one is null, so it can't contradict it.
 */
function stand(at: Partial<TripStop> | null) {
  jest.spyOn(Date, 'now').mockReturnValue(NOW);
  jest.spyOn(location, 'permission').mockResolvedValue('granted' as never);
  jest.spyOn(location, 'lastKnown').mockResolvedValue(at as never);
  jest.spyOn(location, 'current').mockResolvedValue(null);
}

beforeAll(async () => {
  setTimeZone('Europe/Lisbon');
  setNetwork({ connected: false, reachable: false });
  await saveTrip({ id: 1, name: 'Lisbon', from_date: '2026-06-08', timezone: 'Europe/Lisbon' }, [
    [castle, square],
  ]);
});
afterEach(() => {
  jest.restoreAllMocks();
  // Remembered places outlive a test, and one left over could answer the next "there".
  setRecentEntitiesFromHistory([]);
});

test.each(['Tell me about this place', 'Was ist das hier für ein Ort?', 'ここについて教えて'])(
  '%s: the stop where one stands, and no other',
  async (request) => {
    stand(castle);
    expect((await understand(request, context)).match.args).toEqual({
      destination: 'São Jorge Castle',
    });
    // Positive longitude is east, while Lisbon lies near 9 degrees west, so no saved stop is
    // close.
    stand({ latitude: 38, longitude: 9 });
    const asked = await execute(await understand(request, context), context);
    expect(asked).toMatchObject({ success: false, error: 'Which place? Say its name.' });
  },
);

test('who is told the next stop can be taken there', async () => {
  stand(castle);
  const text = 'What’s the next stop?';
  const { success, command, matchResult } = await execute(await understand(text, context), context);
  const turn = { id: '1', timestamp: NOW, text, success, command, matchResult };
  // The place is remembered from `matchResult`, where `execute` adds a destination that only the
  // answer has named.
  setRecentEntitiesFromHistory([turn]);
  const { match } = await understand('Take me there', context);
  expect(match).toMatchObject({
    command: 'DirectionsToDestination',
    args: { destination: 'Place du Commerce' },
  });
});
