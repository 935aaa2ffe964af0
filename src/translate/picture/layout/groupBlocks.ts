import {
  haveSimilarHeights,
  isRuleBetween,
  isSpatiallyAdjacent,
  median,
  middleY,
  smallerHeight,
} from './boxes';
import { createMergedBlock, joinerOf, joinTextRuns } from './joinTexts';
import type { GroupingOptions, LayoutUnit } from './layoutUnit.types';
import {
  endsClause,
  endsSentence,
  isContinuation,
  isParagraphBreak,
  LONG_LINE,
  startsListItem,
  startsLowerCase,
} from './lineEndings';
import { filledLines, isStackedTitleLine, isTitleStack, stripOrnaments } from './stackedTitle';

const MAX_PARAGRAPH_CHARS = 800;
const LONG_CJK_LINE = 8;
const CJK = /[\u3040-\u30ff\u3400-\u9fff\uac00-\ud7af\uf900-\ufaff]/g;

const hasLineBreak = ({ text }: LayoutUnit) => text.includes('\n');

/** Whether a line was full, so that its sentence goes on below. */
function isWrappedLineOf(line: LayoutUnit, next: LayoutUnit): boolean {
  const text = line.text.trim();
  if (text.length < LONG_LINE && (text.match(CJK)?.length ?? 0) < LONG_CJK_LINE) return false;
  const [a, b] = [line.boundingBox, next.boundingBox];
  const height = smallerHeight(a, b);
  const indent = b.x - a.x;
  return (
    haveSimilarHeights(a, b) &&
    a.width >= 0.8 * b.width &&
    (Math.abs(indent) <= height || (startsListItem(text) && indent > 0 && indent <= 4 * height))
  );
}

/** Whether the next line stands further away than the lines of the group do from each other. */
function isParagraphGap(group: LayoutUnit[], next: LayoutUnit): boolean {
  if (group.length < 3 || [...group, next].some(hasLineBreak)) return false;
  const middles = [...group, next].map(({ boundingBox }) => middleY(boundingBox));
  const steps = middles.slice(1).map((middle, i) => middle - middles[i]);
  const last = steps.pop()!;
  const usual = median(steps);
  return usual > 0 && last > 1.45 * usual;
}

/** Whether one of the two is a heading. */
const isTextSizeChange = (line: LayoutUnit, next: LayoutUnit): boolean =>
  !hasLineBreak(line) &&
  !hasLineBreak(next) &&
  !haveSimilarHeights(line.boundingBox, next.boundingBox) &&
  !endsClause(line.text) &&
  !startsLowerCase(next.text.trim());

const startsNewItem = (group: LayoutUnit[], line: LayoutUnit, next: LayoutUnit): boolean =>
  startsListItem(next.text) &&
  (endsSentence(line.text) || /[:：]\s*$/.test(line.text) || startsListItem(group[0].text));

type GoesOn = (text: string, next: string, usual: number) => boolean;
type Bond = 'none' | 'text' | 'title';

/** What ties the next line to the group. */
function bondOf(
  group: LayoutUnit[],
  next: LayoutUnit,
  { positioned, rules }: GroupingOptions,
  goesOn: (line: LayoutUnit, next: LayoutUnit) => boolean,
): Bond {
  const line = group.at(-1)!;
  const length = [...group, next].reduce((sum, { text }) => sum + text.length, 0);
  if (length > MAX_PARAGRAPH_CHARS || startsNewItem(group, line, next)) return 'none';
  if (!positioned) return goesOn(line, next) ? 'text' : 'none';

  const [a, b] = [line.boundingBox, next.boundingBox];
  if (isRuleBetween(a, b, rules)) return 'none';
  if (!line.uncertain && !next.uncertain && isStackedTitleLine(line, next)) return 'title';
  const isApart =
    !isSpatiallyAdjacent(a, b) || isParagraphGap(group, next) || isTextSizeChange(line, next);
  return !isApart && (goesOn(line, next) || isWrappedLineOf(line, next)) ? 'text' : 'none';
}

function mergeGroup(group: LayoutUnit[], hasTitle: boolean, joiner: string): LayoutUnit {
  const texts = group.map(({ text }) => text);
  if (!hasTitle || !group.every(isTitleStack))
    return createMergedBlock(group, joinTextRuns(texts, joiner));
  const title = texts.flatMap(filledLines).map(stripOrnaments).join(joiner);
  return { ...createMergedBlock(group, title), title: true };
}

const groupBy =
  (rule: GoesOn) =>
  (blocks: LayoutUnit[], options: GroupingOptions): LayoutUnit[] => {
    if (blocks.length < 2) return blocks;
    const usual = median(blocks.map(({ text }) => text.trim().length));
    const joiner = joinerOf(blocks);
    const goesOn = (line: LayoutUnit, next: LayoutUnit) =>
      rule(line.text.trim(), next.text.trim(), usual);

    const groups: { members: LayoutUnit[]; hasTitle: boolean }[] = [];
    for (const block of blocks) {
      const group = groups.at(-1);
      const bond = group ? bondOf(group.members, block, options, goesOn) : 'none';
      if (!group || bond === 'none') groups.push({ members: [block], hasTitle: false });
      else {
        group.members.push(block);
        group.hasTitle ||= bond === 'title';
      }
    }
    return groups.map(({ members, hasTitle }) => mergeGroup(members, hasTitle, joiner));
  };

/** For running text: lines belong together unless something speaks against it. */
export const mergeBlocksIntoParagraphs = groupBy((...lines) => !isParagraphBreak(...lines));

/** For signs and posters: lines are apart unless something ties them. */
export const mergeBlocksIntoParts = groupBy(isContinuation);
