/** One turn of the conversation, as the assistant reads it. */
export interface ConversationExchange {
  /**
   * Expected without surrounding blanks; toConversationExchanges trims it.
   */
  text: string;
  /**
   * Undefined when the turn had no answer. An empty string would be printed as an empty quote,
   * since only a missing reply is replaced by the outcome.
   */
  reply?: string;
  command?: string;
  success: boolean;
  timestamp: number;
}

/**
 * Sent along with the prompt to shape the answer. The parser below doesn't rely on it and copes
 * with missing fields and wrong types.
 */
export const CONVERSATION_JSON_SCHEMA = {
  type: 'object',
  properties: {
    needs_context: { type: 'boolean' },
    command: { type: 'string' },
    summary: { type: 'string' },
  },
  required: ['needs_context', 'command', 'summary'],
  additionalProperties: false,
};

const EXAMPLE = {
  needs_context: true,
  command: 'Find hotels near the Eiffel Tower in Paris',
  summary: 'The traveller is exploring Paris.',
};

/**
 * Inner double quotes become single ones, so that a text can't end its own quotation early.
 */
const inQuotes = (text: string) => `"${text.replaceAll('"', "'")}"`;

const told = ({ text, reply, success }: ConversationExchange) =>
  `Traveller: ${inQuotes(text)}
App: ${inQuotes(reply ?? (success ? 'Done.' : "That didn't work."))}`;

/**
 * The turns are joined in the order given, so the caller has to pass the oldest first, as the
 * prompt tells the model.
 */
export const buildConversationContextPrompt = (
  exchanges: readonly ConversationExchange[],
  message: string,
): string =>
  `You help a travel app to understand a voice command within an ongoing conversation.

The recent conversation, oldest first:
${exchanges.map(told).join('\n')}

New message: ${inQuotes(message)}

Decide whether the new message depends on the conversation: whether it refers to something said earlier ("there", "it", "that one", "the same", a bare "and hotels?", "what about tomorrow?") or cannot be understood on its own.
- If it depends, rewrite it as one short, self-contained command in the same language. Name the places, dates and intent explicitly, and keep the traveller's own words where they already stand on their own.
- If it stands on its own, copy it exactly as the command. Never add anything to a complete message.
Also write one sentence that sums up what the conversation is about: the places, the dates and what the traveller wants.

Answer with only a JSON object, such as:
${JSON.stringify(EXAMPLE)}`;

interface ReadContext {
  needsContext: boolean;
  command: string;
  summary: string;
}

function parsed(json: string): Record<string, unknown> | null {
  try {
    const value: unknown = JSON.parse(json);
    // typeof null is "object" too, so a JSON null passes this check and is returned as null, which
    // the callers treat like a failure.
    const isObject = typeof value === 'object' && !Array.isArray(value);
    return isObject ? (value as Record<string, unknown> | null) : null;
  } catch {
    return null;
  }
}

const textOf = (value: unknown) => (typeof value === 'string' ? value : '');

/** Models like to talk around the object that they were asked for. */
export function parseConversationContextResponse(answer: string): ReadContext | null {
  // The pattern is greedy and spans lines, from the first brace to the last: 'Sure!
  // {"command":"x"}.' yields the object. Without braces the empty string fails to parse and gives
  // null.
  const read = parsed(answer) ?? parsed(answer.match(/\{.*\}/s)?.[0] ?? '');
  if (!read) return null;
  return {
    needsContext: read.needs_context === true || read.needs_context === 'true',
    command: textOf(read.command),
    summary: textOf(read.summary),
  };
}
