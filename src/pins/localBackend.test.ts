import { ENV } from '@/core/client/env';
import { session } from '@/core/session/session';
import { dialog } from '@/core/ui/dialog';
import { clock } from '@/platform/clock/clock';
import { holdDate } from '@/platform/clock/clock.testkit';
import { files } from '@/platform/files/files';
import { kv } from '@/platform/storage/kv';
import { setNetwork } from '@/platform/network/network.node';
import { setAlbum } from '@/platform/pictures/photos.node';
import { MAX_PINS_PER_DAY } from '@/records/pin';
import { pageLoads } from '@/trips/open/pageLoads';

import { openPhone, startTestServer } from '../../server/testing/phone';
import { createDayPins } from './createDayPins';
import { pickPinPhotos } from './photos/pickPinPhotos';
import type { DayMapPin } from './pin.types';
import { addDayMapPin, removeDayMapPin, updateDayMapPinNote } from './store/changePins';
import { downloadPinsForDays, loadDayMapPins } from './store/dayPins';
import { photoOutbox } from './store/photoOutbox';
import { queuePinPhotos } from './store/pinPhotos';
import { syncDayMapPins } from './store/pinSync';

const POINT = { latitude: 38.7, longitude: -9.1 };
const send = globalThis.fetch;
let server: Awaited<ReturnType<typeof startTestServer>>;
let backend: ReturnType<typeof openPhone>;
let trip: string;
let days: number[];

beforeAll(async () => {
  holdDate();
  jest.spyOn(console, 'warn').mockImplementation();
  server = await startTestServer();
  globalThis.fetch = (address, init) =>
    send(String(address).replace(ENV.API_URL, server.origin), init);
  const { token, user } = await openPhone(server.origin).post('/dev/sample', { name: 'maya' });
  backend = openPhone(server.origin, token);
  await session.start();
  await session.signIn(token, user);
  const trips = `/users/${user.id}/user_trip_preferences`;
  const list = await backend.get(trips);
  const [{ id }] = list.user_trip_preferences ?? list.trips ?? list;
  trip = `${trips}/${id}`;
  days = (await backend.get(trip)).day_itineraries.map((day: { id: number }) => day.id);
});
afterAll(async () => {
  await photoOutbox.discard(() => true);
  await syncDayMapPins();
  globalThis.fetch = send;
  await server.close();
});
beforeEach(() => jest.spyOn(console, 'warn').mockImplementation());
afterEach(() => backend.call('DELETE', '/dev/misbehave'));

const misbehave = (rule: object) =>
  backend.post('/dev/misbehave', { match: '/user_day_itineraries', times: 1, ...rule });
const sentPins = async (day: number) =>
  (await backend.get(`/user_day_itineraries/${day}/map_pins`)).pins;

async function addPhoto(day: number, pin: DayMapPin): Promise<void> {
  const uri = `${files.cache}photo`;
  await files.write(uri, '4000x3000');
  setAlbum([{ uri, width: 4000, height: 3000 }]);
  await queuePinPhotos(day, pin, await pickPinPhotos('library', 1));
}

async function pinWithPhoto(day: number) {
  await addPhoto(day, await addDayMapPin(day, 'cafe', POINT));
  return async () => (await sentPins(day)).at(-1).photos;
}

test('a day takes as many pins as it may; what waits counts too', async () => {
  const [day] = days;
  setNetwork({ connected: false });
  for (let i = 0; i < MAX_PINS_PER_DAY; i++) await addDayMapPin(day, 'cafe', POINT);
  await expect(addDayMapPin(day, 'cafe', POINT)).rejects.toMatchObject({
    code: 'pin_limit_reached',
  });
  setNetwork({ connected: true });
  await syncDayMapPins({ force: true });
  const [first] = await loadDayMapPins(day);
  const refused = addDayMapPin(day, 'cafe', POINT, { existingPins: [] });
  await expect(refused).rejects.toMatchObject({ error_code: 'pin_limit_reached' });

  setNetwork({ connected: false });
  await expect(updateDayMapPinNote(day, first, 'x')).rejects.toMatchObject({ code: 'offline' });
  expect(await removeDayMapPin(day, first)).toEqual({ pending: true });
  expect(await loadDayMapPins(day)).toHaveLength(MAX_PINS_PER_DAY - 1);
  setNetwork({ connected: true });
  expect(await downloadPinsForDays([day, 1])).toBe(1);
  expect(await sentPins(day)).toHaveLength(MAX_PINS_PER_DAY - 1);
});

