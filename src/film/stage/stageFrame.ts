import { fitted, type Size, worldHeight, zoomToFit } from '@/maps/view/mapPoints';
import type { Box, Insets } from '@/platform/map/map.types';

export const TRAVELLER_HEIGHT = 70;

/** Room for half a marker, and for the traveller above the northernmost place. */
const EDGE = 28;
/** So much of a small stage is left to the route. */
const LEAST = 0.3;

const shrunk = (start: number, end: number, length: number): [number, number] => {
  const share = Math.min(1, (length * (1 - LEAST)) / (start + end));
  return [start * share, end * share];
};

/** How the whole way of a film lies on its stage, beside what covers that. */
export function stageFrame(bounds: Box, covered: Insets, room: Size) {
  const [left, right] = shrunk(covered.left + EDGE, covered.right + EDGE, room.width);
  const wide = room.width - left - right;
  // A way round half the world leaves a tall stage free above and below the map.
  const height = Math.min(room.height, worldHeight(zoomToFit(bounds, wide, Infinity)));
  const free = (room.height - height) / 2;
  const [top, bottom] = shrunk(
    Math.max(0, covered.top - free) + TRAVELLER_HEIGHT,
    Math.max(0, covered.bottom - free) + EDGE,
    height,
  );
  const insets: Insets = { top, bottom, left, right };
  return { insets, height, zoom: fitted(bounds, { ...room, height }, insets).zoom };
}
