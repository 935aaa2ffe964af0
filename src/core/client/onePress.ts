import { clock } from '@/platform/clock/clock';
import { randomUUID } from '@/platform/storage/uuid';

import { apiFetchJSON } from './apiFetch';

interface Press {
  content: string;
  clientKey: string;
  at: number;
}

/** The same coffee tomorrow is another one. */
const PRESS_MS = 3_600_000;

/** By call, the last press that nobody knows the end of. */
const presses = new Map<string, Press>();

/**
 * For calls that make something. The platform may send one again by itself, and travellers press again
 * when an answer was lost: by its key the backend knows both, and makes one thing. `content` is what
 * was asked for, without what the phone adds, such as where it is.
 */
export async function onePress<T>(
  call: string,
  content: unknown,
  send: (clientKey: string) => Promise<T>,
): Promise<T> {
  const asked = JSON.stringify(content);
  const now = clock.now();
  const before = presses.get(call);
  const isSame = before?.content === asked && now - before.at < PRESS_MS;
  const press = isSame ? before : { content: asked, clientKey: randomUUID(), at: now };
  presses.set(call, press);
  const answer = await send(press.clientKey);
  if (presses.get(call) === press) presses.delete(call);
  return answer;
}

/** Has the backend make one thing of what is posted, which may bring a key of its own. */
export const postOnce = <T>(path: string, body: object, content = body): Promise<T> =>
  onePress(path, content, (client_key) =>
    apiFetchJSON<T>(path, { method: 'POST', body: JSON.stringify({ client_key, ...body }) }),
  );
