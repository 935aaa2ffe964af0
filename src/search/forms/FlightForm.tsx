import { useEffect, useEffectEvent, useState } from 'react';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { dialog } from '@/core/ui/dialog';
import { useOnLeaving } from '@/core/ui/useOnLeaving';

import { flightResultsRoute } from '../criteria/flightResultsRoute';
import { createFlightForm, type FoundFlights } from './createFlightForm';
import { FlightFields } from './FlightFields';
import { flightFormTexts } from './flightFormTexts';
import { missingIn, readFlightValues } from './flightValues';
import type { SearchFormProps } from './searchForm.types';
import { SearchFormFrame } from './SearchFormFrame';

export function FlightForm({ address, isAsked, onFound, ...frame }: SearchFormProps) {
  const t = useTexts(flightFormTexts, commonTexts);
  const [form] = useState(() => createFlightForm(readFlightValues(address)));
  const { values, problem, isLocating, isSearching } = useStore(form.store);
  const show = (found: FoundFlights | null) =>
    found && onFound(flightResultsRoute(found.search, found));
  const begin = useEffectEvent(() => void form.begin(isAsked).then(show));
  useEffect(() => {
    begin();
    return form.follow();
  }, [form]);
  useOnLeaving((what) => what === 'screen' && form.leave());

  function submit(): void {
    const missing = missingIn(values);
    if (missing) dialog.notice(t('common.missing_information'), t(missing));
    else void form.search().then(show);
  }

  return (
    <SearchFormFrame
      {...frame}
      problem={problem}
      button={{
        title: t('flight.search_flights'),
        busy: isSearching || isLocating,
        onPress: submit,
        testID: 'flight-search-submit',
      }}
    >
      <FlightFields form={form} disabled={isSearching} />
    </SearchFormFrame>
  );
}
