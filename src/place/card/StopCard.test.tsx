/*
 * Renders whole stop cards against a scripted backend and a clock moved by hand, and checks what a
 * traveller can read and press. Each test scripts the answers first, renders a card, lets time
 * pass so that they arrive, and then looks at the screen. Several go on to change something under
 * a card that stays mounted: the stop, the hour, the network or a failing photo. The scripted
 * backend, the clock and the network are shared modules, so they have to be set before the step
 * that depends on them.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Image } from 'expo-image';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { setTimeZone } from '@/core/tools/timeZone.testkit';
import * as opener from '@/platform/sharing/openAddress';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import type { TripStop } from '@/records/trip';

import { StopCard } from './StopCard';
// Its code is there before the first card is.
import './StopDetails';
import '@/core/ui/photos/PhotoViewerModal';

jest.mock('@/speaking/useStopAudioOnBlur', () => ({ useStopAudioOnBlur: () => undefined }));

/**
 * Time moves inside `act`, so that state changed by timers and answers is rendered before the next
 * assertion.
 */
const pass = (ms = 400) => act(() => clock.advance(ms));
/**
 * Finds the button by its accessible name, so the labels are tested along with the press. It must
 * be awaited, or what the press sets going isn't on the screen yet.
 */
const press = async (name: string | RegExp) => {
  fireEvent.press(screen.getByRole('button', { name }));
  await pass();
};
/**
 * The id of the stop within its day is ten times that of the destination (3 and 30), so the two
 * can't pass for one another.
 */
const stop = (id: number, more: Partial<TripStop> = {}): TripStop => ({
  id,
  stop_key: `d:${id}`,
  trip_day_destination_id: id * 10,
  name: `Place ${id}`,
  place_id: `p${id}`,
  ...more,
});
/**
 * Empty answers to the batch requests for votes and comment counts, for tests that are about
 * something else. A test that needs real counts scripts these routes itself.
 */
const opinions = {
  'GET /destinations/bulk_votes': Array.from({ length: 9 }, () => [200, {}] as const),
  'GET /destinations/bulk_comment_counts': Array.from({ length: 9 }, () => [200, {}] as const),
};

beforeEach(() => jest.spyOn(console, 'warn').mockImplementation());

test('after a change of order, no card goes on with what belongs to another stop', async () => {
  // Only the first stop has a history. If `Old` were still there after the change, it could only
  // come from the card's earlier stop.
  scriptBackend({
    ...opinions,
    'GET /destinations/1/details.json': [200, { phone_number: '+351 111', history: 'Old' }],
    'GET /destinations/2/details.json': [200, { phone_number: '+351 222' }],
    'POST /destinations/1/fix_translation': [200, { status: 'queued' }],
    'GET /destinations/1.json': [200, { name_corrected: true, name: 'Lugar 1' }],
  });
  // The POST merely reports the fix as queued; the corrected name comes with the GET of the
  // destination. That is why the test waits 2000 ms after the press.
  const first = stop(1, { can_fix_name: true });
  // A list without keys of its own: each card stays at its place in it.
  render(<StopCard stop={first} />);
  await pass();
  screen.getByText('+351 111');
  await press(/^Fix name: Replace this name/);
  await pass(2000);
  screen.getByText('Lugar 1');
  // React sees the same component in the same place and would keep its state. The details and the
  // corrected name go only because `StopCard` keys its content by the stop.
  screen.rerender(<StopCard stop={stop(2)} />);
  await pass();
  screen.getByText('Place 2');
  screen.getByText('+351 222');
  expect(screen.queryByText('+351 111')).toBeNull();
  expect(screen.queryByText('Old')).toBeNull();
});

