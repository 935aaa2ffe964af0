import type { DownloadErrorKind } from '@/core/downloads/downloadError';
import { DownloadPaused } from '@/core/downloads/downloadPaused';
import { createStateStore } from '@/core/tools/createStateStore';
import { appState } from '@/platform/app/appState';
import { clock } from '@/platform/clock/clock';
import {
  offlineSpeechStatus,
  refreshSpeechCapability,
  subscribeSpeechCapability,
} from '../capability/speechCapability';
import { pollPendingSystemSpeechPacks, requestSystemSpeechPack } from '../capability/speechPacks';
import {
  speechAppLanguage,
  speechEnginesFor,
  speechModelForEngine,
} from '../languages/speechEngines';
import { PADDLE_PACKS, paddlePackFor } from '../languages/photoEngines';
import { TRANSLATION_LANGUAGES } from '../languages/languageCatalog';
import { paddleOcrModels } from '../models/paddleOcrModels';
import { SPEECH_MODELS, type SpeechModelId } from '../models/speechModelFiles';
import { speechModels } from '../models/speechModels';
import { ownModels } from '../recogniser/ownModels';
import { ownVoiceParts, PACK_PATIENCE, photoFor, voiceFor } from './coverage';
import { appLanguages, distinctParts, languageNeeds, type Ability } from './languageNeeds';
import { graphPart, modelPart, packPart, type Part } from './parts';

const POLL = 20_000;

type Options = { reserveBytes?: number };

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

const allParts = () => [
  ...PADDLE_PACKS.map(packPart),
  ...SPEECH_MODELS.map(modelPart),
  ...speechModels.graphLanguages().map(graphPart),
];

interface Weighed {
  done: number;
  total: number;
}

/** A part that failed counts as over, and one that waits for its turn as not begun: it only rises. */
function weigh(parts: Part[]): Weighed | null {
  let running = false;
  const sum = { done: 0, total: 0 };
  for (const part of distinctParts(parts)) {
    const { status, progress } = part.status();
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

/** Fetches what is missing. Answers why parts failed, by their keys. */
async function fetchParts(
  wanted: Part[],
  { reserveBytes = 0 }: Options = {},
): Promise<Map<string, DownloadErrorKind>> {
  const failures = new Map<string, DownloadErrorKind>();
  const parts = distinctParts(wanted).filter((part) => part.status().status !== 'ready');
  const sizes = parts.map((part) => part.bytes());
  const asked = new Map(session.state.parts);
  parts.forEach(({ key }, i) => asked.set(key, sizes[i]));
  session.setState({ parts: asked });
  await Promise.all(
    parts.map(async (part, place) => {
      const behind = sizes.slice(place + 1).reduce((sum, size) => sum + size, 0);
      try {
        await part.ensure({ reserveBytes: reserveBytes + behind });
      } catch (error) {
        if (error instanceof DownloadPaused) return;
        failures.set(part.key, part.status().error?.kind ?? 'unknown');
        console.warn(`[LanguageSupport] ${part.key} failed:`, error);
      }
    }),
  );
  return failures;
}

/** The phone installs its packs by itself. Where it takes too long, the app's own model comes. */
async function waitForPacks(languages: string[], options: Options): Promise<void> {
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

async function fetchLanguages(asked: Asked, options: Options): Promise<void> {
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
    options: Options = {},
  ): Promise<void> {
    const known = appLanguages(languages).filter((language) => speechAppLanguage(language));
    if (!known.length || !abilities.length) return;
    const asked = { languages: known, abilities };
    session.setState({ asked: [...session.state.asked, asked] });
    await run(async () => {
      if (abilities.includes('voice')) await speechModels.unpause();
      await fetchLanguages(asked, options);
    });
    forget(asked);
  },

  /** Answers the models that failed, and why. */
  async downloadModels(
    models: readonly SpeechModelId[],
    { graphs = [], ...options }: Options & { graphs?: string[] } = {},
  ): Promise<Partial<Record<SpeechModelId, DownloadErrorKind>>> {
    const failed: Partial<Record<SpeechModelId, DownloadErrorKind>> = {};
    await run(async () => {
      await speechModels.unpause();
      const parts = [...models.map(modelPart), ...graphs.map(graphPart)];
      const failures = await fetchParts(parts, options);
      for (const model of models) {
        const kind = failures.get(`model:${model}`);
        if (kind) failed[model] = kind;
      }
    });
    return failed;
  },

  /** Parts that the caller has chosen. */
  fetch: (parts: Part[]): Promise<void> => run(async () => void (await fetchParts(parts))),

  retryFailed: (): Promise<void> =>
    run(async () => {
      await fetchParts(allParts().filter((part) => part.status().status === 'error'));
    }),

  /** Gives the room back. */
  removeAll: (): Promise<void> =>
    run(async () => {
      const models = speechModels.readyModels();
      // None is taken away while it hears.
      if (models.length) await ownModels.unloadSherpaStt();
      const removals = [
        ...speechModels.readyGraphs().map((graph) => () => speechModels.removeGraph(graph)),
        ...models.map((model) => () => speechModels.remove(model)),
        ...PADDLE_PACKS.filter(paddleOcrModels.isPackReady).map(
          (pack) => () => paddleOcrModels.deletePack(pack),
        ),
      ];
      for (const remove of removals)
        await remove().catch((error) => console.warn('[LanguageSupport] not removed:', error));
    }),

  /** Everything together, for lists of what lies on the phone. */
  summary() {
    const parts = allParts();
    const packs = PADDLE_PACKS.filter(paddleOcrModels.isPackReady);
    const models = speechModels.readyModels();
    const sum = weigh(parts);
    const failed = parts.map((part) => part.status().error).find((error) => !!error);
    return {
      packs,
      photoLanguages: TRANSLATION_LANGUAGES.map(({ code }) => code).filter((code) => {
        const pack = paddlePackFor(code);
        return !!pack && packs.includes(pack);
      }),
      voice: models.length > 0,
      bytesOnPhone:
        paddleOcrModels.packsOnPhoneBytes() +
        models.reduce((bytes, model) => bytes + speechModels.modelBytes(model), 0) +
        speechModels.graphsOnPhoneBytes(),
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

/** The models that hear all the languages of the app together. */
export const voicePackageModels = (): SpeechModelId[] => {
  const best = TRANSLATION_LANGUAGES.flatMap(({ code }) => speechEnginesFor(code).slice(0, 1));
  const models = new Set(best.map(speechModelForEngine));
  return SPEECH_MODELS.filter((model) => models.has(model));
};
