import { TABLE_CELL_SEPARATOR } from '@/assistant/words/photoPrompts';
import { isBeside } from '@/reading/readingOrder';

import { middleY } from './boxes';
import { createMergedBlock } from './joinTexts';
import type { LayoutUnit } from './layoutUnit.types';
import { startsListItem } from './lineEndings';
import { joinLinePieces } from './linePieces';
import { isMeaningfulText } from './photoContent';
import { looksLikeTable } from './tableRows';

const RIGHT_TO_LEFT = /[\p{Script=Arabic}\p{Script=Hebrew}]/u;

/** From top to bottom, each from left to right. */
function rowsOf(blocks: LayoutUnit[]): LayoutUnit[][] {
  const rows: LayoutUnit[][] = [];
  const byHeight = [...blocks].sort((a, b) => middleY(a.boundingBox) - middleY(b.boundingBox));
  for (const block of byHeight) {
    const row = rows.at(-1);
    if (row && isBeside(row.at(-1)!, block)) row.push(block);
    else rows.push([block]);
  }
  return rows.map((row) => row.sort((a, b) => a.boundingBox.x - b.boundingBox.x));
}

/** A time or a platform beside a name. "1." in front of a text is no cell. */
const isTabular = (row: LayoutUnit[]) =>
  row.some(({ text }) => isMeaningfulText(text)) &&
  row.some(({ text }) => !isMeaningfulText(text) && !startsListItem(`${text} `));

function joinRow(row: LayoutUnit[]): LayoutUnit {
  const cells = joinLinePieces(row);
  if (cells.length === 1) return cells[0];
  const inOrder = cells.some(({ text }) => RIGHT_TO_LEFT.test(text)) ? [...cells].reverse() : cells;
  return createMergedBlock(inOrder, inOrder.map(({ text }) => text).join(TABLE_CELL_SEPARATOR));
}

/**
 * Readers take the columns of a timetable apart, and its times and numbers were left out, as there
 * is nothing to translate in them. Puts its rows together again. What is no table stays as it is.
 */
export function joinTableCells(lines: LayoutUnit[], leftOut: LayoutUnit[]): LayoutUnit[] {
  const rows = rowsOf([...lines, ...leftOut.filter(({ text }) => /\d/.test(text))]);
  if (rows.filter(isTabular).length < 3) return lines;
  const joined = rows.filter((row) => row.some(({ text }) => isMeaningfulText(text))).map(joinRow);
  return looksLikeTable(joined) ? joined : lines;
}
