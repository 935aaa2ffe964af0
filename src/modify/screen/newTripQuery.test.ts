import { LOCALE_CODES } from '@/core/texts/locales';

import { readRequest } from '../../../server/planner/reading/readRequest';
import { newTripQuery } from './newTripQuery';

const trip = {
  ...{ from_date: '2027-12-30', to_date: '2028-01-02' },
  ...{ no_of_adults: 2, no_of_kids: 2, children_ages: [6, 9] },
};

test.each(LOCALE_CODES)(
  'the planner reads the dates and the travellers of the old trip in %s',
  (locale) => {
    const query = newTripQuery('Barcelona', trip, locale);
    expect(readRequest({ query, locale, focusTags: [], today: '2027-06-01' })).toMatchObject({
      wish: { fromDate: '2027-12-30', days: 4, taste: { adults: 2, kids: 2, ages: [6, 9] } },
    });
  },
);
