/*
 * Finds "not this but that" between two places marked by private-use signs and rewrites it as a
 * replace order in the wording that `code` selects; text that matches no pattern stays as it is.
 */
import type { Code } from './orderWords';

const no =
  '(?<!\\p{L})(?:not|nicht|pas|no|مش|مو|ليس|لا)(?: (?:the|to|die|das|den|der|ins|zum|zur|les?|la|aux?|los|las|el|al))? ?';
const but = '(?:but|sondern|mais|sino|plutot|بل|لكن|انما)(?!\\p{L})';
const article = "(?: (?:the|to|die|das|den|der|ins|zum|zur|les?|la|aux?|los|las|el|al|l'))?";
/**
 * All three are tried whatever `code` is. In each, $1 is the unwanted place and $2 the wanted one.
 */
const patterns = [
  `${no}(\\p{Co}) ?[,،]? ?${but}${article} ?(\\p{Co})`,
  '不是 ?(?:去)? ?(\\p{Co}) ?[,，]? ?而?是 ?(?:去)? ?(\\p{Co})',
  '(\\p{Co}) ?[이가]? ?아니(?:라|고) ?(\\p{Co})',
].map((source) => new RegExp(source, 'gu'));

const replaced: Record<Code, string> = {
  en: 'replace $1 with $2',
  de: 'ersetze $1 durch $2',
  es: 'reemplaza $1 por $2',
  fr: 'remplace $1 par $2',
  zh: '把 $1 换成 $2',
  ja: '$1 を $2 に変えて',
  ko: '$1 대신 $2',
  ar: 'استبدل $1 ب $2',
};

/** "Not the tower but the castle" as "replace the tower with the castle", where places are signs. */
export const withReplaced = (text: string, code: Code): string =>
  patterns.reduce((rest, pattern) => rest.replace(pattern, replaced[code]), text);
