import { router } from 'expo-router';

import { PUSH_DEDUPE_MS } from '@/core/ui/pushOnce';
import { clock } from '@/platform/clock/clock';
import { matchRequest } from '@/sentences/matchRequest';
import { tripCache } from '@/trips/copies/tripCache';

import { groundOfflineMatch } from './groundOfflineMatch';
import { executeCommandOffline } from './offlineMatcher';
import { saveTrip, stop } from './savedTrips.testkit';

const push = jest.mocked(router.push);
beforeEach(async () => {
  // A screen that was opened a moment ago isn't opened again.
  await clock.advance(PUSH_DEDUPE_MS);
  jest.spyOn(console, 'warn').mockImplementation();
  push.mockClear();
});
afterEach(() => tripCache.clearAll());

/** What comes of a request on a phone without network and assistant: what opens, or what is asked. */
async function ask(said: string) {
  const match = await groundOfflineMatch(matchRequest(said));
  const result = await executeCommandOffline(match, { userId: '7' });
  const { tripOptions, destinationOptions, navigatedTo, responseText, error } = result;
  expect(push).toHaveBeenCalledTimes(navigatedTo ? 1 : 0);
  const choice = (tripOptions ?? destinationOptions)?.map(({ name }) => name);
  return choice ?? navigatedTo ?? responseText ?? error;
}
const day = (id: number, tripId: number) =>
  `/day/${id}?tripId=${tripId}&tripType=user_trip&userId=7`;

describe('with a few trips', () => {
  const colosseum = stop('Colosseo', { en_name: 'Colosseum', id: 901, share_token: 'a/b' });
  const louvre = stop('Musée du Louvre', { id: 902 });
  beforeEach(async () => {
    await saveTrip({ id: 1, name: 'Rome' }, [['Pantheon'], [colosseum], ['Trevi']], {
      base: 0,
      details: new Map([[901, { history: '## Old\n**Very** old' }]]),
    });
    await saveTrip({ id: 2, name: 'Kyoto', region: '京都' }, [['Nijo'], ['Gion']]);
    await saveTrip({ id: 3, name: 'Puerto Vallarta' }, [['Malecon']]);
    await saveTrip({ id: 4, name: 'Paris', type: 'trip' }, [[louvre], ['Museum of Art']]);
  });

  test.each([
    ['open my Rome trip', '/user-trip/1'],
    ['打开我的京都行程', '/user-trip/2'],
    ['öffne meine Reise nach Kyoto', '/user-trip/2'],
    // Another trip may have the same id: it opens as what it is.
    ['show my Paris trip', '/trip/4'],
    // Its first day has the index 0.
    ['show day 3 of my Rome trip', day(102, 1)],
    ['day two of my Kyoto trip', day(202, 2)],
    ['show me the Colosseum', `${day(101, 1)}&stop=d%3A901`],
    ['take me to the Colosseum', '/navigation'],
    ['tell me about the Colosseum', 'Old Very old'],
  ])('%s: opens or tells just that', async (said, outcome) => {
    expect(await ask(said)).toBe(outcome);
  });

  test.each([
    ['open my Puerto Rico trip', ['Puerto Vallarta']],
    ['open my Lisbon trip', ['Paris', 'Rome', 'Kyoto', 'Puerto Vallarta']],
    ['show me day 2', ['Paris', 'Rome', 'Kyoto']],
    ['take me to the Museum of Modern Art', ['Museum of Art']],
    ['show day 3 of my Kyoto trip', 'Day 3 not found in your Kyoto trip.'],
    ['show me day 9', 'None of your downloaded trips has a day 9.'],
    ['take me to the Prado', 'No downloaded place matches “Prado”.'],
    ['tell me more about it', 'Which place? Say its name.'],
    ['plan a trip to Rome', expect.stringContaining('needs an internet connection')],
    ['I want to go to Japan', expect.stringContaining('needs an internet connection')],
  ])('%s: opens nothing else instead', async (said, outcome) => {
    expect(await ask(said)).toEqual(outcome);
  });

  test('a choice opens what was asked for', async () => {
    await saveTrip({ id: 5, name: 'Rome again' }, [[colosseum]]);
    const search = (said: string) => executeCommandOffline(matchRequest(said), { userId: '7' });
    // One place in two trips: which of them is the question.
    expect((await search('show me the Colosseum')).tripOptions).toMatchObject([
      { trip_id: '1', offline_path: `${day(101, 1)}&stop=d%3A901` },
      { trip_id: '5', offline_path: `${day(501, 5)}&stop=d%3A901` },
    ]);
    await saveTrip({ id: 6, name: 'Nara' }, [['Pantheon']]);
    const { destinationOptions, _directions } = await search('take me to the Pantheon');
    expect([destinationOptions?.map(({ trip_id }) => trip_id), _directions]).toEqual([
      ['1', '6'],
      true,
    ]);
  });
});

test('the only trip opens without a name, and never for another one', async () => {
  await saveTrip({ id: 2, name: 'Kyoto' }, [['Nijo']]);
  expect(await ask('open my trip')).toBe('/user-trip/2');
  push.mockClear();
  expect(await ask('show day 1 of my Rome trip')).toEqual(['Kyoto']);
});

test('without saved trips the phone says so', async () => {
  expect(await ask('open my trip')).toBe('No trips downloaded for offline use.');
  expect(await ask('take me to the Louvre')).toMatch('Download a trip first.');
});

test('a saved trip that somebody shares opens by its link', async () => {
  const shared = { name: 'Lisbon', type: 'public_trip', share_token: 'a/b' } as const;
  await saveTrip({ id: 6, ...shared }, [['Alfama']]);
  expect(await ask('open my Lisbon trip')).toBe('/public-trip/a%2Fb');
});
