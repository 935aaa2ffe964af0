import { useEffect, useEffectEvent, useState } from 'react';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { dialog } from '@/core/ui/dialog';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { useOnLeaving } from '@/core/ui/useOnLeaving';
import { PlaceField } from '@/maps/places/PlaceField';
import { DateRangeField } from '@/offers/fields/DateRangeField';
import { PassengersField } from '@/offers/fields/PassengersField';

import { flightResultsRoute } from '../criteria/flightResultsRoute';
import { createFlightForm, type FoundFlights } from './createFlightForm';
import { flightFormTexts } from './flightFormTexts';
import { missingIn, readFlightValues, returnDay } from './flightValues';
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

  const { from, to, start, end, oneWay, party } = values;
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
      <PlaceField
        label={t('flight.leaving_from')}
        placeholder={t('flight.place_hint')}
        icon="plane"
        types="flights"
        allowsCurrentLocation
        value={from}
        onChange={form.changeOrigin}
        disabled={isSearching}
        testID="flight-origin-input"
      />
      <PlaceField
        label={t('flight.going_to')}
        placeholder={t('flight.place_hint')}
        icon="pin"
        types="flights"
        value={to}
        onChange={(place) => form.change({ to: place })}
        disabled={isSearching}
        testID="flight-destination-input"
      />
      <RowGroup>
        <Row
          title={t('flight.one_way_flight')}
          checked={oneWay}
          disabled={isSearching}
          onPress={() => form.change({ oneWay: !oneWay })}
          testID="flight-one-way-toggle"
        />
      </RowGroup>
      <DateRangeField
        start={start}
        end={returnDay(values)}
        oneWay={oneWay}
        onChange={(days) => form.change({ start: days.start, end: oneWay ? end : days.end })}
        startLabel={t('flight.departure_date')}
        endLabel={t('flight.return_date')}
        disabled={isSearching}
      />
      <PassengersField
        label={t('flight.passengers')}
        party={party}
        onChange={(everybody) => form.change({ party: everybody })}
        disabled={isSearching}
      />
    </SearchFormFrame>
  );
}
