import type { Box, Point } from '@/platform/map/map.types';

import { readOutline } from '../legs/outline';
import { boxAround } from './mapPoints';

/** The outlines are true to half a kilometre: a town's shore would look wrong. */
const SMALLEST_SPAN = 0.6;

/** The outlines of the land in and round a box; null where they are too coarse to draw. */
export async function landAround([west, south, east, north]: Box): Promise<Point[][] | null> {
  const [wide, tall] = [east - west, north - south];
  if (Math.max(wide, tall) < SMALLEST_SPAN) return null;
  const { default: data } = await import('../legs/data/landmasses.json');
  const margin = 2 * Math.max(wide, tall);
  return data.g
    .map((text) =>
      readOutline(text, [0, 0, 0, 0]).points.map(([lat, lng]): Point => [
        lng / data.q,
        lat / data.q,
      ]),
    )
    .filter((outline) => {
      const [left, bottom, right, top] = boxAround(outline);
      return (
        top > south - margin &&
        bottom < north + margin &&
        right > west - margin &&
        left < east + margin
      );
    });
}

/** An SVG path with no more corners than the eye sees. Those outside the paper matter less. */
export function landPath(
  land: Point[][],
  { width, height }: { width: number; height: number },
  place: (point: Point) => [x: number, y: number],
): string {
  const corners = (outline: Point[]) => {
    let last: [number, number] | null = null;
    return outline.flatMap((point) => {
      const [x, y] = place(point);
      const isSeen = x > -20 && y > -20 && x < width + 20 && y < height + 20;
      if (last && Math.hypot(x - last[0], y - last[1]) < (isSeen ? 1.5 : 40)) return [];
      last = [x, y];
      return `${x.toFixed(1)} ${y.toFixed(1)}`;
    });
  };
  return land
    .map(corners)
    .filter(({ length }) => length > 2)
    .map((outline) => `M${outline.join('L')}Z`)
    .join('');
}
