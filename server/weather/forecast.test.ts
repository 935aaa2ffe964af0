/*
 * Checks the generated forecasts against plain climate: warm summers, opposite seasons in the
 * south, cold winters in the far north. Each test passes a fixed moment, so the results don't
 * depend on the day it runs.
 */
import { placeForecast, type WeatherPlace } from './forecast';

const ROME = { name: 'Rome', latitude: 41.9, longitude: 12.5, timezone: 'Europe/Rome' };
const SYDNEY = { name: 'Sydney', latitude: -33.9, longitude: 151.2, timezone: 'Australia/Sydney' };
const TROMSO = { name: 'Tromsø', latitude: 69.6, longitude: 18.9, timezone: 'Europe/Oslo' };

const mean = (place: WeatherPlace, date: string) => {
  const days = placeForecast(place, Date.parse(date), 10).forecast!;
  return days.reduce((sum, { day }) => sum + day.maxtemp_c!, 0) / days.length;
};

test('summer is warm, also in the south', () => {
  expect(mean(ROME, '2027-07-10')).toBeGreaterThan(25);
  expect(mean(ROME, '2027-01-10')).toBeLessThan(17);
  expect(mean(SYDNEY, '2027-01-10') - mean(SYDNEY, '2027-07-10')).toBeGreaterThan(8);
  expect(mean(TROMSO, '2027-01-10')).toBeLessThan(3);
});

test('days and hours are those of the place', () => {
  // At 20:00 UTC it is already 07:00 on 11 January in Sydney, eleven hours ahead in summer, so the
  // first day is the 11th.
  const { forecast } = placeForecast(SYDNEY, Date.parse('2027-01-10T20:00Z'), 2);
  expect(forecast!.map(({ date }) => date)).toEqual(['2027-01-11', '2027-01-12']);
  expect(forecast![0].hours).toHaveLength(24);
  expect(forecast![0].astro).toEqual({ sunrise: '05:56 AM', sunset: '08:10 PM' });
});
