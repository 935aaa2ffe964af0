import { textWidth } from './textWidth';

export interface Block {
  lines: string[];
  size: number;
  height: number;
}

interface Room {
  width: number;
  /** Letters get smaller until the text is no taller. */
  height?: number;
  /** The size that it has when there is room enough. */
  size: number;
  isBold?: boolean;
}

/** A blank at which no line ends. */
export const STAYS = '\u00a0';

const LINE_HEIGHT = 1.3;
const STEP = 0.94;
const ROUNDING = 1e-6;
/** Below this, a word that is too long is broken rather than made smaller still. */
const SMALLEST_FOR_WORDS = 0.7;

/**
 * Words, and between Chinese and Japanese letters every place where a line may end: neither within "8日間" nor
 * within "ローマ". A sign after a `STAYS` keeps with what stands before it.
 */
const PIECE =
  /(?:(?:\d+\p{Script=Han}{1,2}|[\u30a1-\u30ff]+|[\u2e80-\u9fff\uf900-\ufaff\uff00-\uff60])[、。，．・：；！？）」』】ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ]*|[^\s\u2e80-\u9fff\uf900-\ufaff\uff00-\uff60]+)(?:\u00a0[^\s\u2e80-\u9fff\uf900-\ufaff\uff00-\uff60]+)*|\s+/gu;

function broken(word: string, fits: (text: string) => boolean): string[] {
  const parts = [''];
  for (const letter of word) {
    const last = parts.length - 1;
    if (parts[last] && !fits(parts[last] + letter)) parts.push(letter);
    else parts[last] += letter;
  }
  return parts;
}

/** All of a text in lines that are no wider than `width`. Nothing is left out. */
export function wrapText(text: string, width: number, size: number, isBold = false): string[] {
  const widthOf = (part: string) => textWidth(part, size, isBold);
  const fits = (part: string, taken = 0) => taken + widthOf(part) <= width + ROUNDING;
  return text.split(/\r?\n/).flatMap((paragraph) => {
    const lines: string[] = [];
    let line = '';
    let taken = 0;
    for (const piece of paragraph.trim().match(PIECE) ?? []) {
      if (fits(piece.trimEnd(), taken)) {
        line += piece;
        taken += widthOf(piece);
        continue;
      }
      if (line.trim()) lines.push(line.trim());
      const parts = broken(piece.trim(), fits);
      line = parts.pop()!;
      taken = widthOf(line);
      lines.push(...parts);
    }
    return line.trim() ? [...lines, line.trim()] : lines;
  });
}

/** A text in its room, in the largest letters that show all of it. */
export function fitText(text: string, { width, height = Infinity, size, isBold }: Room): Block {
  const words = text.match(PIECE) ?? [];
  const widest = Math.max(0, ...words.map((word) => textWidth(word.trim(), 1, isBold)));
  let letters = Math.max(size * SMALLEST_FOR_WORDS, Math.min(size, width / (widest || 1)));
  for (;;) {
    const lines = wrapText(text, width, letters, isBold);
    const block = { lines, size: letters, height: lines.length * letters * LINE_HEIGHT };
    if (block.height <= height || letters < 1) return block;
    letters *= STEP;
  }
}
