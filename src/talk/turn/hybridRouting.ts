import { modelManager } from '@/assistant/modelManager';
import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';
import { getCommandDefinition, OFFLINE_SUPPORTED_COMMANDS } from '@/sentences/commandTable';
import { isReferring } from '@/sentences/cues';
import { matchRequest } from '@/sentences/matchRequest';
import type { CommandMatch } from '@/records/voiceCommand';

import { argumentText } from '../commands/argumentText';
import type {
  CommandContext,
  CommandResult,
  ConversationContextResult,
  OfflineReason,
  RoutingMode,
} from '../commands/command.types';
import { answerCourtesy } from '../commands/courtesy';
import { heardRemark } from '../commands/remarks';
import { classifyVoiceFailure, loginRequiredResult } from '../commands/voiceFailure';
import { completedByAnswer } from '../context/askedBack';
import { applyConversationContext, wasRewritten } from '../context/conversationContext';
import { applyCommandContext } from '../context/recentEntities';
import { isDownloadCommand } from '../downloads/downloadCommands';
import { whomToCall } from '../emergencies/emergencyNumbers';
import { groundOfflineMatch } from '../offline/groundOfflineMatch';
import { needsConnection } from '../offline/offlineAnswers';
import {
  executeCommandOffline,
  MATCH_TIMEOUT_MS,
  matchCommandWithLlm,
} from '../offline/offlineMatcher';
import { executeCommand, matchCommand } from '../online/onlineCommands';
import { answerFromTrip } from '../ownTrip/answerFromTrip';
import { withTripStay } from '../ownTrip/withTripStay';
import { openAskedPage } from '../pages/openAskedPage';
import { tellAlarms } from '../pages/tellAlarms';
import { askBack } from './askBack';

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

/** A trip can go only where the backend hears of it. */
const isCommandAvailableOffline = ({ command, args }: CommandMatch): boolean =>
  !args?.action && OFFLINE_SUPPORTED_COMMANDS.includes(command);

/** "Take me to my hotel" and "What’s on tomorrow?" go on from nothing said before. */
const isWhole = ({ command, args }: CommandMatch): boolean =>
  command === 'WhereAreWeGoing' ||
  command === 'LiveTranslate' ||
  !!args.own ||
  !!args.about ||
  [args.destination, args.region].some((name) => {
    const said = argumentText(name);
    return !!said && !isReferring(said);
  });

/** With the assistant, which also knows what a request such as "and hotels?" goes on from. */
async function askAssistant(
  text: string,
  byWords: CommandMatch,
): Promise<Pick<RoutedMatch, 'match' | 'conversation'>> {
  // "Take me there", after a place was named
  if (applyCommandContext(byWords).resolution) return { match: byWords, conversation: null };
  if (isWhole(byWords)) {
    const isOrder = byWords.command === 'DirectionsToDestination';
    return { match: isOrder ? byWords : await matchCommandWithLlm(byWords), conversation: null };
  }
  const begun = clock.running();
  const conversation = await applyConversationContext(text);
  const isSlow = clock.running() - begun >= MATCH_TIMEOUT_MS;
  const understand = async (read: CommandMatch) => (isSlow ? read : matchCommandWithLlm(read));
  if (!conversation || !wasRewritten(conversation))
    return { match: await understand(byWords), conversation };
  const completed = matchRequest(conversation.resolvedText);
  // Made complete, it may have become something that nobody asked for.
  return isCommandAvailableOffline(completed)
    ? { match: await understand(completed), conversation }
    : { match: await understand(byWords), conversation: null };
}

const grounded = (match: CommandMatch): Promise<CommandMatch> =>
  groundOfflineMatch(match).catch(() => match);

async function matchOnThePhone(
  text: string,
  byWords: CommandMatch,
  routing: RoutingState,
): Promise<RoutedMatch> {
  if (!isCommandAvailableOffline(byWords))
    return { ...routing, match: byWords, conversation: null };
  const { match, conversation } =
    routing.mode === 'offline_ai' && !isDownloadCommand(byWords.command)
      ? await askAssistant(text, byWords)
      : { match: byWords, conversation: null };
  return { ...routing, match: await grounded(match), conversation };
}

