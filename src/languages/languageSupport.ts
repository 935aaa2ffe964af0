import type { DownloadOptions } from '@/models/model.types';
import { isOnCostlyNetwork } from '@/core/downloads/unmeteredWifi';
import { createStateStore } from '@/core/tools/createStateStore';
import { appState } from '@/platform/app/appState';
import { clock } from '@/platform/clock/clock';
import {
  offlineSpeechStatus,
  refreshSpeechCapability,
  subscribeSpeechCapability,
} from '@/hearing/capability/speechCapability';
import {
  pollPendingSystemSpeechPacks,
  requestSystemSpeechPack,
} from '@/hearing/capability/speechPacks';
import { speechAppLanguage } from '@/hearing/engines/speechEngines';
import { paddlePackFor } from '@/reading/photoEngines';
import { TRANSLATION_LANGUAGES } from '@/core/languages/languageCatalog';
import { paddleOcrModels } from '@/reading/paddleOcrModels';
import { speechModels } from '@/hearing/models/speechModels';
import { ownModels } from '@/hearing/recogniser/ownModels';
import { ownVoiceParts, PACK_PATIENCE, photoFor, voiceFor } from './coverage';
import { appLanguages, distinctParts, languageNeeds, type Ability } from './languageNeeds';
import { packPart, speechPart, type Part } from './parts';

const POLL = 20_000;

interface Asked {
  languages: string[];
  abilities: readonly Ability[];
}

interface Session {
  /** Each part that is under way, with its size when it was asked for. */
  parts: Map<string, number>;
  runs: number;
  /** What nothing has begun for yet. */
  asked: Asked[];
}

const session = createStateStore<Session>(() => ({ parts: new Map(), runs: 0, asked: [] }), {
  name: 'LanguageSupport',
});

const isAsked = (ability: Ability, language: string) =>
  session.state.asked.some(
    ({ abilities, languages }) => abilities.includes(ability) && languages.includes(language),
  );

const allParts = [...paddleOcrModels.ids.map(packPart), ...speechModels.ids.map(speechPart)];

interface Weighed {
  done: number;
  total: number;
}

/** A part that failed counts as over, and one that waits for its turn as not begun: it only rises. */
function weigh(parts: Part[]): Weighed | null {
  let running = false;
  const sum = { done: 0, total: 0 };
  for (const part of distinctParts(parts)) {
    const { status, progress } = part.state();
    const asked = session.state.parts.get(part.key);
    if (status !== 'downloading' && asked === undefined) continue;
    const weight = asked ?? part.bytes();
    running ||= status === 'downloading' || (status === 'missing' && session.state.runs > 0);
    sum.total += weight;
    sum.done += status === 'ready' || status === 'error' ? weight : weight * progress;
  }
  return running ? sum : null;
}

function progressOver(parts: Part[]): number | null {
  const sum = weigh(parts);
  return sum && (sum.total ? Math.min(1, sum.done / sum.total) : 0);
}

/** Keeps the session as long as something is under way. */
async function run(work: () => Promise<void>): Promise<void> {
  session.setState({ runs: session.state.runs + 1 });
  try {
    await languageSupport.initialize();
    await work();
  } catch (error) {
    console.warn('[LanguageSupport] download failed:', error);
  } finally {
    const runs = session.state.runs - 1;
    session.setState(runs ? { runs } : { runs, parts: new Map() });
  }
}

/** Fetches what is missing. Why something failed stands in its state. */
async function fetchParts(wanted: Part[], options: DownloadOptions): Promise<void> {
  const parts = distinctParts(wanted).filter((part) => part.state().status !== 'ready');
  const sizes = parts.map((part) => part.bytes());
  const asked = new Map(session.state.parts);
  parts.forEach(({ key }, i) => asked.set(key, sizes[i]));
  session.setState({ parts: asked });
  const ends = parts.map((part, place) => {
    const behind = sizes.slice(place + 1).reduce((sum, size) => sum + size, 0);
    return part.ensure({ ...options, reserveBytes: (options.reserveBytes ?? 0) + behind });
  });
  await Promise.allSettled(ends);
}

/** The phone installs its packs by itself. Where it takes too long, the app's own model comes. */
async function waitForPacks(languages: string[], options: DownloadOptions): Promise<void> {
  const until = clock.running() + PACK_PATIENCE;
  let waiting = languages;
  while (waiting.length && clock.running() < until) {
    await clock.wait(POLL);
    await pollPendingSystemSpeechPacks().catch(() => []);
    const states = await Promise.all(waiting.map(offlineSpeechStatus));
    waiting = waiting.filter((_, i) => states[i].state !== 'ready');
  }
  if (waiting.length && speechModels.isSupported()) {
    await fetchParts(waiting.flatMap(ownVoiceParts), options);
  }
}