test('a photo that is too large is sent smaller, once', async () => {
  const photos = await pinWithPhoto(days[1]);
  await misbehave({ match: '^/user_day.*photos', status: 413 });
  await syncDayMapPins();
  expect(await photos()).toMatchObject([{ width: 1280, height: 960, status: 'pending' }]);

  const others = await pinWithPhoto(days[1]);
  await misbehave({ match: '^/user_day.*photos', status: 413, times: 2 });
  await syncDayMapPins();
  expect([await others(), await photoOutbox.read()]).toEqual([[], []]);
});

test('a pause that the backend asks for is kept; no photo goes before the backend has it', async () => {
  const match = '^/user_day.*photos';
  const photos = await pinWithPhoto(days[1]);
  await misbehave({ match, status: 429, headers: { 'Retry-After': '1000' } });
  await syncDayMapPins();
  await clock.advance(990_000);
  await syncDayMapPins({ force: true });
  expect(await photos()).toEqual([]);
  await clock.advance(215_000);
  await syncDayMapPins();
  expect(await photos()).toHaveLength(1);

  const others = await pinWithPhoto(days[1]);
  for (const trouble of [{ refuse: true }, { status: 500 }]) {
    await misbehave({ match, ...trouble, times: 12 });
    for (let i = 0; i < 12; i++) {
      await syncDayMapPins();
      await clock.advance(20 * 60_000);
    }
  }
  await syncDayMapPins();
  expect(await others()).toHaveLength(1);
});

test('a photo that failed while the phone’s clock was a year ahead waits no year', async () => {
  const photos = await pinWithPhoto(days[1]);
  await misbehave({ match: '^/user_day.*photos', status: 503, times: 1 });
  const ahead = jest.spyOn(clock, 'now').mockReturnValue(clock.now() + 365 * 86_400_000);
  await syncDayMapPins();
  expect(await photos()).toEqual([]);
  ahead.mockRestore();
  await syncDayMapPins();
  expect(await photos()).toHaveLength(1);
});

test('a list that can’t be read is not taken for an empty one', async () => {
  setNetwork({ connected: false });
  await addDayMapPin(days[2], 'cafe', POINT);
  const read = jest.spyOn(kv, 'get').mockRejectedValue(new Error('busy'));
  await expect(addDayMapPin(days[2], 'tea', POINT, { existingPins: [] })).rejects.toThrow('busy');
  read.mockRestore();
  expect(await loadDayMapPins(days[2])).toMatchObject([{ icon_key: 'cafe', pending: true }]);
  setNetwork({ connected: true });
});

test('a photo for a pin that another phone has removed meanwhile brings the pin back, and only once', async () => {
  const notice = jest.spyOn(dialog, 'notice').mockImplementation();
  const map = `/user_day_itineraries/${days[1]}/map_pins`;
  const removeElsewhere = async () =>
    backend.call('DELETE', `${map}/${(await sentPins(days[1])).at(-1).id}`);
  const pin = await addDayMapPin(days[1], 'tea', POINT, { note: 'Nice' });
  setNetwork({ connected: false });
  await addPhoto(days[1], pin);
  await addPhoto(days[1], pin);
  await removeElsewhere();
  setNetwork({ connected: true });
  await syncDayMapPins({ force: true });
  const back = { icon_key: 'tea', note: 'Nice', photos: [{}, {}] };
  expect((await sentPins(days[1])).at(-1)).toMatchObject(back);
  expect(notice).not.toHaveBeenCalled();

  setNetwork({ connected: false });
  await addPhoto(days[1], (await loadDayMapPins(days[1], { offlineFirst: true })).at(-1)!);
  await removeElsewhere();
  await misbehave({ method: 'POST', match: '^.*map_pins(.json)?$', status: 422 });
  setNetwork({ connected: true });
  await syncDayMapPins({ force: true });
  expect(notice).toHaveBeenCalledTimes(1);
});

