/*
 * Rewrites a message that leans on earlier turns into a command that stands alone, by asking a
 * language model. History is stored by setConversationExchangesFromHistory;
 * applyConversationContext later reduces it to a few recent exchanges and passes them to
 * resolveConversationContext, which sets the time limit around the model call. The answer is
 * parsed, checked for a usable rewrite and clipped. Errors and unusable answers end in null, so
 * callers must be ready to go on with the original message.
 */
import { generateResponse } from '@/assistant/llmInferenceService';
import { modelManager } from '@/assistant/modelManager';
import { withTimeout } from '@/core/client/networkErrors';

import type { ConversationContextResult } from '../commands/command.types';
import type { CommandHistoryEntry } from '../history/commandHistory.types';
import {
  buildConversationContextPrompt,
  CONVERSATION_JSON_SCHEMA,
  parseConversationContextResponse,
  type ConversationExchange,
} from './conversationPrompt';
import { recentEntries, type Recency } from './recentEntries';

const MAX_EXCHANGES = 4;
const MAX_REPLY_CHARS = 240;
const MAX_REWRITE_CHARS = 200;
const MAX_SUMMARY_CHARS = 240;
/** A traveller waits for this before anything happens. */
const CONVERSATION_CONTEXT_TIMEOUT_MS = 10_000;

const oneLine = (text: string) => text.replace(/\s+/g, ' ').trim();
/**
 * The ellipsis counts towards the length: with 240, at most 239 characters of the text are kept.
 */
function clipped(text: string, length: number): string {
  const line = oneLine(text);
  return line.length <= length ? line : `${line.slice(0, length - 1).trimEnd()}…`;
}

/** The last turns of the conversation, the oldest first. */
export const toConversationExchanges = (
  history: readonly CommandHistoryEntry[],
  { limit = MAX_EXCHANGES, ...recency }: Recency & { limit?: number } = {},
): ConversationExchange[] =>
  recentEntries(history, recency)
    .filter(({ text }) => text?.trim())
    .slice(0, limit)
    .map(({ text, answer, reply, command, success, timestamp }) => ({
      text: text.trim(),
      reply: clipped(answer || reply?.text || '', MAX_REPLY_CHARS) || undefined,
      command,
      success: !!success,
      timestamp,
    }))
    .reverse();

/**
 * Only letters and digits of any script are compared, so "And hotels" equals "and hotels?".
 */
const lettersOf = (text: string) => text.toLowerCase().replace(/[^\p{L}\p{N}]/gu, '');

/** A rewrite that says the same, or far more than was said, isn't what the traveller meant. */
function isUsableRewrite(message: string, rewrite: string): boolean {
  const line = oneLine(rewrite);
  // Short messages get room for a place name: 11 characters allow 93. From 47 characters on, the
  // cap of 200 takes over, as 3 * 47 + 60 is 201.
  const longest = Math.min(MAX_REWRITE_CHARS, 3 * message.trim().length + 60);
  return !!line && line.length <= longest && lettersOf(line) !== lettersOf(message);
}

async function askAssistant(
  message: string,
  exchanges: readonly ConversationExchange[],
  signal: AbortSignal,
): Promise<ConversationContextResult | null> {
  if (!modelManager.isReady()) await modelManager.initialize();
  // Initialization may finish without a ready model, so this is asked again. The time it took
  // counts towards the caller's timeout.
  if (!modelManager.isReady()) return null;
  const answer = await generateResponse(buildConversationContextPrompt(exchanges, message), {
    maxTokens: 160,
    temperature: 0.1,
    jsonSchema: CONVERSATION_JSON_SCHEMA,
    signal,
  });
  const read = parseConversationContextResponse(answer);
  if (!read) return null;
  const summary = clipped(read.summary, MAX_SUMMARY_CHARS);
  const isRewritten = read.needsContext && isUsableRewrite(message, read.command);
  // A summary alone is still worth returning, with the message unchanged as resolvedText. Null is
  // left for when there is neither.
  if (!isRewritten && !summary) return null;
  const resolvedText = isRewritten ? oneLine(read.command) : message;
  return { originalText: message, resolvedText, summary };
}

/** Reads a message together with those before it. Null leaves it as it was said. */
export async function resolveConversationContext(
  text: string,
  exchanges: readonly ConversationExchange[],
  { timeoutMs = CONVERSATION_CONTEXT_TIMEOUT_MS }: { timeoutMs?: number } = {},
): Promise<ConversationContextResult | null> {
  const message = text.trim();
  // Without earlier turns there is nothing to refer to, so the model is spared.
  if (!message || exchanges.length === 0) return null;
  const asking = new AbortController();
  try {
    // The await matters: without it a rejection would bypass the catch, and the finally block
    // would abort the request at once.
    return await withTimeout(askAssistant(message, exchanges, asking.signal), timeoutMs);
  } catch (error) {
    const what = 'assistant read failed, running the command as said:';
    console.warn(`[ConversationContext] ${what}`, error);
    return null;
  } finally {
    // The next request would have to wait for an answer that nobody reads.
    asking.abort();
  }
}

export const wasRewritten = (result: ConversationContextResult | null): boolean =>
  !!result && result.resolvedText !== result.originalText;

/**
 * Kept unfiltered, because age is judged when a message arrives. Filtering on storing would let
 * old turns live on while nothing new is said.
 */
let said: readonly CommandHistoryEntry[] = [];

export function setConversationExchangesFromHistory(history: readonly CommandHistoryEntry[]): void {
  said = history;
}

export const applyConversationContext = (
  message: string,
  options?: { timeoutMs?: number },
): Promise<ConversationContextResult | null> =>
  resolveConversationContext(message, toConversationExchanges(said), options);
