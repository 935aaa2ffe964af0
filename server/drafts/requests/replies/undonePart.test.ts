import { planner } from '../../../testing/plannedTrip';
import { visitsOf } from '../../plan';
import { leftSo } from './undonePart';

const { planned, close } = planner();
afterAll(close);

test('what a message names and no order is about is told, unless it has been moved with the rest', () => {
  const { days } = planned('Rome, 3 days from 4 October 2027');
  const [dropped, moved, left] = days
    .flatMap(visitsOf)
    .map((stop) => ({ place: { key: stop.stop_key!, name: stop.name!, kinds: [] }, stop }));
  const said = [
    [dropped, moved, left].map((one) => ({ is: 'place', value: one!.place, said: '' })),
  ];
  const orders = [{ do: 'drop' as const, days: null, what: [{ place: dropped!.place }] }];
  const later = days.map((day) => ({
    ...day,
    content: {
      ...day.content,
      entries: day.content.entries.map((entry) =>
        entry.is === 'stop' && entry.stop === moved!.stop.trip_day_destination_id
          ? { ...entry, from: entry.from! + 60 }
          : entry,
      ),
    },
  }));
  const told = leftSo({ said, orders }, orders, { days }, { days: later });
  expect(told).toEqual([left!.stop.name]);
});
