import { carriedValue, carry } from '@/core/ui/carry';
import type { CruiseSearchForm } from '@/records/cruiseSailing';

type Field = 'start_date' | 'end_date' | 'min_duration' | 'max_duration' | 'destinations';
export type CruiseResultsAddress = Partial<Record<Field | 'opener' | 'trip_preference_id', string>>;

const fieldsOf = ({ selected_destinations, ...form }: CruiseSearchForm) => ({
  ...form,
  ...(selected_destinations.length && { destinations: selected_destinations.join(',') }),
});

/** Where the cruises of a search are shown, with prices that come in there. Trackings belong to the trip. */
export const cruiseResultsRoute = (form: CruiseSearchForm, tripId?: number) => ({
  pathname: '/search/cruise-results' as const,
  params: {
    ...fieldsOf(form),
    ...(tripId && { trip_preference_id: String(tripId) }),
    opener: carry(true),
  } as Record<string, string>,
});

/** Also what the form begins with. */
export const readCruiseForm = (address: CruiseResultsAddress): CruiseSearchForm => ({
  start_date: address.start_date ?? '',
  end_date: address.end_date ?? '',
  min_duration: address.min_duration ?? '3',
  max_duration: address.max_duration ?? '9',
  selected_destinations: address.destinations?.split(',').filter(Boolean) ?? [],
});

/** After a reload and from a link there is no screen of this search to go back to. */
export const hasOpener = ({ opener }: CruiseResultsAddress): boolean => !!carriedValue(opener);

/** The form with the criteria of a search. */
export const cruiseFormRoute = (form: CruiseSearchForm) => ({
  pathname: '/search' as const,
  params: { tab: 'cruise', ...fieldsOf(form) } as Record<string, string>,
});
