import { haveSimilarHeights, middleY, right, smallerHeight } from './boxes';
import { createMergedBlock, joinerOf, joinTextRuns } from './joinTexts';
import type { LayoutUnit } from './layoutUnit.types';

/** In heights of the text. */
const WIDEST_SPACE = 0.75;

function isLinePieceOf(piece: LayoutUnit, next: LayoutUnit): boolean {
  const [a, b] = [piece.boundingBox, next.boundingBox];
  const height = smallerHeight(a, b);
  const gap = b.x - right(a);
  return (
    !/\n/.test(piece.text + next.text) &&
    haveSimilarHeights(a, b) &&
    Math.abs(middleY(a) - middleY(b)) <= height / 2 &&
    b.x > a.x &&
    gap >= -height &&
    gap <= WIDEST_SPACE * height
  );
}

function joinRun(pieces: LayoutUnit[]): LayoutUnit {
  if (pieces.length === 1) return pieces[0];
  const text = joinTextRuns(
    pieces.map((piece) => piece.text),
    joinerOf(pieces),
  );
  const line = createMergedBlock(pieces, text);
  const { boundingBox, background } = line;
  return { ...line, lines: [{ text, boundingBox, ...(background && { background }) }] };
}

/** Readers cut a printed line where its words stand far apart. */
export function joinLinePieces(blocks: LayoutUnit[]): LayoutUnit[] {
  const runs: LayoutUnit[][] = [];
  for (const block of blocks) {
    const run = runs.at(-1);
    if (run && isLinePieceOf(run.at(-1)!, block)) run.push(block);
    else runs.push([block]);
  }
  return runs.map(joinRun);
}

/** A line that is drawn, such as "-----" or "· · · ·". */
export const isRuleLine = (text: string): boolean =>
  /^[-–—_=~•·*.…|─━]{3,}$/.test(text.replace(/\s/g, ''));
