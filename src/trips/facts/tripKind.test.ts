import { creatorNameOf, isOwnTrip, isUndatedPlan, plannedMonthOf } from './tripKind';

test.each([
  ['3', undefined, 3],
  [12, 5, 12],
  [0, 5, 5],
  [13, undefined, null],
  ['March', '4', 4],
  ['', undefined, null],
])('planned month %j, else %j of the trip behind it, is %j', (own, behind, expected) => {
  const trip = { id: 1, planned_month: own, trip: { planned_month: behind } };
  expect(plannedMonthOf(trip)).toBe(expected);
  expect(isUndatedPlan(trip)).toBe(expected !== null);
  expect(isUndatedPlan({ ...trip, from_date: '2026-05-01' })).toBe(false);
});

test('only the owner of a user trip owns it', () => {
  expect(isOwnTrip({ type: 'user_trip', user_id: 7 }, 7)).toBe(true);
  expect(isOwnTrip({ type: 'public_trip', user_id: 7 }, 7)).toBe(false);
  expect(isOwnTrip({ type: 'user_trip', user_id: 8 }, 7)).toBe(false);
  expect(isOwnTrip({ type: 'user_trip' }, undefined)).toBe(false);
});

test('the text "null" names no creator', () => {
  expect(creatorNameOf({ created_by: 'null' })).toBeNull();
  expect(creatorNameOf({ created_by: 'Ada' })).toBe('Ada');
});
