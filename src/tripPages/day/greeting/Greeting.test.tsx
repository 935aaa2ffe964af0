import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';
import type { DayItinerary, TripStop } from '@/records/trip';

import type { DayPage } from '../day.types';
import { Greeting } from './Greeting';

const pass = (ms: number) => act(() => clock.advance(ms));

const at = (metres: number) => ({ latitude: 38.7 + metres / 111_195, longitude: -9.1 });
const tower: TripStop = { id: 12, name: 'Tower', types: ['museum'], ...at(0) };
const hotel: TripStop = { id: 13, name: 'Inn', types: ['lodging'], ...at(100) };
const standAt = (metres: number) =>
  jest.spyOn(location, 'lastKnown').mockResolvedValue({ ...at(metres), accuracy: 5, timestamp: 0 });
const openDay = async (day: Partial<DayItinerary>, more: Partial<DayPage> = {}) => {
  render(<Greeting page={{ day: { id: 7, ...day }, ...more } as DayPage} />);
  await pass(100);
  return !!screen.queryByText('You’re at Tower');
};
const close = async () => {
  fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  await pass(400);
  screen.unmount();
};

test('only near a sight that is closest, and without asking for a permission', async () => {
  standAt(0);
  expect(await openDay({ destinations: [tower] })).toBe(false);
  jest.spyOn(location, 'permission').mockResolvedValue('granted' as never);
  standAt(251);
  expect(await openDay({ destinations: [tower] })).toBe(false);
  standAt(60);
  expect(await openDay({ destinations: [tower, hotel] })).toBe(false);
  expect(await openDay({ destinations: [tower], location_for_sleep: tower })).toBe(false);
});

test('once a day at each, until the traveller wants no more', async () => {
  jest.spyOn(location, 'permission').mockResolvedValue('granted' as never);
  standAt(249);
  const showStop = jest.fn();
  const day = { destinations: [hotel, tower] };
  standAt(0);
  expect(await openDay(day, { showStop })).toBe(true);
  fireEvent.press(screen.getByText('See what’s here'));
  await pass(400);
  expect(showStop).toHaveBeenCalledWith(1);
  screen.unmount();
  expect(await openDay(day)).toBe(false);

  await clock.advance(86_400_000);
  // Without a network there is no page of the place.
  const known = { destinations: [{ ...tower, share_token: 'place-12' }] };
  expect(await openDay(known, { showStop, isCutOff: true })).toBe(true);
  expect(screen.queryByText('Find something to do')).toBeNull();
  expect(screen.queryByText('Comment or recommend')).toBeNull();
  fireEvent.press(screen.getByText('See what’s here'));
  await pass(400);
  expect(showStop).toHaveBeenLastCalledWith(0);
  screen.unmount();

  await clock.advance(86_400_000);
  expect(await openDay(day)).toBe(true);
  fireEvent.press(screen.getByRole('switch'));
  await close();
  await clock.advance(86_400_000);
  expect(await openDay(day)).toBe(false);
});
