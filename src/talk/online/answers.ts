import { apiFetchJSON } from '@/core/client/apiFetch';
import { deviceTimeZoneName } from '@/core/client/deviceLocale';
import { given } from '@/core/client/given';
import { repeatable } from '@/core/client/repeatable';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import type { CommandArgs, VoiceCommandType, VoiceTripOption } from '@/records/voiceCommand';

import { argumentText } from '../commands/argumentText';
import type { CommandContext, CommandResult } from '../commands/command.types';
import { spokenLanguage, tripOptionsOf } from '../commands/searchUserTrips';
import { failed, refused } from '../commands/results';
import { isRecent } from '../context/recentEntries';

async function answerQuestion({ query }: CommandArgs, language?: string): Promise<CommandResult> {
  const command = 'AnswerQuestion';
  if (!query) return refused(command, 'common.voice_cmd_no_question');
  try {
    const { answer, unknown } = await apiFetchJSON<{ answer: string; unknown?: boolean }>(
      '/audio_commands/answer',
      repeatable('POST', { question: query, language: spokenLanguage(language) ?? 'en' }),
    );
    return { success: true, command, responseText: answer, ...(unknown && { isUnknown: true }) };
  } catch (error) {
    return failed(command, error, 'common.voice_cmd_answer_failed');
  }
}

/** Commands that open no screen: they are answered in words, or go on as a plan. */
export async function handleNonNavigationCommand(
  command: VoiceCommandType,
  args: CommandArgs,
  language?: string,
): Promise<CommandResult> {
  if (command === 'AnswerQuestion') return answerQuestion(args, language);
  if (command !== 'PlanTrip') return refused(command, 'common.voice_cmd_specify_destination_guide');
  const planQuery = argumentText(args.query) || argumentText(args.region);
  return planQuery
    ? { success: true, command, planQuery }
    : refused(command, 'common.voice_cmd_plan_where');
}

interface DaySummary {
  /** In the backend's words. */
  error?: string;
  summary?: string;
  trips?: VoiceTripOption[];
  trips_count?: number;
}

/** The trip that was chosen last: who asks again soon means that one. */
let chosen: { tripId: CommandContext['tripId']; at: number } | null = null;
session.onLeaving('account', { forget: () => void (chosen = null) });

/** Tells what today or tomorrow brings. Of several trips on that day the traveller chooses one. */
export async function handleWhereAreWeGoing(
  args: CommandArgs,
  { tripId, language }: CommandContext,
): Promise<CommandResult> {
  const command = 'WhereAreWeGoing';
  if (tripId) chosen = { tripId, at: clock.now() };
  const day = String(args.day_reference || 'today');
  const path = `/audio_commands/where_are_we_going?${new URLSearchParams({ day_reference: day })}`;
  const more = new URLSearchParams({
    timezone: deviceTimeZoneName() ?? 'UTC',
    ...given({
      trip_id: isRecent(chosen?.at) ? chosen?.tripId : undefined,
      language: spokenLanguage(language),
    }),
  });
  try {
    const { error, summary, ...found } = await apiFetchJSON<DaySummary>(`${path}&${more}`);
    // That there is no trip is an answer too.
    if (error && !summary) return { success: true, command, responseText: error };
    const trips = tripOptionsOf(found.trips);
    if (trips.length && (found.trips_count ?? 0) > 1)
      return {
        success: true,
        command,
        needsSelection: true,
        tripOptions: trips,
        _destinationTemplate: path,
      };
    return { success: true, command, responseText: summary };
  } catch (error) {
    return failed(command, error, 'common.voice_cmd_summary_failed');
  }
}
