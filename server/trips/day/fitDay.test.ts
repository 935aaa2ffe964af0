/*
 * Checks what fitDay does when one more stop comes into a day, with real places of the guide.
 * First a long meal pushes a garden late, so that its opening on the date decides; then two stops
 * claim the same hour.
 */
import { allCities } from '../../planner/guide/places';
import type { DayEntry } from './dayEntries';
import { fitDay } from './fitDay';

const lisbon = allCities().find(({ city }) => city === 'Lisbon')!;
const { id, name, lat, lng } = lisbon.sights.find((sight) => sight.name === 'Jardim da Estrela')!;
const spot = { latitude: lat, longitude: lng };
const garden: DayEntry = { is: 'stop', stop: { id, name, ...spot }, from: null, to: null };
const onMap = lisbon.sights.find((sight) => sight.name === 'Miradouro de Santa Luzia')!;
const busyUntil = (to: number): DayEntry => ({ is: 'meal', meal: 'lunch', from: 540, to });

// The meal starts at 540, so the garden, an hour long, can only follow it. After 1200 it would end
// at 1260, still before the day's end of 1410: its own windows in February refuse it.
test.each([
  ['2027-02-13', 840, 'fits'],
  ['2027-02-13', 1200, 'is too late'],
  ['2027-06-13', 1140, 'fits'],
])('a garden on %s after %i minutes %s', (date, until, outcome) => {
  const day = { id: 1, date, location_to_start: { name: 'Bed', ...spot } };
  const fitted = fitDay(day, [busyUntil(until)], garden);
  const visit = fitted?.entries.find(({ stop }) => stop);
  expect(visit ? 'fits' : 'is too late').toBe(outcome);
});

test('what comes in gives up its hour where another stop has the same one', () => {
  const hour = { from: 660, to: 720 };
  const [there, added] = [garden.stop, { ...onMap, latitude: onMap.lat, longitude: onMap.lng }].map(
    ({ id, name, latitude, longitude }): DayEntry => ({
      is: 'stop',
      ...hour,
      stop: { id, name, latitude, longitude, visit: { ...hour, is_written: true } },
    }),
  );
  const day = { id: 1, date: '2027-06-13', location_to_start: { name: 'Bed', ...spot } };
  // Holding both at 660 leaves no order, so the next try frees only the added stop.
  const { entries } = fitDay(day, [there], added)!;
  const begins = entries.map(({ stop, from }) => [stop!.name, from === hour.from]);
  expect(Object.fromEntries(begins)).toEqual({ [garden.stop.name!]: true, [onMap.name]: false });
});
