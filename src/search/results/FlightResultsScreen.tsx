import { useState } from 'react';

import { carry } from '@/core/ui/carry';

import { type FlightResultsAddress, readFlightResults } from '../criteria/flightResultsRoute';
import { FlightResults } from './FlightResults';
import { useKeptAddress } from './useKeptAddress';

export function FlightResultsScreen({ address }: { address: FlightResultsAddress }) {
  const [{ search, ...opened }] = useState(() => readFlightResults(address));
  const { keepNew, keepPlace } = useKeptAddress<FlightResultsAddress>();
  return (
    <FlightResults
      params={search}
      {...opened}
      onFound={({ start_date, end_date }, offers) =>
        keepNew({ start_date, end_date, offers: carry(offers) })
      }
      onPlace={keepPlace}
    />
  );
}