/** Asks the phone for its pack. Answers what is to be fetched in its place, or who waits for it. */
async function askForPack(language: string): Promise<{ parts: Part[]; waits: boolean }> {
  const answer = await requestSystemSpeechPack(language);
  if (answer.status === 'download_success') return { parts: [], waits: false };
  const refused =
    answer.status === 'not_available' || (answer.status === 'error' && answer.error !== 'timeout');
  if (!refused) return { parts: [], waits: true };
  return { parts: speechModels.isSupported() ? ownVoiceParts(language) : [], waits: false };
}

const forget = (asked: Asked) =>
  session.setState({ asked: session.state.asked.filter((one) => one !== asked) });

async function fetchLanguages(asked: Asked, options: DownloadOptions): Promise<void> {
  const { languages, abilities } = asked;
  const wants = (ability: Ability) => (abilities.includes(ability) ? languages : []);
  const toFetch = ({ coverage, parts }: ReturnType<typeof photoFor>) =>
    coverage.state === 'needed' || coverage.state === 'error' ? parts : [];
  const parts = [...wants('photo').map(photoFor), ...wants('voice').map(voiceFor)].flatMap(toFetch);
  const waiting: string[] = [];
  for (const language of wants('voice')) {
    const { coverage } = voiceFor(language);
    // The phone asks the traveller: that needs somebody who looks.
    if (coverage.state !== 'system' || !appState.isActive()) continue;
    const answer = coverage.pending ? { parts: [], waits: true } : await askForPack(language);
    parts.push(...answer.parts);
    if (answer.waits) waiting.push(language);
  }
  const work = [fetchParts(parts, options), waitForPacks(waiting, options)];
  forget(asked);
  await Promise.all(work);
}

/** Whether mobile data is fine is decided by the press: a model may follow minutes later. */
const asPressed = (options: DownloadOptions): DownloadOptions => ({
  overMobile: isOnCostlyNetwork(),
  ...options,
});

let loading: Promise<void> | null = null;

/** What this phone can do in each language without a network, and the downloads that add to it. */
export const languageSupport = {
  /** Ends when the phone was looked through. Never fails. */
  initialize: (): Promise<void> =>
    (loading ??= Promise.allSettled([
      paddleOcrModels.initialize(),
      speechModels.initialize(),
      refreshSpeechCapability(),
    ]).then(() => session.notify())),

  needsFor: (languages: readonly string[]) => languageNeeds(languages, { progressOver, isAsked }),

  subscribe(listener: () => void): () => void {
    void languageSupport.initialize();
    const ends = [
      session.subscribeVoid(listener),
      paddleOcrModels.subscribe(listener),
      subscribeSpeechCapability(listener),
    ];
    return () => ends.forEach((end) => end());
  },

  /** Ends when everything that this began has ended. Failures stand in `needsFor`. */
  async download(
    languages: readonly string[],
    abilities: readonly Ability[],
    options: DownloadOptions = {},
  ): Promise<void> {
    const known = appLanguages(languages).filter((language) => speechAppLanguage(language));
    if (!known.length || !abilities.length) return;
    const asked = { languages: known, abilities };
    const pressed = asPressed({ ...options, resume: true });
    session.setState({ asked: [...session.state.asked, asked] });
    await run(() => fetchLanguages(asked, pressed));
    forget(asked);
  },

  /** Parts that the caller has chosen. */
  fetch(parts: Part[], options: DownloadOptions = {}): Promise<void> {
    const pressed = asPressed(options);
    return run(() => fetchParts(parts, pressed));
  },

  retryFailed(): Promise<void> {
    const pressed = asPressed({});
    const hasFailed = (part: Part) => part.state().status === 'error';
    return run(() => fetchParts(allParts.filter(hasFailed), pressed));
  },

  /** Gives the room back. */
  removeAll: (): Promise<void> =>
    run(async () => {
      const models = speechModels.those('ready');
      // None is taken away while it hears.
      if (models.length) await ownModels.unloadSherpaStt();
      await Promise.all([
        speechModels.remove(models),
        paddleOcrModels.remove(paddleOcrModels.those('ready')),
      ]);
    }),

  /** Everything together, for lists of what lies on the phone. */
  summary() {
    const packs = paddleOcrModels.those('ready');
    const models = speechModels.those('ready');
    const sum = weigh(allParts);
    const failed = allParts.map((part) => part.state().error).find((error) => !!error);
    return {
      packs,
      photoLanguages: TRANSLATION_LANGUAGES.map(({ code }) => code).filter((code) => {
        const pack = paddlePackFor(code);
        return !!pack && packs.includes(pack);
      }),
      voice: models.length > 0,
      bytesOnPhone: paddleOcrModels.bytes(packs) + speechModels.bytes(models),
      downloading: sum !== null,
      ...(sum && {
        progress: sum.total ? Math.min(1, sum.done / sum.total) : 0,
        bytesDone: Math.round(sum.done),
        bytesTotal: Math.round(sum.total),
      }),
      ...(!sum && failed && { error: failed }),
    };
  },
};
