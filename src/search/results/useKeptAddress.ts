import { useNavigation } from 'expo-router';
import { useEffect, useRef } from 'react';

import { clock } from '@/platform/clock/clock';

/** Scrolling has come to rest. */
const REST_MS = 300;

/** The address keeps up with what is chosen, so that a reload shows the same results at the same place. */
export function useKeptAddress<Address extends { place?: string }>() {
  const navigation = useNavigation<{ setParams: (address: Partial<Address>) => void }>();
  const waiting = useRef(() => {});
  useEffect(() => () => waiting.current(), []);
  const keep = (address: Partial<Address>) => navigation.setParams(address);
  return {
    keep,
    /** Other results are shown, from their beginning. */
    keepNew(address: Partial<Address>): void {
      waiting.current();
      keep({ ...address, place: undefined });
    },
    keepPlace(place: number): void {
      waiting.current();
      waiting.current = clock.after(REST_MS, () =>
        keep({ place: place ? String(place) : undefined } as Partial<Address>),
      );
    },
  };
}
