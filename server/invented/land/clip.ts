import type { Box, Line, Polygon } from './geometry';

/** Cuts a closed ring at one side of a box. `axis` 0 is x, 1 is y; `keep` 1 keeps what is above. */
function cutRing(ring: Line, axis: 0 | 1, limit: number, keep: 1 | -1): Line {
  const kept: Line = [];
  const size = ring.length;
  if (size < 8) return kept;
  for (let i = 0; i + 3 < size; i += 2) {
    const from = (ring[i + axis] - limit) * keep;
    const to = (ring[i + 2 + axis] - limit) * keep;
    if (from >= 0) kept.push(ring[i], ring[i + 1]);
    if (from >= 0 !== to >= 0) {
      const share = from / (from - to);
      const other = ring[i + 1 - axis] + (ring[i + 3 - axis] - ring[i + 1 - axis]) * share;
      if (axis === 0) kept.push(limit, other);
      else kept.push(other, limit);
    }
  }
  if (kept.length < 6) return [];
  kept.push(kept[0], kept[1]);
  return kept;
}

function clipRing(ring: Line, box: Box): Line {
  let kept = cutRing(ring, 0, box.minX, 1);
  kept = cutRing(kept, 0, box.maxX, -1);
  kept = cutRing(kept, 1, box.minY, 1);
  return cutRing(kept, 1, box.maxY, -1);
}

export function clipPolygon(polygon: Polygon, box: Box): Polygon | null {
  const outer = clipRing(polygon[0], box);
  if (outer.length === 0) return null;
  const holes = polygon.slice(1).map((hole) => clipRing(hole, box));
  return [outer, ...holes.filter((hole) => hole.length > 0)];
}

/** The pieces of a line that lie in the box. */
export function clipLine(line: Line, box: Box): Line[] {
  const pieces: Line[] = [];
  let piece: Line = [];
  for (let i = 0; i + 3 < line.length; i += 2) {
    const [x0, y0, x1, y1] = [line[i], line[i + 1], line[i + 2], line[i + 3]];
    let enter = 0;
    let leave = 1;
    const sides = [
      [x0 - x1, x0 - box.minX],
      [x1 - x0, box.maxX - x0],
      [y0 - y1, y0 - box.minY],
      [y1 - y0, box.maxY - y0],
    ];
    for (const [run, room] of sides) {
      if (run === 0) {
        if (room < 0) leave = -1;
      } else if (run < 0) enter = Math.max(enter, room / run);
      else leave = Math.min(leave, room / run);
    }
    if (enter > leave) {
      if (piece.length > 2) pieces.push(piece);
      piece = [];
      continue;
    }
    if (piece.length === 0) piece.push(x0 + (x1 - x0) * enter, y0 + (y1 - y0) * enter);
    piece.push(x0 + (x1 - x0) * leave, y0 + (y1 - y0) * leave);
    if (leave < 1) {
      pieces.push(piece);
      piece = [];
    }
  }
  if (piece.length > 2) pieces.push(piece);
  return pieces;
}
