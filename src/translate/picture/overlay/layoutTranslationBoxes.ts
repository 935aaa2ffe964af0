import type { PixelBox } from './photoBoxes';
import { fitFontSize, lineHeightRatio, sourceFontSize, textEmWidth, WIDTH_SAFETY } from './textFit';

export interface TranslationBoxInput {
  /** Of the printed text. */
  box: PixelBox;
  /** The translation. */
  text: string;
  /** On either side of the text. */
  padding: number;
  originalText: string;
}

/** `width` and `height` are what the box is expected to take; drawn, it follows its text within the limits. */
export interface TranslationBoxLayout extends PixelBox {
  /** The side of the printed text that it holds on to. */
  anchor: 'left' | 'right';
  minWidth: number;
  maxWidth: number;
  minHeight: number;
  maxHeight: number;
  fontSize: number;
  lineHeight: number;
  numberOfLines: number;
}

interface Options {
  /** The photo's language is written from right to left. */
  rtlSource?: boolean;
  min?: number;
  max?: number;
}

/** Kept free between a box that grew and its neighbour. */
const BOX_GAP = 2;

const rightOf = (box: PixelBox) => box.left + box.width;
const bottomOf = (box: PixelBox) => box.top + box.height;
const overlapX = (a: PixelBox, b: PixelBox) =>
  Math.min(rightOf(a), rightOf(b)) - Math.max(a.left, b.left);
const overlapY = (a: PixelBox, b: PixelBox) =>
  Math.min(bottomOf(a), bottomOf(b)) - Math.max(a.top, b.top);

/** It is one of the lines that the source is made of. */
function liesMostlyIn(box: PixelBox, source: PixelBox): boolean {
  const area = box.width * box.height;
  const common = Math.max(0, overlapX(box, source)) * Math.max(0, overlapY(box, source));
  return area > 0 && common >= area / 2;
}

/** How far the box may grow to the end of its line and down, but never below its source's size. */
function roomFor(source: PixelBox, neighbours: PixelBox[], bounds: PixelBox) {
  const beside = neighbours
    .filter((one) => overlapY(one, source) > 0 && one.left >= rightOf(source) - 1)
    .map((one) => one.left - BOX_GAP);
  const right = Math.max(rightOf(source), Math.min(rightOf(bounds), ...beside));
  const line = { ...bounds, width: right - bounds.left };
  const below = neighbours
    .filter((one) => one.top > source.top + 1 && overlapX(one, line) > 0)
    .map((one) => one.top - BOX_GAP);
  const bottom = Math.max(bottomOf(source), Math.min(bottomOf(bounds), ...below));
  return { maxWidth: right - source.left, maxHeight: bottom - source.top };
}

function fitText(
  { text, padding, originalText }: TranslationBoxInput,
  source: PixelBox,
  { maxWidth, maxHeight }: ReturnType<typeof roomFor>,
  min: number,
  max: number,
) {
  const inner = Math.max(1, maxWidth - 2 * padding);
  const ratio = lineHeightRatio(text);
  const printed = Math.min(Math.floor(source.height / ratio), sourceFontSize(originalText, source));
  const cap = Math.max(min, Math.min(max, printed));
  const em = textEmWidth(text.trim()) * WIDTH_SAFETY;
  const linesAt = (size: number) => Math.max(1, Math.ceil((em * size) / inner));

  let fontSize = fitFontSize(text, inner, source.height, min, cap);
  const lines = linesAt(fontSize);
  // What needs more room than its source had may grow down.
  if (lines > 1 && lines * Math.ceil(fontSize * ratio) > source.height)
    fontSize = fitFontSize(text, inner, maxHeight, min, cap);

  const lineHeight = Math.ceil(fontSize * ratio);
  const needed = linesAt(fontSize);
  const numberOfLines = Math.min(needed, Math.max(1, Math.floor(maxHeight / lineHeight)));
  const oneLine = Math.max(source.width, em * fontSize + 2 * padding + 2);
  return {
    fontSize,
    lineHeight,
    numberOfLines,
    width: needed === 1 ? Math.min(maxWidth, oneLine) : maxWidth,
    height: Math.min(maxHeight, Math.max(source.height, numberOfLines * lineHeight)),
  };
}

/**
 * Finds each translation a place on the photo, one after another: those before it keep theirs, so
 * that nothing moves while more arrive. `obstacles` are all texts of the photo, `bounds` is the photo.
 */
export function layoutTranslationBoxes(
  items: TranslationBoxInput[],
  obstacles: PixelBox[],
  bounds: PixelBox,
  { rtlSource = false, min = 9, max = 28 }: Options = {},
): TranslationBoxLayout[] {
  // From right to left is the same, seen in a mirror.
  const turned = <B extends PixelBox>(box: B): B =>
    rtlSource ? { ...box, left: bounds.left + rightOf(bounds) - rightOf(box) } : box;
  const printed = obstacles.map(turned);
  const placed: PixelBox[] = [];
  return items.map((item) => {
    const source = turned(item.box);
    const neighbours = printed.filter((box) => !liesMostlyIn(box, source));
    const room = roomFor(source, [...neighbours, ...placed], bounds);
    const text = fitText(item, source, room, min, max);
    const box = { left: source.left, top: source.top, ...text };
    placed.push(box);
    return {
      ...turned(box),
      ...room,
      anchor: rtlSource ? 'right' : 'left',
      minWidth: Math.min(source.width, room.maxWidth),
      minHeight: Math.min(source.height, room.maxHeight),
    };
  });
}
