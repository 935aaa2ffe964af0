import { clock } from '@/platform/clock/clock';
import { sha256Text } from '@/platform/files/digest';
import { fileDigest } from '@/platform/files/fileDigest';
import { randomUUID } from '@/platform/storage/uuid';

import { series } from '../tools/series';
import { storedValue } from '../tools/stored';
import { apiFetchJSON } from './apiFetch';
import { repeatable } from './repeatable';

interface Press {
  clientKey: string;
  at: number;
}

/** The same coffee tomorrow is another one. */
const PRESS_MS = 3_600_000;

/** By what was asked for. They are stored, as an answer may be lost because the app was closed. */
const unanswered = storedValue<Record<string, Press>>({
  key: 'unanswered_presses',
  read: (stored) => stored as Record<string, Press>,
});
const inTurn = series();

/** Without room on the phone, a press still goes out. */
const change = <T>(rule: (presses: Record<string, Press>) => T): Promise<T> =>
  inTurn(async () => {
    const presses = (await unanswered.get().catch(() => null)) ?? {};
    const result = rule(presses);
    await unanswered
      .set(presses)
      .catch((error) => console.warn('[onePress] A press could not be stored:', error));
    return result;
  });

/**
 * For calls that make something. The platform may send one again by itself, and travellers press again
 * when an answer was lost, also after the app was closed: by its key the backend knows them all, and
 * makes one thing. `content` is what was asked for, without what the phone adds, such as where it is.
 */
export async function onePress<T>(
  call: string,
  content: unknown,
  send: (clientKey: string) => Promise<T>,
): Promise<T> {
  const asked = await sha256Text(JSON.stringify([call, content]));
  const { clientKey } = await change((presses) => {
    const now = clock.now();
    for (const [name, { at }] of Object.entries(presses))
      if (Math.abs(now - at) >= PRESS_MS) delete presses[name];
    return (presses[asked] ??= { clientKey: randomUUID(), at: now });
  });
  const answer = await send(clientKey);
  void change((presses) => {
    if (presses[asked]?.clientKey === clientKey) delete presses[asked];
  });
  return answer;
}

/**
 * What made the things in `shown` is known now, and asked for again they are new ones. The backend
 * says in each, as `client_key`, which press made it.
 */
export async function endPresses(shown: unknown): Promise<void> {
  const text = JSON.stringify(shown) ?? '';
  if (!text.includes('"client_key"')) return;
  await change((presses) => {
    for (const [name, { clientKey }] of Object.entries(presses))
      if (text.includes(clientKey)) delete presses[name];
  });
}

/** Whoever takes a trip away has seen what there is. */
export const forgetPresses = (): Promise<void> => inTurn(() => unanswered.remove());

/**
 * Has the backend make one thing of what is posted, which may bring a key of its own. With a form, or
 * with something that the phone adds, `content` says what was asked for.
 */
export const postOnce = <T>(
  path: string,
  body: object,
  content: unknown = body,
  timeoutMs?: number,
): Promise<T> =>
  onePress(path, content, (client_key) => {
    if (body instanceof FormData) body.append('client_key', client_key);
    const sent = body instanceof FormData ? body : { client_key, ...body };
    return apiFetchJSON<T>(path, { ...repeatable('POST', sent), timeoutMs });
  });

/** A file as `content`: whoever chooses it again gets a copy with another address. */
export const fileAsked = (uri: string): Promise<string> => fileDigest(uri).catch(() => uri);
