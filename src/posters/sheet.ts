import type { Poster, PosterArea, PosterLine, PosterPicture, PosterShape } from './poster.types';
import { isRightToLeft, textWidth } from './textWidth';
import type { Block } from './wrapText';

export interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

export const POSTER_WIDTH = 360;
/** Between the edge of a poster and what stands on it. */
export const MARGIN = 12;
/** How wide it is between its margins. */
export const INNER = POSTER_WIDTH - 2 * MARGIN;

type Look = Omit<PosterShape, 'path'>;
type Writing = Partial<Omit<PosterLine, 'text' | 'x' | 'y' | 'size'>> & { colour: string };

/** How far a curve's handles lie from a quarter of a circle's ends. */
const ROUND = 0.45;

const at = (...numbers: number[]) => numbers.map((n) => Math.round(n * 100) / 100).join(' ');

function boxPath({ x, y, width, height }: Box, radius: number): string {
  const r = Math.min(radius, width / 2, height / 2);
  const [right, bottom, bend] = [x + width, y + height, r * ROUND];
  return [
    `M ${at(x + r, y)} L ${at(right - r, y)}`,
    `C ${at(right - bend, y, right, y + bend, right, y + r)} L ${at(right, bottom - r)}`,
    `C ${at(right, bottom - bend, right - bend, bottom, right - r, bottom)} L ${at(x + r, bottom)}`,
    `C ${at(x + bend, bottom, x, bottom - bend, x, bottom - r)} L ${at(x, y + r)}`,
    `C ${at(x, y + bend, x + bend, y, x + r, y)} Z`,
  ].join(' ');
}

/** What a poster is drawn on. */
export function openSheet(isFromRight = false) {
  const shapes: PosterShape[] = [];
  const marks: PosterShape[] = [];
  const lines: PosterLine[] = [];
  const areas: PosterArea[] = [];
  const pictures: PosterPicture[] = [];

  function write(text: string, x: number, y: number, size: number, how: Writing): void {
    if (!text) return;
    lines.push({ align: 'left', isRightToLeft: isRightToLeft(text), ...how, text, x, y, size });
  }

  return {
    isFromRight,
    write,
    mark: (box: Box, radius: number, look: Look) =>
      void marks.push({ path: boxPath(box, radius), ...look }),
    path: (path: string, look: Look) => void shapes.push({ path, ...look }),
    box: (box: Box, radius: number, look: Look) =>
      void shapes.push({ path: boxPath(box, radius), ...look }),
    /** Behind all that was drawn before, for a box whose size is known only at the end. */
    ground: (box: Box, look: Look, radius = 0) =>
      void shapes.unshift({ path: boxPath(box, radius), ...look }),
    line: (from: [number, number], to: [number, number], look: Look) =>
      void shapes.push({ path: `M ${at(...from)} L ${at(...to)}`, ...look }),

    /** Writes a text from `y` down, and answers where it ends. An Arabic poster begins at the right. */
    block(
      { lines: texts, size, height }: Block,
      x: number,
      y: number,
      width: number,
      how: Writing,
    ) {
      const isRead = isRightToLeft(texts.join(' '));
      const align = how.align ?? (isFromRight ? 'right' : 'left');
      const start = { left: x, center: x + width / 2, right: x + width }[align];
      texts.forEach((text, i) =>
        write(text, start, y + ((i + 0.5) * height) / texts.length, size, {
          ...how,
          align,
          isRightToLeft: how.isRightToLeft ?? isRead,
        }),
      );
      return y + height;
    },

    picture: (picture: PosterPicture) => void pictures.push(picture),
    press: (area: PosterArea) => void areas.push(area),
    finish: (height: number, background?: Poster['background']): Poster => ({
      width: POSTER_WIDTH,
      height: Math.round(height),
      background,
      pictures,
      shapes,
      marks,
      lines,
      areas,
    }),
  };
}
export type Sheet = ReturnType<typeof openSheet>;

/** The size at which a line is no wider than its room. */
export const sizeFor = (text: string, width: number, size: number): number =>
  Math.min(size, width / (textWidth(text, 1) || 1));
