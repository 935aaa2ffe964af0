/*
 * Asks about a traveller's own trips in many languages and compares the answers with patterns,
 * first online, then from saved copies. All tests share one server and one signed-in traveller,
 * and some leave changes behind: the dinner that was moved stays moved, and the trip that was
 * saved stays saved. Their order therefore counts. `ask` brings answers, refusals and opened
 * screens down to one text, so a single pattern can check any of them.
 */
import { router } from 'expo-router';

import { ENV } from '@/core/client/env';
import { session } from '@/core/session/session';
import { setTimeZone } from '@/core/tools/timeZone.testkit';
import { clock } from '@/platform/clock/clock';
import { matchRequest } from '@/sentences/matchRequest';
import { setNetwork } from '@/platform/network/network.node';
import { tripCache } from '@/trips/copies/tripCache';
import { setStopPlace } from '@/trips/edits/changeStops';

import { openPhone, startTestServer } from '../../../server/testing/phone';
import { answerFromTrip } from './answerFromTrip';

const send = globalThis.fetch;
let server: Awaited<ReturnType<typeof startTestServer>>;
let userId: string;

beforeAll(async () => {
  server = await startTestServer();
  // Set before the session starts, so that whatever it requests goes to the test server too.
  globalThis.fetch = (to, init) => send(String(to).replace(ENV.API_URL, server.origin), init);
  await session.start();
  // The second of her four days in Lisbon is today.
  const { token, user } = await openPhone(server.origin).post('/dev/sample', { name: 'maya' });
  await session.signIn(token, user);
  userId = String(user.id);
});
beforeEach(async () => {
  jest.mocked(router.push).mockClear();
  // Lets a second pass between tests, since two of them may open the same screen.
  await clock.advance(1000);
});
afterAll(async () => {
  globalThis.fetch = send;
  await server.close();
});

/**
 * Gives the answer, else the refusal, else the pushed target as JSON. No language is passed in the
 * context, which is why the patterns expect English even for a Korean or Arabic request.
 */
async function ask(request: string, isOnline = true) {
  const result = await answerFromTrip(matchRequest(request), { userId }, isOnline);
  // Takes the first target pushed since the test began. A test that asks for two screens would see
  // the first one twice.
  const [opened] = jest.mocked(router.push).mock.calls.flat();
  return result?.responseText ?? result?.error ?? JSON.stringify(opened);
}

/**
 * 86,400,000 milliseconds are 24 hours. The weekday has to be worked out, because the trip moves
 * with the date on which the tests run.
 */
const tomorrow = new Date(Date.now() + 86_400_000);
const dayInKorean = tomorrow.toLocaleDateString('ko', { weekday: 'long' });

/**
 * Weekdays, dates and most hours are left open in the patterns, as they change with the day of the
 * run and with the plan. Where the sense depends on the hour it is narrowed: after lunch means
 * 12:00 to 16:59. What follows the castle may not be the castle itself, hence the `(?!São Jorge)`.
 * Today is day 2 of 4, so days 2, 3 and 4 make the '3 days left'.
 */
const answers: [request: string, answer: RegExp][] = [
  ['Where is our hotel?', /^Nothing is booked yet. We suggest Hotel Mundial, .*Lisbon/],
  ['¿Dónde dormimos en Lisboa?', /^Nothing is booked yet. We suggest Hotel Mundial/],
  ['Where do we eat tomorrow?', /^Meals on [^:]+: .+ at \d\d:\d\d\.$/],
  ['When do we see the castle?', /^São Jorge Castle is planned for \w+day, .+ at \d\d:\d\d\.$/],
  ['How much does the trip cost?', /^“.*Lisbon.*” costs about €[\d,]+ – €[\d,]+ in all\.$/],
  ['When is our flight?', /^Your flight is VA 1190, on .+ It’s 25 min late\.$/],
  ['When does tomorrow start?', /^It starts with .+ at \d\d:\d\d\. Leave Hotel .+ by \d\d:\d\d\.$/],
  ['When do we have to be back on the ship?', /^No ship/],
  ['What are we doing the day after tomorrow?', /^\w+day, [^:]+: .+\.$/],
  ['Where do we go after lunch tomorrow?', /^.+ at 1[2-6]:\d\d$/],
  ['Was machen wir vor dem Abendessen?', /^.+ at 1\d:\d\d$/],
  ['What comes after the castle?', /^(?!São Jorge).+ at \d\d:\d\d$/],
  ['Which day are we doing the castle?', /^São Jorge Castle is planned for \w+day, [^·]+$/],
  ['Steht der Markt schon drin?', /^Time Out Market is planned for/m],
  ['Did I add the bakery?', /^I can’t find that in .+:\n\w+day, .+\n/],
  ['¿Cuántos días nos quedan?', /^3 days left, counting today/],
  ['كم بقي لنا من أيام هنا؟', /^3 days left, counting today/],
  ['How many nights are we in Oslo?', /^I can’t find that in “/],
  ['J’ai le temps de me doucher avant le dîner ?', /^[^\n]+ · free: .*from \d\d:\d\d on\.$/],
  ['明天下午有空吗', /^\w+day, [^\n]+ · free: \d\d:\d\d to \d\d:\d\d/],
  ['城と塔、どっちが先だっけ', /^\w+day, .+ at \d\d:\d\d/],
  [`${dayInKorean} 비어 있어?`, /^\w+day, [^\n]+ free/],
  ['أي يوم القلعة؟', /^São Jorge Castle is planned/],
  ['What’s the 2nd stop today?', /^\w+day, [^\n]+ at \d\d:\d\d\.$/],
  ['Take me to my hotel', /navigation.*Hotel Mundial/],
];

