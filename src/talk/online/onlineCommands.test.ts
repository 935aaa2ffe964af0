/*
 * Speaks to the command layer as the app does, with a test server standing behind it, and checks
 * both what is answered and which screens are pushed. `server`, `trips` and `context` are shared
 * by the tests: signInAs fills the last two, the other tests set `context` by hand, and `run`
 * reads it at the moment of the call, so it must be set before. The session outlives a single
 * test, which is why the one without an account signs out first. Calls to `router.push` are
 * cleared before each test, so `opened()` tells of one test alone.
 */
import { type HrefObject, router } from 'expo-router';

import { ENV } from '@/core/client/env';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';
import type { CommandArgs, CommandMatch, VoiceCommandType } from '@/records/voiceCommand';
import { readRestaurantResults } from '@/search/criteria/restaurantResultsRoute';

import { openPhone, startTestServer } from '../../../server/testing/phone';
import type { CommandContext } from '../commands/command.types';
import { navigateToDayItinerary } from './dayItinerary';
import { openDestinationResult } from './destinationSearch';
import { openDirections } from './directions';
import { executeCommand, matchCommand } from './onlineCommands';

/**
 * Kept because the replacement below calls it, and because afterAll puts it back.
 */
const send = globalThis.fetch;
/**
 * Screens get these numbers as text, hence '38.71' and '-9.14' in the expectations.
 */
const lisbon = { latitude: 38.71, longitude: -9.14, accuracy: 9, timestamp: 1 };
let server: Awaited<ReturnType<typeof startTestServer>>;
let trips: Record<string, any>;
let context: CommandContext;

/**
 * Goes straight to executeCommand, so no matching takes place and `args` are exactly what the
 * handlers see. `more` adds fields to the match itself, such as `comingSoon`, not to its
 * arguments. The cast lets a command through that the type doesn't know, like 'Sing'.
 */
const run = (command: string, args: CommandArgs = {}, more: Partial<CommandMatch> = {}) =>
  executeCommand({ command: command as VoiceCommandType, args, ...more }, context);
/**
 * Each call is a list of arguments, so flattening gives the targets in the order they were pushed.
 * An empty list proves that no screen was opened.
 */
const opened = () => jest.mocked(router.push).mock.calls.flat();

/** The phone of a sample traveller, with their trips by name. */
async function signInAs(name: string) {
  // The first request goes out without a token, since this very answer brings one. The session and
  // the test's own `backend` then both use it.
  const { token, user } = await openPhone(server.origin).post('/dev/sample', { name });
  await session.signIn(token, user);
  const backend = openPhone(server.origin, token);
  const list = `/users/${user.id}/user_trip_preferences`;
  // Emptied first, or trips of the traveller before would still be found by name.
  trips = {};
  // The trips are fetched one by one because the tests read their `day_itineraries`. The name is
  // the key, so of two trips with the same name the later one would stay.
  for (const trip of (await backend.get(list)).trips)
    trips[trip.name] = await backend.get(`${list}/${trip.id}`);
  // A new object each time, so a language that a test has changed doesn't reach the next one.
  context = { userId: String(user.id), language: 'en-US' };
}

beforeAll(async () => {
  server = await startTestServer();
  // The app builds its addresses on ENV.API_URL. Exchanging that part for the origin of the test
  // server leaves path and query as they were, and an address without it passes unchanged.
  globalThis.fetch = (to, init) => send(String(to).replace(ENV.API_URL, server.origin), init);
  await session.start();
});
beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.mocked(router.push).mockClear();
  // Two tests may open the same screen.
  await clock.advance(1000);
});
// A rule without `times` goes on after the test that set it, like the 503 further down, so it is
// taken back here.
afterEach(async () => {
  jest.restoreAllMocks();
  await openPhone(server.origin).call('DELETE', '/dev/misbehave');
});
afterAll(async () => {
  globalThis.fetch = send;
  await server.close();
});

