import { router } from 'expo-router';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { setTimeZone } from '@/core/tools/timeZone.testkit';
import { documentsSheet } from '@/papers/documents/openDocuments';
import { keptExpenses } from '@/papers/expenses/keptExpenses';
import { expensesSheet } from '@/papers/expenses/openExpenses';
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';
import { setNetwork } from '@/platform/network/network.node';
import { kv } from '@/platform/storage/kv';
import { tripCache } from '@/trips/copies/tripCache';
import { localToday } from '@/trips/facts/tripDates';
import { watchSheet } from '@/safety/watch/openWatchOverMe';
import changeRows from '@/sentences/changes/changeRows.json';
import { matchRequest } from '@/sentences/matchRequest';
import pageRows from '@/sentences/pageRows.json';

import { askedPage } from '../commands/askedPages';
import { countriesToCall, tellEmergencyNumbers } from '../emergencies/emergencyNumbers';
import { saveTrip, stop } from '../offline/savedTrips.testkit';
import { buildCommandReply } from '../replies/commandReply';
import { executeCommandHybrid, matchCommandHybrid } from '../turn/hybridRouting';

const context = { userId: '7', language: 'fr-FR' };
async function ask(text: string) {
  jest.mocked(router.push).mockClear();
  await clock.advance(1000);
  const { match, mode } = await matchCommandHybrid(text, context);
  const result = await executeCommandHybrid(match, mode, context);
  expect(result.success).toBe(true);
  return jest.mocked(router.push).mock.calls.flat()[0];
}

const numbersFor = async (request: string) =>
  tellEmergencyNumbers(await countriesToCall(request), 'en-US');

test('every page that is understood can be opened', () => {
  const asked = [...pageRows, ...changeRows.filter(({ args }) => args && 'page' in args)];
  expect(asked.filter(({ args = {} }) => !askedPage(args))).toEqual([]);
});

test.each([true, false])(
  'pages of the app open without the backend (online: %s)',
  async (reachable) => {
    // It would answer no request.
    scriptBackend();
    setNetwork({ connected: reachable, reachable });
    expect(await ask('Montre mes prix suivis')).toBe('/search/price-tracking');
    expect(await ask('Montre mes réservations')).toBe('/bookings');
    expect(await ask('Montre-moi mon profil')).toBe('/(tabs)/profile');
    expect(await ask('Ouvre les réglages')).toBe('/(tabs)/profile');
    expect(await ask('Traduis une photo')).toBe('/picture-translate');
    expect(await ask('Comment dit-on merci en japonais ?')).toEqual({
      pathname: '/live-translate',
      // No assistant is there to translate at once.
      params: { user: 'fr', other: 'ja', say: 'merci', keyboard: 'user' },
    });
  },
);

test('papers and expenses are those of the next trip', async () => {
  setNetwork({ connected: false, reachable: false });
  await session.start();
  await session.signIn('token', { id: 7 });
  await saveTrip({ id: 3, name: 'Rome', from_date: '2200-06-08' }, [[]]);
  await ask('Ouvre mes documents');
  expect(documentsSheet.state).toMatchObject({ userId: 7, tripId: 3, open: true });
  // Only a phone that has seen expenses can show them, but what was spent isn't lost.
  const { match, mode } = await matchCommandHybrid('Montre mes dépenses', context);
  const refusal = await executeCommandHybrid(match, mode, context);
  expect([refusal.errorKind, expensesSheet.state]).toEqual(['offline', null]);
  await ask('Ajoute 20 euros pour les glaces');
  expect(expensesSheet.state).toMatchObject({ tripId: 3, begun: { amount: '20' } });
  await keptExpenses.keep(3, { expenses: [{ id: 1 }], summary: [] } as never, () => true);
  await ask('Montre mes dépenses');
  expect(expensesSheet.state).toMatchObject({ userId: 7, tripId: 3, open: true });
});

test.each(['Lösch meine Romreise', 'Leave the Colosseum out'])(
  'without a network nothing opens: %s',
  async (text) => {
    setNetwork({ connected: false, reachable: false });
    await saveTrip({ id: 3, name: 'Rome', from_date: '2200-06-08' }, [['Colosseum']]);
    jest.mocked(router.push).mockClear();
    const { match, mode } = await matchCommandHybrid(text, context);
    const { success } = await executeCommandHybrid(match, mode, context);
    expect([success, jest.mocked(router.push).mock.calls]).toEqual([false, []]);
  },
);

test('on the way, nothing opens over the numbers to call, and what helps further stands below', async () => {
  setTimeZone('Europe/Rome');
  await saveTrip({ id: 4, name: 'Rome', from_date: localToday(), no_of_days: 1 }, [[]]);
  jest.mocked(router.push).mockClear();
  const { match, mode } = await matchCommandHybrid('Emmène-moi à l’ambassade suisse', context);
  const result = await executeCommandHybrid(match, mode, context);
  expect(router.push).not.toHaveBeenCalled();
  expect(buildCommandReply(result)).toMatchObject({
    text: expect.stringContaining('112'),
    spoken: true,
    help: { call: ['IT'], place: 'ambassade suisse' },
  });
});

