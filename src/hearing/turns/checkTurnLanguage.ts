import { clock } from '@/platform/clock/clock';
import { isLanguageSupported } from '@/core/languages/languageCatalog';
import { googleOnDeviceTag } from '../capability/speechPacks';
import { speechLanguageFor } from '../engines/speechLocales';
import { toWhisperLanguage } from '../recogniser/modelLanguage';
import { ownModels } from '../recogniser/ownModels';
import { hearFileOnDevice } from './hearFile';
import { deleteFiles } from './turnAudio';
import { joinToWav16k } from './turnSound';

/** Fewer seconds don't tell a language. */
const SHORTEST = 2.5;
const PATIENCE = 15_000;

export interface TurnLanguageCheck {
  /** How the language that was spoken is called, such as "es-ES". */
  language: string;
  code: string;
  /** The turn, heard again in that language. */
  text: string;
}

async function check(recordings: string[], chosen: string): Promise<TurnLanguageCheck | null> {
  const turn = await joinToWav16k(recordings);
  try {
    if (!turn || turn.seconds < SHORTEST) return null;
    const spoken = await ownModels.detectSpokenLanguage(turn.path);
    if (!spoken || spoken.language === toWhisperLanguage(chosen)) return null;
    const code = spoken.language;
    if (!isLanguageSupported(code)) return null;
    const language = speechLanguageFor(code);
    console.log(`[STT] spoken ${code}, selected ${chosen}: correcting the turn in ${language}`);
    const pack = await googleOnDeviceTag(language);
    const text = (pack && (await hearFileOnDevice(turn.path, pack))) || spoken.text;
    return text ? { language, code, text } : null;
  } finally {
    await deleteFiles([...recordings, ...(turn ? [turn.path] : [])]);
  }
}

/**
 * Whether a turn was spoken in another language than the chosen one. Null: it was not, or nobody
 * can tell in time. The recordings are deleted in any case.
 */
export async function checkTurnLanguage(
  recordings: string[],
  chosen: string,
): Promise<TurnLanguageCheck | null> {
  if (!recordings.length) return null;
  let stop = () => {};
  const late = new Promise<null>((done) => (stop = clock.after(PATIENCE, () => done(null))));
  const answer = check(recordings, chosen).catch(() => null);
  return Promise.race([answer, late]).finally(() => stop());
}
