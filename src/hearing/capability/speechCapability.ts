import { createStateStore } from '@/core/tools/createStateStore';
import { useStore } from '@/core/tools/useStore';
import { appState } from '@/platform/app/appState';
import { speechEngine } from '@/platform/hearing/speechEngine';
import { matchPlatformLocale } from '../engines/speechLocales';
import { speechEngineFor, speechEnginesFor, speechModelForEngine } from '../engines/speechEngines';
import { speechModels } from '../models/speechModels';
import { ownModels } from '../recogniser/ownModels';
import { availabilityOf } from '../recogniser/usableModels';
import type { SpeechModelAvailability } from '../speechModel.types';
import type { ModelCapability, PackCapability, SpeechCapability } from './speechCapability.types';
import {
  invalidateSpeechPacks,
  pendingPack,
  platformLocaleOf,
  refreshSpeechPacks,
  speechCapabilityKey,
  speechPackStore,
} from './speechPacks';

const UNAVAILABLE: SpeechCapability = { state: 'unavailable' };

/** The models on the phone; null until somebody has looked. */
const here = createStateStore<{ models: SpeechModelAvailability | null }>(
  { models: null },
  { name: 'SpeechCapability' },
);

/** What the phone's own packs make of a language. */
function packCapability(key: string): PackCapability | null {
  const { supported, installed, offered } = speechPackStore.state;
  if (!supported) return null;
  const locale = platformLocaleOf(key);
  const there = matchPlatformLocale(locale, installed);
  const found = there ?? matchPlatformLocale(locale, offered);
  const rough = found?.lowerQuality && { lowerQuality: true as const };
  if (there) return { state: 'ready', platformLocale: there.tag, ...rough };
  const pending = pendingPack(key);
  if (pending) return { state: 'pending', platformLocale: found?.tag ?? pending.tag };
  return found && { state: 'downloadable', platformLocale: found.tag, ...rough };
}

/** What the app's own models make of it. */
function modelCapability(key: string, there: SpeechModelAvailability): ModelCapability | null {
  const ready = speechEngineFor(key, there);
  if (ready) return { state: 'ready', engine: ready };
  const engine = speechEnginesFor(key)[0];
  if (!engine || !speechEngine.isAvailable()) return null;
  const model = speechModelForEngine(engine);
  const parts = speechModels.partsFor(model, key);
  const { status, progress, error } = speechModels.together(undefined, parts);
  if (status === 'downloading') return { state: 'pending', engine, model, progress };
  if (!speechModels.isSupported()) return null;
  const bytes = speechModels.missingBytes(parts);
  return { state: 'downloadable', engine, model, bytes, ...(error && { error }) };
}

function compose(key: string, models: SpeechModelAvailability): SpeechCapability {
  const pack = packCapability(key);
  const model = modelCapability(key, models);
  const ofPack: SpeechCapability | null = pack && { source: 'platform', ...pack };
  const ofModel: SpeechCapability | null = model && {
    source: 'model',
    ...model,
    ...(pack && { platformState: pack.state === 'pending' ? 'pending' : 'downloadable' }),
  };
  for (const state of ['ready', 'pending', 'downloadable'] as const) {
    const found = [ofPack, ofModel].find((each) => each?.state === state);
    if (found) return found;
  }
  return UNAVAILABLE;
}

const known = new Map<string, { text: string; capability: SpeechCapability }>();

/** The same object as long as nothing has changed, so that screens are drawn only when it has. */
function current(tag: string): SpeechCapability | undefined {
  const { models } = here.state;
  if (!models || speechPackStore.state.supported === null || !tag.trim()) return undefined;
  const key = speechCapabilityKey(tag);
  const capability = compose(key, models);
  const text = JSON.stringify(capability);
  const before = known.get(key);
  if (before?.text === text) return before.capability;
  known.set(key, { text, capability });
  return capability;
}

async function lookAtModels(): Promise<void> {
  here.setState({ models: availabilityOf(await ownModels.availableModels()) });
}

let following = false;

/** Models come and go, and while the app is away the traveller may install a pack. */
function follow(): void {
  if (following) return;
  following = true;
  let ready = '';
  speechModels.subscribe(() => {
    const now = speechModels.readyModels().join();
    if (now !== ready) void lookAtModels();
    ready = now;
  });
  appState.onChange((isActive) => {
    if (isActive) lookAtPacksAgain();
  });
}

/** Looks at the phone again where it may have changed. */
export async function refreshSpeechCapability({ force = false } = {}): Promise<void> {
  follow();
  await Promise.all([refreshSpeechPacks({ force }), lookAtModels()]).catch((error) =>
    console.warn('[SpeechCapability] refresh failed:', error),
  );
}

export async function offlineSpeechStatus(tag: string): Promise<SpeechCapability> {
  await refreshSpeechCapability();
  return current(tag) ?? UNAVAILABLE;
}

let firstLook: Promise<void> | null = null;

/** What is known at once; nothing until the phone was looked at, which this begins. */
export function offlineSpeechStatusSync(tag: string): SpeechCapability | undefined {
  firstLook ??= refreshSpeechCapability();
  return current(tag);
}

/** Hears of every change that may matter to `offlineSpeechStatusSync`. */
export function subscribeSpeechCapability(listener: () => void): () => void {
  const ends = [here, speechPackStore].map((store) => store.subscribeVoid(listener));
  ends.push(speechModels.subscribe(listener));
  return () => ends.forEach((end) => end());
}

/** Whether a language is heard without a network; undefined until that is known. */
export const useOfflineSpeechStatus = (tag?: string | null): SpeechCapability | undefined =>
  useStore({
    subscribe: subscribeSpeechCapability,
    getState: () => (tag ? offlineSpeechStatusSync(tag) : undefined),
  });

/** The phone's packs may have changed. */
export function lookAtPacksAgain(): void {
  invalidateSpeechPacks();
  void refreshSpeechCapability();
}
