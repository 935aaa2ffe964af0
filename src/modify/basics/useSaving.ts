import { useState } from 'react';

import { useSingleFlight } from '@/core/tools/useSingleFlight';

/** A form that is being saved: once at a time, and what was chosen stays when that fails. */
export function useSaving() {
  const flight = useSingleFlight();
  const [state, setState] = useState({ saving: false, failed: false });
  const save = (run: () => Promise<unknown>): void =>
    void flight.run(async () => {
      setState({ saving: true, failed: false });
      try {
        await run();
        setState({ saving: false, failed: false });
      } catch (error) {
        console.warn('[MyTrips] Could not save:', error);
        setState({ saving: false, failed: true });
      }
    });
  return { ...state, save };
}
