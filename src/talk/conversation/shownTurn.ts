import { planTexts } from '@/plan/planTexts';

import { argumentText } from '../commands/argumentText';
import { isRetryableFailure } from '../commands/voiceFailure';
import type { CommandHistoryEntry, CommandReply } from '../history/commandHistory.types';
import type { VoicePlannedTrip } from '../plans/voicePlan.types';
import { isPlanRunning } from '../plans/voicePlans';
import { buildCommandReply } from '../replies/commandReply';
import { describePlanRequest } from '../replies/planRequest';
import { replyTexts } from '../replies/replyTexts';
import { historyTexts } from './historyTexts';
import type { CommandVerdict } from './verdictGlyphs';

/** Requests that end with something finished. All others have opened a screen. */
const TASKS = [
  'DownloadTripOffline',
  'DownloadAssistant',
  'PlanTrip',
  'AnswerQuestion',
  'DestinationAudioGuide',
  'WhereAreWeGoing',
];

/** A turn of the conversation as it is shown now. */
export interface ShownTurn {
  verdict: CommandVerdict;
  /** Null while the trip that was asked for is being planned, and once it was forgotten. */
  reply: CommandReply | null;
  isFailure: boolean;
  /** It had needed an account, or more than a guest's, and now there is one. */
  isUnlocked: boolean;
  canRerun: boolean;
  /** A guest can look at the trip, and keep it after signing in. */
  isForGuests: boolean;
  canLiftLimit: boolean;
}

function planReply(entry: CommandHistoryEntry, plan: VoicePlannedTrip): CommandReply | null {
  if (plan.phase === 'failed') return { text: plan.error || planTexts.t('trip.planning_error') };
  if (!plan.href) return null;
  const args = entry.matchResult?.args ?? {};
  const query = describePlanRequest(args);
  const name = plan.name || historyTexts.t('audio.planned_trip');
  // Of several towns, the request holds only one. "6 days in Lisbon and Porto" names them all.
  const place = argumentText(args.region) || query;
  const isOne = name.toLowerCase().includes(place.toLowerCase());
  const key =
    plan.phase === 'planned'
      ? isOne
        ? 'audio_reply.plan_trip'
        : 'audio_reply.plan_trip_linked'
      : isOne
        ? 'audio_reply.plan_trip_writing_one'
        : 'audio_reply.plan_trip_writing';
  return {
    ...entry.reply,
    text: replyTexts.t(key, { query: isOne ? name : query, name }),
    link: { label: name, href: plan.href },
  };
}

export function verdictFor({ success, command }: CommandHistoryEntry): CommandVerdict {
  if (!success) return 'failed';
  return TASKS.includes(command) ? 'completed' : 'done';
}

export function shownTurn(
  entry: CommandHistoryEntry,
  plan: VoicePlannedTrip | undefined,
  isSignedIn: boolean,
  /** A guest's counts. */
  hasAccount = isSignedIn,
  /** The same was asked for again since. */
  isRepeated = false,
): ShownTurn {
  const hasFailed = plan?.phase === 'failed';
  const isFailure = !entry.success || hasFailed;
  const isUnlocked =
    !isRepeated && (entry.needsLogin ? hasAccount : hasFailed && !!plan.signInToLift && isSignedIn);
  const errorKind = hasFailed ? plan.errorKind : entry.errorKind;
  // What was told of somebody's trips has left the phone with them.
  const isForgotten = !entry.answer && !entry.matchResult;
  const own = () =>
    entry.reply ??
    (isForgotten
      ? null
      : buildCommandReply({ ...entry, responseText: entry.answer, command: entry.command }));
  return {
    verdict: hasFailed ? 'failed' : isPlanRunning(plan) ? 'done' : verdictFor(entry),
    reply: isUnlocked
      ? { text: historyTexts.t('audio.signed_in_run_again') }
      : plan
        ? planReply(entry, plan)
        : own(),
    isFailure: isFailure && !isUnlocked,
    isUnlocked,
    canRerun:
      isFailure &&
      !isRepeated &&
      (entry.needsLogin || isUnlocked ? !!entry.matchResult : isRetryableFailure(errorKind)),
    isForGuests: plan?.phase === 'planned' && !isSignedIn && !plan.owned,
    canLiftLimit: hasFailed && !!plan.signInToLift && !isSignedIn,
  };
}
