/*
 * Checks which actions a page offers, in which order, and which of them are disabled. Pages are
 * built from a kind, an owner flag and a few trip fields, then run through the `when` and
 * `disabled` of the table for the pill or the menu. The names are compared as one string, so a
 * changed order fails as well as a missing action.
 */
import type { DayItinerary, Trip, TripKind } from '@/records/trip';

import type { ActionHost, ActionPage } from './action.types';
import { formatCount } from './formatCount';
import { tripActions } from './tripActions';

/**
 * Two stops with positions are the least that `hasFilm` accepts.
 */
const stops = [1, 2].map((latitude) => ({ latitude, longitude: 1 }));
const day: DayItinerary = { id: 70, transportation_mode: 'train', destinations: stops };
const shared: Partial<Trip> = { share_token: 'abc', is_public: true };

/**
 * Only what the conditions read is filled in, hence the cast. `trip` is spread last, so a case can
 * override the id or the route.
 */
function pageOf(tripType: TripKind, isOwner: boolean, trip: Partial<Trip>, shown?: DayItinerary) {
  const page = { tripType, isOwner, trip: { id: 7, route: stops, ...trip }, day: shown };
  return { ...page, postPlan: {}, copying: {} } as unknown as ActionPage;
}

/**
 * Added for the menu cases only: without `saving` neither `save` nor `saved` appears, which is why
 * the pills lack them.
 */
const saving = { status: 'unsaved', isOfflineMode: false } as ActionPage['saving'];

/** Those that take no press stand in brackets. */
const namesOf = (page: ActionPage, host: ActionHost) =>
  tripActions
    .filter(({ when }) => when(page, host))
    .map(({ key, disabled }) => (disabled?.(page) ? `(${key})` : key))
    .join(' ');

// The owner sees a disabled like in the pill and none in the menu. `transport` follows `save`
// because the order is that of the table.
test.each<[string, ActionPage, pill: string, menu: string]>([
  [
    'one’s own trip',
    pageOf('user_trip', true, {}),
    '(like) film posters copy share modify search documents expenses',
    'film posters copy share modify search documents expenses trackings save',
  ],
  [
    'a day of it',
    pageOf('user_trip', true, {}, day),
    '(like) film posters copy share modify search documents expenses transport',
    'film posters copy share modify search documents expenses trackings save transport',
  ],
  [
    'the shared trip of somebody else, with a poster',
    pageOf('public_trip', false, { ...shared, trip_summary_images: [{ image_url: '/1.png' }] }),
    'like film see-posters copy share',
    'like film see-posters copy share save',
  ],
  [
    'a day of it',
    pageOf('public_trip', false, shared, day),
    'like film copy share',
    'like film copy share save',
  ],
  [
    'a planned trip that nobody keeps',
    pageOf('trip', false, {}),
    '(like) film copy',
    '(like) film copy save',
  ],
])('what can be done with %s', (_, page, pill, menu) => {
  expect(namesOf(page, 'pill')).toBe(pill);
  expect(namesOf({ ...page, saving }, 'menu')).toBe(menu);
});

// `save` stays because its condition looks at `saving` alone, and the visitor's `share` because
// that trip already has its link.
test('without a network, nothing is offered that needs one', () => {
  const own = { ...pageOf('user_trip', true, {}, day), isCutOff: true };
  expect(namesOf({ ...own, saving }, 'menu')).toBe('film modify documents expenses save');
  const others = { ...pageOf('public_trip', false, shared), isCutOff: true };
  expect(namesOf(others, 'pill')).toBe('(like) film share');
});

// The action is kept in the list but disabled, so its label can tell why.
test('a trip that is still being checked is not changed meanwhile', () => {
  const page = pageOf('user_trip', true, {});
  expect(namesOf({ ...page, postPlan: { locked: true } as never }, 'menu')).toContain('(modify)');
});

// 999 and 1000 stand on both sides of the limit; 12,345 / 1000 = 12.345 is cut to one decimal,
// 12.3.
test.each([
  [0, '0'],
  [999, '999'],
  [1000, '1.0K'],
  [12_345, '12.3K'],
])('%i beside an icon', (count, text) => expect(formatCount(count)).toBe(text));
