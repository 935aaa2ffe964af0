import {
  packageAddress,
  packageBody,
  packageQueryParams,
  readPackageAddress,
} from './packageQuery';

const paramsOf = (query: Parameters<typeof packageQueryParams>[0]) =>
  decodeURIComponent(packageQueryParams(query));

test.each([
  [{}, ''],
  [{ budget: 0, days: 0, trip: 0, country: [], ages: [] }, ''],
  [{ party: 3 }, 'party=3'],
  [
    { party: 9, adults: 2, ages: [5, 0], country: ['PT', 'ES'] },
    'country[]=PT&country[]=ES&party=4&adults=2&ages[]=5&ages[]=0&locale=en',
  ],
])('%j is searched with "%s"', (query, params) => expect(paramsOf(query)).toBe(params));

test('a travel request says only what is known', () => {
  expect(packageBody({ place: 'Peru', adults: 1, ages: [], budget: null })).toEqual({
    place: 'Peru',
    party: 1,
    adults: 1,
  });
});

test('an address holds a search, and nothing that is none', () => {
  const query = { place: 'Peru', country: ['PE'], days: 12, party: 3, adults: 2, ages: [0] };
  expect(readPackageAddress(packageAddress(query))).toMatchObject(query);
  const read = readPackageAddress({
    days: '-2',
    budget: '7.9',
    trip: 'abc',
    ages: '3, 17,18,x,,5',
  });
  expect(read).toMatchObject({ days: null, budget: 7, trip: null, ages: [3, 17, 5] });
  expect(readPackageAddress({ ages: '1,2,3,4,5,6,7,8' }).ages).toHaveLength(6);
});