test.each(answers)('%s', async (request, answer) => {
  expect(await ask(request)).toMatch(answer);
});

// A string given to toMatch is looked for as it stands, so the question mark needs no escape. The
// quote at the end comes from the JSON and proves that nothing follows the wish.
test.each(['Skip the museum tomorrow', 'Leave São Jorge Castle out', 'Move dinner to eight'])(
  '%s: the trip under way opens with the wish in it',
  async (wish) => expect(await ask(wish)).toMatch(`/preview?wish=${encodeURIComponent(wish)}"`),
);

/**
 * Looks the trip up by name on the server, with the token of the session, so it works only after
 * the sign-in.
 */
async function findLisbon() {
  const backend = openPhone(server.origin, session.store.getState().token);
  const list = `/users/${userId}/user_trip_preferences`;
  const { trips } = await backend.get(list);
  const { id } = trips.find(({ name }: { name: string }) => /Lisbon/.test(name));
  return { backend, list, id };
}

// Today is the second day, so tomorrow is day 3, and the last of the four days is day 4.
test.each([
  ['明日の予定に移動して', 3],
  ['Llévame al último día', 4],
])('%s: day %d opens', async (request, number) => {
  const { backend, list, id } = await findLisbon();
  const { day_itineraries: days } = await backend.get(`${list}/${id}`);
  // Days count from 1 and the array from 0, so day 3 is at index 2.
  expect(await ask(request)).toMatch(`/day/${days[number - 1].id}`);
});

// The change is made on the server: a draft takes the message and is then applied. It remains for
// the tests below, whose patterns fit any hour of dinner.
test('dinner is at the hour that it was moved to', async () => {
  const { backend, list, id } = await findLisbon();
  const { draft } = await backend.get(`${list}/${id}/edit.json`);
  const message = 'Update the entire trip with: Move dinner tomorrow to half past eight';
  await backend.post(`${list}/${id}/drafts/${draft.id}/process_message.json`, { message });
  await backend.post('/dev/clock', { addMs: 60_000 });
  await backend.post(`${list}/${id}/apply_draft.json`, {});
  // 'Half past eight' has to be understood as the evening, 20:30 and not 08:30.
  expect(await ask('Where is dinner tomorrow?')).toMatch(/^Dinner on .+ at 20:30\.$/);
});

test('the next stop is told of, and not only named', async () => {
  // The word comes from the description of the place, so a mere name and time wouldn't pass. The
  // second request asks for opening hours instead.
  expect(await ask('Tell me about the next stop')).toMatch(/fortress/);
  expect(await ask('À quelle heure ferme le prochain arrêt ?')).toMatch(/is open .*\d\d:\d\d/);
});

test('other requests are not for one’s own trip', async () => {
  // Null, not a refusal, tells the caller that the request belongs elsewhere.
  expect(await answerFromTrip(matchRequest('Take me to the Louvre'), { userId }, true)).toBeNull();
});

// The trip under way is the one to Lisbon, so the town that was named has to outweigh it.
test('a town is asked about in the trip that leads there, whichever is under way', async () => {
  expect(await ask('How many nights are we in Venice?')).toMatch(
    /^“12 days in Italy”: You’re in Venice from /,
  );
});

test('without a network the saved trips answer', async () => {
  // Both have to be asked before a trip is saved below, as they expect that there is none yet.
  expect(await ask('Where is our hotel?', false)).toMatch(/^No trips downloaded/);
  expect(await ask('ホテルまで案内して', false)).toMatch(/^No trips downloaded/);
  const { backend, list, id } = await findLisbon();
  const trip = { ...(await backend.get(`${list}/${id}`)), type: 'user_trip' };
  await tripCache.saveTrip(trip, trip.day_itineraries);
  // The whole table once more: a saved copy has to answer whatever the server's trip did.
  for (const [request, answer] of answers) expect(await ask(request, false)).toMatch(answer);

  // What was changed since waits beside the copy.
  setNetwork({ connected: false, reachable: false });
  // Index 1 is the second day, which is today.
  const day = trip.day_itineraries[1];
  const place = { name: 'Tante Mia', icon_key: 'home', latitude: 38.72, longitude: -9.14 };
  const shown = { trip: { id: trip.id, type: 'user_trip' }, day } as const;
  // Replaces the last stop of today, the place where one sleeps. With the network gone the change
  // can't reach the server, so the answer must join it to the saved copy.
  await setStopPlace(shown, day.destinations.at(-1), { place: { ...place, source: 'pin' } });
  expect(await ask('Wo schlafen wir heute?', false)).toMatch('Tante Mia');
});

// At any time, one of them has another date than Lisbon.
test.each(['Pacific/Kiritimati', 'Pacific/Pago_Pago'])(
  'a trip that isn’t saved goes by its own clock on a phone in %s',
  async (zone) => {
    // Kiritimati is 14 hours ahead of UTC and Pago Pago 11 behind. Being 25 hours apart, they
    // never share a date, so a count by the phone's own date would go wrong in at least one of
    // them.
    setTimeZone(zone);
    expect(await ask('¿Cuántos días nos quedan?')).toMatch(/^3 days left/);
  },
);
