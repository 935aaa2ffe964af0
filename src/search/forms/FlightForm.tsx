import { useTexts } from '@/core/texts/useTexts';

import { flightResultsRoute } from '../criteria/flightResultsRoute';
import { createFlightForm } from './createFlightForm';
import { FlightFields } from './FlightFields';
import { flightFormTexts } from './flightFormTexts';
import { readFlightValues } from './flightValues';
import type { SearchFormProps } from './searchForm.types';
import { SearchFormFrame } from './SearchFormFrame';
import { useSearchForm } from './useSearchForm';

export function FlightForm({ address, isAsked, onFound, ...frame }: SearchFormProps) {
  const t = useTexts(flightFormTexts);
  const { form, isSearching, problem, submit } = useSearchForm(
    () => createFlightForm(readFlightValues(address)),
    isAsked,
    ({ search, ...found }) => onFound(flightResultsRoute(search, found)),
  );
  return (
    <SearchFormFrame
      {...frame}
      problem={problem}
      button={{ ...submit, title: t('flight.search_flights'), testID: 'flight-search-submit' }}
    >
      <FlightFields form={form} disabled={isSearching} />
    </SearchFormFrame>
  );
}
