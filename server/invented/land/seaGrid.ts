import {
  boxOf,
  ringHolds,
  projectX,
  projectY,
  unproject,
  type LatLng,
  type Line,
} from './geometry';
import { gap, nearestOnStretch, type Plane, type Spot } from './plane';
import type { Town } from './towns';
import { worldAround } from './world';

/** Farther from a coast than this, a point simply counts as this far. */
const FAR = 900;
/** Metres of ground around a place on the coast. */
const GROUND = 110;
export const CELLS = 300;
const DETAIL_ZOOM = 10;

function coastAround(plane: Plane, reach: number): { stretches: [Spot, Spot][]; rings: Line[] } {
  const corner = (x: number, y: number) => plane.toLatLng({ x: x * reach, y: y * reach });
  const scale = 2 ** DETAIL_ZOOM;
  const [northWest, southEast] = [corner(-1, 1), corner(1, -1)];
  const rings: Line[] = [];
  const stretches: [Spot, Spot][] = [];
  for (
    let x = Math.floor(projectX(northWest.lng) * scale);
    x <= projectX(southEast.lng) * scale;
    x++
  ) {
    for (
      let y = Math.floor(projectY(northWest.lat) * scale);
      y <= projectY(southEast.lat) * scale;
      y++
    ) {
      for (const ring of worldAround('10m', DETAIL_ZOOM, x, y).land.flat()) {
        rings.push(ring);
        stretches.push(
          ...realCoast(ring, x, y).map((ends) => ends.map(plane.toSpot) as [Spot, Spot]),
        );
      }
    }
  }
  return { stretches, rings };
}

/** The edges of a cut ring without those that only follow the rim of the tile. */
function realCoast(ring: Line, x: number, y: number): [LatLng, LatLng][] {
  const scale = 2 ** DETAIL_ZOOM;
  const onRim = (i: number) => {
    const [right, down] = [ring[i] * scale - x, ring[i + 1] * scale - y];
    return Math.min(right + 1 / 32, 33 / 32 - right, down + 1 / 32, 33 / 32 - down) < 1e-6;
  };
  const edges: [LatLng, LatLng][] = [];
  for (let i = 0; i + 3 < ring.length; i += 2) {
    if (onRim(i) && onRim(i + 2)) continue;
    edges.push([unproject(ring[i], ring[i + 1]), unproject(ring[i + 2], ring[i + 3])]);
  }
  return edges;
}

const smooth = (t: number) => (t <= 0 ? 0 : t >= 1 ? 1 : t * t * (3 - 2 * t));

/** A square of measured points around the town's middle. */
class Grid {
  readonly values = new Float32Array((CELLS + 1) ** 2);
  private readonly size: number;

  constructor(private readonly reach: number) {
    this.size = (2 * reach) / CELLS;
  }

  /** Visits the points of a rectangle that lie on the grid. */
  visit(low: Spot, high: Spot, change: (index: number, spot: Spot) => void): void {
    const first = (value: number) => Math.max(0, Math.ceil((value + this.reach) / this.size));
    const last = (value: number) => Math.min(CELLS, Math.floor((value + this.reach) / this.size));
    const [left, right] = [first(low.x), last(high.x)];
    const top = last(high.y);
    for (let row = first(low.y); row <= top; row++) {
      for (let column = left; column <= right; column++) {
        const spot = { x: column * this.size - this.reach, y: row * this.size - this.reach };
        change(row * (CELLS + 1) + column, spot);
      }
    }
  }

  read(spot: Spot): number {
    const x = Math.max(0, Math.min(CELLS - 0.001, (spot.x + this.reach) / this.size));
    const y = Math.max(0, Math.min(CELLS - 0.001, (spot.y + this.reach) / this.size));
    const [column, row] = [Math.floor(x), Math.floor(y)];
    const [right, up] = [x - column, y - row];
    const at = row * (CELLS + 1) + column;
    const low = this.values[at] * (1 - right) + this.values[at + 1] * right;
    const next = at + CELLS + 1;
    return low * (1 - up) + (this.values[next] * (1 - right) + this.values[next + 1] * right) * up;
  }
}

export function seaGrid(town: Town, plane: Plane, reach: number): Grid | null {
  const { stretches, rings } = coastAround(plane, reach + FAR);
  const grid = new Grid(reach);
  const everywhere: [Spot, Spot] = [
    { x: -reach, y: -reach },
    { x: reach, y: reach },
  ];
  grid.values.fill(FAR);
  for (const [a, b] of stretches) {
    const low = { x: Math.min(a.x, b.x) - FAR, y: Math.min(a.y, b.y) - FAR };
    const high = { x: Math.max(a.x, b.x) + FAR, y: Math.max(a.y, b.y) + FAR };
    grid.visit(low, high, (index, spot) => {
      const distance = gap(spot, nearestOnStretch(spot, a, b));
      if (distance < grid.values[index]) grid.values[index] = distance;
    });
  }
  const grounds = rings.map((ring) => {
    const flat: Line = [];
    for (let i = 0; i < ring.length; i += 2) {
      const { x, y } = plane.toSpot(unproject(ring[i], ring[i + 1]));
      flat.push(x, y);
    }
    return { flat, box: boxOf(flat) };
  });
  let wet = false;
  grid.visit(...everywhere, (index, { x, y }) => {
    const dry = grounds.some(
      ({ flat, box }) =>
        x >= box.minX && x <= box.maxX && y >= box.minY && y <= box.maxY && ringHolds(flat, x, y),
    );
    if (!dry) {
      grid.values[index] *= -1;
      wet = true;
    }
  });
  if (!wet) return null;

  const before = grid.values.slice();
  const lifts = town.anchors.map((anchor) => {
    const at = plane.toSpot(anchor);
    return { at, lift: GROUND - grid.read(at) };
  });
  for (const { at, lift } of lifts) {
    if (lift <= 0) continue;
    const spread = 2.2 * lift + 150;
    const low = { x: at.x - spread, y: at.y - spread };
    grid.visit(low, { x: at.x + spread, y: at.y + spread }, (index, spot) => {
      const raised = before[index] + lift * smooth(1 - gap(spot, at) / spread);
      if (raised > grid.values[index]) grid.values[index] = raised;
    });
  }
  return grid;
}
