import { useEffect, useEffectEvent, useState } from 'react';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { dialog } from '@/core/ui/dialog';
import { useOnLeaving } from '@/core/ui/useOnLeaving';
import type { HotelOffer, HotelSearchParams } from '@/records/hotelOffer';
import { localToday } from '@/trips/facts/tripDates';

import { hotelResultsRoute } from '../criteria/hotelResultsRoute';
import { createHotelForm } from './createHotelForm';
import { HotelFields } from './HotelFields';
import { hotelFormTexts } from './hotelFormTexts';
import { missingIn, readHotelValues } from './hotelValues';
import type { SearchFormProps } from './searchForm.types';
import { SearchFormFrame } from './SearchFormFrame';
import { StarsField } from './StarsField';

export function HotelForm({ address, isAsked, onFound, ...frame }: SearchFormProps) {
  const t = useTexts(hotelFormTexts, commonTexts);
  const [form] = useState(() => createHotelForm(readHotelValues(address, localToday())));
  const { values, problem, isSearching } = useStore(form.store);

  const show = (found: { search: HotelSearchParams; offers: HotelOffer[] } | null) =>
    found && onFound(hotelResultsRoute(found.search, { ...found, formId: form.formId }));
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
        title: t('hotel.search_hotels'),
        busy: isSearching,
        onPress: submit,
        testID: 'hotel-search-submit',
      }}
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
