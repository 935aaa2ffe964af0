import { speechAppLanguage } from '../engines/speechEngines';
import type { SpeechModelEngine } from '../speechModel.types';
import { normalizeZhScript } from './chineseScript';
import { collapseRepeats } from './collapseRepeats';
import { expectedScriptShare, speechScript } from './scriptShare';

const CAPTIONS = [
  /\[[^\]]*(\]|$)/g,
  /\([^)]*(\)|$)/g,
  /【[^】]*(】|$)/g,
  /（[^）]*(）|$)/g,
  /[♪♫♬]+/g,
];

/** Without "[music]" and "(laughs)". */
export function stripSoundCaptions(text: string): string {
  const words = CAPTIONS.reduce((left, caption) => left.replace(caption, ''), text);
  return /[\p{L}\p{N}]/u.test(words) ? words.replace(/\s{2,}/g, ' ').trim() : '';
}

const EAST_ASIAN = ['chinese', 'japanese', 'korean'];

/** More than anybody can say in that time: three times a fast speaker. */
export function isTooLongForClip(text: string, tag: string, seconds?: number): boolean {
  if (!seconds || !(seconds > 0) || !Number.isFinite(seconds)) return false;
  const aSecond = EAST_ASIAN.includes(speechScript(tag) ?? '') ? 8 : 16;
  return Array.from(text.trim()).length > 3 * aSecond * Math.max(1, seconds);
}

const SENTENCE_END = /[.!?。！？．｡।॥۔؟።፧။។…]["'”’)\]」』）]*$/u;

function fullStopFor(tag: string): string {
  const script = speechScript(tag);
  if (script === 'chinese' || script === 'japanese') return '。';
  if (script === 'devanagari') return '।';
  if (script === 'thai') return '';
  return speechAppLanguage(tag) === 'ur' ? '۔' : '.';
}

export function withFullStop(text: string, tag: string): string {
  const plain = text.trim();
  return !plain || SENTENCE_END.test(plain) ? plain : plain + fullStopFor(tag);
}

interface Heard {
  language: string;
  engine: SpeechModelEngine;
  /** How long the clip was, in seconds. */
  durationSec?: number;
}

/**
 * What was said, out of what a model on the phone makes of it. "" when nobody spoke, null when it
 * can't be what was said: the model looped on noise, or drifted into another language.
 */
export function cleanupTranscript(raw: string, { language, engine, durationSec }: Heard) {
  const spoken = engine.startsWith('whisper') ? stripSoundCaptions(raw) : raw.trim();
  if (!spoken) return '';
  const { text, tokens, loopTokens } = collapseRepeats(spoken);
  if (!text || (loopTokens > 0 && 2 * loopTokens >= tokens)) return null;
  if (isTooLongForClip(text, language, durationSec)) return null;
  const drifts = engine === 'omnilingual';
  if (drifts && (expectedScriptShare(text, language) ?? 1) < 0.6) return null;
  const written = normalizeZhScript(text, speechAppLanguage(language) ?? '');
  return drifts ? withFullStop(written, language) : written;
}
