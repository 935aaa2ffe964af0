import { setTimeZone } from '@/core/tools/timeZone.testkit';
import type { Trip } from '@/records/trip';
import { tripCache } from '@/trips/copies/tripCache';

import { saveTrip, stop } from './savedTrips.testkit';
import { handleOfflineWhereAreWeGoing } from './whereAreWeGoing';

afterEach(async () => {
  jest.restoreAllMocks();
  await tripCache.clearAll();
});

const at = (time: string) => jest.spyOn(Date, 'now').mockReturnValue(new Date(time).getTime());
const ask = async (day_reference: string, tripId?: string) => {
  const result = await handleOfflineWhereAreWeGoing({ day_reference }, { tripId });
  return result.responseText ?? result.error;
};

const rome: Partial<Trip> & { id: number } = { id: 1, name: 'Rome', timezone: 'Europe/Rome' };
const letters = [['A'], ['B'], ['C'], ['D']];

describe.each(['Europe/Rome', 'America/New_York'])('in %s', (zone) => {
  beforeAll(() => setTimeZone(zone));

  // The clocks change on 29 March and 25 October in Rome, on 8 March and 1 November in New York.
  test.each(['2026-03-28', '2026-03-07', '2026-10-24', '2026-10-31'])(
    'a trip from %s goes on day by day',
    async (from_date) => {
      for (const base of [0, 1] as const) {
        await saveTrip({ ...rome, from_date }, letters, { base });
        const [year, month, first] = from_date.split('-').map(Number);
        for (const hour of [0, 23])
          for (const passed of [0, 1, 2]) {
            jest
              .spyOn(Date, 'now')
              .mockReturnValue(+new Date(year, month - 1, first + passed, hour, 30));
            const [today, tomorrow] = [letters[passed], letters[passed + 1]];
            expect(await ask('today')).toBe(
              `Today is day ${passed + 1} of your Rome trip. You’ll be visiting ${today}.`,
            );
            expect(await ask('tomorrow')).toBe(
              `Tomorrow is day ${passed + 2} of your Rome trip. You’ll be visiting ${tomorrow}.`,
            );
          }
      }
    },
  );
});

test('a trip that is over is never told as today', async () => {
  at('2026-05-04T12:00');
  await saveTrip({ ...rome, from_date: '2026-05-01', to_date: '2026-05-04' }, letters);
  expect(await ask('today')).toMatch('day 4 of your Rome trip');
  expect(await ask('tomorrow')).toBe(
    'No trip found for tomorrow. Make sure your trip has dates set.',
  );
  // One without dates may begin at any time.
  await saveTrip({ id: 2, name: '3 days in Oslo' }, letters);
  expect(await ask('tomorrow')).toMatch('Tomorrow is day 1 of “3 days in Oslo”.');
});

test('of two trips on the same day the one that is open is told', async () => {
  at('2026-05-02T12:00');
  await saveTrip({ ...rome, from_date: '2026-05-01' }, letters);
  await saveTrip({ id: 2, name: 'Ostia', from_date: '2026-05-02' }, [['Beach']]);
  expect([await ask('today'), await ask('today', '2')]).toEqual([
    expect.stringContaining('Rome'),
    expect.stringContaining('Ostia'),
  ]);
});

test('a day is told with what is known of its places, and what to look out for', async () => {
  at('2026-05-01T12:00');
  const places = [stop('Forum', { id: 901 }), stop('Pantheon'), stop('Trevi')];
  const ways_explore = `**Forum** · Ruins, Monti\n\nOld ${'stones '.repeat(30)}`;
  await saveTrip(
    {
      ...rome,
      from_date: '2026-05-01',
      timing_alert: {
        alerts: [
          { day: 0, destination_name: 'Forum', details: 'Closes at 17:00' },
          { day: 1, destination_name: 'Zoo', details: 'Closed' },
        ],
      },
    },
    [places, ['Zoo']],
    { base: 0, details: new Map([[901, { ways_explore }]]) },
  );
  const description = `Old${' stones'.repeat(16)}`;
  expect(await ask('today')).toBe(
    `Today is day 1 of your Rome trip. You’ll be visiting Forum, Pantheon, and Trevi. Forum: ${description}… Heads up: Forum: Closes at 17:00.`,
  );
});
