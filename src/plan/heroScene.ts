import { circle } from '@/core/ui/circle';
import type { Shape } from '@/platform/drawing/drawing.types';

const light = {
  sky: '#d9eefc',
  glow: '#fdf3dc',
  sun: '#ffc857',
  far: '#b4d7ef',
  middle: '#7fbfd8',
  sea: '#4fa3cf',
  sail: '#ffffff',
  hull: '#ff6b57',
  near: '#6fbf8b',
  tree: '#3f9468',
};
const dark: typeof light = {
  sky: '#12233a',
  glow: '#1d3553',
  sun: '#f4e3b2',
  far: '#21405f',
  middle: '#1d4f66',
  sea: '#163f5c',
  sail: '#c9d8e6',
  hull: '#d45a49',
  near: '#1d4a3c',
  tree: '#143a2f',
};

export const SCENE_HEIGHT = 340;

export const skyColor = (isDark: boolean): string => (isDark ? dark : light).sky;

/** A ridge from edge to edge: heights at even steps, joined softly, and everything below it. */
function ridge(width: number, heights: number[]): string {
  const step = width / (heights.length - 1);
  const curves = heights.slice(1).map((y, i) => {
    const from = step * i;
    return `C${from + step / 2} ${heights[i]} ${from + step / 2} ${y} ${from + step} ${y}`;
  });
  return `M0 ${heights[0]}${curves.join('')}V${SCENE_HEIGHT}H0Z`;
}

const tree = (x: number, y: number, size: number) =>
  `M${x} ${y - size * 2.2}Q${x + size} ${y - size * 0.6} ${x + size * 0.7} ${y}H${x - size * 0.7}Q${x - size} ${y - size * 0.6} ${x} ${y - size * 2.2}Z`;

/** A bay at the edge of a day: where the traveller could be next week. */
export function heroScene(width: number, isDark: boolean, page: string): Shape[] {
  const c = isDark ? dark : light;
  const sunX = width * 0.8;
  return [
    { path: `M0 0H${width}V${SCENE_HEIGHT}H0Z`, fill: c.sky },
    { path: circle(sunX, 190, 92), fill: c.glow, opacity: 0.7 },
    { path: circle(sunX, 190, 60), fill: c.glow },
    { path: circle(sunX, 190, 30), fill: c.sun },
    { path: ridge(width, [214, 186, 222, 196, 226, 204, 228]), fill: c.far },
    { path: ridge(width, [236, 222, 238, 230, 216, 236, 226]), fill: c.middle },
    { path: `M0 240H${width}V${SCENE_HEIGHT}H0Z`, fill: c.sea },
    {
      path: `M${sunX - 34} 250h52M${sunX - 20} 259h44M${sunX - 40} 268h30`,
      stroke: c.sun,
      strokeWidth: 2.5,
      opacity: 0.6,
    },
    { path: ridge(width, [232, 262, 286, 292, 300, 290, 268]), fill: c.near },
    {
      path: [
        [0.05, 252, 11],
        [0.11, 262, 9],
        [0.95, 284, 11],
        [0.9, 292, 8],
      ]
        .map(([x, y, size]) => tree(width * x, y, size))
        .join(''),
      fill: c.tree,
    },
    // The shore runs out into the page.
    { path: ridge(width, [306, 322, 330, 326, 334, 328, 314]), fill: page },
  ];
}

export const BOAT = { width: 40, height: 36, top: 225 };

/** It lies in the bay, and sets sail for the sun while a trip is planned. */
export function boat(isDark: boolean): Shape[] {
  const { sail, hull } = isDark ? dark : light;
  return [
    { path: 'M20 1V25H5Q11 13 20 1Z', fill: sail },
    { path: 'M23 7Q33 17 33 25H23Z', fill: sail, opacity: 0.8 },
    { path: 'M1 28H38L31 36H8Z', fill: hull },
  ];
}
