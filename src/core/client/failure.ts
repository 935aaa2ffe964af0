import { asRecord, WORDLESS } from './apiError';

export interface Failure {
  /**
   * - `network`: no answer came, or it broke off
   * - `timeout`: the answer took too long
   * - `refused`: the backend has said no, for the reason in `status`, `code` and `data`
   * - `broken`: the backend has failed, or what it answers makes no sense
   * - `full`: the phone has no room to store something
   * - `own`: nothing of the above; with a mistake in the app's code, `message` is empty
   */
  kind: 'network' | 'timeout' | 'refused' | 'broken' | 'full' | 'own';
  status: number | null;
  /** The backend's `error_code`. */
  code: string | null;
  /** The body of the refusal. */
  data: Record<string, unknown>;
  /** What was said to the traveller: by the backend, or by an error that was `Told`. */
  message: string | null;
}

/** Its message is written for travellers. That of every other error is for us, and never shown. */
export class Told extends Error {
  override name = 'Told';
}

const ofRequests = new WeakSet<object>();

/**
 * Every request and every reading of an answer goes through here, so that a failure of it can be
 * told from a mistake in our own code: both are a TypeError.
 */
export const requested = <T>(answer: Promise<T>): Promise<T> =>
  answer.catch((error: unknown) => {
    ofRequests.add(error as Error);
    throw error;
  });

const TIMEOUTS = ['NetworkTimeoutError', 'TimeoutError', 'AbortError'];
const MISTAKES = ['TypeError', 'SyntaxError', 'ReferenceError', 'RangeError'];

const TIMED_OUT = /timeout|timed out/i;
/** What the platforms say of a request that they have sent themselves. */
const LOST = /^(network request|networkerror|failed to fetch|fetch failed|load failed)/i;
const LOST_IN_WORDS = /connection|network (request|error)|failed to fetch|resolve host/i;

/** What is said when the app's own store has reached its end, and what when the whole phone has. */
export const STORE_FULL = /SQLITE_FULL|database or disk is full/i;
export const PHONE_FULL =
  /ENOSPC|no space left|disk is full|disk full|not enough (free )?(disk )?space|insufficient (disk )?(storage|space)|out of space|NSFileWriteOutOfSpace|storage (is )?full/i;

const isFull = (words: string) => STORE_FULL.test(words) || PHONE_FULL.test(words);

function kindOf(error: unknown): Failure['kind'] {
  const { name, message, status, error_code, nonJson } = asRecord(error);
  if (nonJson) return 'broken';
  if (typeof status === 'number') {
    if (status === 408 || status === 504) return 'timeout';
    return status >= 500 ? 'broken' : 'refused';
  }
  // The backend's word on something that it has tried, such as a plan.
  if (error_code !== undefined) return 'refused';
  // Words for travellers may speak of a connection, too.
  if (error instanceof Told) return 'own';
  if (TIMEOUTS.includes(String(name))) return 'timeout';
  if (name === 'NetworkError') return 'network';

  const words = String(message ?? error);
  const reason = (error as Error | null)?.cause;
  if (isFull(words) || (reason && isFull(String(reason)))) return 'full';
  if (ofRequests.has(error as Error)) {
    if (name === 'SyntaxError') return 'broken';
    return TIMED_OUT.test(words) ? 'timeout' : 'network';
  }
  const isMistake = MISTAKES.includes(String(name));
  if (isMistake && !LOST.test(words)) return 'own';
  if (TIMED_OUT.test(words)) return 'timeout';
  return isMistake || LOST_IN_WORDS.test(words) ? 'network' : 'own';
}

const text = (value: unknown): string | null => (typeof value === 'string' && value) || null;

/** A broken server speaks of its insides, and a bare status is no sentence. */
function wordsOf(error: unknown, kind: Failure['kind']): string | null {
  const { status, data } = asRecord(error);
  if (error instanceof Told) return text(error.message);
  if (kind === 'broken' || typeof status !== 'number') return null;
  const { error: said, errors } = asRecord(data);
  if (said === WORDLESS) return null;
  return text(said) ?? (Array.isArray(errors) ? text(errors.join(', ')) : null);
}

/** Why something has failed. Callers branch on this, never on names or messages. */
export function failureOf(error: unknown): Failure {
  const { status, error_code, data: body } = asRecord(error);
  const kind = kindOf(error);
  const data = asRecord(body);
  return {
    kind,
    status: typeof status === 'number' ? status : null,
    code: text(data.error_code) ?? text(error_code),
    data,
    message: wordsOf(error, kind),
  };
}

/** It may go well a moment later. */
export const isPassing = ({ kind }: Failure): boolean =>
  kind === 'network' || kind === 'timeout' || kind === 'broken';

/** What it was about has been deleted, maybe on another phone. */
export const isGone = ({ status }: Failure): boolean => status === 404 || status === 410;
