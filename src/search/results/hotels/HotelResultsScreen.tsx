/*
 * Opens hotel results from an address, or the search form if the address names neither offers, a
 * city nor a position. What is found or changed goes back into the address through useKeptAddress.
 */
import { useState } from 'react';

import { carry } from '@/core/ui/carry';
import { positionOf } from '@/trips/facts/position';

import {
  hotelFormRoute,
  type HotelResultsAddress,
  readHotelResults,
} from '../../criteria/hotelResultsRoute';
import { FormFirst } from '../FormFirst';
import { useKeptAddress } from '../useKeptAddress';
import { HotelResults } from './HotelResults';

export function HotelResultsScreen({ address }: { address: HotelResultsAddress }) {
  // Read once on mount, so later changes to the address, such as those kept below, don't replace
  // the search under the results.
  const [{ search, ...opened }] = useState(() => readHotelResults(address));
  const { keep, keepNew, keepPlace } = useKeptAddress<HotelResultsAddress>();
  if (!opened.offers && !search.city && !positionOf(search))
    return <FormFirst category="hotels" route={hotelFormRoute(search)} />;
  return (
    <HotelResults
      params={search}
      {...opened}
      onFound={({ check_in_date, check_out_date }, offers) =>
        keepNew({ check_in_date, check_out_date, offers: carry(offers) })
      }
      onPlace={keepPlace}
      onView={(isMap) => keep({ view: isMap ? 'map' : undefined })}
    />
  );
}
