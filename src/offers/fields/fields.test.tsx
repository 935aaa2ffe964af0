/*
 * Renders the date and room fields in small forms that keep the value in state, and presses
 * through them by their accessible names. For dates each answer is collected in a list, so the
 * tests see when onChange is called as well as with what; for rooms just the latest value counts.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { clock } from '@/platform/clock/clock';
import type { Party } from '@/records/flightOffer';

import type { DateRange } from './dateRange';
import { DateRangeField } from './DateRangeField';
import { RoomsField } from './RoomsField';

const button = (name: string | RegExp) => screen.getByRole('button', { name });
const press = (name: string | RegExp) => fireEvent.press(button(name));
/**
 * Moves the clock on within act, so that React has settled the closing before the test presses the
 * field again.
 */
const sheetCloses = () => act(() => clock.advance(1000));

// Months count from 0, so this is March 10, 2025: the first test relies on it for the month shown
// and for March 9 being disabled.
beforeEach(() => jest.spyOn(clock, 'today').mockReturnValue(new Date(2025, 2, 10)));

/**
 * Gives back the very array that change goes on filling, so it can be read again after each press.
 * The state is set as well, or the field would keep showing the first dates.
 */
function showDates(begin: DateRange, oneWay = false) {
  const told: DateRange[] = [];
  function Form() {
    const [dates, setDates] = useState(begin);
    const change = (next: DateRange) => {
      told.push(next);
      setDates(next);
    };
    return (
      <DateRangeField
        {...dates}
        oneWay={oneWay}
        onChange={change}
        startLabel="Departure"
        endLabel="Return"
      />
    );
  }
  render(<Form />);
  return told;
}

test('dates are chosen from today on, and told when the traveller is done', async () => {
  const told = showDates({ start: '', end: '' });
  press('Departure, Choose a day');
  await screen.findByText('March 2025');
  expect(button(/March 9, 2025/)).toBeDisabled();
  expect(button('Done')).toBeDisabled();
  press(/March 20, 2025/);
  // A day before the first turns the two round.
  press(/March 14, 2025/);
  // Both days are pressed by now, and still nothing is told before Done.
  expect(told).toEqual([]);
  press('Done');
  expect(told).toEqual([{ start: '2025-03-14', end: '2025-03-20' }]);

  await sheetCloses();
  // Opened from the return, a single press moves the end from the 20th to the 22nd and leaves the
  // start alone.
  press('Return, Mar 20, 2025');
  press(/March 22, 2025/);
  press('Done');
  expect(told[1]).toEqual({ start: '2025-03-14', end: '2025-03-22' });

  await sheetCloses();
  // Close without Done drops the day that was pressed: the field still reads Mar 14 and no third
  // answer is told.
  press('Departure, Mar 14, 2025');
  press(/March 25, 2025/);
  press('Close');
  await sheetCloses();
  button('Departure, Mar 14, 2025');
  expect(told).toHaveLength(2);
});

test('one way takes a single press', async () => {
  const told = showDates({ start: '2025-04-02', end: '2025-04-09' }, true);
  expect(screen.queryByText('Return')).toBeNull();
  press('Departure, Apr 2, 2025');
  await screen.findByText('April 2025');
  // No Done is needed here, and the return of April 9 that was handed in comes back empty.
  press(/April 5, 2025/);
  expect(told).toEqual([{ start: '2025-04-05', end: '' }]);
});

test('each room has its own guests, and each child an age', async () => {
  let told: Party[] = [];
  function Form() {
    const [rooms, setRooms] = useState<Party[]>([{ adults: 2, children: [] }]);
    told = rooms;
    return <RoomsField rooms={rooms} onChange={setRooms} />;
  }
  render(<Form />);
  press('Rooms and guests, 1 room · 2 adults');
  await screen.findByText('Room 1');
  expect(screen.queryByRole('button', { name: 'Remove room 1' })).toBeNull();
  // Each press adds a child of 5 years; the second one is then set to 1, which gives [5, 1].
  press('More Children');
  press('More Children');
  press('Child 2, 5 years');
  fireEvent.press(screen.getByRole('radio', { name: '1 year' }));
  press('Add a room');
  expect(told).toEqual([
    { adults: 2, children: [5, 1] },
    { adults: 2, children: [] },
  ]);
  button('Rooms and guests, 2 rooms · 4 adults, 2 kids');
  press('Remove room 1');
  expect(told).toEqual([{ adults: 2, children: [] }]);
});
