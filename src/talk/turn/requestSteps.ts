import type { CommandMatch } from '@/records/voiceCommand';

import type {
  CommandContext,
  CommandResult,
  ContextResolution,
  ConversationContextResult,
} from '../commands/command.types';
import { wasRewritten } from '../context/conversationContext';
import { applyCommandContext } from '../context/recentEntities';
import { withPlaceHere } from '../ownTrip/placeHere';
import {
  executeCommandHybrid,
  getRoutingState,
  matchCommandHybrid,
  type RoutingState,
} from './hybridRouting';

/** A request that is ready to be carried out. */
export interface Understood extends RoutingState {
  match: CommandMatch;
  contextResolution?: ContextResolution;
  conversation?: ConversationContextResult | null;
}

/** With what it leaves to the requests before it. */
export async function understand(text: string, context: CommandContext): Promise<Understood> {
  const routed = await matchCommandHybrid(text, context);
  const placed = await withPlaceHere(routed.match, context, routed.mode === 'online');
  const { match, resolution } = applyCommandContext(placed);
  return { ...routed, match, contextResolution: resolution ?? undefined };
}

/** A request that was understood before, as it can be carried out now. */
export const understoodBefore = async (match: CommandMatch): Promise<Understood> => ({
  ...(await getRoutingState()),
  match,
});

/** With the place that only the answer has named, so that "Take me there" leads to it. */
function withPlaceTold(match: CommandMatch, { _selectedDestination }: CommandResult): CommandMatch {
  const { name } = _selectedDestination ?? {};
  const isTold = !!name && !match.args?.destination;
  return isTold ? { ...match, args: { ...match.args, destination: name } } : match;
}

export async function execute(
  { match, mode, offlineReason, contextResolution, conversation = null }: Understood,
  context: CommandContext,
): Promise<CommandResult> {
  const result = await executeCommandHybrid(match, mode, {
    ...context,
    conversationSummary: conversation?.summary || undefined,
    offlineReason,
  });
  return {
    ...result,
    matchResult: withPlaceTold(result.matchResult ?? match, result),
    routingMode: mode,
    offlineReason,
    contextResolution,
    conversationContext: (wasRewritten(conversation) && conversation) || undefined,
  };
}
