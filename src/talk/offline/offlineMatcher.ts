import { generateResponse } from '@/assistant/llmInferenceService';
import { withTimeout } from '@/core/client/networkErrors';
import { parseSpokenDay } from '@/sentences/parseSpokenDay';
import type { CommandMatch } from '@/records/voiceCommand';

import { argumentText } from '../commands/argumentText';
import type { CommandContext, CommandResult } from '../commands/command.types';
import { isDownloadCommand, runDownloadCommandOffline } from '../downloads/downloadCommands';
import { openScreen } from '../commands/openScreen';
import { isClear } from './groundOfflineMatch';
import { argsFromModel, parseLlmResponse, resolveLlmCommand } from './modelAnswer';
import { buildCommandMatchingPrompt, COMMAND_SCHEMA } from './modelPrompt';
import { answerQuestionOffline, needsConnection } from './offlineAnswers';
import {
  searchOfflineDayItinerary,
  searchOfflineDestinations,
  searchOfflineTrips,
} from './savedTripSearch';
import { handleOfflineWhereAreWeGoing } from './whereAreWeGoing';

/** Nobody waits longer to be understood, also while the assistant is still being loaded. */
export const MATCH_TIMEOUT_MS = 10_000;
const MODEL_CONFIDENCE = 0.85;

async function askModel(byWords: CommandMatch, signal: AbortSignal): Promise<CommandMatch | null> {
  const { originalText: utterance = '' } = byWords;
  const answer = await generateResponse(buildCommandMatchingPrompt(utterance), {
    maxTokens: 128,
    temperature: 0.1,
    jsonSchema: COMMAND_SCHEMA,
    signal,
  });
  const chosen = parseLlmResponse(answer);
  const command = chosen && resolveLlmCommand(chosen.command, utterance);
  if (!command) return null;
  const args = argsFromModel(command, chosen.args ?? {}, utterance);
  return { ...byWords, command, args, confidence: MODEL_CONFIDENCE };
}

/**
 * Understands a request with the phone's assistant, or leaves it as its words were read when that
 * fails or is late. What is clear anyway doesn't wait for it: on a phone it takes seconds to begin.
 */
export async function matchCommandWithLlm(byWords: CommandMatch): Promise<CommandMatch> {
  if (isDownloadCommand(byWords.command) || (await isClear(byWords).catch(() => false)))
    return byWords;
  const late = new AbortController();
  try {
    const asked = askModel(byWords, late.signal);
    const match = await withTimeout(asked, MATCH_TIMEOUT_MS, 'Matching with the assistant');
    if (match) return match;
  } catch (error) {
    late.abort();
    console.warn(
      '[OfflineCommandMatcher] LLM matching failed, falling back to keywords:',
      (error as Error).message,
    );
  }
  return byWords;
}

/** Carries out a request with what the phone holds. */
export async function executeCommandOffline(
  { command, args = {}, originalText: said = '' }: CommandMatch,
  context: CommandContext,
): Promise<CommandResult> {
  const { userId, offlineReason } = context;
  const place = argumentText(args.destination);
  const region = argumentText(args.region);
  if (isDownloadCommand(command)) return runDownloadCommandOffline(command, args, context);
  switch (command) {
    case 'NavigateToDestination':
      return searchOfflineDestinations(place, 'page', { said, userId });
    case 'DirectionsToDestination':
      return searchOfflineDestinations(place, 'directions', {
        said,
        userId,
        means: args.travel_mode,
      });
    case 'DestinationAudioGuide':
      return searchOfflineDestinations(place, 'guide', { said, userId });
    case 'NavigateToUserTripPreferenceOverview':
      return searchOfflineTrips(region, { said });
    case 'NavigateToUserDayItinerary': {
      const spoken = parseSpokenDay(said);
      const day = argumentText(spoken?.day ?? args.dayId) || '1';
      const rest = spoken ? said.replace(spoken.phrase, ' ') : said;
      return searchOfflineDayItinerary(day, region, { said: rest, userId });
    }
    case 'LiveTranslate':
      return openScreen(command, '/live-translate');
    case 'WhereAreWeGoing':
      return handleOfflineWhereAreWeGoing(args, context);
    case 'AnswerQuestion':
      return answerQuestionOffline(argumentText(args.query) || said, context);
  }
  return needsConnection(command, offlineReason);
}
