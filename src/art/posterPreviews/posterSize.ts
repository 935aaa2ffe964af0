import type { Poster, PosterShape } from '@/posters/poster.types';

export interface PosterRoom {
  /** The widest that it gets. */
  maxWidth?: number | null;
  /** What it has to fit into as a whole. */
  fitBox?: { width: number; height: number } | null;
}

const MOST = 600;

export function posterWidth(
  { width, height }: Pick<Poster, 'width' | 'height'>,
  { maxWidth, fitBox }: PosterRoom,
  room: number,
): number {
  if (fitBox && fitBox.width > 0 && fitBox.height > 0) {
    return Math.max(1, Math.floor(Math.min(fitBox.width, (fitBox.height * width) / height)));
  }
  return Math.min(maxWidth && maxWidth > 0 ? maxWidth : MOST, Math.round(room));
}

export const scaledShape = (
  { path, strokeWidth = 0, dash, ...look }: PosterShape,
  scale: number,
): PosterShape => ({
  ...look,
  path: path.replace(/-?\d+(\.\d+)?/g, (number) => String(Number(number) * scale)),
  strokeWidth: strokeWidth * scale,
  dash: dash?.map((length) => length * scale),
});
