/*
 * Has trips planned for conversation turns and mirrors the progress into the stored rows, one row
 * for each `historyId`. A new request writes a `starting` row, moves it to `planning` once the
 * trip has an id, and ends it as `planned` or `failed`. After an interruption, `resume` loads the
 * rows and follows those in `planning` again by their `pollId`. Both ways share the set of ids
 * being followed, which keeps one plan from being followed twice.
 */
import { isRefusal } from '@/core/outbox/sendingRules';
import { session } from '@/core/session/session';
import { canSignInToLiftLimits } from '@/core/session/tiers';
import { plannerFailureOf, plannerFailureText } from '@/plan/plannerFailure';
import { planTexts } from '@/plan/planTexts';
import { type PlanListener, planTrip, type ReadyTrip } from '@/plan/run/planTrip';
import { requestTrip } from '@/plan/run/requests';
import { clock } from '@/platform/clock/clock';
import { plannedTripIdOf } from '@/trips/facts/tripKind';
import { isLongTrip } from '@/trips/facts/tripStructure';
import { isBreakdown } from '@/trips/open/tripStatus';

import { classifyVoiceFailure } from '../commands/voiceFailure';
import { replyTexts } from '../replies/replyTexts';
import { voicePlans } from './voicePlans';

interface VoicePlanRequest {
  historyId: string;
  query: string;
  label?: string;
  noOfDays?: number;
}

/** Has the trips planned that are asked for in the conversation, and keeps its rows up to date. */
export function createVoicePlanRunner(plans = voicePlans) {
  // Turns that are being followed right now. `resume` passes these over, so an id has to leave the
  // set before its row can be taken up again.
  const here = new Set<string>();
  let tell: ((ready: ReadyTrip) => void) | null = null;
  const rowOf = (historyId: string) => plans.store.state.links[historyId];

  // The id goes first, even when the error is then ignored, so that a row left in `planning` can
  // be taken up by the next `resume`. A row in `starting` has no `pollId` to ask with and fails on
  // any error.
  function fail(historyId: string, error: unknown): void {
    here.delete(historyId);
    const isOver = isRefusal(error) || isBreakdown(error);
    // The backend plans on. It is asked again when the conversation is next looked at.
    if (rowOf(historyId)?.phase === 'planning' && !isOver) return;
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

  function listen(historyId: string): PlanListener {
    here.add(historyId);
    return {
      onReady({ trip, path, isPlanned }) {
        const page = { href: path, owned: trip.type === 'user_trip' };
        // Not planned to the end yet: only the link is stored, while the phase and the place in
        // `here` stay.
        if (!isPlanned) return void plans.update(historyId, page);
        here.delete(historyId);
        // The patch is spread over the row, so the undefined values wipe out an earlier failure.
        plans.update(historyId, {
          ...page,
          phase: 'planned',
          tripId: plannedTripIdOf(trip),
          name: trip.name || rowOf(historyId)?.name || null,
          plannedAt: clock.now(),
          error: undefined,
          errorKind: undefined,
        });
      },
      onFailed: (error) => fail(historyId, error),
    };
  }

  // Otherwise `resume` would pass over these ids in the next session too.
  session.onEnding({ clear: () => here.clear() });

  return {
    /** Called with each trip that wants to be seen. Answers what takes the listener away again. */
    onReady(listener: (ready: ReadyTrip) => void): () => void {
      tell = listener;
      // A late call of an old remover leaves a newer listener in place.
      return () => void (tell === listener && (tell = null));
    },

    start({ historyId, query, label, noOfDays }: VoicePlanRequest): void {
      // The row has to exist first, since `update` ignores an id without one. `onTaken` judges the
      // length again from the trip itself.
      plans.begin(historyId, { query, label, isLong: isLongTrip({ id: 0, no_of_days: noOfDays }) });
      const steps = listen(historyId);
      const listener: PlanListener = {
        ...steps,
        onTaken(trip) {
          const tripId = plannedTripIdOf(trip);
          const name = trip.name || null;
          const isLong = isLongTrip(trip);
          // From here on the row can be resumed, because `pollId` is stored.
          plans.update(historyId, { phase: 'planning', isLong, tripId, pollId: tripId, name });
        },
        onReady(ready) {
          steps.onReady(ready);
          if (ready.path !== ready.from) tell?.(ready);
        },
      };
      void planTrip(() => requestTrip({ query, noOfDays }), listener, query).catch(steps.onFailed);
    },

    /** Goes on with what the network or the end of the app has interrupted. It opens nothing. */
    async resume(): Promise<void> {
      // `wasCutOff` knows the rows of an earlier run only after `load` has joined them.
      await Promise.all([plans.load(), session.restored()]);
      for (const row of plans.rows()) {
        const { historyId, phase, pollId: id, name, query } = row;
        if (here.has(historyId)) continue;
        if (plans.wasCutOff(row))
          plans.update(historyId, {
            phase: 'failed',
            error: replyTexts.t('audio_reply.plan_trip_interrupted'),
            errorKind: 'network',
          });
        else if (phase === 'planning' && id)
          void planTrip(async () => ({ id, type: 'trip' }), listen(historyId), name ?? query);
      }
    },
  };
}

export const voicePlanRunner = createVoicePlanRunner();
