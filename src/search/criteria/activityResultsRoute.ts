import { carriedValue, carry } from '@/core/ui/carry';
import type { Activity } from '@/records/activity';
import { positionOf } from '@/trips/facts/position';

import { textsOf, wholeNumberIn } from './addressTexts';
import { type ForTripAddress, readForTrip } from './forTrip';
import { ACTIVITY_ORDERS, type ActivitySearch } from './searchActivities';

export type ActivityResultsAddress = ForTripAddress &
  Partial<Record<keyof ActivitySearch | 'offers' | 'place', string>>;

/** Where the activities of a search are shown. Without `offers` they are looked for there. */
export const activityResultsRoute = (search: ActivitySearch, offers?: Activity[]) => ({
  pathname: '/search/activity-results' as const,
  params: textsOf({ ...search, offers: offers && carry(offers) }),
});

/** An address may come from anywhere, so nothing in it is taken for granted. */
export function readActivityResults(address: ActivityResultsAddress) {
  const { location = '', start_date = '', end_date = '', sort } = address;
  const search: ActivitySearch = {
    location,
    start_date,
    end_date,
    sort: ACTIVITY_ORDERS.find((order) => order === sort) ?? 'DEFAULT',
    ...positionOf(address),
  };
  return {
    search,
    offers: carriedValue<Activity[]>(address.offers),
    /** The number of the activity that was the first in sight. */
    place: wholeNumberIn(address.place),
    forTrip: readForTrip(address),
  };
}

/** The form with the criteria of a search. */
export const activityFormRoute = ({ location, start_date, end_date, ...more }: ActivitySearch) => ({
  pathname: '/search' as const,
  params: textsOf({
    tab: 'activities',
    destination: location,
    startDate: start_date,
    endDate: end_date,
    ...more,
  }),
});
