import { failureOf, isPassing } from '@/core/client/failure';
import { tripApi } from '@/core/client/tripApi';
import { forgetAnonymousTrips } from '@/core/session/adoption';
import { session } from '@/core/session/session';
import { canSignInToLiftLimits } from '@/core/session/tiers';
import { getKickoffLocation } from '@/plan/kickoffLocation';
import { plannerFailureOf, plannerFailureText } from '@/plan/plannerFailure';
import { planTexts } from '@/plan/planTexts';
import { rememberOwnerless } from '@/plan/rememberOwnerless';
import { tripsInPlanning } from '@/plan/tripsInPlanning';
import { clock } from '@/platform/clock/clock';
import type { Trip } from '@/records/trip';
import { plannedTripIdOf } from '@/trips/facts/tripKind';
import { tripPath } from '@/trips/facts/tripPath';
import { isLongTrip } from '@/trips/facts/tripStructure';
import { recentTrips } from '@/trips/open/recentTrips';
import { whenPlanned } from '@/trips/open/tripStatus';

import { classifyVoiceFailure } from '../commands/voiceFailure';
import { replyTexts } from '../replies/replyTexts';
import type { VoicePlannedTrip } from './voicePlan.types';
import { voicePlans } from './voicePlans';

/** A trip wants to be seen: a new one, or the finished one in place of the one being written. */
export type VoicePlanNavigation = { plan: VoicePlannedTrip; href: string } & (
  { kind: 'open' } | { kind: 'replace'; from: string }
);

interface VoicePlanRequest {
  historyId: string;
  query: string;
  label?: string;
  noOfDays?: number;
}

interface Run {
  historyId: string;
  /** Nobody was signed in when the trip was asked for. */
  ownerless: boolean;
  /** Nobody waits for the trip any more: its row leads to it. */
  quiet?: boolean;
}

const hasUser = () => !!session.store.getState().user;

/** Takes trips that were asked for in the conversation from the request to the finished trip. */
export function createVoicePlanRunner(plans = voicePlans) {
  const here = new Set<string>();
  let navigate: ((event: VoicePlanNavigation) => void) | null = null;

  function show(trip: Trip, { historyId, quiet }: Run, patch: Partial<VoicePlannedTrip>): void {
    const from = plans.store.state.links[historyId]?.href;
    const href = tripPath(trip);
    const plan = plans.update(historyId, { ...patch, href, owned: trip.type === 'user_trip' });
    // Gone with the account that asked for it.
    if (!plan) return;
    // Its screen then has something to show at once.
    if (trip.day_itineraries) recentTrips.keep(trip);
    if (quiet || from === href) return;
    navigate?.(from ? { kind: 'replace', href, from, plan } : { kind: 'open', href, plan });
  }

  async function land(trip: Trip, run: Run): Promise<void> {
    if (run.ownerless) await rememberOwnerless(trip);
    const name = trip.name || plans.store.state.links[run.historyId]?.name || null;
    show(trip, run, {
      phase: 'planned',
      tripId: plannedTripIdOf(trip),
      name,
      plannedAt: clock.now(),
      error: undefined,
      errorKind: undefined,
    });
  }

  async function awaitPlan(id: number, run: Run): Promise<void> {
    try {
      const status = await whenPlanned(id);
      await land(status.user_trip_preference ?? status.trip_data ?? { ...status, id }, run);
    } catch (error) {
      // The backend plans on. It is asked again when the conversation is next looked at.
      if (isPassing(failureOf(error))) return;
      if (failureOf(error).kind === 'refused') void forgetAnonymousTrips([id]);
      throw error;
    }
  }

  async function plan({ query, noOfDays }: VoicePlanRequest, run: Run): Promise<void> {
    const { historyId, ownerless } = run;
    const start = await getKickoffLocation().catch(() => null);
    const trip = await tripApi.createTrip({
      query,
      focus_tags: [],
      lat: start?.latitude,
      lng: start?.longitude,
    });
    if (trip.state === 'planned') return land(trip, run);
    if (trip.state === 'plan_failed') throw new Error('Trip planning failed');
    const tripId = plannedTripIdOf(trip);
    const isLong = isLongTrip(trip) || isLongTrip({ ...trip, no_of_days: noOfDays });
    const name = trip.name || null;
    const row = { phase: 'planning', isLong, tripId, pollId: tripId, name } as const;
    if (!plans.update(historyId, row)) return;
    tripsInPlanning.follow({ id: tripId, name: name ?? query });
    // Who closes the app while the trip is planned finds it later.
    if (ownerless) await rememberOwnerless({ ...trip, name: name ?? query });
    if (isLong) show(trip, run, {});
    await awaitPlan(tripId, run);
  }

  function fail(historyId: string, error: unknown): void {
    console.warn('[voicePlanRunner] plan failed:', error);
    const failure = plannerFailureOf(error);
    const { user } = session.store.getState();
    plans.update(historyId, {
      phase: 'failed',
      error: plannerFailureText(failure, planTexts.t),
      errorKind: classifyVoiceFailure(error),
      signInToLift: failure.kind === 'upgrade_required' && canSignInToLiftLimits(user),
    });
  }

  async function carry(historyId: string, work: () => Promise<void>): Promise<void> {
    here.add(historyId);
    await work().catch((error) => fail(historyId, error));
    here.delete(historyId);
  }

  return {
    /** Answers what takes the listener away again. */
    onNavigation(listener: (event: VoicePlanNavigation) => void): () => void {
      navigate = listener;
      return () => void (navigate === listener && (navigate = null));
    },

    /** Ends when the trip is planned or failed, and never fails itself. */
    async start(request: VoicePlanRequest): Promise<void> {
      const { historyId, query, label, noOfDays } = request;
      const isLong = isLongTrip({ no_of_days: noOfDays } as Trip);
      plans.begin(historyId, { query, label, isLong });
      await carry(historyId, () => plan(request, { historyId, ownerless: !hasUser() }));
    },

    /** Goes on with what the network or the end of the app has interrupted. */
    async resume(): Promise<void> {
      await plans.load();
      for (const row of plans.rows()) {
        const { historyId, phase, pollId } = row;
        if (here.has(historyId)) continue;
        if (plans.wasCutOff(row))
          plans.update(historyId, {
            phase: 'failed',
            error: replyTexts.t('audio_reply.plan_trip_interrupted'),
            errorKind: 'network',
          });
        else if (phase === 'planning' && pollId) {
          const run = { historyId, ownerless: !hasUser(), quiet: true };
          void carry(historyId, () => awaitPlan(pollId, run));
        }
      }
    },
  };
}

export const voicePlanRunner = createVoicePlanRunner();
