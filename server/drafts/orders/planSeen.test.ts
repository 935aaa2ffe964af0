/*
 * Plans a whole trip with the shared test planner and checks what planSeen makes of its stored
 * days; the planner is closed after the last test.
 */
import { planner } from '../../testing/plannedTrip';
import { planSeen } from './planSeen';

const { planned, close } = planner();
afterAll(close);

test('a planned trip has its towns, its stops with what they are called, and its meals', () => {
  const { days } = planSeen(planned('Lisbon from 2 to 5 May 2027').days, '2027-03-01');
  expect(days.map(({ date, town }) => `${date} ${town}`)).toEqual(
    [2, 3, 4, 5].map((day) => `2027-05-0${day} Lisbon`),
  );
  // A stop whose hour is null would fail here.
  const tower = days[0]!.stops.find(({ name }) => name === 'Belém Tower');
  expect(tower).toMatchObject({ kinds: ['tower'], at: expect.any(Number) });
  expect(days[0]!.meals.map(({ meal }) => meal)).toEqual(['lunch', 'dinner']);
});
