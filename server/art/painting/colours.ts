import type { Colour } from '../../invented/pictures/canvas';

export type Rgb = [red: number, green: number, blue: number];

export const rgb = (colour: Colour): Rgb => {
  const value = parseInt(colour.slice(1), 16);
  return [value >> 16, (value >> 8) & 255, value & 255];
};

/** From 0 below `from` to 1 above `to`, without a corner. */
export function ease(from: number, to: number, value: number): number {
  const share = Math.max(0, Math.min(1, (value - from) / (to - from)));
  return share * share * (3 - 2 * share);
}
