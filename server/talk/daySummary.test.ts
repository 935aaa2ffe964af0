import { openDatabase } from '../core/database';
import { tripWords } from '../planner/words/tripWords';
import { planner } from '../testing/plannedTrip';
import type { StoredDay } from '../trips/trips';
import { daySummary } from './daySummary';

const { planned, close } = planner();
const now = () => Date.parse('2027-05-03T12:00:00Z');
const database = openDatabase(':memory:', now);
afterAll(() => {
  close();
  database.close();
});

test('the ways of a day begin at the hotel', () => {
  const backend = { now, database, planningTime: 0, moveClock: () => undefined };
  const [, day] = planned('Rome, 3 days from 3 May 2027').days as [StoredDay, StoredDay];
  const from = (latitude: number) => {
    const hotel = { ...day.record.location_to_start, latitude };
    const there = { ...day, record: { ...day.record, location_to_start: hotel } };
    const told = daySummary(backend, there, 'tomorrow', tripWords('en'));
    return Number(/about (\d+) km/.exec(told)?.[1]);
  };
  // A degree is 111 km.
  expect(from(43) - from(42)).toBeGreaterThan(105);
});
