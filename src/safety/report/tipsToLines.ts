import { richTextBlocks } from '@/core/ui/richTextBlocks';

const wordsIn = (html: string, kinds = ['paragraph', 'heading', 'item', 'quote']): string[] =>
  richTextBlocks(html)
    .filter(({ kind }) => kinds.includes(kind))
    .map(({ spans }) => spans.map(({ text }) => text).join(''))
    .map((text) => text.trim())
    .filter(Boolean);

/** Tips as lines to show: the items of a list in HTML, else one for each line of plain text. */
export function tipsToLines(tips: string | null | undefined): string[] {
  const items = wordsIn(tips ?? '', ['item']);
  if (items.length) return items.map((item) => `• ${item}`);
  return (tips ?? '').split(/\r?\n/).flatMap((line) => wordsIn(line));
}
