import type {
  PhotoTextLayout,
  PictureContentType,
  PictureTranslationResult,
} from '../../kept/pictureResult.types';
import { mergeBlocksIntoParagraphs, mergeBlocksIntoParts } from './groupBlocks';
import type { GroupingOptions, LayoutUnit } from './layoutUnit.types';
import { looksLikeTable, splitTableRow } from './tableRows';

export function detectLayout(
  lines: LayoutUnit[],
  contentType?: PictureContentType,
): PhotoTextLayout {
  if (contentType === 'menu') return 'rows';
  if (looksLikeTable(lines)) return 'table';
  return contentType === 'document' ? 'paragraphs' : 'parts';
}

function withCells(line: LayoutUnit): LayoutUnit {
  const cells = splitTableRow(line.text);
  return cells ? { ...line, cells } : line;
}

/** What is translated in one go, in the order of reading. */
export function groupBlocksByLayout(
  lines: LayoutUnit[],
  layout: PhotoTextLayout,
  options: GroupingOptions,
): LayoutUnit[] {
  if (layout === 'table') return lines.map(withCells);
  if (layout === 'paragraphs') return mergeBlocksIntoParagraphs(lines, options);
  if (layout === 'parts') return mergeBlocksIntoParts(lines, options);
  return lines;
}

/** How to show a result, also one that was kept before layouts were. */
export const resolveResultLayout = (
  result: Pick<PictureTranslationResult, 'layout' | 'contentType'> | null | undefined,
): PhotoTextLayout =>
  result?.layout ?? (result?.contentType === 'document' ? 'paragraphs' : 'rows');

/** The model takes capitals for an abbreviation and leaves them as they are. */
export const unitSourceText = ({ text, title }: Pick<LayoutUnit, 'text' | 'title'>): string =>
  title ? text.toLowerCase().replace(/\p{L}/u, (letter) => letter.toUpperCase()) : text;
