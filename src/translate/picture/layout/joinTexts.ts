import type { LayoutUnit } from './layoutUnit.types';
import { unionBox } from './boxes';
import { isCjkDominant } from './photoContent';

/** What stands between lines when they become one. */
export const joinerOf = (blocks: LayoutUnit[]): string =>
  isCjkDominant(blocks.map(({ text }) => text).join('')) ? '' : ' ';

function joinTwo(text: string, next: string, joiner: string): string {
  const isOneWord =
    /[/_]$/.test(text) || next.startsWith('_') || (/\p{L}-$/u.test(text) && /^\p{L}/u.test(next));
  return text && next && !isOneWord ? text + joiner + next : text + next;
}

export const joinTextRuns = (texts: string[], joiner: string): string =>
  texts.reduce((text, next) => joinTwo(text, next, joiner));

export function createMergedBlock(blocks: LayoutUnit[], text: string): LayoutUnit {
  const [{ background }] = blocks;
  return {
    text,
    boundingBox: unionBox(blocks.map(({ boundingBox }) => boundingBox)),
    ...(background && { background }),
    ...(blocks.some(({ uncertain }) => uncertain) && { uncertain: true }),
    ...(blocks.some(({ unrated }) => unrated) && { unrated: true }),
    lines: blocks.flatMap(({ lines }) => lines),
  };
}
