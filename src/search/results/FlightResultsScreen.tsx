import { useNavigation } from 'expo-router';
import { useEffect, useRef, useState } from 'react';

import { carry } from '@/core/ui/carry';
import { clock } from '@/platform/clock/clock';
import type { FlightOffer, FlightSearchParams } from '@/records/flightOffer';

import { type FlightResultsAddress, readFlightResults } from '../criteria/flightResultsRoute';
import { FlightResults } from './FlightResults';

/** Scrolling has come to rest. */
const REST_MS = 300;

/** The address keeps up with what is chosen, so that a reload shows the same flights at the same place. */
export function FlightResultsScreen({ address }: { address: FlightResultsAddress }) {
  const [{ search, ...opened }] = useState(() => readFlightResults(address));
  const navigation = useNavigation<{ setParams: (address: FlightResultsAddress) => void }>();
  const waiting = useRef(() => {});
  useEffect(() => () => waiting.current(), []);

  const keepDates = ({ start_date, end_date }: FlightSearchParams, offers: FlightOffer[]) => {
    waiting.current();
    navigation.setParams({ start_date, end_date, offers: carry(offers), place: undefined });
  };
  const keepPlace = (place: number) => {
    waiting.current();
    waiting.current = clock.after(REST_MS, () =>
      navigation.setParams({ place: place ? String(place) : undefined }),
    );
  };
  return <FlightResults params={search} {...opened} onFound={keepDates} onPlace={keepPlace} />;
}
