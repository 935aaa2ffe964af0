import { LOCALE_CODES } from '@/core/texts/locales';

import { readRequest } from '../../../server/planner/reading/readRequest';
import { newTripQuery } from './newTripQuery';

const dates = { from_date: '2027-12-30', to_date: '2028-01-02' };
const parties = [
  { adults: 1, kids: 0, ages: [] },
  { adults: 1, kids: 1, ages: [8] },
  { adults: 3, kids: 2, ages: [6, 9] },
];

/** What the old trip was asked with, for other dates and before others came along. */
const asked = '2 days in Barcelona with our twins (4), slowly, my mum is in a wheelchair';

test.each(LOCALE_CODES)(
  'the planner reads the dates and the travellers of the old trip in %s, and what it was asked with',
  (locale) => {
    for (const taste of parties) {
      const { adults: no_of_adults, kids: no_of_kids, ages: children_ages } = taste;
      const trip = { ...dates, no_of_adults, no_of_kids, children_ages };
      const query = newTripQuery(`${asked}\nAdd Seville`, trip, locale);
      expect(readRequest({ query, locale, focusTags: [], today: '2027-06-01' })).toMatchObject({
        wish: {
          fromDate: '2027-12-30',
          days: 4,
          places: [{ city: { city: 'Barcelona' } }, { city: { city: 'Seville' } }],
          taste: { ...taste, gentle: true, pace: 'relaxed' },
        },
      });
    }
  },
);
