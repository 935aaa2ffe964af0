import { useEffect, useEffectEvent, useState } from 'react';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { dialog } from '@/core/ui/dialog';
import { FieldButton } from '@/core/ui/FieldButton';
import { PickerModal } from '@/core/ui/PickerModal';
import { useOnLeaving } from '@/core/ui/useOnLeaving';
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
    } as Values,
    isComplete: ({ place }) => !!place.text.trim(),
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
  const t = useTexts(activityFormTexts, placeFormTexts, commonTexts);
  const [form] = useState(() => formFor(address));
  const [isSorting, setSorting] = useState(false);
  const { values, problem, isSearching } = useStore(form.store);
  const { place, start, end, sort } = values;
  const show = (found: Awaited<ReturnType<typeof form.search>>) =>
    found && onFound(activityResultsRoute(found.search, found.offers));
  const begin = useEffectEvent(() => void form.begin(isAsked, async () => true).then(show));
  useEffect(() => begin(), []);
  useOnLeaving((what) => what === 'screen' && form.leave());

  function submit(): void {
    if (place.text.trim()) void form.search().then(show);
    else dialog.notice(t('common.missing_information'), t('search.enter_location'));
  }
  return (
    <SearchFormFrame
      {...frame}
      problem={problem}
      button={{
        title: t('activity.search_button'),
        busy: isSearching,
        onPress: submit,
        testID: 'activity-search-submit',
      }}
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
      <FieldButton
        label={t('activity.sort_by')}
        text={t(`activity.sort.${sort}`)}
        icon="filter"
        disabled={isSearching}
        onPress={() => setSorting(true)}
      />
      <PickerModal
        visible={isSorting}
        title={t('activity.sort_by')}
        options={ACTIVITY_ORDERS.map((value) => ({ value, label: t(`activity.sort.${value}`) }))}
        selectedValue={sort}
        onSelect={(order) => form.change({ sort: order })}
        onClose={() => setSorting(false)}
      />
    </SearchFormFrame>
  );
}
