import { session } from '@/core/session/session';
import type { CommandArgs } from '@/records/voiceCommand';
import { isLongTrip } from '@/trips/facts/tripStructure';

import { voicePlanRunner } from '../plans/voicePlanRunner';
import { voicePlans } from '../plans/voicePlans';
import { describePlanRequest } from '../replies/planRequest';
import { replyTexts } from '../replies/replyTexts';

/** Answers true when the traveller agrees already. Otherwise the action waits until they do. */
export type RequireConsent = (action: () => void) => boolean;

/** Trips that are asked for in the conversation, and the consent that some of them wait for. */
export function createPlanRequests(plans = voicePlans, runner = voicePlanRunner) {
  let waiting: string | null = null;

  return {
    running: plans.running,
    resume: runner.resume,
    onReady: runner.onReady,

    ask(historyId: string, query: string, args: CommandArgs, requireConsent: RequireConsent): void {
      const label = describePlanRequest(args);
      const noOfDays = Number(args.no_of_days) || undefined;
      const start = () => {
        waiting = null;
        runner.start({ historyId, query, label, noOfDays });
      };
      if (!session.store.getState().user) return start();
      // So that it is seen at once, and no other is begun meanwhile.
      plans.begin(historyId, { query, label, isLong: isLongTrip({ id: 0, no_of_days: noOfDays }) });
      waiting = historyId;
      if (requireConsent(start)) start();
    },

    refuse(): void {
      if (!waiting) return;
      const error = replyTexts.t('audio_reply.plan_trip_no_consent');
      plans.update(waiting, { phase: 'failed', error });
      waiting = null;
    },
  };
}
