import { modelInMemory } from '@/models/modelInMemory';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { speechEngine } from '@/platform/hearing/speechEngine';
import { WAV_HEADER_BYTES } from '@/platform/sound/wav';
import type { SpeechModelAvailability, SpeechModelEngine } from '../speechModel.types';
import { enhanceWavFile } from './enhancement';
import { loadRecogniser, type LoadedModel } from './loadRecogniser';
import { modelLanguage, normalizeWhisperLang } from './modelLanguage';
import { SherpaModelLoadError, isSherpaModelLoadError, loadErrorDetail } from './modelLoadError';
import { wavFileHasSpeech } from './speechPresence';
import { availabilityOf, usableModels, type SpeechModelEntry } from './usableModels';

interface RecogniserNeeds {
  /** Models that were downloaded and are whole, with their folders. */
  downloaded(): Promise<{ id: string; path: string }[]>;
  engineFor(tag: string, models: SpeechModelAvailability): SpeechModelEngine | null;
  /** Takes out what a model invents; nothing is left when it heard nobody. */
  cleanup(
    text: string,
    heard: { language: string; engine: SpeechModelEngine; durationSec?: number },
  ): string | null | undefined;
}

const BYTES_PER_SECOND = 32_000;
const DETECTOR = 'whisper-small';
const log = (...said: unknown[]) => console.log('[SherpaSTT]', ...said);

async function secondsOf(wav: string): Promise<number | undefined> {
  const { size } = await files.info(wav).catch(() => ({ size: 0 }));
  return size > WAV_HEADER_BYTES ? (size - WAV_HEADER_BYTES) / BYTES_PER_SECOND : undefined;
}

/**
 * Hears recordings with the models on this phone. One model is in memory at a time, and everything
 * that touches it waits in one queue: none is taken away while it hears.
 */
export function createModelRecogniser({ downloaded, engineFor, cleanup }: RecogniserNeeds) {
  const memory = modelInMemory<LoadedModel>({
    tag: '[SherpaSTT]',
    release: (model) => model.destroy(),
  });
  const { inTurn } = memory;
  const load = (model: SpeechModelEntry, language: string) =>
    memory.load(`${model.id}:${language}`, () => loadRecogniser(model, language));

  async function availableModels(): Promise<SpeechModelEntry[]> {
    const fetched = await downloaded().catch((error) => {
      console.warn('[SherpaSTT] could not read the downloaded speech models:', error);
      return [];
    });
    return usableModels(fetched);
  }

  async function modelFor(tag: string): Promise<SpeechModelEntry | null> {
    const models = await availableModels();
    const engine = engineFor(tag, availabilityOf(models));
    return models.find((model) => model.engine === engine) ?? null;
  }

  async function loadFor(tag: string): Promise<LoadedModel | null> {
    const model = speechEngine.isAvailable() ? await modelFor(tag) : null;
    if (!model) {
      log(`no offline speech model for ${tag} on this phone`);
      return null;
    }
    try {
      return await load(model, modelLanguage(model.engine, tag));
    } catch (error) {
      throw new SherpaModelLoadError(tag, loadErrorDetail(error));
    }
  }

  async function hear(clip: string, tag: string, made: string[]): Promise<string> {
    const model = await loadFor(tag);
    if (!model) return '';
    let wav = clip;
    if (!/\.wav$/i.test(clip)) {
      wav = `${clip.replace(/\.[^./]*$/, '')}.wav`;
      made.push(wav);
      await speechEngine.convertToWav(clip, wav);
    }
    if (!(await wavFileHasSpeech(wav))) {
      log('no speech in the clip, skipped');
      return '';
    }
    const clear = await enhanceWavFile(wav);
    if (clear !== wav) made.push(clear);
    const durationSec = await secondsOf(wav);
    const begun = clock.running();
    const { text } = await model.transcribe(clear);
    // Never the words themselves.
    log(
      `${model.engine} heard ${text.length} characters in ${durationSec?.toFixed(1) ?? '?'} s of sound, after ${clock.running() - begun} ms`,
    );
    return cleanup(text, { language: tag, engine: model.engine, durationSec }) ?? '';
  }

  return {
    availableModels,
    /** Whether a language can be heard; without one, whether any can. */
    isSherpaSttReady: async (tag?: string): Promise<boolean> =>
      tag ? !!(await modelFor(tag)) : (await availableModels()).length > 0,
    whisperDetectorReady: async (): Promise<boolean> =>
      (await availableModels()).some(({ id }) => id === DETECTOR),
    /** False when no model hears the language. Fails with `SherpaModelLoadError`. */
    initSherpaStt: (tag = 'en-US'): Promise<boolean> => inTurn(async () => !!(await loadFor(tag))),
    /** Before a model's files are removed. */
    unloadSherpaStt: memory.unload,
    /**
     * What is said in a recording, which is deleted. Empty when nobody speaks or something goes
     * wrong; fails only with `SherpaModelLoadError`.
     */
    transcribeClip: (clip: string, tag = 'en-US'): Promise<string> =>
      inTurn(async () => {
        const made = [clip];
        try {
          return await hear(clip, tag, made);
        } catch (error) {
          if (isSherpaModelLoadError(error)) throw error;
          console.error('[SherpaSTT] transcription failed:', error);
          return '';
        } finally {
          for (const file of made) void files.remove(file).catch(() => undefined);
        }
      }),
    /** Which language is spoken in a WAV file, and what is said. The file stays. */
    detectSpokenLanguage: (wav: string): Promise<{ language: string; text: string } | null> =>
      inTurn(async () => {
        try {
          const detector = (await availableModels()).find(({ id }) => id === DETECTOR);
          if (!detector || !(await wavFileHasSpeech(wav))) return null;
          const begun = clock.running();
          const heard = await (await load(detector, '')).transcribe(wav);
          const language = normalizeWhisperLang(heard.language);
          log(`whisper detected ${language ?? '?'} in ${clock.running() - begun} ms`);
          return language ? { language, text: heard.text.trim() } : null;
        } catch (error) {
          console.warn('[SherpaSTT] the language could not be detected:', error);
          return null;
        }
      }),
  };
}