test('a traveller on the way opens trips, days and places, and is told what the day brings', async () => {
  await signInAs('maya');
  const { '4 days in Lisbon': now, '3 days in Rome': rome } = trips;
  // Days are counted from 1 and the array from 0: day 3 is `day_itineraries[2]`.
  const day = (trip: any, n: number) =>
    `/day/${trip.day_itineraries[n - 1].id}?tripId=${trip.id}&tripType=user_trip&userId=${context.userId}`;
  // Takes both steps, matching and execution. `context` is read anew for each sentence, so the
  // German set further down counts from there on.
  const say = async (text: string) => executeCommand(await matchCommand(text, context), context);
  const paths = [];
  for (const text of [
    '打开我的罗马行程',
    'Change my Lisbon trip',
    'Montre-moi le jour 3 de mon voyage à Rome',
    'Show me day 1',
    'Open the Belem tower',
  ])
    paths.push((await say(text)).navigatedTo);
  // 'Show me day 1' names no trip and opens a day of the Lisbon one, although Rome was spoken of
  // just before. The change of a trip carries no `?wish=`, as none was told.
  expect(paths).toEqual([
    `/user-trip/${rome.id}`,
    `/user-trip/${now.id}/preview`,
    day(rome, 3),
    day(now, 1),
    expect.stringMatching(/^\/destination\/.*16002$/),
  ]);
  // `navigatedTo` must say what was really pushed: the same five paths, in the same order, none of
  // them twice.
  expect(opened()).toEqual(paths);

  const today = await say('Where are we going today?');
  expect(today.responseText).toMatch(/^Today you’re in Lisbon\. On the plan: .+ and .+\./);
  context.language = 'de-DE';
  const tomorrow = await say('Wohin gehen wir morgen?');
  expect(tomorrow.responseText).toMatch(/^Morgen bist du in Lissabon\./);
  expect((await say('Zeig mir meine Reisen')).tripOptions).toHaveLength(4);
});

test('what may mean several trips or places is asked, and each choice opens what was meant', async () => {
  await signInAs('emil');
  const { '3 days in Rome': rome, '2 days in Venice': venice } = trips;
  // This trip counts its days from 0.
  expect(rome.day_itineraries[0].day_index).toBe(0);
  const names = (found: { tripOptions?: { name?: string }[] }) =>
    found.tripOptions?.map(({ name }) => name);

  // 'Rome' fits two trips, so nothing is opened. The template keeps `:tripId` for the one that
  // gets chosen.
  const both = await run('NavigateToUserTripPreferenceOverview', { region: 'Rome' });
  expect(names(both)).toEqual(['3 days in Rome', '5 days in Rome and Florence']);
  expect(both).toMatchObject({ needsSelection: true, _destinationTemplate: '/user-trip/:tripId' });
  expect(names(await run('WhereAreWeGoing'))).toEqual(['3 days in Rome', '2 days in Venice']);
  // The choice is handed over as `tripId` of the context. With it the same command answers at once
  // instead of asking again. The copy leaves the shared `context` without a trip for the commands
  // below.
  const chosen = { ...context, tripId: String(venice.id) };
  const told = await executeCommand({ command: 'WhereAreWeGoing', args: {} }, chosen);
  expect(told.responseText).toMatch(/Venice.*Nonna Pina/);

  // `dayId` holds the number of the day as it was spoken. The id can't be known before a trip is
  // chosen, so the number travels in the template.
  const days = await run('NavigateToUserDayItinerary', { dayId: 3, region: 'Rome' });
  expect(days._destinationTemplate).toBe('/day/:dayId?dayNumber=3');
  await navigateToDayItinerary(rome.id, 3, context.userId);
  // A trip without that day opens itself.
  await navigateToDayItinerary(venice.id, 3, context.userId);
  // Day 3 is the element at index 2, even where `day_index` starts from 0. Venice has two days
  // only, so its trip opens. The questions asked above have pushed nothing.
  expect(opened()).toEqual([
    expect.stringContaining(`/day/${rome.day_itineraries[2].id}?tripId=${rome.id}`),
    `/user-trip/${venice.id}`,
  ]);

  // What was asked for stays with the question: the flag says that the chosen place is to be told
  // of, not opened.
  const abbeys = await run('DestinationAudioGuide', { destination: 'monastery' });
  expect(abbeys).toMatchObject({ needsSelection: true, _autoPlayAudioGuide: true });
  // This place is found, but without a position, so openDirections refuses. The airport below
  // isn't found at all, and only then does the phone's map help.
  const nowhere = await run('DirectionsToDestination', { destination: 'Nonna Pina' });
  expect(nowhere.error).toBe('No location is known for that place yet');
  const airport = await run('DirectionsToDestination', { destination: 'the airport' });
  expect(airport).toMatchObject({ success: true, help: { place: 'the airport' } });
});

