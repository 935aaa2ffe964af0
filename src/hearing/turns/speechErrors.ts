import { Told } from '@/core/client/failure';
import { languageLabel } from '@/core/languages/languageCatalog';
import { speechAppLanguage } from '../engines/speechEngines';
import { isSherpaModelLoadError } from '../recogniser/modelLoadError';
import { speechTexts } from './speechTexts';

const CODE = 'speech-offline-unavailable';

const named = (tag: string) => languageLabel(speechAppLanguage(tag) ?? tag);

/** Nothing on this phone can hear the language now. */
export class SpeechOfflineUnavailableError extends Told {
  readonly code = CODE;
  override name = 'SpeechOfflineUnavailableError';
  readonly appLanguage: string | null;

  constructor(
    readonly language: string,
    message = speechTexts.t('speechOffline.needs_internet', { language: named(language) }),
  ) {
    super(message);
    this.appLanguage = speechAppLanguage(language);
  }
}

/** The app's own model of the language is there, but doesn't start. */
export class SpeechModelLoadError extends SpeechOfflineUnavailableError {
  readonly reason = 'load-failed';
  override name = 'SpeechModelLoadError';

  constructor(
    language: string,
    readonly detail: string,
  ) {
    const told = { language: named(language), detail };
    super(language, speechTexts.t('speechOffline.load_failed', told));
  }
}

export const isSpeechOfflineUnavailableError = (
  error: unknown,
): error is SpeechOfflineUnavailableError => (error as { code?: string } | null)?.code === CODE;

export class MicrophoneRefusedError extends Told {
  override name = 'MicrophoneRefusedError';

  constructor() {
    super(speechTexts.t('common.voice_cmd_mic_permission'));
  }
}

/** Nobody has spoken, as recognisers say it. */
export const isNoSpeech = ({ code = '', message }: { code?: string; message: string }): boolean =>
  /no[ -](speech|match)/i.test(`${code} ${message}`);

/** What went wrong in a turn, as its owner is told. */
export function turnError(tag: string, error: unknown): Error {
  if (isSherpaModelLoadError(error)) return new SpeechModelLoadError(tag, error.detail);
  return error instanceof Error ? error : new Error(String(error));
}
