import { useTexts } from '@/core/texts/useTexts';
import { PickerField } from '@/core/ui/PickerField';
import type { FieldPlace } from '@/maps/places/place.types';
import { PlaceField } from '@/maps/places/PlaceField';
import { DateRangeField } from '@/offers/fields/DateRangeField';

import { activityResultsRoute, readActivityResults } from '../criteria/activityResultsRoute';
import {
  ACTIVITY_ORDERS,
  type ActivityOrder,
  searchActivities,
} from '../criteria/searchActivities';
import { activityFormTexts } from './activityFormTexts';
import { datesInAddress } from './addressDates';
import { placeInAddress, searchedPlace } from './addressPlace';
import { createSearchForm } from './createSearchForm';
import { placeFormTexts } from './placeFormTexts';
import type { SearchFormProps } from './searchForm.types';
import { SearchFormFrame } from './SearchFormFrame';
import { useSearchForm } from './useSearchForm';

interface Values {
  place: FieldPlace;
  /** "YYYY-MM-DD", or empty: any day will do. */
  start: string;
  end: string;
  sort: ActivityOrder;
}

const formFor = (address: SearchFormProps['address']) =>
  createSearchForm({
    values: {
      place: placeInAddress(address),
      ...datesInAddress(address),
      sort: readActivityResults(address).search.sort,
    } satisfies Values,
    missing: ({ place }) => (place.text.trim() ? null : placeFormTexts.t('search.enter_location')),
    searchOf: ({ place, start, end, sort }) => ({
      ...searchedPlace(place),
      start_date: start,
      end_date: end,
      sort,
    }),
    find: searchActivities,
    failure: () => activityFormTexts.t('activity.search_error'),
  });

/** What to do somewhere, on some days. */
export function ActivityForm({ address, isAsked, onFound, ...frame }: SearchFormProps) {
  const t = useTexts(activityFormTexts, placeFormTexts);
  const { form, values, isSearching, problem, submit } = useSearchForm(
    () => formFor(address),
    isAsked,
    ({ search, offers }) => onFound(activityResultsRoute(search, offers)),
  );
  const { place, start, end, sort } = values;
  return (
    <SearchFormFrame
      {...frame}
      problem={problem}
      button={{ ...submit, title: t('activity.search_button'), testID: 'activity-search-submit' }}
    >
      <PlaceField
        label={t('search.location')}
        placeholder={t('search.location_placeholder')}
        icon="pin"
        allowsCurrentLocation
        value={place}
        onChange={(chosen) => form.change({ place: chosen })}
        disabled={isSearching}
        testID="activity-location-input"
      />
      <DateRangeField
        start={start}
        end={end}
        onChange={form.change}
        startLabel={t('activity.start_date')}
        endLabel={t('activity.end_date')}
        disabled={isSearching}
      />
      <PickerField
        label={t('activity.sort_by')}
        icon="filter"
        options={ACTIVITY_ORDERS.map((value) => ({ value, label: t(`activity.sort.${value}`) }))}
        value={sort}
        onChange={(order) => form.change({ sort: order })}
        disabled={isSearching}
      />
    </SearchFormFrame>
  );
}
