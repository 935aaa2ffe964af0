/** Words on a drawing. */
export interface ChartWord {
  text: string;
  /** Where they begin, or their middle or end. */
  x: number;
  align?: 'start' | 'center' | 'end';
  baseline: number;
  color: string;
  size?: number;
  bold?: boolean;
}

export const WORD_SIZE = 11;
/** Of a letter's height. No figure is wider. */
const LETTER_WIDTH = 0.62;
const EDGE = 2;

export const wordsWidth = (text: string): number => text.length * WORD_SIZE * LETTER_WIDTH;

/** The middle of words that are to stand at `x`, moved so that nothing of them is cut off. */
export function keepInside(x: number, text: string, width: number): number {
  const half = wordsWidth(text) / 2 + EDGE;
  return Math.max(half, Math.min(width - half, x));
}

/** Moves heights apart that are closer than `gap`: downwards, or up again from `lowest`. */
export function spreadOut(heights: number[], gap: number, lowest = Infinity): number[] {
  const order = heights.map((_, i) => i).sort((a, b) => heights[a] - heights[b]);
  const spread = [...heights];
  let last = -Infinity;
  for (const i of order) last = spread[i] = Math.max(heights[i], last + gap);
  const excess = Math.max(0, last - lowest);
  return spread.map((height) => height - excess);
}

const BUBBLE_GAP = 12;

/** Beside the line of a day: after it where there is room, and otherwise before it. */
export function bubbleStart(x: number, bubble: number, width: number): number {
  const after = x + BUBBLE_GAP;
  const start = after + bubble <= width ? after : x - BUBBLE_GAP - bubble;
  return Math.max(0, Math.min(width - bubble, start));
}
