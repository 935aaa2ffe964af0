/*
 * Merges partial backend records into a list entry and checks when its prices count as stale.
 */
import { withChanges } from './withChanges';

const trip = { id: 1, name: 'Rome', from_date: '2027-06-10', price_trackings: [{ id: 2 }] };

test('prices that were found before the dates changed are marked as such', () => {
  const later = withChanges(trip, { id: 1, from_date: '2027-06-15', state: 'planned' });
  expect(later).toMatchObject({ from_date: '2027-06-15', price_trackings_stale: true });
  expect(later).not.toHaveProperty('state');
  expect(withChanges(trip, { id: 1, name: 'Roma' }).price_trackings_stale).toBeFalsy();
  // The mark outlives a later record that touches none of the priced fields.
  expect(withChanges(later, { id: 1, price_trackings: [] }).price_trackings_stale).toBe(true);
});
