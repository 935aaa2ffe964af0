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

let answeredAt = -Infinity;

/** A hotel puts its page before everything. The backend leads to pages of its own by redirects. */
function isLoginPage(answer: Response, address: string): boolean {
  const isPage = /html/.test(answer.headers.get('content-type') ?? '');
  if (!answer.ok || !isPage) return answer.status === 511;
  const [asked, from] = [new URL(address), new URL(answer.url || address)];
  return asked.origin !== from.origin || asked.pathname === from.pathname;
}

/** Some servers call nothing a page. The answer to a HEAD has none, but may say how long it would be. */
const isEmpty = async (answer: Response): Promise<boolean> =>
  !Number(answer.headers.get('content-length')) && (await answer.clone().text()) === '';

/** What stands before the backend says these for it: who are you, too large, too often. */
const SAID_FOR_IT = [401, 413, 429];

/** The backend refuses in JSON, or without a word. A page comes from somebody on the way to it. */
async function isBlocked(answer: Response): Promise<boolean> {
  const { status, headers } = answer;
  const isRefusal = status >= 400 && status < 500 && !SAID_FOR_IT.includes(status);
  const type = headers.get('content-type');
  return isRefusal && !!type && !type.includes('json') && !(await isEmpty(answer));
}

/** Without a body (`hasBody`), the page of a hotel looks like an answer without a word. */
async function receive(
  sent: Promise<Response>,
  address: string,
  hasBody = true,
): Promise<Response> {
  const answer = await sent;
  answeredAt = clock.running();
  const isOurs = !isLoginPage(answer, address) || (hasBody && answer.ok && (await isEmpty(answer)));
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
  /** A slow network is given more, so that it isn't taken for a dead one before each answer. */
  let patience = PATIENCE_MS;
  let question: AbortController | null = null;
  let stop = () => {};

  /** Asks until there is an answer in time. A late one counts too, as long as nothing else is asked. */
  async function ask(pace = PACE_MS): Promise<void> {
    stop();
    question?.abort();
    question = null;
    if (!network.state().hasNetwork) return;
    const { signal } = (question = new AbortController());
    const askedAt = clock.running();
    function miss(): void {
      stop();
      stop = clock.after(pace, () => void ask(Math.min(pace * 1.5, SLOWEST_PACE_MS)));
      // Else another call was answered meanwhile, and only this question was lost.
      if (answeredAt < askedAt) network.learn(false);
    }
    stop = clock.after(patience, miss);
    try {
      await receive(fetch(address, { method: 'HEAD', signal }), address, false);
    } catch {
      if (!signal.aborted) miss();
      return;
    }
    const taken = clock.running() - askedAt;
    const isLate = taken > patience;
    patience = Math.min(Math.max(PATIENCE_MS, 1.5 * taken), MOST_PATIENCE_MS);
    // Maybe it was the end of a tunnel that took so long. The next answer tells.
    if (isLate) return ask();
    stop();
    question = null;
  }

  doubt = () => void (question ?? ask());
  network.onChange((now, before) => {
    // What was asked through the former network tells nothing of this one.
    const isOther = now.hasNetwork !== before.hasNetwork || now.wifi !== before.wifi;
    if (question ? isOther : !now.online) void ask();
  });
  const askIfSilent = () => void (!network.state().online && ask());
  appState.onChange((active) => active && askIfSilent());
  askIfSilent();
}