test('without an account one asks, hears of places, finds the way and searches', async () => {
  await session.signOut();
  context = { language: 'fr-FR' };
  jest.spyOn(location, 'askPermission').mockResolvedValue(true);
  jest.spyOn(location, 'lastKnown').mockResolvedValue(lisbon);
  const query = 'Quelle est la monnaie à Tokyo ?';
  expect((await run('AnswerQuestion', { query })).responseText).toMatch(/yen/);
  const guide = await run('DestinationAudioGuide', { destination: 'Colosseum' });
  expect(guide.responseText?.length).toBeGreaterThan(80);
  expect((await run('ShowDownloads')).download).toMatchObject({ verdict: 'nothing' });
  // A blank query counts as none, so the region steps in, with its spaces cut off.
  expect((await run('PlanTrip', { query: ' ', region: ' Kyoto ' })).planQuery).toBe('Kyoto');
  expect(opened()).toEqual([]);

  await run('DirectionsToDestination', { destination: 'Colosseum', travel_mode: 'WALKING' });
  // Without a destination there is nothing to look up, and the plain screen of the command opens.
  await run('DirectionsToDestination');
  await run('LiveTranslate');
  // Searches are carried out before `comingSoon` is looked at, so the flag changes nothing here.
  await run('SearchHotels', { region: 'Rome', no_of_adults: 2 }, { comingSoon: true });
  await run('SearchActivities');
  await run('SearchFlights', { end_location: 'Rome', one_way: true });
  // The wish to search nearby outweighs the region: the expected coordinates are the phone's, not
  // those of Rome.
  await run('SearchRestaurants', { use_current_location: true, region: 'Rome' });
  const here = { latitude: '38.71', longitude: '-9.14', useCurrentLocation: 'true' };
  const search = (params: object) => ({
    pathname: '/(tabs)/search',
    params: { autoSubmit: 'true', ...params },
  });
  // The hotel search has a region and no wish for the position, so it carries no coordinates. The
  // activities name no region: their destination comes from the position.
  expect(opened()).toEqual([
    {
      pathname: '/navigation',
      params: {
        destLat: '41.89021',
        destLng: '12.49223',
        destName: 'Colosseum',
        destId: '27001',
        travelMode: 'WALKING',
      },
    },
    '/navigation',
    '/live-translate',
    search({ tab: 'hotels', destination: 'Rome', noOfAdults: '2' }),
    search({ tab: 'activities', destination: 'Lisbon', ...here }),
    search({
      tab: 'flights',
      destination: 'Rome',
      oneWay: 'true',
      originLatitude: '38.71',
      originLongitude: '-9.14',
      useCurrentLocation: 'true',
    }),
    {
      pathname: '/search/restaurant-results',
      params: { latitude: '38.71', longitude: '-9.14', offers: expect.any(String) },
    },
  ]);
  const { offers } = readRestaurantResults((opened().at(-1) as HrefObject).params!);
  expect(offers?.map(({ name }) => name)).toContain('Cervejaria Ramiro');
});

