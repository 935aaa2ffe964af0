import { getKnownIsInChina } from './knownInChina';
import { getAuthToken } from './credentials';

import { type ApiError, asRecord, refusal, unreadable, WORDLESS } from './apiError';
import { type AuthErrorReport, doubtToken, reportAuthError } from './authErrors';
import { ENV, getApiUrl, isBackend } from './env';
import { failureOf } from './failure';
import { readJSON } from './networkErrors';
import { lastPress } from './press';
import type { Sent } from './repeatable';
import { sendInTime } from './sendInTime';
import { whileWanted } from './whileWanted';

export type Headers = Record<string, string>;

export interface ApiOptions extends Omit<Sent, 'headers'> {
  headers?: Headers;
  timeoutMs?: number;
}

/**
 * The app's headers. For an address that is not the backend's they hold neither the token nor the
 * app's key. The caller's own headers replace any of them.
 */
export async function getMobileHeaders(
  extra: Headers = {},
  address: string = ENV.API_URL,
): Promise<Headers> {
  const headers: Headers = {
    'Content-Type': 'application/json',
    Accept: 'application/json',
    'X-Platform': 'android',
  };
  if (isBackend(address)) {
    headers['X-Mobile-API-Key'] = ENV.MOBILE_API_KEY;
    const token = await getAuthToken();
    if (token) headers.Authorization = `Bearer ${token}`;
  }
  if (await getKnownIsInChina()) headers['X-User-In-China'] = 'true';
  return { ...headers, ...extra };
}

async function send(path: string, { timeoutMs = 30_000, ...options }: ApiOptions) {
  const address = /^https?:/i.test(path) ? path : getApiUrl(path);
  const pressedAt = lastPress();
  let token: string | null = null;
  const answer = await sendInTime(timeoutMs, async () => {
    const headers = await getMobileHeaders(options.headers, address);
    token = headers.Authorization?.replace('Bearer ', '') ?? null;
    // Only the platform knows the boundary between the parts of a form.
    if (options.body instanceof FormData) delete headers['Content-Type'];
    return [address, { ...options, headers }];
  });
  if (answer.status === 401 && token) doubtToken(token);
  return { answer, token, pressedAt };
}

/** Asks the backend. Answers whatever the status is; a path starts with "/" or is a whole address. */
export const apiFetch = async (path: string, options: ApiOptions = {}): Promise<Response> =>
  (await whileWanted(() => send(path, options))).answer;

/** What is to go and isn't there has gone before: its answer was lost, or another phone was first. */
const isGone = ({ status }: Response, { method }: ApiOptions): boolean =>
  method === 'DELETE' && (status === 404 || status === 410);

/**
 * Asks the backend for JSON. A 204 answers null, and so does the deletion of what isn't there; a refusal
 * fails with an `ApiError`.
 */
export const apiFetchJSON = <T>(path: string, options: ApiOptions = {}): Promise<T> =>
  whileWanted(() => askForJSON(path, options));

/** Has something done whose answer nobody reads: any success will do, also one without a word. */
export const apiSend = (path: string, options: ApiOptions): Promise<void> =>
  whileWanted(async () => {
    const { answer, ...asked } = await send(path, options);
    if (!answer.ok && !isGone(answer, options)) throw await refusedBy(answer, asked);
  });

async function askForJSON<T>(path: string, options: ApiOptions): Promise<T> {
  const { answer, ...asked } = await send(path, options);
  if (answer.status === 204 || isGone(answer, options)) return null as T;
  if (!answer.ok) throw await refusedBy(answer, asked);
  return readJSON<T>(answer).catch((error: unknown) => {
    // Else the connection was lost on the way.
    throw failureOf(error).kind === 'broken' ? unreadable(answer) : error;
  });
}

async function refusedBy(
  answer: Response,
  asked: Pick<AuthErrorReport, 'token' | 'pressedAt'>,
): Promise<ApiError> {
  const data: unknown = await readJSON(answer).catch(() => ({ error: WORDLESS }));
  const error = refusal(answer, data);
  if (asRecord(data).requires_account)
    reportAuthError({ status: answer.status, message: error.message, data, ...asked });
  return error;
}
