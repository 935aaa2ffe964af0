import { namesAllergen } from './allergens';
import { hasQuotes, linesOf, withoutMarks, withoutPrefixes, withoutQuotes } from './answerText';

const LANGUAGE =
  '(?:English|Chinese|Spanish|French|Japanese|German|Korean|Arabic|Mandarin|Cantonese)';

/** Lines that talk about the translation. */
const EXPLANATIONS = [
  /^(?:this|it|which|that)\s+(?:literally\s+)?(?:means|translates)\b/i,
  /\btranslates?\s+(?:directly\s+)?(?:to|as)\b/i,
  new RegExp(`^.{1,12}\\sin\\s+${LANGUAGE}\\b`, 'i'),
];
/** The same with a sign that a label or opening hours have too. */
const NOTES = [
  /^(?:note|literally|literal translation|pronunciation|pinyin|romanization)\b/i,
  new RegExp(`^${LANGUAGE}\\s*:.`, 'i'),
  /^\S{1,4}\s*[-—–=:]\s*\S.{0,30}$/,
];

/** A sign of these scripts says as much as several letters. */
const lengthOf = (text: string) => text.replace(/[\u3040-\u9fff\uac00-\ud7af]/g, 'xxx').length;

/** A phrase that is much shorter than the source is a part of its translation. */
const ifWhole = (phrase: string | undefined, text: string, source: string) =>
  phrase && 2 * lengthOf(phrase) >= source.length ? phrase.trim() : text;

/** The translation out of a sentence about it: “Sopa” means "soup". Later lines only explain it. */
const quotedTranslation = (text: string, source: string): string =>
  ifWhole(
    (text.match(/^.*\btranslates?\s+(?:directly\s+)?(?:as|to)\s+"([^"]+)"/i) ??
      text.match(/^.*\bmeans?\s+"([^"]+)"/i) ??
      text.match(/^"?([^"]+?)"?\s+or\s+"[^"]+"/))?.[1],
    text,
    source,
  );

const quotedBeginning = (text: string, source: string): string =>
  ifWhole(
    text.match(
      /^["“「『]([^\n"”」』]+)["”」』]\s*(?:[-—–:(]|which\s+means\b|depending\s+on\b|meaning\b)/i,
    )?.[1],
    text,
    source,
  );

/** Readings that the model adds. A warning stays wherever it stands. */
const withoutGlosses = (text: string): string =>
  text.replace(/\s*\(([A-Za-z\u00c0-\u024f\s!?.,'-]+)\)/g, (gloss, words: string) =>
    /\s/.test(words.trim()) && namesAllergen(words) ? gloss : '',
  );

/** "Bora Bora" and 波拉波拉 repeat themselves by right. */
const repeatsItself = (text: string) =>
  /(?<![\p{L}\p{N}])([\p{L}\p{N}]+)[\s\p{P}]+\1(?![\p{L}\p{N}])/iu.test(text) ||
  /([^\p{Script=Latin}\P{L}]+)[\s\p{P}]*\1/u.test(text);

function withoutRepetition(text: string): string {
  const [first, ...more] = text.split(/\s+/);
  const isOneWord = more.every((word) => word.toLowerCase() === first.toLowerCase());
  return isOneWord ? first : text;
}

/** As many lines as the source has are the translation's own. */
function withoutExplanations(text: string, source: string): string {
  const lines = linesOf(text);
  const room = Math.max(1, linesOf(source).length);
  const notes = /[:：]/.test(source) ? [] : NOTES;
  const explains = (line: string) =>
    EXPLANATIONS.some((pattern) => pattern.test(line)) ||
    (notes.some((pattern) => pattern.test(line)) && !namesAllergen(line));
  const own = lines.filter((line, i) => i < room || !explains(line));
  const seen = own.map((line) => line.toLowerCase());
  const unique = own.filter((_, i) => i < room || seen.indexOf(seen[i]) === i);
  // Short lines around an explanation belong to it.
  const areScraps =
    own.length < lines.length && unique.slice(1).every(({ length }) => length <= 12);
  return (areScraps && room === 1 ? unique.slice(0, 1) : unique).join('\n');
}

/**
 * The bare translation out of a model's answer. What the source has too, such as brackets, quotes,
 * further lines or a word said twice, is never taken for the model's own addition.
 */
export function parseTranslationResponse(answer: string, source = ''): string {
  const isQuoting = hasQuotes(source);
  let text = withoutMarks(answer, source).trim();
  if (!isQuoting) text = quotedTranslation(text, source);
  text = withoutPrefixes(text, source);
  if (!isQuoting) text = quotedBeginning(text, source);
  text = withoutQuotes(text, source);
  if (!/[([（［【–—]|\s-\s/.test(source)) text = withoutGlosses(text);
  text = text
    .replace(/\n{3,}/g, '\n')
    .replace(/[ \t]{2,}/g, ' ')
    .trim();
  if (!repeatsItself(source)) text = withoutRepetition(text);
  return withoutQuotes(withoutExplanations(text, source), source);
}