test('a photo that another phone has removed before its answer came stays away', async () => {
  jest.spyOn(dialog, 'notice').mockImplementation();
  const photos = await pinWithPhoto(days[1]);
  await misbehave({ match: '^/user_day.*photos', loseAnswer: true });
  await syncDayMapPins();
  const pins = await sentPins(days[1]);
  const [{ id }] = await photos();
  const path = `/user_day_itineraries/${days[1]}/map_pins/${pins.at(-1).id}/photos/${id}`;
  await backend.call('DELETE', path);
  await clock.advance(60_000);
  await syncDayMapPins({ force: true });
  expect([await photos(), await photoOutbox.read()]).toEqual([[], []]);
  expect(await sentPins(days[1])).toHaveLength(pins.length);
});

test('only who may see a trip can report a photo, also without an account', async () => {
  const photos = await pinWithPhoto(days[1]);
  await syncDayMapPins();
  const [{ id }] = await photos();
  const last = async () => (await sentPins(days[1])).at(-1);
  const path = `/user_day_itineraries/${days[1]}/map_pins/${(await last()).id}/photos/${id}`;
  const report = () => openPhone(server.origin).call('POST', `${path}/report`);
  expect(await report()).toMatchObject({ status: 404 });
  await backend.call('PATCH', `${trip}/make_public`);
  await report();
  expect(await last()).toMatchObject({ photos: [], removed_photos_count: 1 });
});

test('whoever believes that a pin is saved hears when the backend refuses it later', async () => {
  const notice = jest.spyOn(dialog, 'notice').mockReset();
  const nowhere = { latitude: 1000, longitude: 0 };
  // Who waits for the answer hears it at once, and not again.
  await expect(addDayMapPin(days[2], 'tea', nowhere)).rejects.toMatchObject({ status: 422 });
  await syncDayMapPins();
  expect(notice).not.toHaveBeenCalled();
  await misbehave({ method: 'POST', status: 500 });
  await addDayMapPin(days[2], 'cafe', POINT);
  // It waits behind the one that has failed.
  expect(await addDayMapPin(days[2], 'tea', nowhere)).toMatchObject({ pending: true });
  await clock.advance(6000);
  await syncDayMapPins();
  expect(notice).toHaveBeenCalledTimes(1);
});

test('a screen shows what is entered at once, and hears when what waited has arrived', async () => {
  const day = createDayPins(days[3]);
  const close = day.open();
  await syncDayMapPins();
  setNetwork({ connected: false });
  const pin = await day.addPin('cafe', POINT, ' Coffee ');
  await day.updatePinNote(pin, 'Tea');
  expect(day.shown()).toMatchObject([{ note: 'Tea', pending: true }]);
  setNetwork({ connected: true });
  await syncDayMapPins({ force: true });
  await day.reload();
  expect(day.shown()).toMatchObject([{ note: 'Tea', id: expect.any(Number) }]);
  expect(day.store.state.arrived).toMatchObject({ pins: 1, photos: 0 });
  // The screen may still hold the pin as it was.
  await day.removePin(pin);
  expect([day.shown(), await sentPins(days[3])]).toEqual([[], []]);
  close();
});

test('a page that is refreshed shows the pins of another phone, and one that is gone goes', async () => {
  const day = createDayPins(days[3]);
  const close = day.open();
  await syncDayMapPins();
  const path = `/user_day_itineraries/${days[3]}/map_pins`;
  await backend.post(path, { map_pin: { ...POINT, icon_key: 'tram', client_key: 'other phone' } });
  const news = new Promise((done) => day.store.subscribe(() => day.shown().length && done(0)));
  pageLoads.tell();
  await news;
  const [pin] = day.shown();
  expect(pin).toMatchObject({ icon_key: 'tram' });

  await backend.call('DELETE', `${path}/${pin.id}`);
  await expect(day.updatePinNote(pin, 'At five')).rejects.toMatchObject({ status: 404 });
  expect(day.shown()).toEqual([]);
  close();
});
