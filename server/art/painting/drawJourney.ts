import { projectX, projectY } from '../../invented/land/geometry';
import { routeSegmentsOf, type RouteStop } from '../../directions/directionRoutes';
import type { Canvas } from '../../invented/pictures/canvas';
import { band, oval } from '../../invented/pictures/shapes';
import type { ArtStyle } from './artStyle.types';
import { pixelOf, toPixels, type Frame, type Spot } from './frame';
import type { Ground } from './ground';
import { seaWay } from './seaWay';

/** Cuts a line into strokes with gaps between them. Without a length it stays whole. */
function dashes(line: number[], length: number): number[][] {
  if (length === 0) return [line];
  const strokes: number[][] = [];
  let stroke = [line[0], line[1]];
  let left = length;
  let isDrawn = true;
  for (let i = 2; i < line.length; i += 2) {
    let [x, y] = [line[i - 2], line[i - 1]];
    let way = Math.hypot(line[i] - x, line[i + 1] - y);
    while (way > left) {
      x += ((line[i] - x) * left) / way;
      y += ((line[i + 1] - y) * left) / way;
      way -= left;
      if (isDrawn) strokes.push([...stroke, x, y]);
      isDrawn = !isDrawn;
      stroke = [x, y];
      left = isDrawn ? length : length * 0.8;
    }
    left -= way;
    stroke.push(line[i], line[i + 1]);
  }
  if (isDrawn && stroke.length > 2) strokes.push(stroke);
  return strokes;
}

/** A line with round joints: streets turn sharply, and a band alone would thin out there. */
function draw(canvas: Canvas, line: number[], colour: string, width: number): void {
  for (let i = 0; i < line.length; i += 2) {
    canvas.fill(oval(line[i], line[i + 1], width / 2), colour);
    if (i + 3 < line.length) canvas.fill(band(line.slice(i, i + 4), width), colour);
  }
}

/** The ways between the stops, as the app shows them; ships sail around the land. */
export const wayOf = (frame: Frame, ground: Ground, stops: RouteStop[]): number[][] =>
  routeSegmentsOf(stops, 'DRIVING').map(({ coordinates }, i) =>
    stops[i].mode === 'boat'
      ? seaWay(frame, ground, pixelOf(frame, stops[i]), pixelOf(frame, stops[i + 1]))
      : toPixels(
          frame,
          coordinates.flatMap(({ lat, lng }) => [projectX(lng), projectY(lat)]),
        ),
  );

/** Spots along a line, never farther apart than `pace`. */
export function pacesAlong(line: number[], pace: number): Spot[] {
  const spots: Spot[] = [];
  for (let i = 0; i + 3 < line.length; i += 2) {
    const [x, y, nextX, nextY] = line.slice(i, i + 4);
    const steps = Math.ceil(Math.hypot(nextX - x, nextY - y) / pace);
    for (let step = 0; step < steps; step++) {
      spots.push({ x: x + ((nextX - x) * step) / steps, y: y + ((nextY - y) * step) / steps });
    }
  }
  return spots;
}

/** Who comes back along the same street leaves no second line, which would fill the gaps of the first. */
function withoutReturns(legs: number[][], unit: number): number[][] {
  const size = 10 * unit;
  const travelled = new Set<string>();
  const cellsAt = ({ x, y }: Spot) => `${Math.round(x / size)} ${Math.round(y / size)}`;
  return legs.flatMap((leg) => {
    const spots = pacesAlong(leg, size / 2);
    const runs: number[][] = [[]];
    for (const spot of spots) {
      if (travelled.has(cellsAt(spot))) runs.push([]);
      else runs[runs.length - 1].push(spot.x, spot.y);
    }
    for (const spot of spots) travelled.add(cellsAt(spot));
    return runs.filter((run) => run.length > 6);
  });
}

export function drawWay(canvas: Canvas, { unit }: Frame, legs: number[][], { route }: ArtStyle) {
  for (const leg of legs) draw(canvas, leg, route.casing, (route.width + 5) * unit);
  for (const leg of route.dash ? withoutReturns(legs, unit) : legs)
    for (const stroke of dashes(leg, route.dash * unit))
      draw(canvas, stroke, route.colour, route.width * unit);
}

export function drawStops(canvas: Canvas, { unit }: Frame, spots: Spot[], { stop }: ArtStyle) {
  for (const { x, y } of spots) {
    canvas.fill(oval(x, y, 18 * unit), stop.ring);
    canvas.fill(oval(x, y, 13 * unit), stop.fill);
    canvas.fill(oval(x, y, 5 * unit), stop.ring);
  }
}
