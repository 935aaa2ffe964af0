import type { Shape } from '@/platform/drawing/drawing.types';

import { circle } from './circle';

export const BLUE = '#2f80ed';
const DEEP = '#1c5fc4';
export const INK = '#17324d';
export const PAPER = '#fffdf7';
export const CORAL = '#ff6b57';

/** The assistant: a friendly map pin, drawn on a field of 100 by 100. */
export const body: Shape[] = [
  { path: 'M22 93C22 89 78 89 78 93C78 97 22 97 22 93Z', fill: '#0b2540', opacity: 0.14 },
  {
    path: 'M50 6C71 6 84 21 84 41C84 64 66 78 50 92C34 78 16 64 16 41C16 21 29 6 50 6Z',
    fill: BLUE,
  },
  { path: 'M28 22C33 14 41 11 48 11', stroke: '#8fc0ff', strokeWidth: 4 },
  { path: circle(50, 39, 24), fill: PAPER },
  { path: `${circle(35, 46, 3.4)}${circle(65, 46, 3.4)}`, fill: '#ffc9bd' },
];

/** Where the eyes look; closed for a blink. */
export function face(dx: number, dy: number, closed = false): Shape[] {
  const [left, right, y] = [42 + dx, 58 + dx, 38 + dy];
  const smile = { path: `M${46 + dx / 2} ${47 + dy / 2}q4 3.5 8 0`, stroke: INK, strokeWidth: 2.4 };
  if (closed) {
    const lids = `M${left - 3} ${y}q3 2.6 6 0M${right - 3} ${y}q3 2.6 6 0`;
    return [{ path: lids, stroke: INK, strokeWidth: 2.4 }, smile];
  }
  return [
    { path: circle(left, y, 3.5) + circle(right, y, 3.5), fill: INK },
    { path: circle(left + 1.2, y - 1.3, 1.1) + circle(right + 1.2, y - 1.3, 1.1), fill: PAPER },
    smile,
  ];
}

export const hands = (left: [number, number], right: [number, number]): Shape => ({
  path: circle(...left, 5.5) + circle(...right, 5.5),
  fill: DEEP,
});
