import { scriptBackend } from '@/core/client/scriptedBackend';
import { CURRENT_LOCATION } from '@/maps/places/currentLocation';
import { setNetwork } from '@/platform/network/network.node';

import { publishSearchFormDates } from '../criteria/searchFormDates';
import { createFlightForm } from './createFlightForm';
import { type FlightFormAddress, missingIn, readFlightValues, returnDay } from './flightValues';

const AIRPORT = 'GET /flights/nearest_airport';
const SEARCH = 'GET /flights/search';
const asked: FlightFormAddress = {
  destination: 'Rome',
  departureDate: '2030-06-10',
  returnDate: '2030-06-14',
  noOfAdults: '2',
  childrenAges: '3,12',
};
const here = { text: 'Current location', placeId: CURRENT_LOCATION, latitude: 38.7, longitude: -9 };
const lisbon = [200, { airport_code: 'LIS', city_name: 'Lisbon' }] as const;
const settled = () => new Promise((done) => setTimeout(done, 20));

const openForm = (address: FlightFormAddress = asked) => {
  const form = createFlightForm(readFlightValues(address));
  const state = () => form.store.getState();
  return { form, state, origin: () => state().values.from.text };
};

test('who asks for flights from where they are gets those of the nearest airport', async () => {
  const { calls } = scriptBackend({ [AIRPORT]: lisbon, [SEARCH]: [200, {}] });
  const { form, origin } = openForm({ ...asked, originLatitude: '38.7', originLongitude: '-9' });
  expect(await form.begin(true)).toMatchObject({ offers: [], search: { one_way: false } });
  expect(origin()).toBe('Lisbon (LIS)');
  expect(Object.fromEntries(calls.at(-1)!.url.searchParams)).toEqual({
    start_location: 'LIS',
    end_location: 'Rome',
    start_date: '2030-06-10',
    end_date: '2030-06-14',
    adults: '2',
    children_ages: '3,12',
    one_way: 'false',
  });
});

test('a form that began with a text still finds the airport, and what is typed meanwhile counts', async () => {
  let answer = (_: typeof lisbon) => {};
  const late = new Promise<typeof lisbon>((done) => (answer = done));
  scriptBackend({ [AIRPORT]: [late, lisbon, [404, { error: 'None' }]] });
  const { form, state, origin } = openForm({ ...asked, origin: 'Porto' });
  form.changeOrigin(here);
  expect(state().isLocating).toBe(true);
  form.changeOrigin({ text: 'Far' });
  answer(lisbon);
  await settled();
  expect([origin(), state().isLocating]).toEqual(['Far', false]);

  form.changeOrigin(here);
  await settled();
  expect(origin()).toBe('Lisbon (LIS)');

  form.changeOrigin(here);
  await settled();
  expect(state().values.from).toEqual({ text: '' });
  expect(state().problem).toMatch(/^No airport found near you/);
  expect(missingIn(state().values)).toBe('flight.enter_locations');
});

test('flights that are found after the traveller has left open nothing', async () => {
  scriptBackend({ [SEARCH]: [200, {}] });
  const { form, state } = openForm({ ...asked, origin: 'Porto' });
  const search = form.search();
  form.leave();
  expect(await search).toBeNull();
  expect(state().isSearching).toBe(false);
  expect(await form.search()).not.toBeNull();
});

test('a lost network is said at once, and no longer when it is back', async () => {
  const { form, state } = openForm({ ...asked, origin: 'Porto' });
  setNetwork({ connected: false, reachable: false });
  expect(await form.search()).toBeNull();
  expect(state().problem).toMatch(/^Network connection failed/);
  setNetwork({ connected: true, reachable: true });
  expect(state().problem).toBeNull();
});

test('the way back survives one way, unless it would come before the way there', async () => {
  scriptBackend({ [SEARCH]: [200, {}] });
  const { form, state } = openForm({ ...asked, origin: 'Porto' });
  const stop = form.follow();
  const { formId } = (await form.search())!;
  form.change({ oneWay: true });
  expect(returnDay(state().values)).toBe('');
  publishSearchFormDates(formId, { start_date: '2030-06-12', end_date: '' });
  form.change({ oneWay: false });
  expect(returnDay(state().values)).toBe('2030-06-14');
  form.change({ start: '2030-06-15' });
  expect(missingIn(state().values)).toBe('flight.select_return_date');
  stop();
});

test('the city that one is in fills an empty end, and nothing that was typed meanwhile', async () => {
  const { form, state, origin } = openForm();
  await form.fillIn('from', async () => 'Lisbon');
  expect(origin()).toBe('Lisbon');

  let answer = (_: string) => {};
  const filled = form.fillIn('from', () => new Promise((done) => (answer = done)));
  form.changeOrigin({ text: '' });
  answer('Porto');
  await filled;
  expect([origin(), state().isLocating]).toEqual(['', false]);
});
