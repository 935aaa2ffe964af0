import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { tripCache } from '@/trips/copies/tripCache';
import { setActive } from '@/platform/app/appState.node';
import { clock } from '@/platform/clock/clock';
import type { DayItinerary, Trip } from '@/records/trip';
import type { PlaceForecast } from '@/records/weather';
import { dateAfter, localToday } from '@/trips/facts/tripDates';

import type { Overview } from '../overview.types';
// Else it would load in the middle of a test, which takes its time.
import './CardAlarms';
import { daysAtHand } from './daysAtHand';
import { hoursToShow } from './hoursToShow';
import { TodaySection } from './TodaySection';

jest.mock('expo-router', () => jest.requireActual('@/core/ui/expoRouter.node'));

const forecast = (name: string, temp_c: number, ...dates: string[]): PlaceForecast => ({
  location: { name },
  current: { temp_c: 99 },
  forecast: dates.map((date) => ({
    date,
    day: { mintemp_c: temp_c - 5, maxtemp_c: temp_c, daily_chance_of_rain: 40 },
    hours: Array.from({ length: 24 }, (_, hour) => ({
      time: `${date} ${String(hour).padStart(2, '0')}:00`,
      temp_c,
    })),
  })),
});

const HOUR = 3_600_000;
const night = { latitude: 38.7, longitude: -9.1, name: 'Hotel Mundial' };
const day = (id: number, name: string): DayItinerary => ({
  id,
  day_index: id,
  name,
  location_for_sleep: night,
});
const today = localToday();
const yesterday = dateAfter(today, -1);
const tomorrow = dateAfter(today, 1)!;
const trip: Trip = {
  id: 7,
  type: 'user_trip',
  user_id: 1,
  state: 'planned',
  from_date: yesterday,
  to_date: today,
  day_itineraries: [day(1, 'Alfama'), day(2, 'Belém')],
};
const openDay = jest.fn();
const shown = (fields: Partial<Overview> = {}) =>
  ({
    trip,
    tripType: 'user_trip',
    isOwner: true,
    offline: false,
    today,
    dateThere: today,
    openDay,
    ...fields,
  }) as Overview;

test('its traveller sees the days at hand, and everybody those of a public trip', () => {
  const names = (page: { trip: Trip; isOwner: boolean }) =>
    daysAtHand({ ...page, dateThere: today }).map((near) => `${near.when} ${near.day.name}`);
  expect(names({ trip, isOwner: true })).toEqual(['today Belém']);
  expect(names({ trip, isOwner: false })).toEqual([]);
  expect(names({ trip: { ...trip, type: 'public_trip' }, isOwner: false })).toHaveLength(1);
  expect(names({ trip: { ...trip, state: 'planning' }, isOwner: true })).toEqual([]);
  // Long trips may keep their days in their chapters only.
  const { day_itineraries, ...long } = trip;
  const trip_sections = [{ id: 1, section_number: 1, day_itineraries }];
  expect(names({ trip: { ...long, trip_sections }, isOwner: true })).toHaveLength(1);
});

test.each([
  ['today', 'Lisbon', 21, ['h21', 'h22', 'h23']],
  ['today', 'Porto', 10, ['h12 Porto', 'h15', 'h18', 'h21']],
  ['tomorrow', 'Porto', 21, ['h6 Lisbon', 'h9', 'h12 Porto', 'h15', 'h18', 'h21']],
] as const)('the hours of %s on the way to %s at %i:00', (when, to, hour, expected) => {
  const stops = [night, night, { latitude: 41.15, longitude: -8.6 }];
  const atHand = { when, day: { id: 1, date: today, destinations: stops } };
  const weather = { arrival: forecast(to, 9, today), departure: forecast('Lisbon', 15, today) };
  const hours = hoursToShow(atHand, weather, hour);
  expect(hours.map(({ key, place }) => (place ? `${key} ${place}` : key))).toEqual(expected);
});

