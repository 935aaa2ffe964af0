import { useState } from 'react';

import { sameUser } from '@/core/session/sameUser';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import { pushOnce } from '@/core/ui/pushOnce';
import type { AgencyPlan } from '@/records/agency';

import { saveAgencyPlan } from '../../client/agencyCalls';

const open = (tripId: number) => void pushOnce(`/user-trip/${tripId}`);

/** Makes an agency's plan a trip of the traveller's own, and opens it. */
export function usePlanSaving({ id, saved_user_trip_preference_id }: AgencyPlan) {
  const flight = useSingleFlight();
  const [savedId, setSavedId] = useState(saved_user_trip_preference_id ?? null);
  const [state, setState] = useState<'idle' | 'saving' | 'failed'>('idle');

  async function save(): Promise<void> {
    const isHere = sameUser();
    setState('saving');
    try {
      const tripId = await saveAgencyPlan(id);
      setSavedId(tripId);
      setState('idle');
      if (isHere()) open(tripId);
    } catch (error) {
      console.warn('Saving a plan failed:', error);
      setState('failed');
    }
  }

  return {
    isSaving: state === 'saving',
    hasFailed: state === 'failed',
    save: () => void flight.run(save),
    /** Null until it is saved. */
    openSaved: savedId === null ? null : () => open(savedId),
  };
}