test('the details of a place say what it costs and lead to it', async () => {
  const open = jest.spyOn(opener, 'openAddress').mockResolvedValue();
  // 10 + 30 × 9 + 3 = 283 characters, more than the 200 that `beginningOf` leaves whole. `end` can
  // thus be seen only while the text is unfolded.
  const long = `**Words** ${'and more '.repeat(30)}end`;
  scriptBackend({
    ...opinions,
    'GET /destinations/3/details.json': [
      200,
      {
        rating: 4.5,
        price_level: 'PRICE_LEVEL_MODERATE',
        phone_number: '+351 (2) 33#4',
        website_uri: 'javascript:alert(1)',
        history: long,
        tips: 'Short.',
        parsed_open_hours: { has_hours: true, is_24_7: true },
      },
    ],
  });
  render(<StopCard stop={stop(3)} />);
  await pass();
  screen.getByLabelText('Price: $$');
  screen.getByText('Open 24/7');
  // The address given as the website isn't one of the web, so no link is offered for it.
  expect(screen.queryByText('Visit website')).toBeNull();
  fireEvent.press(screen.getByRole('link', { name: /Call/ }));
  // Spaces become `%20` and `#` becomes `%23`, as a bare `#` would begin the fragment of the
  // address and cut the number short. Plus and brackets stay as they are.
  expect(open).toHaveBeenCalledWith('tel:+351%20(2)%2033%234');
  expect(screen.queryByText(/end$/)).toBeNull();
  await press('Read more: History');
  screen.getByText(/end$/);
  await press('Show less: History');
  expect(screen.queryByText(/end$/)).toBeNull();
  expect(screen.queryByRole('button', { name: 'Read more: Tips' })).toBeNull();
});

test('the card of a trip’s stop opens what there is to read, and closes it again', async () => {
  scriptBackend({
    ...opinions,
    'GET /destinations/7/details.json': [200, { tips: 'Short.' }],
    // The guide tells of them, and the card doesn't.
    'GET /destinations/8/details.json': [200, { food: 'Soup.', activities: 'Walks.' }],
  });
  // With a trip, the texts start folded behind one button for the whole card. Without one, as in
  // the test before, they are there from the start.
  const trip = { id: 1, type: 'user_trip' } as const;
  render(<StopCard stop={stop(7)} trip={trip} />);
  await pass();
  await press('Read more: Place 7');
  screen.getByText('Short.');
  await press('Show less: Place 7');
  expect(screen.queryByText('Short.')).toBeNull();
  screen.rerender(<StopCard stop={stop(8)} trip={trip} />);
  await pass();
  screen.getByText('Place 8');
  expect(screen.queryByRole('button', { name: /Read more/ })).toBeNull();
});

test('on a trip without dates, a place has the hours of the year and isn’t open “now”', async () => {
  // Hours are in minutes from midnight: 540 / 60 = 9 and 1140 / 60 = 19, which gives the
  // 09:00–19:00 expected below.
  const all = Object.fromEntries(
    ['mo', 'tu', 'we', 'th', 'fr', 'sa', 'su'].map((day) => [day, [[540, 1140]]]),
  );
  const regular = { hours: all };
  // This season closes the place all year round. The regular hours must show nevertheless, since
  // without a date there is no day to which a season could apply.
  const today = [{ from: '01-01', to: '12-31', closed: true }];
  const details = { parsed_open_hours: { version: 2, has_hours: true, regular, seasons: today } };
  scriptBackend({ ...opinions, 'GET /destinations/5/details.json': [200, details] });
  // `date: null` stands for a trip without dates. `StopDetails` hands that null on, while a card
  // without any `place` hands on undefined.
  const place = { dayId: 1, date: null, index: 0, count: 1, number: 1, tonight: null };
  render(<StopCard stop={stop(5)} place={place} />);
  await pass();
  screen.getByText(/09:00–19:00/);
  expect(screen.queryByText(/(?:Open|Closed) now/)).toBeNull();
});

test('a card that stays open says when its place closes', async () => {
  // 1020 minutes are 17:00, so the two times below lie on either side of closing: at 16:59 the
  // place is open, and at 17:00 sharp it is already closed.
  const hours = Object.fromEntries(
    ['mo', 'tu', 'we', 'th', 'fr', 'sa', 'su'].map((day) => [day, [[540, 1020]]]),
  );
  const details = { parsed_open_hours: { has_hours: true, hours } };
  scriptBackend({ ...opinions, 'GET /destinations/9/details.json': [200, details] });
  const now = jest.spyOn(clock, 'now').mockReturnValue(Date.parse('2026-12-29T16:59'));
  render(<StopCard stop={stop(9)} />);
  await pass();
  screen.getByText('Open now');
  now.mockReturnValue(Date.parse('2026-12-29T17:00'));
  // `now` is mocked and doesn't follow the clock as it advances. The time is therefore set by hand
  // first, and the minute that passes only gives the card the occasion to look again.
  await pass(60_000);
  screen.getByText('Closed now');
  now.mockRestore();
});

