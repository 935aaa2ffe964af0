/*
 * Tests the place field inside a form that holds its value, with search and position answers
 * scripted and the clock moved by hand. Typing, pausing and pressing lead to requests, and the
 * checks look at both the screen and the place the form ends up with. Much of it is about answers
 * that come too late, which must not overwrite what the traveller or the form has put there since.
 * Scripted answers in a list are used up in order, so adding a search to a test shifts those after
 * it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useEffect, useState } from 'react';

import { chinaStore } from '@/core/client/knownInChina';
import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';
import { setNetwork } from '@/platform/network/network.node';

import type { FieldPlace } from './place.types';
import { PlaceField } from './PlaceField';

const SEARCH = 'POST /v1/places:autocomplete';
const DETAILS = 'GET /maps/api/geocode/json';

/**
 * The id is the name in lower case, so a test can expect `lisbon`, and two suggestions of one name
 * share an id.
 */
const suggested = (name: string) => ({
  placePrediction: {
    placeId: name.toLowerCase(),
    text: { text: `${name}, Portugal` },
    structuredFormat: { mainText: { text: name }, secondaryText: { text: 'Portugal' } },
  },
});
const found = (...names: string[]) => [200, { suggestions: names.map(suggested) }] as const;
const located = (lat: number) =>
  [200, { results: [{ geometry: { location: { lat, lng: -9 } } }] }] as const;

/**
 * An answer that the test gives by hand, to let it arrive after something else has happened. The
 * promise runs its function at once, so `tell` is set before anyone can call it.
 */
function later<T>() {
  let tell = (_: T) => {};
  return { answer: new Promise<T>((done) => (tell = done)), tell: (value: T) => tell(value) };
}

const advance = (ms: number) => act(() => clock.advance(ms));
const field = () => screen.getByLabelText('Where');
const type = (text: string) => fireEvent.changeText(field(), text);
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

/** Answers what the form holds, and lets it put another place into the field. */
function show(known = '') {
  // Set before rendering, since whether places can be searched depends on being in China.
  const answer = { isInChina: false, location: null, detectionMethod: 'default' } as const;
  chinaStore.state = { answer: { ...answer, timestamp: clock.now() } };
  // One object whose fields are overwritten after each change. Read `form.place` anew for each
  // check, as a copy taken earlier goes stale.
  const form = { place: { text: '' } as FieldPlace, put: (_: FieldPlace) => {} };
  function Form() {
    const [place, setPlace] = useState<FieldPlace>({ text: known });
    // `void` keeps the effect from returning the object, as React expects a cleanup function or
    // nothing.
    useEffect(() => void Object.assign(form, { place, put: setPlace }), [place]);
    return (
      <PlaceField
        label="Where"
        value={place}
        onChange={setPlace}
        types="flights"
        allowsCurrentLocation
        searchOnMount
        noResultsText="No such place"
      />
    );
  }
  render(<Form />);
  return form;
}

test('suggests places in the pauses of typing, and tells where the chosen one is', async () => {
  const [late, tooLate] = [later<ReturnType<typeof found>>(), later<ReturnType<typeof located>>()];
  // The five answers go to "Le", "Lis", "Nowhere", "Por" and "Port", in this order. The two
  // positions go to Lisbon and Porto.
  const { calls } = scriptBackend({
    [SEARCH]: [late.answer, found('Lisbon', 'Leiria'), found(), 'lost', found('Porto')],
    [DETAILS]: [located(38.7), tooLate.answer],
  });
  const form = show();

  // One letter is too little to search for, even after the pause.
  type('L');
  await advance(300);
  expect(calls).toEqual([]);
  type('Le');
  await advance(300);
  // "Li" stands for just 200 ms before "Lis" starts the pause again, so it is not asked for.
  type('Li');
  await advance(200);
  type('Lis');
  await advance(300);
  // This answers "Le" while the field already says "Lis", so it must not show.
  late.tell(found('Lenzburg'));
  await advance(0);
  expect(calls.map(({ body }) => (body as { input: string }).input)).toEqual(['Le', 'Lis']);
  expect(screen.queryByText('Lenzburg')).toBeNull();
  press('Lisbon, Portugal');
  // The name is in the field at once; the position follows when its answer comes.
  expect(field().props.value).toBe('Lisbon');
  expect(screen.queryByText('Leiria')).toBeNull();
  await advance(0);
  const lisbon = { text: 'Lisbon', placeId: 'lisbon', secondaryText: 'Portugal' };
  expect(form.place).toEqual({ ...lisbon, latitude: 38.7, longitude: -9 });

  type('Nowhere');
  // Typing drops the id and position with the old name, so no text carries the position of another
  // place.
  expect(form.place).toEqual({ text: 'Nowhere' });
  await advance(300);
  screen.getByText('No such place');
  type('Por');
  await advance(300);
  screen.getByText(/connection/i);
  type('Port');
  await advance(300);
  press('Porto, Portugal');
  // Its position comes too late: the traveller has gone on.
  type('Tokyo');
  tooLate.tell(located(41));
  await advance(0);
  expect(form.place).toEqual({ text: 'Tokyo' });
});

