import { baseOf } from '@/core/languages/languageCatalog';
import type { OcrTextBlock } from '@/reading/photoText.types';

import type { PictureContentType } from '../../kept/pictureResult.types';
import { endsWithPrice } from './prices';

type OcrCertainty = 'certain' | 'doubtful' | 'unreadable';

/** How far a block can be trusted. A reader that looked its words up is believed over its feeling. */
export function ocrCertainty(
  { confidence, dictionary }: Pick<OcrTextBlock, 'confidence' | 'dictionary'>,
  low: number,
  unreadable: number,
): OcrCertainty {
  if (confidence === undefined || confidence >= low) return 'certain';
  if (dictionary?.checked)
    return 2 * dictionary.unknown > dictionary.checked ? 'unreadable' : 'certain';
  return confidence < unreadable ? 'unreadable' : 'doubtful';
}

/** Whether there is anything to translate but numbers and signs. */
export const isMeaningfulText = (text: string): boolean => /[^0-9\s\p{P}\p{S}]/u.test(text);

const HAN = '\u3400-\u4dbf\u4e00-\u9fff\uf900-\ufaff';
const SCRIPTS: Partial<Record<string, RegExp>> = {
  zh: new RegExp(`[${HAN}]`),
  ja: new RegExp(`[${HAN}\u3040-\u30ff\u31f0-\u31ff]`),
  ko: new RegExp(`[${HAN}\uac00-\ud7af\u1100-\u11ff\u3130-\u318f]`),
};

/** English words on a Chinese menu. Only languages with a script of their own can tell. */
export function lacksSourceScript(text: string, source?: string): boolean {
  const script = SCRIPTS[baseOf(source?.toLowerCase() ?? '')];
  return !!script && !script.test(text);
}

const CJK = /[\u4e00-\u9fff\u3040-\u30ff\uac00-\ud7af]/g;

/** Whether words are written without spaces between them. */
export const isCjkDominant = (text: string): boolean =>
  (text.match(CJK)?.length ?? 0) > 0.3 * text.length;

const REPLIES = [
  /\b(provide|share|paste|send|give me)\b.{0,60}\b(text|item|sentence|phrase|word)s?\b.{0,60}\btranslat/i,
  /\byou would like (me )?to translate\b/i,
  /\bI (need|require) (the|a|some|more) (text|context|information)\b/i,
  /\bas an AI (language model|model|assistant)\b/i,
  /\bI( cannot| can't| am unable to|'m unable to) translate\b/i,
  /\bthe user (is )?(asking|requesting|wants)\b/i,
  /\bplease provide the (original |source )?text\b/i,
];

/** Whether the model talked to us in place of translating. */
export const looksLikeAssistantReply = (text: string): boolean =>
  REPLIES.some((reply) => reply.test(text));

const MENU_PRICES = 3;
const LONG_TEXT = 200;
const PAGE = { length: 300, perLine: 40 };

type Texts = readonly { text: string }[];

/** What a photo plainly shows. Undefined when its text has to be understood to tell. */
export function classifyContentTypeHeuristic(
  lines: Texts,
  prices: Texts,
  parts: Texts = [],
): Extract<PictureContentType, 'menu' | 'document'> | undefined {
  const priced = lines.filter(({ text }) => endsWithPrice(text)).length;
  if (lines.length >= 2 && prices.length + priced >= MENU_PRICES) return 'menu';
  if ([...lines, ...parts].some(({ text }) => text.length >= LONG_TEXT)) return 'document';
  const length = lines.reduce((sum, { text }) => sum + text.length, 0);
  if (length >= PAGE.length && length >= PAGE.perLine * lines.length) return 'document';
  return undefined;
}
