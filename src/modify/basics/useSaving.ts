/*
 * Runs a form's save and turns its course into a busy flag and a failure text to show. An error
 * ends here: it is logged and put into words, so the caller gets nothing to await or catch.
 */
import { useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import { lockMessage } from '@/plan/postPlan/postPlanLines';
import { postPlanTexts } from '@/plan/postPlan/postPlanTexts';
import { tripTimingTexts } from '@/trips/words/tripTimingTexts';

import { basicsTexts } from './basicsTexts';

/** A form that is being saved: once at a time, and what was chosen stays when that fails. */
export function useSaving() {
  const t = useTexts(basicsTexts, postPlanTexts, tripTimingTexts);
  const flight = useSingleFlight();
  const [state, setState] = useState({ saving: false, failure: '' });
  const save = (run: () => Promise<unknown>): void =>
    void flight.run(async () => {
      setState({ saving: true, failure: '' });
      try {
        await run();
        setState({ saving: false, failure: '' });
      } catch (error) {
        console.warn('[MyTrips] Could not save:', error);
        // A message for a locked trip goes first. The general text steps in only when that one is
        // null or undefined.
        setState({ saving: false, failure: lockMessage(error, t) ?? t('my_trips.save_failed') });
      }
    });
  return { ...state, save };
}