// In the first row one suggestion is called exactly "Porto", and "Porto Covo" does not count
// against it. In the second row two are, so none is picked.
test.each([
  [found('Porto Covo', 'Porto'), 'porto'],
  [found('Porto', 'Porto'), undefined],
])('picks what it begins with, unless several are called so', async (answer, placeId) => {
  scriptBackend({ [SEARCH]: [answer], [DETAILS]: [located(41)] });
  const form = show('Porto');
  // No pause is needed here: the search on mounting starts without waiting for typing to stop.
  await advance(0);
  expect(form.place.placeId).toBe(placeId);
});

test('asks once more when the network is back', async () => {
  // The search for "Por" uses up the first answer, and the one made when the network returns gets
  // the second without another key being typed.
  scriptBackend({ [SEARCH]: ['lost', found('Porto')] });
  show();
  setNetwork({ connected: false, reachable: false });
  type('Por');
  await advance(300);
  screen.getByText(/connection/i);
  act(() => setNetwork({ connected: true, reachable: true }));
  await advance(0);
  screen.getByText('Porto');
});

test('offers where the phone is while the field is empty', async () => {
  const at = { latitude: 38.7, longitude: -9.1, accuracy: 9, timestamp: 1 };
  jest.spyOn(location, 'askPermission').mockResolvedValue(true);
  jest.spyOn(location, 'lastKnown').mockResolvedValue(at);
  const form = show();
  fireEvent(field(), 'focus');
  // A press takes the focus away first.
  fireEvent(field(), 'blur');
  // No time has passed since the blur, so the row is still there to be pressed.
  press('Current location');
  await advance(0);
  expect(field().props.value).toBe('Current location');
  // The accuracy and time of the phone's fix are not carried into the place.
  expect(form.place).toEqual({
    text: 'Current location',
    placeId: 'current_location',
    latitude: 38.7,
    longitude: -9.1,
  });

  // The offer returns once the field is cleared, and goes when the 250 ms after a blur are over.
  fireEvent(field(), 'focus');
  type('');
  screen.getByText('Current location');
  fireEvent(field(), 'blur');
  await advance(300);
  expect(screen.queryByText('Current location')).toBeNull();
});

test('a list belongs to what was typed, and goes with the traveller', async () => {
  const tooLate = later<ReturnType<typeof located>>();
  scriptBackend({
    [SEARCH]: [found('Porto'), found('Dubai International Airport (DXB)')],
    [DETAILS]: tooLate.answer,
  });
  const form = show();
  fireEvent(field(), 'focus');
  type('Por');
  await advance(300);
  // Right after the blur the list still stands; it is gone 300 ms later.
  fireEvent(field(), 'blur');
  screen.getByText('Porto');
  await advance(300);
  expect(screen.queryByText('Porto')).toBeNull();

  // The places found were hidden and not forgotten, so focus alone brings them back.
  fireEvent(field(), 'focus');
  screen.getByText('Porto');
  // The form swaps the places of a flight.
  act(() => form.put({ text: 'Rome' }));
  // The list was found for "Por", and no longer fits a text that came from outside.
  expect(screen.queryByText('Porto')).toBeNull();
  type('Dub');
  await advance(300);
  press('Dubai International Airport (DXB), Portugal');
  // The long airport name is cut down to city and code, and `isLocating` marks that the position
  // is still to come.
  expect(form.place).toEqual({ text: 'Dubai (DXB)', isLocating: true });
  act(() => form.put({ text: 'Rome' }));
  // The position of Dubai arrives when the form already holds Rome, and must be dropped.
  tooLate.tell(located(25));
  await advance(0);
  expect(form.place).toEqual({ text: 'Rome' });
});
