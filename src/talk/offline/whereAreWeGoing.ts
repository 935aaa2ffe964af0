import { initializeLlm } from '@/assistant/llmInferenceService';
import { writtenIn } from '@/core/texts/texts';
import { clock } from '@/platform/clock/clock';
import type { CommandArgs } from '@/records/voiceCommand';
import { dateAfter, localToday } from '@/trips/facts/tripDates';

import type { CommandContext, CommandResult } from '../commands/command.types';
import { dayContextOf, type DayContext, type DayReference } from './dayContext';
import { buildTemplateSummary, summarizeWithGemma } from './daySummary';
import { dayTexts } from './dayTexts';
import { positionNow } from './positionNow';
import { dayNotFound, refusal } from './refusal';
import { dayNumberOn, inOrder, loadCachedTrips, savedDay, type SavedTrip } from './savedTrips';

function findDay(trips: SavedTrip[], date: string): { trip: SavedTrip; number: number } | null {
  for (const trip of trips) {
    const number = dayNumberOn(date, trip);
    if (number) return { trip, number };
  }
  // Only a trip without dates may begin on any day.
  const undated = trips.find(({ bundle }) => !bundle.trip.from_date && !bundle.trip.to_date);
  return undated ? { trip: undated, number: 1 } : null;
}

/** Nobody waits longer for the assistant to begin: the trip itself can be told at once. */
const PATIENCE_MS = 1500;

async function askAssistant(day: DayContext, context: CommandContext): Promise<string | null> {
  const late = new AbortController();
  const giveUp = () => late.abort();
  const endWait = clock.after(PATIENCE_MS, giveUp);
  context.signal?.addEventListener('abort', giveUp);
  const onAnswerPart = (text: string) => {
    endWait();
    context.onAnswerPart?.(text);
  };
  const tell = async () =>
    (await initializeLlm()) &&
    summarizeWithGemma(day, { ...context, signal: late.signal, onAnswerPart });
  const tooLate = new Promise<null>((done) =>
    late.signal.addEventListener('abort', () => done(null)),
  );
  try {
    return (await Promise.race([tell(), tooLate])) || null;
  } finally {
    endWait();
    context.signal?.removeEventListener('abort', giveUp);
  }
}

async function summaryOf(day: DayContext, context: CommandContext): Promise<string> {
  try {
    const told = await askAssistant(day, context);
    if (told) return told;
  } catch (error) {
    if (!context.signal?.aborted)
      console.warn('[OfflineWhereAreWeGoing] Gemma summarization failed, using template:', error);
  }
  return writtenIn(context.language, () => buildTemplateSummary(day));
}

/** Tells from the saved trips what today or tomorrow brings. */
export async function handleOfflineWhereAreWeGoing(
  { day_reference }: CommandArgs,
  context: CommandContext,
): Promise<CommandResult> {
  const command = 'WhereAreWeGoing';
  const reference: DayReference = day_reference === 'tomorrow' ? 'tomorrow' : 'today';
  const trips = await loadCachedTrips();
  if (!trips.length) return refusal(command, 'common.voice_cmd_no_offline_trips_download');
  // By the phone's own calendar.
  const date = dateAfter(localToday(), reference === 'tomorrow' ? 1 : 0) ?? localToday();
  const found = findDay(inOrder(trips, context.tripId), date);
  if (!found)
    return { success: true, command, responseText: dayTexts.t(`offline_day.no_trip_${reference}`) };
  const { trip, number } = found;
  const day = savedDay(trip, number);
  if (!day) return { success: false, command, error: dayNotFound(trip, number) };
  const at = await positionNow();
  const told = dayContextOf(trip, day, { number, date, reference, at });
  return { success: true, command, responseText: await summaryOf(told, context) };
}
