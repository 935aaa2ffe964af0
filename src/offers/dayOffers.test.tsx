/*
 * Renders the activities and restaurants of a day card against scripted backend answers, and
 * presses through them as a traveller would. Results are kept per day beyond a single render, and
 * several checks rest on that: a day opened again shows them without a new request, and a known
 * day keeps them offline. Answers arrive asynchronously, so `findBy` waits for them, while `getBy`
 * right after a render proves that something was there at once.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import * as opener from '@/platform/sharing/openAddress';
import type { Restaurant } from '@/records/restaurant';
import type { DayCardPage } from '@/trips/cardPage.types';
import { localToday } from '@/trips/facts/tripDates';

import { DayActivities } from './activities/DayActivities';
import { DayRestaurants } from './restaurants/DayRestaurants';
import { dayRestaurants } from './restaurants/restaurantSearch';

const ACTIVITIES = 'GET /activities/search';
const RESTAURANTS = 'GET /restaurants/search';
const DETAILS = 'POST /restaurants/batch_details';

/**
 * What was found is kept by day id for as long as the module lives. A fresh id for each page keeps
 * one test from seeing the results of another.
 */
let lastId = 0;
const pageWith = (more: Partial<DayCardPage> = {}) =>
  ({
    day: {
      id: ++lastId,
      destinations: [{ name: 'Alfama', latitude: 38.71, longitude: -9.13 }],
    },
    place: { index: 0, date: null },
    offline: false,
    today: localToday(),
    ...more,
  }) as DayCardPage;

/**
 * Nothing is measured in a test, so the row has to be told its size. From the name it climbs to
 * the nearest horizontal ancestor and fires the layout event there. It throws if the name isn't on
 * screen yet.
 */
const layOut = (name: string) => {
  let row = screen.getByText(name).parent;
  while (row && !row.props.horizontal) row = row.parent;
  fireEvent(row!, 'layout', { nativeEvent: { layout: { width: 360, height: 400 } } });
};

// Replaces the opener, so that presses can be checked by the address handed over and nothing is
// opened.
beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(opener, 'openAddress').mockResolvedValue();
});

test('an activity leads to its partner, and is there at once when the day is opened again', async () => {
  const activity = {
    id: 1,
    title: 'Fado night',
    images: [{ url: 'a.png' }],
    flags: ['MOBILE_TICKET', 'NEW', 'BEST_SELLER', 'SPECIAL_OFFER'],
    price: { formatted: '€20' },
    booking_url: 'https://partner.example/fado',
  };
  // Its address is not a web page. `getByRole` below throws on two matches, so just one Book Now
  // button may exist.
  const unsafe = { id: 2, title: 'Trap', affiliate_url: 'javascript:alert(1)' };
  // The first request is lost and leads to the offline message. "Try again" uses up the second
  // answer.
  const { calls } = scriptBackend({
    [ACTIVITIES]: ['lost', [200, { activities: [activity, unsafe], total_count: 2 }]],
  });
  const page = pageWith();
  const { unmount } = render(<DayActivities page={page} />);
  await screen.findByText('Connect to the internet to see activities.');
  fireEvent.press(screen.getByText('Try again'));
  await screen.findByText('€20 per person');
  screen.getByText('Mobile ticket');
  screen.getByText('Bestseller');
  // Of the flags given, this one must stay unnamed.
  expect(screen.queryByText('Special offer')).toBeNull();
  fireEvent.press(screen.getByRole('button', { name: /^Book Now/ }));
  expect(opener.openAddress).toHaveBeenCalledWith('https://partner.example/fado');

  // The same `page`, and so the same day id, is rendered again. The title is there without
  // waiting, and the calls stay at two: the lost one and its repeat.
  unmount();
  render(<DayActivities page={page} />);
  screen.getByText('Fado night');
  await act(async () => undefined);
  expect(calls).toHaveLength(2);
});

test.each([
  ['none are found', [200, { activities: [] }]],
  ['the place is too far away', [422, { error: 'No', error_type: 'location_too_far' }]],
] as const)('nothing is said of activities when %s', async (_, answer) => {
  scriptBackend({ [ACTIVITIES]: answer });
  render(<DayActivities page={pageWith()} />);
  // The heading shows while the answer is awaited. Afterwards the whole section has to be gone,
  // heading included.
  screen.getByText('Things to do nearby');
  // Each empty `act` lets pending promises and the updates they cause run before the tree is
  // looked at.
  await act(async () => undefined);
  await act(async () => undefined);
  expect(screen.toJSON()).toBeNull();
});

test('restaurants are looked for on demand, tell more in sight, and stay without a network', async () => {
  const restaurant: Restaurant = {
    location_id: 7,
    name: 'Ramiro',
    cuisine: ['A', 'B', 'C', 'D', 'E'],
  };
  // Comes only with the details, which are asked for once the row has been laid out. The
  // description is one character over the 150 that are shown.
  const more: Partial<Restaurant> = {
    rating: 4.5,
    num_reviews: 1234,
    description: 'x'.repeat(151),
    address: { city: 'Lisbon' },
    photos: [{ url: 'one.png' }, { url: 'two.png' }],
    booking_url: 'https://partner.example/table',
    web_url: 'https://partner.example/reviews',
  };
  const { calls } = scriptBackend({
    [RESTAURANTS]: [
      [200, { restaurants: [restaurant] }],
      [200, { restaurants: [restaurant] }],
    ],
    [DETAILS]: [200, { details: { 7: more } }],
  });
  const page = pageWith();
  render(<DayRestaurants page={page} />);
  // Nothing may be asked before the traveller presses the heading.
  expect(calls).toEqual([]);
  fireEvent.press(screen.getByText('Restaurants in This Area'));
  // Three of the five cuisines are named and the other two counted.
  await screen.findByText('A · B · C · +2');
  layOut('Ramiro');
  await screen.findByText(`${'x'.repeat(150)}…`);
  screen.getByText('Lisbon');
  screen.getByLabelText('Rated 4.5 out of 5, 1234 reviews');
  // Going back from the first photo wraps round to the last.
  fireEvent.press(screen.getByRole('button', { name: 'Previous: Ramiro' }));
  screen.getByText('2 / 2');
  fireEvent.press(screen.getByRole('button', { name: 'Book: Ramiro' }));
  expect(opener.openAddress).toHaveBeenCalledWith('https://partner.example/table');
  fireEvent.press(screen.getByRole('button', { name: 'View on TripAdvisor: Ramiro' }));
  expect(opener.openAddress).toHaveBeenCalledWith('https://partner.example/reviews');

  // Keeps the day id of `page`, so its restaurants are still known. The new page in the second
  // check has an id for which nothing was found, and is offered nothing offline.
  const offline = { ...page, offline: true };
  expect(dayRestaurants.areFor(offline)).toBe(true);
  expect(dayRestaurants.areFor(pageWith({ offline: true }))).toBe(false);
  screen.rerender(<DayRestaurants page={offline} />);
  screen.getByText('Ramiro');
});
