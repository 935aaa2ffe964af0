/*
 * Searches for destinations over HTTP, as a signed-in traveller with sample trips would. One
 * server and one token, made before the first test, serve all the tests, which only read. What is
 * compared is the full list of names in order, so an extra match fails as surely as a missing one.
 */
import type { RunningServer } from '../startServer';
import { openPhone, startTestServer } from '../testing/phone';

let server: RunningServer;
let token: string;
beforeAll(async () => {
  server = await startTestServer();
  // Her trip to Lisbon is under way, and others lead to Rome, Paris and through Italy.
  ({ token } = await openPhone(server.origin).post('/dev/sample', { name: 'maya' }));
});
afterAll(() => server.close());

async function find(destination: string): Promise<string[]> {
  const path = `/audio_commands/search_destinations?${new URLSearchParams({ destination })}`;
  const { destinations } = await openPhone(server.origin, token).get(path);
  return destinations.map(({ name }: { name: string }) => name);
}

test.each([
  ['Eiffel Tower', 'Eiffelturm Torre_Eiffel tour_Eiffel 埃菲尔铁塔 エッフェル塔 에펠탑 برج_إيفل'],
  ['Colosseum', 'Kolosseum Coliseo Colisée 罗马斗兽场 コロッセオ 콜로세움 الكولوسيوم'],
  ['Statue of Liberty and Ellis Island', 'Freiheitsstatue 自由女神像 자유의_여신상'],
])('%s is found as each language calls it', async (name, called) => {
  // Spaces part the names in a row of the table, so an underscore stands for a space within one:
  // "Torre_Eiffel" is asked as "Torre Eiffel".
  const said = called.split(' ').map((one) => one.replaceAll('_', ' '));
  expect(await Promise.all(said.map(find))).toEqual(said.map(() => [name]));
});

test('the trip under way comes first, and one shared word is no match', async () => {
  expect(await find('cathedral')).toEqual(['Lisbon Cathedral']);
  expect(await find('Lisbonne')).toEqual(['Lisbon']);
  expect(await find('stop')).toEqual([]);
  expect(await find('Hotel Splendid')).toEqual([]);
});
