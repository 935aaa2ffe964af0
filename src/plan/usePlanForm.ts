import { useEffect } from 'react';

import { session } from '@/core/session/session';
import { useAIConsent } from '@/core/session/useAIConsent';
import { useAuth } from '@/core/session/useAuth';
import { series } from '@/core/tools/series';
import { storedValue } from '@/core/tools/stored';
import { useStore } from '@/core/tools/useStore';

import { createPlanForm } from './planForm';
import { openPlannedTrip } from './run/openPlannedTrip';

const written = storedValue({
  key: 'plan_request',
  read: (text) => (typeof text === 'string' && text ? text : null),
});
const inTurn = series();
const attempt = (work: () => Promise<void>) =>
  void inTurn(work).catch((error) => console.warn('[Plan] The request is not kept:', error));

const form = createPlanForm(openPlannedTrip, (text) =>
  attempt(() => (text ? written.set(text) : written.remove())),
);
attempt(async () => {
  const text = await written.get();
  if (text) form.goOnWriting(text);
});

function empty(): void {
  form.abandon();
  form.setFocusTags([]);
  form.startOver('');
  form.store.setState({ offered: null });
}
session.onEnding({
  // Not only at the end: the trip could open while the phone still says goodbye.
  send: empty,
  clear: ({ reason }) => (reason === 'signedOut' ? empty() : form.abandon()),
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
