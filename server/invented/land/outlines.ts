import type { Spot } from './plane';

/**
 * Draws round all ground in a square of measured heights, `count` points a side and `reach` metres
 * from the middle to a side. Ground that runs out of the square is closed along its edge.
 */
export function outlinesOf(heights: Float32Array, count: number, reach: number): Spot[][] {
  const step = (2 * reach) / (count - 1);
  const height = (column: number, row: number) =>
    column < 0 || row < 0 || column >= count || row >= count ? -1 : heights[row * count + column];
  const next = new Map<string, string>();
  const spots = new Map<string, Spot>();

  /** Where the shore crosses the side between two neighbouring points. */
  const cross = (ax: number, ay: number, bx: number, by: number): string => {
    const name = ax + ay < bx + by ? `${ax},${ay},${bx},${by}` : `${bx},${by},${ax},${ay}`;
    if (!spots.has(name)) {
      const [a, b] = [height(ax, ay), height(bx, by)];
      const share = a / (a - b);
      spots.set(name, {
        x: (ax + (bx - ax) * share) * step - reach,
        y: (ay + (by - ay) * share) * step - reach,
      });
    }
    return name;
  };

  for (let row = -1; row < count; row++) {
    for (let column = -1; column < count; column++) {
      const points = [
        [column, row],
        [column + 1, row],
        [column + 1, row + 1],
        [column, row + 1],
      ];
      const dry = points.map(([x, y]) => height(x, y) > 0);
      if (dry.every(Boolean) || !dry.some(Boolean)) continue;
      // Going round the cell, each way out of dry ground is joined to the way back into it.
      for (let i = 0; i < 4; i++) {
        if (!dry[i] || dry[(i + 1) % 4]) continue;
        let back = i;
        while (dry[back]) back = (back + 3) % 4;
        const [a, b] = [points[i], points[(i + 1) % 4]];
        const [c, d] = [points[back], points[(back + 1) % 4]];
        next.set(cross(a[0], a[1], b[0], b[1]), cross(c[0], c[1], d[0], d[1]));
      }
    }
  }

  const rings: Spot[][] = [];
  while (next.size > 0) {
    const ring: Spot[] = [];
    let at: string | undefined = next.keys().next().value;
    while (at !== undefined && next.has(at)) {
      ring.push(spots.get(at)!);
      const following: string = next.get(at)!;
      next.delete(at);
      at = following;
    }
    if (ring.length > 2) rings.push(ring);
  }
  return rings;
}
