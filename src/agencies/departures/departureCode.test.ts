import { parseDepartureCode } from './departureCode';

jest.mock('@/platform/app/build', () => ({
  build: { value: (name: string) => (name === 'websiteUrl' ? 'https://velmora.example' : '') },
}));

test.each([
  [' aB12cd ', 'aB12cd'],
  ['aB١٢cd', 'aB12cd'],
  ['aB12c', null],
  ['aB12cdé', null],
  ['https://velmora.example/departures/aB12cd/?from=mail#top', 'aB12cd'],
  ['https://velmora.example/departures/aB12cd/more', 'aB12cd'],
  ['https://velmora.example/departures', null],
  ['WWW.velmora.example/aB12cd', 'aB12cd'],
  ['//aB12cd', 'aB12cd'],
  ['/trips/aB12cd', null],
  ['https://shop.velmora.example/aB12cd', null],
  ['https://velmora.example.evil.example/aB12cd', null],
  ['mobile://departures/aB12cd', null],
  ['code aB12cd', null],
  ['', null],
])('%j holds the code %j', (given, code) => {
  expect(parseDepartureCode(given)).toBe(code);
});
