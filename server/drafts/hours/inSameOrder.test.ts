import { entriesOf } from '../../trips/hours/dayEntries';
import { planner } from '../../testing/plannedTrip';
import { draftDays } from '../draftDays';

const { planned, close } = planner();
afterAll(close);

test('a coffee break finds its hour beside a stop that is nowhere on the map', () => {
  const trip = planned('Porto, 3 and 4 May 2027\nDay 1\n10:00 Ribeira\nCall mum at 18:00\nDay 2');
  const { result } = trip.ask('A coffee break on day 1 in the afternoon');
  const [day] = 'changes' in result ? draftDays(trip.days, result.changes) : [];
  const hours = day && entriesOf(day).map(({ stop, from }) => [stop?.name, from]);
  expect(hours).toEqual([
    ['Ribeira', 600],
    [expect.any(String), 930],
    ['Call mum', 1080],
  ]);
});
