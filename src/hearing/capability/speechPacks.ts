import { createStateStore } from '@/core/tools/createStateStore';
import { series } from '@/core/tools/series';
import { storedValue } from '@/core/tools/stored';
import { clock } from '@/platform/clock/clock';
import { systemRecogniser } from '@/platform/hearing/systemRecogniser';
import type { PackAnswer } from '@/platform/hearing/systemRecogniser.types';
import { speechAppLanguage } from '../engines/speechEngines';
import {
  matchPlatformLocale,
  normalizeLocaleTag,
  speechLanguageFor,
} from '../engines/speechLocales';

const HOUR = 3_600_000;
/** The phone installs a pack by itself: for a day it may be on its way. */
const PENDING_FOR = 24 * HOUR;
const LOCALES_TIMEOUT = 15_000;
const INSTALL_TIMEOUT = 300_000;
const ANSWERS: PackAnswer[] = ['download_success', 'opened_dialog', 'download_scheduled'];

/** When the phone was last asked for a pack, and what it said. */
export interface SystemSpeechPackRequest {
  at: number;
  status: PackAnswer;
  tag: string;
}
type Requests = Record<string, SystemSpeechPackRequest>;

interface SpeechPacks {
  /** Null until the phone was asked; false when it has no packs. */
  supported: boolean | null;
  offered: string[];
  installed: string[];
  requests: Requests;
}

/** The speech packs of the phone's own recogniser. */
export const speechPackStore = createStateStore<SpeechPacks>(
  { supported: null, offered: [], installed: [], requests: {} },
  { name: 'SpeechCapability' },
);

const storedRequests = storedValue<Requests>({
  key: 'speech_system_packs_v1',
  read: (stored) => {
    const entries = Object.entries<Partial<SystemSpeechPackRequest>>(Object(stored));
    const whole = entries.filter(
      ([, request]) =>
        typeof request?.at === 'number' &&
        typeof request.tag === 'string' &&
        ANSWERS.includes(request.status!),
    );
    return Object.fromEntries(whole) as Requests;
  },
});

/** A language goes by the app's name for it, whatever it was asked as. */
export const speechCapabilityKey = (tag: string) =>
  speechAppLanguage(tag) ?? normalizeLocaleTag(tag);
export const platformLocaleOf = (key: string) =>
  speechAppLanguage(key) ? speechLanguageFor(key) : key;

/** Fails with "timeout" when the phone doesn't answer. */
async function within<T>(ms: number, work: Promise<T>): Promise<T> {
  let stop = () => {};
  const late = new Promise<never>((_, fail) => {
    stop = clock.after(ms, () => fail(new Error('timeout')));
  });
  return Promise.race([work, late]).finally(() => stop());
}

const inOrder = series();
let stale = true;

/** What the phone offers has changed, perhaps: the next question looks again. */
export const invalidateSpeechPacks = () => void (stale = true);

async function read(): Promise<void> {
  stale = false;
  try {
    const { offered, installed } = await within(LOCALES_TIMEOUT, systemRecogniser.packs());
    speechPackStore.setState({ supported: true, offered, installed });
  } catch (error) {
    console.warn('[SpeechCapability] speech packs could not be listed:', error);
    speechPackStore.setState({ supported: true });
  }
}

async function begin(): Promise<void> {
  const requests = (await storedRequests.get().catch(() => null)) ?? {};
  let supported = false;
  try {
    supported = systemRecogniser.hasPacks();
  } catch {
    // A phone that can't say has none.
  }
  speechPackStore.setState({
    requests,
    supported: supported ? speechPackStore.state.supported : false,
  });
}

let begun: Promise<void> | null = null;

/** Brings the lists up to date, if they may be old. */
export const refreshSpeechPacks = ({ force = false } = {}): Promise<void> =>
  inOrder(async () => {
    await (begun ??= begin());
    if (speechPackStore.state.supported !== false && (force || stale)) await read();
  });

const isPending = ({ status, at }: SystemSpeechPackRequest) =>
  status !== 'download_success' && clock.isWithin(PENDING_FOR, at);

export const pendingPack = (key: string): SystemSpeechPackRequest | undefined => {
  const request = speechPackStore.state.requests[key];
  return request && isPending(request) ? request : undefined;
};

/** The installed pack that hears a locale, as the phone calls it, or null. */
export async function googleOnDeviceTag(tag: string): Promise<string | null> {
  await refreshSpeechPacks().catch(() => undefined);
  const { supported, installed } = speechPackStore.state;
  return supported ? (matchPlatformLocale(tag, installed)?.tag ?? null) : null;
}

export const systemSpeechPackRequest = (tag: string): SystemSpeechPackRequest | undefined =>
  speechPackStore.state.requests[speechCapabilityKey(tag)];

async function note(key: string, request: SystemSpeechPackRequest): Promise<void> {
  const requests = { ...speechPackStore.state.requests, [key]: request };
  speechPackStore.setState({ requests });
  await storedRequests.set(requests).catch(() => undefined);
}

type PackRequestAnswer =
  | { status: PackAnswer; tag: string }
  | { status: 'not_available' }
  | { status: 'error'; tag: string; error: string };

async function install(key: string): Promise<PackRequestAnswer> {
  await refreshSpeechPacks();
  const { supported, installed, offered } = speechPackStore.state;
  const locale = platformLocaleOf(key);
  const there = supported && matchPlatformLocale(locale, installed);
  if (there) return { status: 'download_success', tag: there.tag };
  const tag = supported && matchPlatformLocale(locale, offered)?.tag;
  if (!tag) return { status: 'not_available' };
  try {
    const status = await within(INSTALL_TIMEOUT, systemRecogniser.installPack(tag));
    if (!ANSWERS.includes(status)) return { status: 'error', tag, error: status || 'unknown' };
    await note(key, { at: clock.now(), status, tag });
    if (status === 'download_success') await refreshSpeechPacks({ force: true });
    return { status, tag };
  } catch (error) {
    const { code, message } = Object(error) as { code?: string; message?: string };
    console.warn(`[SpeechCapability] system pack for ${tag} failed:`, code ?? message);
    return { status: 'error', tag, error: code ?? message ?? 'unknown' };
  }
}

const asked = new Map<string, Promise<PackRequestAnswer>>();

/** Asks the phone for the speech pack of a language. Often the phone then asks the traveller. */
export function requestSystemSpeechPack(tag: string): Promise<PackRequestAnswer> {
  const key = speechCapabilityKey(tag);
  const running = asked.get(key);
  if (running) return running;
  const answer = install(key)
    .catch((): PackRequestAnswer => ({ status: 'not_available' }))
    .finally(() => asked.delete(key));
  asked.set(key, answer);
  return answer;
}

/** Looks whether packs that were on their way have arrived. Answers their languages. */
export async function pollPendingSystemSpeechPacks(): Promise<string[]> {
  await refreshSpeechPacks();
  const waiting = Object.entries(speechPackStore.state.requests).filter(([, one]) =>
    isPending(one),
  );
  if (!waiting.length || !speechPackStore.state.supported) return [];
  await refreshSpeechPacks({ force: true });
  const { installed } = speechPackStore.state;
  const arrived = waiting.filter(([key]) => matchPlatformLocale(platformLocaleOf(key), installed));
  for (const [key, request] of arrived) await note(key, { ...request, status: 'download_success' });
  return arrived.map(([key]) => key);
}