test('a refused position leaves out what it can, and asks for a place where it can’t', async () => {
  context = {};
  jest.spyOn(location, 'askPermission').mockResolvedValue(false);
  const { error } = await run('SearchRestaurants');
  expect(error).toMatch(/^Location permission is needed/);
  expect((await run('SearchHotels')).success).toBe(true);
  expect((await run('SearchRestaurants', { region: 'Rome' })).success).toBe(true);
  // A region without results is refused with its name, and with the cuisine too when one was asked
  // for.
  expect((await run('SearchRestaurants', { region: 'Null Island' })).error).toBe(
    'No restaurants found in Null Island.',
  );
  expect((await run('SearchRestaurants', { region: 'Rome', cuisine: 'ramen' })).error).toBe(
    'No restaurants found in Rome for “ramen”.',
  );
  // The two are the hotel search and the restaurants in Rome. None of the refusals opens a screen.
  expect(opened()).toHaveLength(2);
});

// The first two rows hold the order of the checks: what is yet to come is refused as such, before
// anybody is asked to sign in for it.
test.each([
  ['ModifyTrip', {}, { needsLogin: true, signInReason: 'modify_trip' }],
  ['ModifyTrip', { comingSoon: true }, { error: 'This feature is coming soon!' }],
  ['Sing', {}, { error: 'Unknown command: Sing' }],
  ['AnswerQuestion', {}, { error: 'No question to answer' }],
  ['PlanTrip', {}, { error: 'Where would you like to go?' }],
  ['NavigateToDestination', {}, { error: expect.stringMatching(/^Missing .* NavigateToDest/) }],
])('%s %j, by somebody without an account', async (command, more, result) => {
  context = {};
  expect(await run(command, {}, more)).toMatchObject({ success: false, command, ...result });
});

test('a failed request says what has failed and whether to try again', async () => {
  // A user id is enough to get past the check for an account, so that the commands reach their
  // requests.
  context = { userId: '1' };
  const misbehave = (rule: object) =>
    openPhone(server.origin).post('/dev/misbehave', { match: '/audio_commands', ...rule });
  await misbehave({ times: 1, status: 429, body: { error: 'Slowly, please' } });
  const busy = await run('NavigateToDestination', { destination: 'Rome' });
  expect(busy).toMatchObject({ success: false, error: 'Slowly, please', errorKind: 'busy' });
  await misbehave({ times: 1, refuse: true });
  expect(await run('WhereAreWeGoing')).toMatchObject({ success: false, errorKind: 'network' });
  // No `times` here, as two requests have to fail: the question, and the matching after it.
  // executeCommand turns the failure into a result, while matchCommand throws it to its caller.
  await misbehave({ status: 503 });
  expect((await run('AnswerQuestion', { query: 'Why?' })).errorKind).toBe('server');
  await expect(matchCommand('xyz', context)).rejects.toMatchObject({ status: 503 });
});

test('places come from outside, so each stays one part of an address', () => {
  const place = { name: 'Inn', trip_id: '7', user_day_itinerary_id: 5, stop_kind: 'custom' };
  const own = { ...place, stop_key: 'c:1', user_id: '3' };
  // Encoded, the slashes and the question mark of the token can't begin another part of the path
  // or a query.
  expect(openDestinationResult({ ...own, share_token: 'a/../b?c' })).toBe(
    '/destination/a%2F..%2Fb%3Fc',
  );
  const day = '/day/5?tripId=7&tripType=user_trip&userId=3';
  expect(openDestinationResult(own)).toBe(`${day}&stop=c%3A1`);
  // With a position, an own place is shown in a sheet over its day, so the path names no stop.
  expect(openDestinationResult({ ...own, latitude: 1, longitude: 2 })).toBe(day);
  // `Number('7&x=1')` is NaN, which idOf turns into null. Without a trip there is no day to open,
  // and nothing is pushed.
  expect(openDestinationResult({ ...own, trip_id: '7&x=1' })).toBeNull();
  expect(openDestinationResult({ name: 'Inn', id: 4 })).toBeNull();
  const led = openDirections({ ...own, latitude: 1, longitude: 2 });
  expect(led.navigationParams).toMatchObject({ tripId: '7', tripType: 'user_trip', dayId: '5' });
  // A latitude alone makes no position.
  const half = openDirections({ name: 'Inn', latitude: 1 });
  expect(half).toMatchObject({ success: false, error: 'No location is known for that place yet' });
});
