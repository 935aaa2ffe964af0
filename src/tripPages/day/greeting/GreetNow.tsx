import { useState } from 'react';

import { stopHere } from '@/companion/greeting/greetings';
import { SuggestNowButton } from '@/companion/suggestions/SuggestNowButton';
import type { TripStop } from '@/records/trip';

import type { DayPage } from '../day.types';
import { GreetingSheet } from './GreetingSheet';

/** For developers: greets at the sight at hand or, far from all of them, at the first stop of the day. */
export function GreetNow({ page }: { page: DayPage }) {
  const [stop, setStop] = useState<TripStop | null>(null);
  const [isOpen, setOpen] = useState(false);
  const greet = async () => {
    const here = await stopHere(page.day).catch(() => null);
    setStop(here ?? page.day.destinations![0]);
    setOpen(true);
  };
  return (
    <>
      {!isOpen && (
        <SuggestNowButton
          title="ATT"
          label="Open At Attraction sheet (dev)"
          onPress={() => void greet()}
        />
      )}
      {stop && (
        <GreetingSheet page={page} stop={stop} visible={isOpen} onClose={() => setOpen(false)} />
      )}
    </>
  );
}