test('a photo that fails leaves the others where they are, and the viewer goes on to the next', async () => {
  scriptBackend(opinions);
  // `has_details: false` below spares this test a scripted answer for details; only the photos
  // matter here.
  const photos_with_attribution = ['a', 'b', 'c'].map((name) => ({
    url: `https://x.example/${name}`,
  }));
  render(<StopCard stop={stop(4, { has_details: false, photos_with_attribution })} />);
  await pass();
  // The same address may be drawn more than once while the viewer is open, so the last match in
  // the tree is the one that fails.
  const fail = async (name: string) => {
    const [image] = screen
      .UNSAFE_getAllByType(Image)
      .filter(({ props }) => props.source === `https://x.example/${name}`)
      .slice(-1);
    act(() => void image.props.onError({ error: 'gone' }));
    await pass();
  };
  // The viewer opens on `c`, the third of three. Once `a` fails, `c` is 2 of 2; once `c` itself
  // fails, `b` is left as 1 of 1; and after `b` there is no photo at all.
  await press('Place 4: Photo 3 of 3');
  screen.getByText('3 / 3');
  // One before it: the photo in sight stays.
  await fail('a');
  screen.getByText('2 / 2');
  await fail('c');
  screen.getByLabelText('Photo 1 of 1');
  await fail('b');
  expect(screen.queryByLabelText(/Photo/)).toBeNull();
});

test('what nobody could be asked for is on the card once there is a network again', async () => {
  const photo = { url: 'https://x.example/view' };
  // The first request gets lost and the second gets the answer, so the values below prove that the
  // card asked again. The cast lets this mixed pair through the types of the script.
  const later = (answer: object) => ['lost', [200, answer] as const] as never;
  scriptBackend({
    'GET /destinations/10/details.json': later({ phone_number: '+351 10' }),
    'GET /destinations/bulk_votes': later({ votes: { 10: { up_votes_count: 4 } } }),
    'GET /destinations/bulk_comment_counts': later({ comment_counts: { 10: 2 } }),
  });
  setNetwork({ connected: false, reachable: false });
  render(<StopCard stop={stop(10, { photos_with_attribution: [photo] })} />);
  await pass();
  // The photo fails during the same outage. It has to return with the network as well, and not
  // stay sorted out as a broken one.
  act(() => void screen.UNSAFE_getByType(Image).props.onError({ error: 'gone' }));
  expect(screen.queryByLabelText(/Photo/)).toBeNull();
  act(() => setNetwork({ connected: true, reachable: true }));
  await pass();
  screen.getByText('+351 10');
  screen.getByLabelText('Liked it: 4');
  screen.getByText('2 comments');
  screen.getByLabelText(/Photo 1 of 1/);
});

test('a place opens by its own clock, wherever the phone’s is, and then nobody reads of it', async () => {
  setTimeZone('Europe/Madrid');
  scriptBackend(opinions);
  // In December London is at UTC and Madrid an hour ahead. 08:40Z is 08:40 at the place, before it
  // opens, but 09:40 on the phone, by which it would already be open.
  const now = jest.spyOn(clock, 'today').mockReturnValue(new Date('2026-12-29T08:40Z'));
  const place = { dayId: 1, date: '2026-12-29', index: 0, count: 1, number: 1, tonight: null };
  const opening = { first_opening_time: '09:30', timezone: 'Europe/London', has_details: false };
  render(<StopCard stop={stop(6, opening)} place={place} />);
  await pass();
  screen.getByText('Opens at 09:30');
  // 09:30Z is exactly the opening time in London; from that minute on the line is gone.
  now.mockReturnValue(new Date('2026-12-29T09:30Z'));
  await pass(60_000);
  expect(screen.queryByText(/Opens/)).toBeNull();
});
