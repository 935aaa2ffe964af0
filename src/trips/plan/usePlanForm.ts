/*
 * Connects the Plan tab to a single planning form that outlives the screen. The first use builds
 * the form and the opener that receives its trips; later screens subscribe to the same store.
 */
import { useNavigationContainerRef } from 'expo-router';
import { useEffect, useSyncExternalStore } from 'react';

import { tripApi } from '@/core/client/tripApi';
import { session } from '@/core/session/session';
import { useAIConsent } from '@/core/session/useAIConsent';
import { useAuth } from '@/core/session/useAuth';

import { getKickoffLocation } from './kickoffLocation';
import { createTripOpener } from './openPlannedTrip';
import { createPlanForm } from './planForm';

type Navigation = Parameters<typeof createTripOpener>[0];

/**
 * Adds a session listener that is not removed here, so it must run only once. Text and tags
 * survive an ending other than a sign-out. `startOver` alone would bring the chosen tags back,
 * hence `setFocusTags([])`.
 */
function createPlanner(navigation: Navigation) {
  const opener = createTripOpener(navigation);
  const form = createPlanForm({ api: tripApi, locate: getKickoffLocation, onTrip: opener.open });
  session.onEnding({
    clear({ reason }) {
      if (reason !== 'signedOut') return;
      form.setFocusTags([]);
      form.startOver('');
    },
  });
  return { opener, form };
}

/**
 * The first caller's `navigation` stays in use; those passed later are ignored.
 */
let planner: ReturnType<typeof createPlanner> | undefined;

/** The same for the app's life: a browser's back button builds the screen anew. */
const getPlanner = (navigation: Navigation) => (planner ??= createPlanner(navigation));

/** The form of the Plan tab. `query`: a request that another screen has brought along. */
export function usePlanForm(query: string | undefined) {
  const { user } = useAuth();
  const consent = useAIConsent();
  const navigation = useNavigationContainerRef();
  const { opener, form } = getPlanner(navigation);
  const state = useSyncExternalStore(form.store.subscribe, form.store.getState);

  // A missing or empty `query` leaves alone what was written before.
  useEffect(() => {
    if (query) form.startOver(query);
  }, [form, query]);

  function plan(): void {
    opener.forget();
    void form.submit();
  }

  return {
    ...state,
    consent,
    setFocusTags: form.setFocusTags,
    /** Typing keeps the last failure in view. */
    setQuery: form.setQuery,
    startOver: form.startOver,
    importTrip(begin: Parameters<typeof form.importTrip>[0]): Promise<void> {
      opener.forget();
      return form.importTrip(begin);
    },
    // Without a user, planning starts without asking for consent. Otherwise it starts here only if
    // `requireConsent` returns true; `plan` is handed over to it as well.
    submit(): void {
      if (!user || consent.requireConsent(plan)) plan();
    },
  };
}
