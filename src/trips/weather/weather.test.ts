import { scriptBackend } from '@/core/client/scriptedBackend';
import type { PlaceForecast } from '@/records/weather';

import { estimateTransitionHour } from './estimateTransitionHour';
import { fetchWeatherForDay } from './fetchWeather';
import { formatHourLabel, getHourlyForecast, getSplitHourlyForecast } from './hourlyWeather';
import { nightPlace } from './nightPlace';
import { formatTemperature, getWeatherEmoji, getWeatherSummary } from './weatherSummary';

const place = (hours: number[], temp_c: number, sunrise = '06:00 AM'): PlaceForecast => ({
  current: { temp_c },
  forecast: [
    {
      date: '2026-05-01',
      day: { maxtemp_c: 20, condition: { text: 'Sunny' } },
      astro: { sunrise, sunset: '07:30 PM' },
      hours: hours.map((hour) => ({
        time: `2026-05-01 ${String(hour).padStart(2, '0')}:00`,
        temp_c,
        chance_of_rain: '40',
      })),
    },
  ],
});

test('a bed that is not on the map has the weather of the last stop that is', () => {
  const [castle, square] = [
    { name: 'Castle', latitude: 38.71, longitude: -9.13 },
    { name: 'Square', latitude: 38.7, longitude: -9.14 },
  ];
  const bed = { name: 'Memmo Alfama' };
  const day = { id: 1, location_for_sleep: bed, destinations: [castle, square, bed] };
  expect(nightPlace(day)).toBe(square);
  expect(nightPlace({ ...day, location_for_sleep: castle })).toBe(castle);
  expect(nightPlace({ ...day, destinations: [] })).toBe(bed);
});

test('the forecast is asked for by position, else by name, and every failure is none', async () => {
  const weather = { arrival: place([9], 10) };
  const { calls } = scriptBackend({
    'GET /weather/forecast': [[200, { weather }], [200, {}], [500], 'lost'],
  });
  const sea = { latitude: 0, longitude: 5, name: 'São Tomé' };
  const home = { latitude: 1.5, longitude: 2 };
  expect(await fetchWeatherForDay({ arrival: sea, departure: home })).toEqual(weather);
  expect(calls[0].url.search).toBe(
    '?days=2&city=S%C3%A3o+Tom%C3%A9&start_latitude=1.5&start_longitude=2',
  );
  for (let i = 0; i < 3; i++) expect(await fetchWeatherForDay({ arrival: home })).toBeNull();
  expect(await fetchWeatherForDay({ arrival: {} })).toBeNull();
  expect(calls).toHaveLength(4);
});

test('a summary needs a temperature; its conditions fall back to the day', () => {
  expect(getWeatherSummary(place([], 12), '2026-05-01')).toMatchObject({
    temp: 12,
    tempHigh: 20,
    conditionText: 'Sunny',
    sunset: '07:30 PM',
  });
  expect(getWeatherSummary(place([], 12), '2026-05-09')).toMatchObject({ temp: 12 });
  expect(getWeatherSummary({ forecast: place([], 1).forecast }, '2026-05-09')).toBeNull();
});

test('hours come with sunrise and sunset among them', () => {
  const items = getHourlyForecast(place([5, 6, 20], 10.4), '2026-05-01');
  expect(items.map((item) => item.key)).toEqual(['h5', 'h6', 'sunrise', 'sunset', 'h20']);
  expect(items[3].label).toBe('19:30');
  expect(items[0]).toMatchObject({ temp: 10, chanceOfRain: 40, label: '5AM' });
  expect(getHourlyForecast(place([6], 10, '6:45'))).toHaveLength(2);
});

test('a travel day changes places at the hour of arrival', () => {
  const split = getSplitHourlyForecast({
    departureWeather: place([6, 9, 12, 15, 18, 21], 5),
    arrivalWeather: place([6, 9, 12, 15, 21], 25),
    transitionHour: 13,
    departureName: 'Bern',
    arrivalName: 'Rome',
  });
  expect(split.map((item) => `${item.key} ${item.locationName}`)).toEqual([
    'h6 Bern',
    'sunrise Bern',
    'h9 Bern',
    'h12 Bern',
    'h15 Rome',
    'h18 Bern',
    'sunset Rome',
    'h21 Rome',
  ]);
});

const north = (km: number) => ({ latitude: 10 + km / 111.195, longitude: 10 });
test.each([
  [[north(0)], 'car', null],
  [[north(0), north(240)], 'car', 13],
  [[north(0), north(240)], 'ferry', 13],
  [[north(0), north(40), north(900)], undefined, 10],
  [[north(0), {}], 'car', 11],
  [[north(0), north(100)], 'walking', 23],
])('the middle of a travel day %#', (stops, mode, hour) => {
  expect(estimateTransitionHour(stops, mode)).toBe(hour);
});

test('texts', () => {
  expect([0, 9, 12, 15, 24].map(formatHourLabel)).toEqual(['12AM', '9AM', '12PM', '3PM', '12AM']);
  expect([21.5, -0.4, null].map((degrees) => formatTemperature(degrees))).toEqual([
    '22°C',
    '0°C',
    '',
  ]);
  expect(
    ['Partly cloudy', 'Patchy light rain with thunder', 'Hot', ''].map(getWeatherEmoji),
  ).toEqual(['⛅', '⛈️', '🌤️', '']);
});
