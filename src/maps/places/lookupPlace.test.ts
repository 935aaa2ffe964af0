/*
 * Checks how a stop becomes a query, and how its lookups are shared, kept and repeated. The first
 * table runs `buildSmartQuery` alone; the other tests go through `lookupStop`, with `fetch`
 * replaced by a queue of answers. They use different names, 'A' to 'D', so a position stored for
 * one can't answer for another.
 */
import { buildSmartQuery } from './buildSmartQuery';
import { clearGeocodeLookups, lookupStop } from './lookupPlace';

const sintra = { region: 'Sintra', region_context: 'Portugal' };

// A region that repeats the name, in whatever case, gives way to the wider context: 'sintra' takes
// 'Portugal'. Without a context the region is used all the same, hence 'Sintra, Sintra', while a
// context that repeats the name is dropped.
test.each([
  ['Pena Palace, Sintra', { name: ' Pena Palace ', ...sintra }],
  ['sintra, Portugal', { name: 'sintra', ...sintra }],
  ['Pena Palace, Portugal', { name: 'Pena Palace', region_context: 'Portugal' }],
  ['Sintra, Sintra', { name: 'Sintra', region: 'Sintra' }],
  ['Portugal', { name: 'Portugal', region_context: 'Portugal' }],
  ['Palácio da Pena', { name: 'Pena Palace', place_name: 'Palácio da Pena' }],
  ['', { region: 'Sintra' }],
])('asks for "%s"', (query, stop) => expect(buildSmartQuery(stop)).toBe(query));

const HERE = { latitude: 38.79, longitude: -9.39 };
const there = { lat: 38.79, lng: -9.39 };
const pena = (name: string) => ({ name, region: 'Sintra' });

/** Answers with these one after another, and tells what it was asked. */
function backend(...answers: [status: number, body: object][]) {
  clearGeocodeLookups();
  jest.spyOn(console, 'warn').mockImplementation();
  const asked: (string | null)[] = [];
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (address) => {
    asked.push(new URL(String(address)).searchParams.get('place_name'));
    // Once the queue is empty a request gets a 500, and still shows up in `asked`.
    const [status, body] = answers.shift() ?? [500, {}];
    return Response.json(body, { status });
  });
  return asked;
}
afterEach(() => jest.restoreAllMocks());

test('maps that want the same place ask for it once, also after a new start of the app', async () => {
  const asked = backend([200, there]);
  // Each call runs up to its first await in turn, so the second finds the promise that the first
  // has put into the map.
  expect(await Promise.all([lookupStop(pena('A')), lookupStop(pena('A'))])).toEqual([HERE, HERE]);
  // This empties the memory alone; the next lookup is answered by the stored copy.
  clearGeocodeLookups();
  expect(await lookupStop(pena('A'))).toEqual(HERE);
  expect(asked).toEqual(['A, Sintra']);
});

test('a place that the backend does not know in its region is looked for by name alone', async () => {
  const asked = backend([404, {}], [200, there]);
  expect(await lookupStop(pena('B'))).toEqual(HERE);
  // Adds no request, because the 404 is kept as a final answer just like the position found for
  // 'B'.
  await lookupStop(pena('B'));
  expect(asked).toEqual(['B, Sintra', 'B']);
});

test.each([
  ['a failure', 'C', 500, {}],
  ['an answer without a position', 'D', 200, { lat: null }],
])('%s is asked again, and never kept', async (_, name, status, body) => {
  const asked = backend([status, body], [200, there]);
  expect(await lookupStop(pena(name))).toBeNull();
  // After a failure that isn't final, the bare name isn't tried, so there is one request and not
  // two.
  expect(asked).toHaveLength(1);
  expect(await lookupStop(pena(name))).toEqual(HERE);
});
