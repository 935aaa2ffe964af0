import type { Box } from '../../invented/land/geometry';
import { layersIn } from '../../invented/maps/tileLayers';
import type { TileFeature } from '../../invented/maps/vectorTile';
import type { Canvas } from '../../invented/pictures/canvas';
import { band } from '../../invented/pictures/shapes';
import { distanceInto, drawn, type Field } from './field';
import { toPixels, type Frame } from './frame';
import { cloud, otherCloud } from './noise';

/** What lies in a frame, for any style to paint. */
export interface Ground {
  /** Pixels to the nearest shore: above 0 on land, below 0 on water. */
  shore: Field;
  green: Field;
  built: Field;
  streets: Field;
  /** Of a country, where towns are too small for streets. */
  isWide: boolean;
}

const METERS_AROUND = 40_075_017;
/** Tiles are made for screens on which a pixel is smaller than in a picture on a wall. */
const FINER = 1.15;
const CLOSEST = 14;
const WIDE = 10;

const STREETS: Record<string, number> = {
  road: 3.2,
  primary: 5.4,
  secondary: 3.8,
  tertiary: 2.6,
  minor: 1.5,
};

/** Moves each point a little, always the same way at the same place, as a hand would. */
function tremble(line: number[], amount: number, unit: number): number[] {
  if (amount === 0) return line;
  const moved: number[] = [];
  for (let i = 0; i < line.length; i += 2) {
    const [x, y] = [line[i] / unit, line[i + 1] / unit];
    moved.push(
      line[i] + (cloud(x * 2.5, y * 2.5) - 0.5) * amount * 2 * unit,
      line[i + 1] + (otherCloud(x * 2.5, y * 2.5) - 0.5) * amount * 2 * unit,
    );
  }
  return moved;
}

/** The shore goes on outside the picture. */
function withRim({ minX, maxX, minY, maxY }: Box): Box {
  const rim = (maxX - minX) * 0.08;
  return { minX: minX - rim, maxX: maxX + rim, minY: minY - rim, maxY: maxY + rim };
}

export function groundOf(frame: Frame, shake: number): Ground {
  const { box, width, unit } = frame;
  const share = box.maxX - box.minX;
  const zoom = Math.log2(width / unit / 512 / share) + FINER;
  const layers = layersIn(Math.max(3, Math.min(CLOSEST, Math.floor(zoom))), withRim(box));
  const features = (name: string): TileFeature[] => layers.get(name) ?? [];
  const line = (points: number[]) => tremble(toPixels(frame, points), shake, unit);
  const fill = (canvas: Canvas, name: string, colour: string) => {
    for (const feature of features(name)) {
      if (feature.kind !== 'polygon') continue;
      for (const polygon of feature.polygons) canvas.fill(polygon.map(line), colour);
    }
  };
  const meter = width / share / METERS_AROUND;

  const land = drawn(frame, (canvas) => {
    fill(canvas, 'land', '#ffffff');
    for (const feature of features('water')) {
      if (feature.kind !== 'line') continue;
      const wide = Math.max(1.6 * unit, Number(feature.tags.width) * meter);
      for (const points of feature.lines) canvas.fill(band(line(points), wide), '#000000');
    }
    fill(canvas, 'water', '#000000');
  });
  return {
    shore: distanceInto(land, frame),
    green: drawn(frame, (canvas) => fill(canvas, 'park', '#ffffff')),
    built: drawn(frame, (canvas) => fill(canvas, zoom >= CLOSEST ? 'block' : 'built', '#ffffff')),
    streets: drawn(frame, (canvas) => {
      for (const feature of features('street')) {
        const wide = STREETS[String(feature.tags.rank)];
        if (feature.kind !== 'line' || !wide) continue;
        for (const points of feature.lines) canvas.fill(band(line(points), wide * unit), '#ffffff');
      }
    }),
    isWide: zoom < WIDE,
  };
}
