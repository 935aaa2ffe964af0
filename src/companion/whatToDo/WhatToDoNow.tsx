/*
 * Shows a button that fetches the traveller's trips and then opens the sheet on them as a trial.
 * Each press fetches anew, and the button is hidden while the sheet is open.
 */
import { useState } from 'react';

import { useAuth } from '@/core/session/useAuth';

import { SuggestNowButton } from '../suggestions/SuggestNowButton';
import { fetchTripsNow, type TripsNow } from './tripsNow';
import { WhatToDoSheet } from './WhatToDoSheet';

/** For developers: asks at once what the traveller wants to do today. */
export function WhatToDoNow() {
  const { user } = useAuth();
  const [now, setNow] = useState<TripsNow | null>(null);
  const [isOpen, setOpen] = useState(false);
  const open = async () => {
    // Awaited before opening, so the sheet never becomes visible with the trips of an earlier
    // press.
    setNow(await fetchTripsNow(user?.id));
    setOpen(true);
  };
  return (
    <>
      {!isOpen && (
        <SuggestNowButton
          title="WTD"
          label="Open What To Do sheet (dev)"
          onPress={() => void open()}
        />
      )}
      {now && <WhatToDoSheet isTrial visible={isOpen} onClose={() => setOpen(false)} now={now} />}
    </>
  );
}
