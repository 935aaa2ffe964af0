import { useState } from 'react';

import { carry } from '@/core/ui/carry';

import { type HotelResultsAddress, readHotelResults } from '../criteria/hotelResultsRoute';
import { HotelResults } from './HotelResults';
import { useKeptAddress } from './useKeptAddress';

export function HotelResultsScreen({ address }: { address: HotelResultsAddress }) {
  const [{ search, ...opened }] = useState(() => readHotelResults(address));
  const { keep, keepNew, keepPlace } = useKeptAddress<HotelResultsAddress>();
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
