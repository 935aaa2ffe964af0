import { useNavigation } from 'expo-router';
import { useEffect } from 'react';

import { session } from '@/core/session/session';
import { useAIConsent } from '@/core/session/useAIConsent';
import { useAuth } from '@/core/session/useAuth';
import { series } from '@/core/tools/series';
import { storedValue } from '@/core/tools/stored';
import { useStore } from '@/core/tools/useStore';

import { createPlanForm, type WrittenRequest } from './planForm';
import { openPlannedTrip } from './run/openPlannedTrip';

const written = storedValue<WrittenRequest>({
  key: 'plan_request',
  read(stored) {
    // Older versions of the app kept the text alone.
    const { query, focusTags = [] } =
      typeof stored === 'string' ? { query: stored } : Object(stored);
    return typeof query === 'string' && query && Array.isArray(focusTags)
      ? { query, focusTags }
      : null;
  },
});
const inTurn = series();
const attempt = (work: () => Promise<void>) =>
  void inTurn(work).catch((error) => console.warn('[Plan] The request is not kept:', error));

const form = createPlanForm(openPlannedTrip, (request) =>
  attempt(() => (request ? written.set(request) : written.remove())),
);
attempt(async () => {
  const request = await written.get();
  if (request) form.goOnWriting(request);
});

// Not only at the end: the trip could open while the phone still says goodbye.
session.onEnding({ send: form.abandon, clear: form.abandon });
session.onLeaving('account', { forget: form.forget });

/** The address without its request: what is made of that stays, and the same can be brought again. */
const TAKEN = { query: undefined, tags: undefined };

/** The form of the Plan tab. `query`: a request that another screen has brought along, with its `tags`. */
export function usePlanForm(query: string | undefined, tags: string | undefined) {
  const { user } = useAuth();
  const consent = useAIConsent();
  const state = useStore(form.store);

  const navigation = useNavigation<{ setParams: (address: typeof TAKEN) => void }>();
  useEffect(() => {
    if (!query) return;
    form.bring(query, tags);
    navigation.setParams(TAKEN);
  }, [navigation, query, tags]);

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
