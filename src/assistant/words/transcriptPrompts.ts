/*
 * Builds the prompts that have recognised text checked before it is translated: one asks whether
 * speech ends with a thought, the others ask for a corrected text. The correction builder names
 * the language if it is known, picks one of three instructions by kind and noise, and puts the
 * text behind it under a label. Each prompt also dictates the JSON shape of the answer, which the
 * parsers of the answers rely on.
 */
import { promptLanguageName, userTurn } from '../prompts';
import { sourceName } from './translationPrompt';

/** Where recognised text comes from. */
export type TextKind = 'speech' | 'ocr';

/**
 * The key "complete" has to match COMPLETENESS_JSON_SCHEMA and the pattern in
 * `parseCompletenessReview`.
 */
export const buildCompletenessReviewPrompt = (transcript: string, language: string): string =>
  userTurn(
    `You check live speech transcripts before they are translated. The transcript below is in ${promptLanguageName(language)} and was cut from a speaker who may still be talking. Decide whether it ends at the end of a complete sentence or thought (complete: true), or stops in the middle of a sentence or clause or on a dangling connecting word (complete: false). Ignore missing punctuation. Answer only with {"complete": true} or {"complete": false}.`,
    `Transcript: ${transcript}`,
  );

/**
 * The key "text" has to match CORRECTION_JSON_SCHEMA and `parseTranscriptCorrection`. An unchanged
 * text is a valid answer, and its length ratio of 1 passes the check in `correctTranscript`.
 */
const answerWith = (what: string) =>
  `When the ${what} is already correct, give it back unchanged. Answer only with a JSON object whose "text" is the corrected ${what}.`;

const noisySpeech = (language: string) =>
  `This is an automatic speech transcript in ${language} from a noisy offline speech recogniser, about to be translated. Fix the recognition errors: wrong or misheard words, badly spelt words, words written in the wrong script or alphabet, missing punctuation and capitals. Keep the speaker's meaning and keep the text in ${language}: do not translate, add, summarise or explain, and leave an unfinished sentence unfinished. ${answerWith('transcript')}`;

/**
 * `named` is either empty or brings its own commas, so it follows the word before it without a
 * space.
 */
const photo = (named: string, kept: string) =>
  `You check and correct text recognised from a photo before it is translated. Check the text below${named} and correct only recognition mistakes: misread or swapped characters, broken or merged words, stray symbols, wrong letter case and punctuation. Keep ${kept}, the meaning, the wording, the order of lines and every number, price, unit, date and name exactly as written. Never add, remove, summarise or complete anything that is not on the photo. ${answerWith('text')}`;

const speech = (named: string, kept: string) =>
  `You check and correct live speech-recognition transcripts before they are translated. Check the transcript below${named} and correct only recognition mistakes: misheard or misspelled words, wrong homophones, garbled words, missing punctuation and capitals. Keep ${kept}, the speaker's meaning, wording and word order. Never add, remove, summarise or complete anything the speaker did not say, and leave an unfinished sentence unfinished. ${answerWith('transcript')}`;

export function buildTranscriptCorrectionPrompt(
  text: string,
  language: string,
  kind: TextKind = 'speech',
  { noisy = false }: { noisy?: boolean } = {},
): string {
  // Null for "auto" and for an empty code; the instruction then speaks of "the original language".
  const name = sourceName(language);
  const named = name ? `, which is in ${name},` : '';
  const kept = name ? `the ${name} language` : 'the original language';
  // A photo is settled before `noisy` is looked at, so that option has no effect on it.
  if (kind === 'ocr') return userTurn(photo(named, kept), `Text: ${text}`);
  // The bolder instruction names the language whose script and words the text must keep, so
  // without a name the careful one is used.
  const instruction = noisy && name ? noisySpeech(name) : speech(named, kept);
  return userTurn(instruction, `Transcript: ${text}`);
}
