import { appState } from '@/platform/app/appState';
import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';

import { getApiUrl } from './env';

/** After this one doubts that anybody is there, and asks something that needs no thought. */
const SILENCE_MS = 2000;
const PATIENCE_MS = 3000;
const MOST_PATIENCE_MS = 30_000;
const PACE_MS = 5000;
const SLOWEST_PACE_MS = 30_000;

/** A network that has answered after all, but slowly, is given as much time again. */
let patience = PATIENCE_MS;

/** A hotel puts its page before everything. The backend leads to pages of its own by redirects. */
function isLoginPage(answer: Response, address: string): boolean {
  const isPage = /html/.test(answer.headers.get('content-type') ?? '');
  if (!answer.ok || !isPage) return answer.status === 511;
  const [asked, from] = [new URL(address), new URL(answer.url || address)];
  return asked.origin !== from.origin || asked.pathname === from.pathname;
}

/** What stands before the backend says these for it: who are you, too large, too often. */
const SAID_FOR_IT = [401, 413, 429];

/** The backend refuses in JSON, or without a word. A page comes from somebody on the way to it. */
async function isBlocked(answer: Response): Promise<boolean> {
  const { status, headers } = answer;
  const isRefusal = status >= 400 && status < 500 && !SAID_FOR_IT.includes(status);
  const type = headers.get('content-type');
  if (!isRefusal || !type || type.includes('json')) return false;
  // Some servers call nothing a page, and don't say how long it is.
  return (await answer.clone().text()) !== '';
}

async function receive(sent: Promise<Response>, address: string): Promise<Response> {
  const askedAt = clock.running();
  const answer = await sent;
  const asLong = 1.5 * (clock.running() - askedAt);
  const enough = Math.min(Math.max(PATIENCE_MS, asLong), MOST_PATIENCE_MS);
  // Of a slow network some answers are quick. And the backend may think for long, while the network is quick.
  const less = Math.min(patience, Math.max(enough, 0.9 * patience));
  patience = network.state().online ? less : enough;
  const isOurs = !isLoginPage(answer, address);
  network.learn(isOurs);
  if (!isOurs)
    throw Object.assign(new Error('A login page has answered'), { name: 'NetworkError' });
  // So it is tried again, as behind any gateway that doesn't reach the backend.
  return (await isBlocked(answer)) ? new Response(null, { status: 502 }) : answer;
}

let doubt = () => {};

/** Learns from a call to the backend whether anybody is reached. */
export async function listenFor(sent: Promise<Response>, address: string): Promise<Response> {
  const stop = clock.after(SILENCE_MS, () => doubt());
  try {
    return await receive(sent, address);
  } catch (error) {
    doubt();
    throw error;
  } finally {
    stop();
  }
}

/** At start: finds out whether a silent network is dead, and when it lives again. */
export function lookForAnswers(): void {
  const address = getApiUrl('/api/app_update');
  let isAsking = false;
  let stop = () => {};

  async function ask(pace = PACE_MS): Promise<void> {
    if (isAsking || !network.state().hasNetwork) return;
    isAsking = true;
    stop();
    const abort = new AbortController();
    const giveUp = clock.after(patience, () => abort.abort());
    const sent = fetch(address, { method: 'HEAD', signal: abort.signal });
    await receive(sent, address).catch(() => network.learn(false));
    giveUp();
    isAsking = false;
    if (!network.state().online)
      stop = clock.after(pace, () => void ask(Math.min(pace * 1.5, SLOWEST_PACE_MS)));
  }

  doubt = () => void ask();
  const askIfSilent = () => void (!network.state().online && ask());
  network.onChange(askIfSilent);
  appState.onChange((active) => active && askIfSilent());
  askIfSilent();
}
