import { modelManager } from '@/assistant/modelManager';
import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';
import { getCommandDefinition, OFFLINE_SUPPORTED_COMMANDS } from '@/sentences/commandTable';
import {
  matchCommandOffline,
  matchDownloadIntent,
  matchOnlineOnlyRequest,
  matchPageRequest,
  onlineOnlyCommand,
} from '@/sentences/matchRequest';
import type { CommandMatch, VoiceCommandType } from '@/records/voiceCommand';

import type {
  CommandContext,
  CommandResult,
  ConversationContextResult,
  OfflineReason,
  RoutingMode,
} from '../commands/command.types';
import { answerCourtesy } from '../commands/courtesy';
import { classifyVoiceFailure, loginRequiredResult } from '../commands/voiceFailure';
import { applyConversationContext } from '../context/conversationContext';
import { groundOfflineMatch } from '../offline/groundOfflineMatch';
import { needsConnectionMessage } from '../offline/offlineAnswers';
import {
  executeCommandOffline,
  MATCH_TIMEOUT_MS,
  matchCommandWithLlm,
} from '../offline/offlineMatcher';
import { executeCommand, matchCommand } from '../online/onlineCommands';
import { answerFromTrip } from '../ownTrip/answerFromTrip';
import { openAskedPage } from '../ownTrip/openAskedPage';
import { withTripStay } from '../ownTrip/withTripStay';

const ONLINE_MATCH_TIMEOUT_MS = 10_000;

export interface RoutingState {
  mode: RoutingMode;
  offlineReason?: OfflineReason;
}

interface RoutedMatch extends RoutingState {
  match: CommandMatch;
  /** Set when the request was read together with those before it. */
  conversation: ConversationContextResult | null;
}

async function onThePhone(offlineReason: OfflineReason): Promise<RoutingState> {
  await modelManager.initialize();
  return { mode: modelManager.isReady() ? 'offline_ai' : 'offline_keyword', offlineReason };
}

export async function getRoutingState(): Promise<RoutingState> {
  const { hasNetwork, online } = network.state();
  return online ? { mode: 'online' } : onThePhone(hasNetwork ? 'weak_signal' : 'no_network');
}

/** With the assistant, which also knows what a request such as "and hotels?" goes on from. */
async function askAssistant(text: string): Promise<Pick<RoutedMatch, 'match' | 'conversation'>> {
  const begun = clock.running();
  const read = await applyConversationContext(text);
  // Made complete, it may have become something that nobody asked for.
  const conversation = read && !onlineOnlyCommand(read.resolvedText) ? read : null;
  const said = conversation?.resolvedText ?? text;
  const isSlow = clock.running() - begun >= MATCH_TIMEOUT_MS;
  const match = isSlow ? matchCommandOffline(said) : await matchCommandWithLlm(said);
  return { match, conversation };
}

async function matchOnThePhone(text: string, routing: RoutingState): Promise<RoutedMatch> {
  const onlineOnly = matchOnlineOnlyRequest(text);
  if (onlineOnly) return { ...routing, match: onlineOnly, conversation: null };
  const { match, conversation } =
    routing.mode === 'offline_ai' && !matchDownloadIntent(text)
      ? await askAssistant(text)
      : { match: matchCommandOffline(text), conversation: null };
  const grounded = await groundOfflineMatch(match).catch(() => match);
  return { ...routing, match: grounded, conversation };
}

/** Finds out what is asked for: by the backend, or by the phone where the network fails. */
export async function matchCommandHybrid(
  text: string,
  context: CommandContext,
): Promise<RoutedMatch> {
  const routing = await getRoutingState();
  const page = matchPageRequest(text);
  if (page) return { ...routing, match: page, conversation: null };
  if (routing.mode !== 'online') return matchOnThePhone(text, routing);
  try {
    const match = await matchCommand(text, context, ONLINE_MATCH_TIMEOUT_MS);
    return { ...routing, match, conversation: null };
  } catch (error) {
    const kind = classifyVoiceFailure(error);
    if (kind !== 'network' && kind !== 'timeout') throw error;
    const what = 'Server match failed on the network, matching on the phone:';
    console.warn(`[HybridRouter] ${what}`, error);
    return matchOnThePhone(text, await onThePhone('weak_signal'));
  }
}

const isCommandAvailableOffline = (command: VoiceCommandType): boolean =>
  OFFLINE_SUPPORTED_COMMANDS.includes(command);

export async function executeCommandHybrid(
  match: CommandMatch,
  mode: RoutingMode,
  context: CommandContext,
): Promise<CommandResult> {
  const isOnline = mode === 'online';
  const answer =
    answerCourtesy(match) ??
    (await openAskedPage(match, context, isOnline)) ??
    (await answerFromTrip(match, context, isOnline));
  if (answer) return answer;
  if (isOnline) return executeCommand(await withTripStay(match, context), context);
  const { command } = match;
  if (!isCommandAvailableOffline(command))
    return {
      success: false,
      command,
      error: needsConnectionMessage(context.offlineReason),
      errorKind: 'offline',
    };
  if (getCommandDefinition(command)?.requiresAuth && !context.userId)
    return loginRequiredResult(command);
  return executeCommandOffline(match, context);
}