test.each([true, false])(
  'who wants to tell their family that all is well does so on the trip under way, else on the next (online: %s)',
  async (reachable) => {
    setNetwork({ connected: reachable, reachable });
    await session.start();
    await session.signIn('token', { id: 7 });
    await tripCache.clearAll();
    const next = { id: 3, name: 'Rome', from_date: '2200-06-08', to_date: '2200-06-09' };
    scriptBackend({ 'GET /users/7/user_trip_preferences': [200, { trips: [next] }] });
    await saveTrip(next, [[]]);
    await ask('Dis à ma famille que je vais bien');
    expect(watchSheet.state).toMatchObject({ open: true, trip: { id: 3, user_id: 7 } });
    await saveTrip({ id: 4, name: 'Lisbon', from_date: localToday(), no_of_days: 1 }, [[]]);
    await ask('Check in with my family');
    expect(watchSheet.state).toMatchObject({ open: true, trip: { id: 4, user_id: 7 } });
  },
);

test('on the way, "this trip" is that one', async () => {
  await saveTrip({ id: 4, name: 'Rome', from_date: localToday(), no_of_days: 1 }, [[]]);
  expect(await ask('Öffne diese Reise')).toBe('/user-trip/4');
  expect(await ask('地図を見せて')).toBe('/user-trip/4');
});

test('without a trip, an account or a network, whoever needs help is told whom to call', async () => {
  setNetwork({ connected: false, reachable: false });
  const guest = { language: 'fr-FR' };
  const { match, mode } = await matchCommandHybrid('On a volé mon sac au Japon', guest);
  const { responseText, success } = await executeCommandHybrid(match, mode, guest);
  expect(success).toBe(true);
  expect(responseText).toMatch(/Japon\s: police 110, ambulance 119, pompiers 119\n.* 112 /);
});

test('whom to call stays beside whatever opens', async () => {
  setTimeZone('Europe/Lisbon');
  setNetwork({ connected: false, reachable: false });
  const numbers = expect.stringMatching(/Portugal.* 112/);
  const request = 'Comment leur dire que mon mari ne respire plus ?';
  expect(await ask(request)).toMatchObject({
    pathname: '/live-translate',
    params: { say: 'mon mari ne respire plus', numbers },
  });
  const { match, mode } = await matchCommandHybrid(request, context);
  const result = await executeCommandHybrid(match, mode, context);
  expect(buildCommandReply(result).whomToCall).toEqual(numbers);
});

const unanswered = { answer: 'I don’t know that yet.', unknown: true };
test.each([
  ['nobody knows an answer', true, unanswered, { help: { call: ['PT'] } }],
  ['there is no network', false, unanswered, { help: { call: ['PT'] } }],
  ['there is an answer', true, { answer: 'Ask the staff.' }, { text: 'Ask the staff.' }],
])('who may need help can call at once where %s', async (_, reachable, answer, reply) => {
  setTimeZone('Europe/Lisbon');
  setNetwork({ connected: reachable, reachable });
  const request = 'I feel uneasy in this street';
  const match = matchRequest(request);
  scriptBackend({
    'POST /audio_commands/match': [200, { command: match.command, args: match.args }],
    'POST /audio_commands/answer': [200, answer],
  });
  const { match: understood, mode } = await matchCommandHybrid(request, context);
  const result = await executeCommandHybrid(understood, mode, context);
  expect(buildCommandReply(result)).toMatchObject(reply);
});

test('the country of an embassy isn’t the one that somebody is in', async () => {
  setTimeZone('Europe/Lisbon');
  for (const way of ['日本大使館に連れて行って', 'Emmène-moi à l’ambassade du Japon'])
    expect(await numbersFor(way)).not.toMatch('Japan');
  expect(await numbersFor('Emergency number in Japan')).toMatch('Japan');
});

test.each([
  ['at the hotel', { latitude: 38.71, longitude: -9.14 }, /^Portugal.*\nIn most/],
  ['nobody knows where', null, /^Portugal.*\nFrance/],
  ['still at home', { latitude: 48.85, longitude: 2.35 }, /^France.*\nPortugal/],
])('a clock that was set at home yields to the trip under way: %s', async (_, at, numbers) => {
  setTimeZone('Europe/Paris');
  jest.spyOn(location, 'lastKnown').mockResolvedValue(at as never);
  const castle = { latitude: 38.7139, longitude: -9.1335, timezone: 'Europe/Lisbon' };
  const trip = { id: 4, name: 'Lisbon', from_date: localToday(), country_codes: ['PT'] };
  await saveTrip(trip, [[stop('São Jorge Castle', castle)]]);
  expect(await numbersFor('On a perdu notre fille')).toMatch(numbers);
});

test('a trip that isn’t saved is known from the list, without a network too', async () => {
  setTimeZone('Europe/Berlin');
  setNetwork({ connected: false, reachable: false });
  jest.spyOn(location, 'lastKnown').mockResolvedValue(null);
  await session.signIn('token', { id: 8 });
  const trip = { id: 5, name: 'Lisbon', from_date: localToday(), to_date: localToday() };
  const trips = [{ ...trip, country_codes: ['PT'] }];
  await kv.set('trip_readiness_cache_v1', JSON.stringify({ userId: 8, trips }));
  expect(await numbersFor('On a perdu notre fille')).toMatch(/^Portugal.*\nGermany/);
});