test('today has its weather, and is the way to its stops', async () => {
  const arrival = forecast('Lisbon', 22, today);
  scriptBackend({ 'GET /weather/forecast': [200, { weather: { arrival } }] });
  render(<TodaySection page={shown()} />);
  fireEvent.press(screen.getByRole('button', { name: /^Today, .*Belém/ }));
  expect(openDay).toHaveBeenCalledWith(expect.objectContaining({ id: 2 }));
  await screen.findByText('17°C–22°C');
  screen.getByText('40%');
});

test('the weather of today begins with the hour it is, however long the page is open', async () => {
  const arrival = forecast('Lisbon', 22, today);
  scriptBackend({ 'GET /weather/forecast': [200, { weather: { arrival } }] });
  const hoursLeft = () => screen.queryAllByText(/^\d+:00$/).map(({ props }) => props.children);
  render(<TodaySection page={shown()} />);
  await screen.findByText('17°C–22°C');
  const [first, next] = hoursLeft();
  await act(() => clock.advance(HOUR));
  expect(first).toBe(`${new Date(clock.now() - HOUR).getHours()}:00`);
  expect(hoursLeft()[0]).toBe(next);
});

test('whoever looks at the page again sees what is foreseen by then', async () => {
  const foreseen = (temp: number) =>
    [200, { weather: { arrival: forecast('Lisbon', temp, today) } }] as const;
  scriptBackend({ 'GET /weather/forecast': [foreseen(22), foreseen(15)] });
  render(<TodaySection page={shown()} />);
  await screen.findByText('17°C–22°C');
  await act(async () => setActive(true));
  await screen.findByText('10°C–15°C');
});

test('what the page learns of the weather is there without a network, though the trip was saved before', async () => {
  await tripCache.saveTrip(trip, trip.day_itineraries!);
  const arrival = forecast('Lisbon', 22, today);
  scriptBackend({ 'GET /weather/forecast': [200, { weather: { arrival } }] });
  render(<TodaySection page={shown()} />);
  await screen.findByText('17°C–22°C');
  await act(tripCache.whenIdle);
  screen.unmount();
  render(<TodaySection page={shown({ offline: true })} />);
  await screen.findByText('17°C–22°C');
});

test('without a network, what was saved as the weather of tomorrow tells that of today', async () => {
  const weather = (arrival: PlaceForecast) => ({ arrival, departure: null });
  await tripCache.saveTrip(trip, trip.day_itineraries!, {
    weather: {
      days: {
        today: weather(forecast('Lisbon', 30, yesterday!, today)),
        tomorrow: weather(forecast('Lisbon', 12, yesterday!, today)),
      },
      fetchedAt: new Date(Date.now() - 86_400_000).toISOString(),
      tripFromDate: yesterday!,
    },
  });
  const { names } = scriptBackend({ 'GET /weather/forecast': 'lost' });
  render(<TodaySection page={shown({ offline: true })} />);
  await screen.findByText('7°C–12°C');
  expect(names()).toEqual([]);
  screen.unmount();

  render(<TodaySection page={shown()} />);
  await screen.findByText('7°C–12°C');
  screen.unmount();

  // The temperature of the moment of saving is none of today's.
  const later = { ...trip, from_date: today, to_date: tomorrow };
  render(<TodaySection page={shown({ offline: true, trip: later })} />);
  await act(async () => undefined);
  expect(screen.queryByText(/99/)).toBeNull();
});

test('how warm it was when the network went is no weather of another day, also without a copy', async () => {
  const unsaved = { ...trip, id: 8 };
  const arrival = forecast('Lisbon', 22, tomorrow);
  scriptBackend({ 'GET /weather/forecast': [200, { weather: { arrival } }] });
  render(<TodaySection page={shown({ trip: unsaved })} />);
  await screen.findByText('99°C');
  screen.rerender(<TodaySection page={shown({ trip: unsaved, offline: true })} />);
  await waitFor(() => expect(screen.queryByText('99°C')).toBeNull());
});
