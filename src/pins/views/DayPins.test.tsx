/*
 * Plays through the pins on a day's map as a traveller meets them, from the long press to the
 * pin's sheet, with the platform's network, album, clock and files replaced by ones the tests
 * control. Every test starts offline with one picture in the album, opens the map full screen
 * through `openMap` and then works by visible names and labels. The tests use different day ids,
 * so that pins stored by one are not drawn in another. Time moves only a second at a time through
 * `settle`, which steps that wait for sheets or for the long press depend on.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { DialogHost } from '@/core/ui/dialog';
import { DayMap } from '@/maps/view/DayMap';
import { routeLayers } from '@/maps/view/layers/routeLayers';
import type { MapLayer } from '@/maps/view/mapLayer.types';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { setNetwork } from '@/platform/network/network.node';
import { setAlbum } from '@/platform/pictures/photos.node';
import { kv } from '@/platform/storage/kv';
import type { DayItinerary } from '@/records/trip';
import type { User } from '@/records/user';
import type { DayCardPage } from '@/trips/cardPage.types';
// These take a while to load, and otherwise do so when they are shown.
import '@/core/ui/photos/PhotoViewerModal';
import '@/core/ui/SheetPanel';
import '@/maps/view/DestinationMap';

import { PlaceSheets } from '@/stops/PlaceSheets';
import { pinPhotoDirectory } from '../photos/photoFiles';
import { dayPinCache } from '../store/dayPinCache';
import { DayPins } from './DayPins';

const destinations = [
  { name: 'Belém Tower', latitude: 38.69, longitude: -9.22 },
  { name: 'Alfama', latitude: 38.71, longitude: -9.13 },
];
/**
 * The pins are drawn over the usual route layers, without a condition, so whether a pin may be
 * added is decided further in.
 */
const layers: MapLayer<DayCardPage>[] = [
  ...routeLayers,
  { key: 'pins', when: () => true, View: DayPins },
];
/** What was opened last lies over the rest. */
const control = async (name: string | RegExp) =>
  (await screen.findAllByRole('button', { name })).at(-1)!;
async function press(name: string | RegExp) {
  const button = await control(name);
  // The async `act` lets promises started by the press go on before the next step looks at the
  // screen.
  await act(async () => fireEvent.press(button, { nativeEvent: {} }));
}

/** Lets sheets come and go, and what waits for nothing from outside go on. */
const settle = () => act(() => clock.advance(1000));

async function openMap(id: number, tier: User['tier'], isOwner = true) {
  jest.spyOn(console, 'warn').mockImplementation();
  session.store.setState({ user: { id: 1, tier } });
  const day = { id, day_index: 1, destinations } as DayItinerary;
  // The trip's first day has index 0, so the day under test, with index 1, is the second one. The
  // notice "Day 2 is up to date" relies on this.
  const trip = { id: 9, day_itineraries: [{ id: 100, day_index: 0 }, day] };
  const page = { day, trip, tripType: 'user_trip', isOwner } as DayCardPage;
  render(
    <>
      <DayMap day={day} trip={{ id: null, type: 'user_trip' }} layers={layers} page={page} />
      <PlaceSheets page={page} />
      <DialogHost />
    </>,
  );
  // Nothing is laid out in a test, so the map is told its size. In 300 by 300, the press at 150,
  // 150 hits the middle.
  const layout = { x: 0, y: 0, width: 300, height: 300 };
  fireEvent(await control('Open the map full screen'), 'layout', { nativeEvent: { layout } });
  await settle();
}

async function pressLong(locationX: number, locationY: number) {
  const ground = await screen.findByTestId('sketch', { includeHiddenElements: true });
  const nativeEvent = { locationX, locationY };
  fireEvent(ground, 'responderGrant', { nativeEvent });
  // The second that passes between touching and letting go is what makes the press a long one.
  await settle();
  fireEvent(ground, 'responderRelease', { nativeEvent });
}

beforeEach(async () => {
  // Offline is the starting point for every test; the one about coming back online switches the
  // network on itself.
  setNetwork({ connected: false, reachable: false });
  const uri = `${files.cache}album`;
  await files.write(uri, '4000x3000');
  setAlbum([{ uri, width: 4000, height: 3000 }]);
});

