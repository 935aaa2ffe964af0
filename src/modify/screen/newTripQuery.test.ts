/*
 * Builds the request for a new trip out of a declined change and hands it to the planner's own
 * reader, in each language of `LOCALE_CODES`, so wording that the reader can't follow fails here.
 * The second test covers help that brings neither a query nor a number of days.
 */
import { LOCALE_CODES } from '@/core/texts/locales';

import { readRequest } from '../../../server/planner/reading/readRequest';
import { newTripQuery } from './newTripQuery';

/**
 * Four days over the turn of the year. Five days from the same start end on 2028-01-03, which
 * tells a computed end from the trip's own.
 */
const dates = { from_date: '2027-12-30', to_date: '2028-01-02' };
/**
 * None of these matches the twins of 4 in the query, so the expected taste shows that the old
 * trip's travellers win.
 */
const parties = [
  { adults: 1, kids: 0, ages: [] },
  { adults: 1, kids: 1, ages: [8] },
  { adults: 3, kids: 2, ages: [6, 9] },
];

const help = {
  kind: 'new_trip',
  query: '5 days in Seville with our twins (4), slowly, my mum is in a wheelchair',
  days: 5,
} as const;

test.each(LOCALE_CODES)(
  'the planner reads the request of the new trip, with its dates and the travellers of the old one, in %s',
  (locale) => {
    for (const taste of parties) {
      const { adults: no_of_adults, kids: no_of_kids, ages: children_ages } = taste;
      const trip = { ...dates, no_of_adults, no_of_kids, children_ages };
      const refusal = { help, refused: 'Rather Seville', wishes: ['Rather Seville\nNo museums'] };
      const query = newTripQuery(refusal, trip, locale);
      expect(query).toMatch(/wheelchair\nNo museums\n2027-12-30 – 2028-01-03\n/);
      expect(readRequest({ query, locale, focusTags: [], today: '2027-06-01' })).toMatchObject({
        wish: {
          fromDate: '2027-12-30',
          days: 5,
          places: [{ city: { city: 'Seville' } }],
          taste: { ...taste, gentle: true, pace: 'relaxed' },
        },
      });
    }
  },
);

test('where the planner writes no request, the wish is one', () => {
  const refusal = { help: { kind: 'new_trip' as const }, refused: 'Rather Seville', wishes: [''] };
  const trip = { ...dates, no_of_adults: 1 };
  expect(newTripQuery(refusal, trip, 'en')).toBe(
    'Rather Seville\n2027-12-30 – 2028-01-02\n1 adult',
  );
});