/**
 * Some backends say no more than which place, day or trip is meant. That "my hotel" is no name, or what is
 * to change, the phone has heard as well. Questions are read again where they are answered.
 */
function withHeard(match: CommandMatch, { command, args }: CommandMatch): CommandMatch {
  if (match.command !== command || command === 'AnswerQuestion') return match;
  const { own, about, action, travel_mode, wish } = args;
  return { ...match, args: { own, about, action, travel_mode, wish, ...match.args } };
}

async function routeMatch(
  text: string,
  byWords: CommandMatch,
  context: CommandContext,
  routing: RoutingState,
): Promise<RoutedMatch> {
  // The pages of the app are the same with and without a network.
  if (byWords.args.page) return { ...routing, match: byWords, conversation: null };
  if (routing.mode !== 'online') return matchOnThePhone(text, byWords, routing);
  try {
    const match = await matchCommand(text, context, ONLINE_MATCH_TIMEOUT_MS);
    return { ...routing, match: withHeard(match, byWords), conversation: null };
  } catch (error) {
    const kind = classifyVoiceFailure(error);
    if (kind !== 'network' && kind !== 'timeout') throw error;
    const what = 'Server match failed on the network, matching on the phone:';
    console.warn(`[HybridRouter] ${what}`, error);
    return matchOnThePhone(text, byWords, await onThePhone('weak_signal'));
  }
}

/** Finds out what is asked for: by the backend, or by the phone where the network fails. */
export async function matchCommandHybrid(
  text: string,
  context: CommandContext,
): Promise<RoutedMatch> {
  const routing = await getRoutingState();
  const completed = completedByAnswer(text);
  if (completed) {
    const match = routing.mode === 'online' ? completed : await grounded(completed);
    return { ...routing, match, conversation: null };
  }
  const byWords = matchRequest(text);
  const { onWhomToCall, language } = context;
  if (byWords.mayNeedHelp && onWhomToCall) void whomToCall(text, language).then(onWhomToCall);
  const routed = await routeMatch(text, byWords, context, routing);
  // Whoever understands the request, the phone hears by itself that something may be wrong, or else
  // what asks for nothing.
  const match = byWords.mayNeedHelp
    ? { ...routed.match, mayNeedHelp: true }
    : heardRemark(routed.match, text);
  return { ...routed, match };
}

async function carryOut(
  match: CommandMatch,
  mode: RoutingMode,
  context: CommandContext,
): Promise<CommandResult> {
  const isOnline = mode === 'online';
  const answer =
    answerCourtesy(match, context) ??
    (await tellAlarms(match, context, isOnline)) ??
    (await openAskedPage(match, context, isOnline)) ??
    (await answerFromTrip(match, context, isOnline));
  if (answer) return answer;
  if (isOnline) {
    const asked = askBack(match);
    if (asked) return asked;
    const matchResult = await withTripStay(match, context);
    return { ...(await executeCommand(matchResult, context)), matchResult };
  }
  const { command } = match;
  if (!isCommandAvailableOffline(match)) return needsConnection(command, context.offlineReason);
  if (getCommandDefinition(command)?.requiresAuth && !context.userId)
    return loginRequiredResult(command);
  return executeCommandOffline(match, context);
}

const isUnanswered = ({ command, success, isUnknown }: CommandResult): boolean =>
  command === 'AnswerQuestion' && (!success || !!isUnknown);

/**
 * Where something may be wrong, whom to call stands below the answer, whatever screen it opens. Where
 * there is no answer, it is the answer: "Emil isn't at the meeting point".
 */
export async function executeCommandHybrid(
  match: CommandMatch,
  mode: RoutingMode,
  context: CommandContext,
): Promise<CommandResult> {
  const result = await carryOut(match, mode, context);
  if (!match.mayNeedHelp) return result;
  const call = { ...match, args: { ...match.args, page: 'safety' } };
  const help = isUnanswered(result) && (await openAskedPage(call, context, mode === 'online'));
  if (help) return help;
  return { ...result, whomToCall: await whomToCall(match.originalText ?? '', context.language) };
}
