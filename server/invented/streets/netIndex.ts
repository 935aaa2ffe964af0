/*
 * Files each stretch of street under the square cells that it passes, so that a search looks only
 * at cells around a point. `add` walks a stretch and notes its street and position in the path;
 * `nearest` goes outward ring by ring and measures the stretches it meets. Corners are read from
 * the net that was handed in, so corners appended to that array later can be used by streets added
 * later.
 */
import { gap, nearestOnStretch, type Spot } from '../land/plane';
import type { Street, StreetNet } from './streetNet.types';

interface OnStreet {
  spot: Spot;
  street: Street;
  /** The corners before and behind the spot. */
  from: number;
  to: number;
  away: number;
}

const CELL = 250;

/** Finds the street that is nearest to a point. */
export class NetIndex {
  private readonly cells = new Map<number, [Street, number][]>();

  constructor(private readonly net: Pick<StreetNet, 'corners' | 'streets'>) {
    for (const street of net.streets) this.add(street);
  }

  /**
   * Two cells share a key only if their rows differ by a multiple of 100,003.
   */
  private key = (column: number, row: number) => column * 100_003 + row;

  add(street: Street): void {
    for (let i = 0; i + 1 < street.path.length; i++) {
      const [a, b] = [this.net.corners[street.path[i]], this.net.corners[street.path[i + 1]]];
      // Steps are at most half a cell long: 300 m gives ceil(2.4) = 3. Two corners on one spot
      // would give 0 and a division by zero, hence the 1.
      const steps = Math.ceil(gap(a, b) / (CELL / 2)) || 1;
      let last: number | null = null;
      for (let step = 0; step <= steps; step++) {
        const x = a.x + ((b.x - a.x) * step) / steps;
        const y = a.y + ((b.y - a.y) * step) / steps;
        const key = this.key(Math.floor(x / CELL), Math.floor(y / CELL));
        if (key === last) continue;
        last = key;
        const cell = this.cells.get(key);
        if (cell) cell.push([street, i]);
        else this.cells.set(key, [[street, i]]);
      }
    }
  }

  nearest(spot: Spot, fits: (street: Street) => boolean = () => true): OnStreet | null {
    const column = Math.floor(spot.x / CELL);
    const row = Math.floor(spot.y / CELL);
    let best: OnStreet | null = null;
    for (let ring = 0; ring < 80; ring++) {
      // A street in a farther ring can't be nearer than the rings between.
      if (best && best.away < (ring - 1) * CELL) break;
      for (let i = -ring; i <= ring; i++) {
        for (let j = -ring; j <= ring; j++) {
          if (Math.max(Math.abs(i), Math.abs(j)) !== ring) continue;
          for (const [street, at] of this.cells.get(this.key(column + i, row + j)) ?? []) {
            if (!fits(street)) continue;
            // Kept in path order: roadNet.ts looks its doors up by this very pair.
            const [from, to] = [street.path[at], street.path[at + 1]];
            const near = nearestOnStretch(spot, this.net.corners[from], this.net.corners[to]);
            const away = gap(spot, near);
            if (!best || away < best.away) best = { spot: near, street, from, to, away };
          }
        }
      }
    }
    return best;
  }
}
