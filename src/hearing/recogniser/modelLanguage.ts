import type { SpeechModelEngine } from '../speechModel.types';

const SENSE_VOICE = ['zh', 'en', 'ja', 'ko', 'yue'];
/** Where whisper's name for a language is another one. */
const WHISPER: Record<string, string> = { fil: 'tl', nb: 'no', iw: 'he', in: 'id', yue: 'zh' };

export function toSenseVoiceLanguage(tag = 'en'): string {
  const plain = tag.trim().toLowerCase();
  if (plain === 'zh-hk' || plain.startsWith('yue')) return 'yue';
  const [base] = plain.split('-');
  return SENSE_VOICE.includes(base) ? base : 'auto';
}

export function toWhisperLanguage(tag = 'en'): string {
  const [base] = tag.trim().toLowerCase().split(/[-_]/);
  return (WHISPER[base] ?? base) || 'en';
}

/** How a model names the language of a tag. */
export const modelLanguage = (engine: SpeechModelEngine, tag: string): string =>
  engine === 'sense_voice'
    ? toSenseVoiceLanguage(tag)
    : engine === 'omnilingual'
      ? 'auto'
      : toWhisperLanguage(tag);

/** The code of a language that whisper has found, which it may write as "<|sw|>". */
export function normalizeWhisperLang(found: string): string | null {
  const code = found.replace(/[<|>]/g, '').trim().toLowerCase();
  return /^[a-z]{2,3}$/.test(code) ? code : null;
}
