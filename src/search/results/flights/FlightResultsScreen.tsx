import { useState } from 'react';

import { carry } from '@/core/ui/carry';

import {
  flightFormRoute,
  type FlightResultsAddress,
  readFlightResults,
} from '../../criteria/flightResultsRoute';
import { FormFirst } from '../FormFirst';
import { useKeptAddress } from '../useKeptAddress';
import { FlightResults } from './FlightResults';

export function FlightResultsScreen({ address }: { address: FlightResultsAddress }) {
  const [{ search, ...opened }] = useState(() => readFlightResults(address));
  const { keepNew, keepPlace } = useKeptAddress<FlightResultsAddress>();
  if (!opened.offers && !(search.start_location && search.end_location && search.start_date))
    return <FormFirst category="flights" route={flightFormRoute(search)} />;
  return (
    <FlightResults
      params={search}
      {...opened}
      onFound={({ start_date, end_date }, offers) => {
        const tracked = start_date === search.start_date ? opened.tracked : undefined;
        keepNew({ start_date, end_date, offers: carry(offers), tracked });
      }}
      onPlace={keepPlace}
    />
  );
}