test('a traveller without a network drops a pin with a photo, looks at it and takes it away', async () => {
  await openMap(1, 'lite');
  await pressLong(150, 150);

  // Either destination will do, so the test does not depend on how the map is framed.
  await screen.findByText(/of Alfama$|of Belém Tower$/);
  await press('Library');
  await screen.findByText('1 of 5');
  // The spaces around the note are there on purpose: the pin's sheet later has to show "Three
  // cubs" without them.
  fireEvent.changeText(screen.getByLabelText('Note'), ' Three cubs ');
  fireEvent.changeText(screen.getByLabelText('Search pins'), 'KING OF');
  screen.getByText('No pins match “KING OF”');
  // Part of a name in small letters is enough to find "Lion", while the search before it matches
  // nothing and is quoted back as typed.
  fireEvent.changeText(screen.getByLabelText('Search pins'), 'lio');
  await press('Lion');
  await screen.findByText('Pin saved — it will sync when you’re back online.');
  await press('OK');
  await settle();

  // The label carries the icon's name, the number of photos and the state of the upload, so this
  // one press checks all three.
  await press('Map pin: Lion, 1 photo, Waiting to upload');
  const note = await screen.findByDisplayValue('Three cubs');
  fireEvent.changeText(note, 'Four cubs');
  await press('Save');
  await settle();
  expect(screen.queryByRole('button', { name: 'Save' })).toBeNull();
  await press('View full screen');
  await screen.findByText('🦁 Four cubs');
  await press('Close');
  await press('Remove');
  await screen.findByText('Remove pin?');
  // The same name as before, but now the dialog lies on top, and `press` takes the last button
  // found.
  await press('Remove');
  await settle();
  expect(screen.queryByRole('button', { name: /^Map pin/ })).toBeNull();
});

test('only owners add pins, and those of a free account hear why they can’t', async () => {
  await openMap(2, 'free');
  await pressLong(150, 150);
  await screen.findByRole('button', { name: 'Add stop' });
  fireEvent.press(screen.getByRole('radio', { name: 'Map pin' }));
  await screen.findByText('The free plan doesn’t include pins of your own.');
  // The traveller is signed in already, so the plan is the only obstacle and signing in must not
  // be offered.
  expect(screen.queryByRole('button', { name: 'Sign in' })).toBeNull();
  // The first map has to go before the second is rendered, or the queries would find the controls
  // of both.
  screen.unmount();

  await openMap(3, 'lite', false);
  await pressLong(150, 150);
  expect(screen.queryByText('Add a pin here')).toBeNull();
});

test('who travels along can report the photo in sight', async () => {
  const photos = [
    { id: 8, client_key: 'a', status: 'approved', display_url: '/cubs.jpg' } as const,
  ];
  const pin = { id: 7, latitude: 38.7, longitude: -9.18, icon_key: 'lion', note: null, photos };
  // Put straight into the cache, as a traveller who isn't the owner can't add the pin by hand. The
  // photo's id matters: without one, reporting would fail as not uploaded before the network is
  // looked at.
  await dayPinCache.change(6, () => [pin]);
  await openMap(6, 'lite', false);
  await press('Map pin: Lion, 1 photo');
  await press('Report photo');
  await screen.findByText('You’re offline. Reporting a photo needs a connection.');
});

test('who is back online reads which day has sent its pins, also of a trip that counts from 0', async () => {
  await openMap(7, 'lite');
  await pressLong(150, 150);
  await press('Coffee');
  await press('OK');
  const path = '/user_day_itineraries/7/map_pins.json';
  const pin = { id: 70, latitude: 38.7, longitude: -9.18, icon_key: 'cafe' };
  // Scripted before the network returns, because the change of network alone has to start the
  // sending. The list holds the created pin as well, so a reload does not lose it.
  scriptBackend({ [`POST ${path}`]: [200, { pin }], [`GET ${path}`]: [200, { pins: [pin] }] });
  await act(async () => setNetwork({ connected: true, reachable: true }));
  await settle();
  await screen.findByText('Day 2 is up to date');
});

test('photos that were chosen for a pin that is never made are deleted', async () => {
  await openMap(4, 'lite');
  await pressLong(150, 150);
  await press('Library');
  await screen.findByText('1 of 5');
  // Picking already puts a file into the pins' own directory, before any pin exists. That file is
  // what has to be gone after closing.
  expect(await files.list(pinPhotoDirectory())).toHaveLength(1);
  await press('Library');
  await press('Close');
  await settle();
  expect(await files.list(pinPhotoDirectory())).toEqual([]);
});

test('a pin that the phone can’t store keeps its form, with the note and the photo', async () => {
  await openMap(5, 'lite');
  await pressLong(150, 150);
  await press('Library');
  await screen.findByText('1 of 5');
  fireEvent.changeText(screen.getByLabelText('Note'), 'Three cubs');
  // Storing fails from here until `mockRestore`, so only the first press on "Coffee" meets a full
  // phone.
  const set = jest.spyOn(kv, 'set').mockRejectedValue(new Error('full'));
  await press('Coffee');
  await screen.findByText('Could not save the pin. Please try again.');
  await press('OK');
  await settle();
  set.mockRestore();
  // Checked before the second try, to show that the failure itself has left the form as it was.
  screen.getByDisplayValue('Three cubs');
  await press('Coffee');
  await screen.findByText('Pin saved — it will sync when you’re back online.');
  await press('OK');
  await settle();
  expect(screen.queryByLabelText('Search pins')).toBeNull();
  await control(/^Map pin: Coffee, 1 photo/);
  // One file, not none or two: the failed try has neither deleted the photo nor left a second
  // copy.
  expect(await files.list(pinPhotoDirectory())).toHaveLength(1);
});
