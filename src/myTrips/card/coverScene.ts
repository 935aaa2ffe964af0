import { circle } from '@/core/ui/circle';
import type { Shape } from '@/platform/drawing/drawing.types';

export const COVER_HEIGHT = 92;

/** Sky, sun, far and near ground, and what stands on it: one mood of light each. */
const MOODS = [
  ['#fde6d2', '#ff9d5c', '#f6c6a4', '#e0957a', '#b8655f'],
  ['#d5ecfb', '#ffd166', '#a9d3ec', '#62aed4', '#2f7fa8'],
  ['#e3f3e4', '#ffcf5c', '#b4d9b6', '#76b78d', '#3f8a68'],
  ['#e8dff7', '#ff92a5', '#c6b5e8', '#937fcb', '#5c4b96'],
  ['#fbf0d8', '#ff8f63', '#eed6a6', '#d5ab6c', '#a8763e'],
] as const;

const LOOKS = 30;
const BASE = COVER_HEIGHT - 12;

/** The same place always has the same cover. */
export const lookOf = (place: string): number =>
  [...place].reduce((sum, letter) => (sum * 257 + letter.codePointAt(0)!) % 100_003, 7) % LOOKS;

/** Heights that look like chance, and are the same each time. */
const heightsOf = (look: number, count: number, low: number, high: number): number[] =>
  Array.from({ length: count }, (_, i) => {
    const chance = Math.abs(Math.sin((look + 1) * 12.9898 + i * 78.233) * 43_758.5453) % 1;
    return Math.round(low + chance * (high - low));
  });

function hills(width: number, heights: number[]): string {
  const step = width / (heights.length - 1);
  const curves = heights.slice(1).map((height, i) => {
    const middle = step * (i + 0.5);
    return `C${middle} ${BASE - heights[i]} ${middle} ${BASE - height} ${step * (i + 1)} ${BASE - height}`;
  });
  return `M0 ${BASE - heights[0]}${curves.join('')}V${COVER_HEIGHT}H0Z`;
}

/** Houses in a row, every fourth with a spire. */
function town(width: number, look: number): string {
  const heights = heightsOf(look, Math.ceil(width / 22), 8, 36);
  const houses = heights.map((height, i) => {
    const top = BASE - height;
    return i % 4 === look % 4 ? `V${top}l11 -16l11 16` : `V${top}h22`;
  });
  return `M0 ${COVER_HEIGHT}${houses.join('')}V${COVER_HEIGHT}Z`;
}

function peaks(width: number, look: number): string {
  const heights = heightsOf(look, Math.ceil(width / 90), 34, 58);
  const tops = heights.map(
    (height, i) => `L${i * 90 + 45} ${BASE - height}L${i * 90 + 90} ${BASE}`,
  );
  return `M0 ${BASE}${tops.join('')}V${COVER_HEIGHT}H0Z`;
}

function bay(width: number): Shape[] {
  const boat = (x: number) => `M${x} ${BASE - 26}v22h-14ZM${x + 3} ${BASE - 20}v16h10Z`;
  return [
    { path: `M0 ${BASE - 16}H${width}V${COVER_HEIGHT}H0Z`, fill: '#63b3d3' },
    { path: `M0 ${BASE}H${width}V${COVER_HEIGHT}H0Z`, fill: '#3f97bd' },
    { path: boat(width * 0.32) + boat(width * 0.78), fill: '#ffffff' },
  ];
}

const drawn = new Map<string, Shape[]>();

/** A calm picture for a trip: a town, mountains or a bay, in one of five lights. */
export function coverScene(look: number, width: number): Shape[] {
  const key = `${look} ${width}`;
  const known = drawn.get(key);
  if (known) return known;
  const [sky, sun, far, near, front] = MOODS[look % MOODS.length];
  const sunX = width * (0.2 + ((look * 7) % 10) / 18);
  const ground = { path: hills(width, heightsOf(look + 3, 5, -8, 6)), fill: front };
  const motif = [
    () => [{ path: town(width, look), fill: near }, ground],
    () => [{ path: peaks(width, look), fill: near }, ground],
    () => bay(width),
  ][look % 3];
  const shapes = [
    { path: `M0 0H${width}V${COVER_HEIGHT}H0Z`, fill: sky },
    { path: circle(sunX, 38, 17), fill: sun, opacity: 0.9 },
    { path: hills(width, heightsOf(look, 6, 18, 44)), fill: far },
    ...motif(),
  ];
  drawn.set(key, shapes);
  return shapes;
}
