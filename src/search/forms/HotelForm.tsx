import { useTexts } from '@/core/texts/useTexts';
import { localToday } from '@/trips/facts/tripDates';

import { hotelResultsRoute } from '../criteria/hotelResultsRoute';
import { createHotelForm } from './createHotelForm';
import { HotelFields } from './HotelFields';
import { hotelFormTexts } from './hotelFormTexts';
import { readHotelValues } from './hotelValues';
import type { SearchFormProps } from './searchForm.types';
import { SearchFormFrame } from './SearchFormFrame';
import { StarsField } from './StarsField';
import { useSearchForm } from './useSearchForm';

export function HotelForm({ address, isAsked, onFound, ...frame }: SearchFormProps) {
  const t = useTexts(hotelFormTexts);
  const { form, values, isSearching, problem, submit } = useSearchForm(
    () => createHotelForm(readHotelValues(address, localToday())),
    isAsked,
    (found) => onFound(hotelResultsRoute(found.search, found)),
  );
  return (
    <SearchFormFrame
      {...frame}
      problem={problem}
      button={{ ...submit, title: t('hotel.search_hotels'), testID: 'hotel-search-submit' }}
    >
      <HotelFields form={form} disabled={isSearching} />
      <StarsField
        ratings={values.ratings}
        onChange={(chosen) => form.change({ ratings: chosen })}
        disabled={isSearching}
      />
    </SearchFormFrame>
  );
}
