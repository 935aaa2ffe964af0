import { useNavigationContainerRef } from 'expo-router';
import { useEffect } from 'react';

import { tripApi } from '@/core/client/tripApi';
import { session } from '@/core/session/session';
import { useAIConsent } from '@/core/session/useAIConsent';
import { useAuth } from '@/core/session/useAuth';
import { useStore } from '@/core/tools/useStore';
import { plannedTripIdOf } from '@/trips/facts/tripKind';

import { getKickoffLocation } from './kickoffLocation';
import { createTripOpener } from './openPlannedTrip';
import { createPlanForm } from './planForm';
import { tripsInPlanning } from './tripsInPlanning';

type Navigation = Parameters<typeof createTripOpener>[0];

function createPlanner(navigation: Navigation) {
  const opener = createTripOpener(navigation);
  const form = createPlanForm({
    api: tripApi,
    locate: getKickoffLocation,
    onTaken(trip) {
      opener.remember(trip);
      if (trip.state !== 'planned')
        tripsInPlanning.follow({ id: plannedTripIdOf(trip), name: trip.name ?? null });
    },
    onTrip: opener.open,
  });
  session.onEnding({
    // Not only at the end: the trip could open while the phone still says goodbye.
    send() {
      form.abandon();
      form.setFocusTags([]);
      form.startOver('');
    },
    clear: form.abandon,
  });
  return { opener, form };
}

let planner: ReturnType<typeof createPlanner> | undefined;

/** The same for the app's life: a browser's back button builds the screen anew. */
const getPlanner = (navigation: Navigation) => (planner ??= createPlanner(navigation));

/** The form of the Plan tab. `query`: a request that another screen has brought along. */
export function usePlanForm(query: string | undefined) {
  const { user } = useAuth();
  const consent = useAIConsent();
  const navigation = useNavigationContainerRef();
  const { opener, form } = getPlanner(navigation);
  const state = useStore(form.store);

  useEffect(() => {
    if (query) form.bring(query);
  }, [form, query]);

  function plan(): void {
    opener.begin();
    void form.submit();
  }

  return {
    ...state,
    consent,
    setFocusTags: form.setFocusTags,
    /** Typing keeps the last failure in view, unless it asked for just that. */
    setQuery: form.setQuery,
    startOver: form.startOver,
    importTrip(begin: Parameters<typeof form.importTrip>[0]): Promise<void> {
      opener.begin();
      return form.importTrip(begin);
    },
    submit(): void {
      if (!user || consent.requireConsent(plan)) plan();
    },
  };
}
