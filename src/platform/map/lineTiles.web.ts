import type { Stretch } from './flight.types';

export type Spot = [x: number, y: number];

const SIDE = 128;
/** So many tiles lie ready beyond each edge, for a map that is moved a little. */
const BEYOND = 1;

/**
 * Paper to draw a growing line on. A browser lays a canvas that has changed on the screen anew as a
 * whole, so there are many small ones, and none where no line is.
 */
export function createLineTiles(width: number, height: number) {
  const paper = document.createElement('div');
  const tiles = new Map<string, CanvasRenderingContext2D>();
  const sharpness = devicePixelRatio;

  function tileAt(column: number, row: number): CanvasRenderingContext2D {
    const key = `${column} ${row}`;
    const known = tiles.get(key);
    if (known) return known;
    const canvas = document.createElement('canvas');
    canvas.width = canvas.height = SIDE * sharpness;
    const place = `position:absolute;left:${column * SIDE}px;top:${row * SIDE}px`;
    canvas.style.cssText = `${place};width:${SIDE}px;height:${SIDE}px`;
    const tile = canvas.getContext('2d')!;
    tile.setTransform(
      sharpness,
      0,
      0,
      sharpness,
      -column * SIDE * sharpness,
      -row * SIDE * sharpness,
    );
    tile.lineCap = tile.lineJoin = 'round';
    tiles.set(key, tile);
    paper.append(canvas);
    return tile;
  }

  /** The first and the last tile that a line touches on the way across, or down. */
  function range(values: number[], reach: number, length: number): [number, number] {
    const most = Math.ceil(length / SIDE) - 1 + BEYOND;
    return [
      Math.max(-BEYOND, Math.floor((Math.min(...values) - reach) / SIDE)),
      Math.min(most, Math.floor((Math.max(...values) + reach) / SIDE)),
    ];
  }

  return {
    paper,
    /** Goes on with a line of which so much is drawn already. */
    draw(line: Spot[], { color, width: thick, dash = [] }: Stretch, behind: number): void {
      const [left, right] = range(
        line.map(([x]) => x),
        thick,
        width,
      );
      const [top, bottom] = range(
        line.map(([, y]) => y),
        thick,
        height,
      );
      for (let column = left; column <= right; column++)
        for (let row = top; row <= bottom; row++) {
          const tile = tileAt(column, row);
          tile.strokeStyle = color;
          tile.lineWidth = thick;
          tile.setLineDash(dash.map((length) => length * thick));
          tile.lineDashOffset = behind;
          tile.beginPath();
          line.forEach(([x, y]) => tile.lineTo(x, y));
          tile.stroke();
        }
    },
    clear(): void {
      tiles.clear();
      paper.replaceChildren();
    },
  };
}
