import { useEffect } from 'react';

import { session } from '@/core/session/session';
import { useAIConsent } from '@/core/session/useAIConsent';
import { useAuth } from '@/core/session/useAuth';
import { useStore } from '@/core/tools/useStore';

import { createPlanForm } from './planForm';
import { openPlannedTrip } from './run/openPlannedTrip';

const form = createPlanForm(openPlannedTrip);
session.onEnding({
  // Not only at the end: the trip could open while the phone still says goodbye.
  send() {
    form.abandon();
    form.setFocusTags([]);
    form.startOver('');
    form.store.setState({ offered: null });
  },
  clear: form.abandon,
});

/** The form of the Plan tab. `query`: a request that another screen has brought along. */
export function usePlanForm(query: string | undefined) {
  const { user } = useAuth();
  const consent = useAIConsent();
  const state = useStore(form.store);

  useEffect(() => {
    if (query) form.bring(query);
  }, [query]);

  const plan = () => void form.submit();

  return {
    ...state,
    consent,
    setFocusTags: form.setFocusTags,
    /** Typing keeps the last failure in view, unless it asked for just that. */
    setQuery: form.setQuery,
    startOver: form.startOver,
    importTrip: form.importTrip,
    submit(): void {
      if (!user || consent.requireConsent(plan)) plan();
    },
  };
}
