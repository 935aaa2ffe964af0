import type { TripStop } from '@/records/trip';

import { inOrder, orderOf } from './stopOrder';

/** Capitals are rows, small letters the keys of places that have waited or still wait. */
const stopsOf = (text: string): TripStop[] =>
  text.split(' ').map((name) => ({
    name,
    trip_day_destination_ids: (name.match(/[A-Z]/g) ?? []).map((row) => row.charCodeAt(0)),
    client_key: name.match(/[a-z]/)?.[0],
  }));

test.each([
  ['a stop that has joined stays behind the one before it', 'A B N C H', 'C B A H', 'C B N A H'],
  ['one that begins the day still does', 'N A B H', 'B A H', 'N B A H'],
  ['another bed stays last', 'A B K', 'B A H', 'B A K'],
  ['a stop has gone', 'A C H', 'C B A H', 'C A H'],
  ['two stops are one by now', 'AB C H', 'C B A H', 'C AB H'],
  ['one stop is two by now', 'A B C H', 'C AB H', 'C A B H'],
  ['a place that waits', 'A B x H', 'x B A H', 'x B A H'],
  ['a place that has arrived since', 'A B Xx H', 'x B A H', 'Xx B A H'],
  ['other stops than those of the order', 'A B', 'C D', 'A B'],
])('%s', (_, day, wanted, expected) => {
  const order = orderOf(stopsOf(wanted));
  const ordered = inOrder(stopsOf(day), order);
  expect(ordered.map(({ name }) => name).join(' ')).toBe(expected);
  // Its answer may be lost: then it is sent again, and shown over the backend's day until that.
  expect(inOrder(ordered, order)).toEqual(ordered);
});
