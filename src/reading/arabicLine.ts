import { baseOf } from '@/core/languages/languageCatalog';

/** Numbers and Latin words, which stay as they are within a line that runs from right to left. */
const RUN = /[a-zA-Z0-9 :*./%+\-\u0660-\u0669\u06f0-\u06f9\u066b\u066c]+|[^]/gu;
const IS_RUN = /^[a-zA-Z0-9 :*./%+\-\u0660-\u0669\u06f0-\u06f9\u066b\u066c]/;

const PAIRS = ['()', '[]', '{}', '<>', '«»'];
const MIRRORED = new Map(PAIRS.flatMap(([open, close]) => [[open, close] as const, [close, open]]));

/** The blanks around a run move with the line. */
const pieces = (run: string): string[] => {
  const core = run.replace(/^ +| +$/g, '');
  if (!core) return [...run];
  const before = run.indexOf(core);
  return [...run.slice(0, before), core, ...run.slice(before + core.length)];
};

/** From the order in which a line is drawn, left to right, to the one in which it is read. */
export const toLogicalOrder = (drawn: string): string =>
  (drawn.match(RUN) ?? [])
    .flatMap((part) => (IS_RUN.test(part) ? pieces(part) : [MIRRORED.get(part) ?? part]))
    .reverse()
    .join('');

/** Arabic, Persian and Urdu write yeh and kaf each in their own form, and readers mix them up. */
export function normalizeArabicLetters(text: string, language?: string): string {
  const base = baseOf(language?.toLowerCase() ?? '');
  if (base === 'fa' || base === 'ur')
    return text.replace(/[\u064a\u0649]/g, '\u06cc').replace(/\u0643/g, '\u06a9');
  if (base === 'ar')
    return text
      .replace(/\u06a9/g, '\u0643')
      .replace(/\u06cc(?=\p{M}*\p{L})/gu, '\u064a')
      .replace(/\u06cc/g, '\u0649');
  return text;
}

export const arabicLineToText = (drawn: string, language?: string): string =>
  normalizeArabicLetters(toLogicalOrder(drawn), language);
