/*
 * Encodes layers of features into the bytes of one tile. Each feature gets its own Pen, which
 * moves world coordinates onto the tile's grid and records relative steps; Writer then packs steps
 * and tags as protobuf fields. Messages nest from the inside out, because a chunk states its
 * length before its content: feature first, then layer, then tile. Tags are stored as indexes into
 * tables of keys and values that each layer carries.
 */
import { ringArea, type Line, type Polygon } from '../land/geometry';

/** Writes map tiles in the Mapbox Vector Tile format, version 2. */

export type Tags = Record<string, string | number | boolean>;

/**
 * Lines are flat lists x0, y0, x1, y1 in world coordinates from 0 to 1. The first ring of a
 * polygon is its outer one, the rest are holes.
 */
export type TileFeature =
  | { kind: 'point'; at: Line; tags: Tags }
  | { kind: 'line'; lines: Line[]; tags: Tags }
  | { kind: 'polygon'; polygons: Polygon[]; tags: Tags };

export interface TileLayer {
  name: string;
  features: TileFeature[];
}

export interface TileAddress {
  z: number;
  x: number;
  y: number;
}

const EXTENT = 4096;

class Writer {
  private bytes: number[] = [];

  /**
   * Seven bits a byte, lowest first, with 128 added while more follow: 300 becomes 172, 2.
   * Division instead of shifts keeps numbers past 32 bits whole. The value must be a whole number,
   * not negative.
   */
  varint(value: number): void {
    let rest = value;
    while (rest > 127) {
      this.bytes.push((rest % 128) | 128);
      rest = Math.floor(rest / 128);
    }
    this.bytes.push(rest);
  }

  field(number: number, value: number): void {
    this.varint(number * 8);
    this.varint(value);
  }

  chunk(number: number, content: ArrayLike<number>): void {
    this.varint(number * 8 + 2);
    this.varint(content.length);
    for (let i = 0; i < content.length; i++) this.bytes.push(content[i]);
  }

  text(number: number, value: string): void {
    this.chunk(number, Buffer.from(value, 'utf8'));
  }

  done(): number[] {
    return this.bytes;
  }
}

function packed(values: number[]): number[] {
  const writer = new Writer();
  for (const value of values) writer.varint(value);
  return writer.done();
}

function valueBytes(value: string | number | boolean): number[] {
  const writer = new Writer();
  if (typeof value === 'string') writer.text(1, value);
  else if (typeof value === 'boolean') writer.field(7, value ? 1 : 0);
  else if (Number.isInteger(value) && value >= 0) writer.field(5, value);
  else {
    // Negative and fractional numbers go in as a double: one byte for field 3 with wire type 1,
    // then eight bytes, little end first.
    const double = Buffer.alloc(9);
    double[0] = 3 * 8 + 1;
    double.writeDoubleLE(value, 1);
    return [...double];
  }
  return writer.done();
}

/** Steps of the pen, relative to where the pen was, as the format wants them. */
class Pen {
  readonly commands: number[] = [];
  private x = 0;
  private y = 0;

  constructor(private readonly tile: TileAddress) {}

  /**
   * Zigzag, as a varint takes no negative numbers: 0, -1, 1, -2 become 0, 1, 2, 3.
   */
  private step(value: number): number {
    return value < 0 ? -2 * value - 1 : 2 * value;
  }

  private toGrid(line: Line): Line {
    const scale = 2 ** this.tile.z;
    const grid: Line = [];
    for (let i = 0; i < line.length; i += 2) {
      const x = Math.round((line[i] * scale - this.tile.x) * EXTENT);
      const y = Math.round((line[i + 1] * scale - this.tile.y) * EXTENT);
      const size = grid.length;
      // Points that round to the same grid cell as the one before are dropped, so a short line may
      // shrink to a single point; callers check the length that is left.
      if (size === 0 || grid[size - 2] !== x || grid[size - 1] !== y) grid.push(x, y);
    }
    return grid;
  }

  /**
   * A command is its count times 8 plus its number: 9 is one move, 15 closes the ring. Four points
   * give a move and 3 << 3 | 2 = 26, three lines. Closing leaves x and y at the last point drawn,
   * from where the next ring's step is counted.
   */
  private draw(grid: Line, close: boolean): void {
    this.commands.push(9, this.step(grid[0] - this.x), this.step(grid[1] - this.y));
    [this.x, this.y] = grid;
    this.commands.push(((grid.length / 2 - 1) << 3) | 2);
    for (let i = 2; i < grid.length; i += 2) {
      this.commands.push(this.step(grid[i] - this.x), this.step(grid[i + 1] - this.y));
      this.x = grid[i];
      this.y = grid[i + 1];
    }
    if (close) this.commands.push(15);
  }

  point(at: Line): void {
    const grid = this.toGrid(at);
    this.commands.push(9, this.step(grid[0] - this.x), this.step(grid[1] - this.y));
  }

  line(line: Line): void {
    const grid = this.toGrid(line);
    if (grid.length >= 4) this.draw(grid, false);
  }

  polygon(polygon: Polygon): void {
    for (let i = 0; i < polygon.length; i++) {
      let grid = this.toGrid(polygon[i]);
      const area = ringArea(grid);
      // Four points are the least for a closed ring. If the outer ring collapses, the polygon goes
      // with its holes, as a hole would otherwise come first and pass for ground; a collapsed hole
      // is merely skipped.
      if (grid.length < 8 || area === 0) {
        if (i === 0) return;
        continue;
      }
      // An outer ring runs clockwise on the screen, a hole the other way: that tells them apart.
      if (area > 0 !== (i === 0)) {
        const turned: Line = [];
        for (let at = grid.length - 2; at >= 0; at -= 2) turned.push(grid[at], grid[at + 1]);
        grid = turned;
      }
      // The repeated first point is left off, since the closing command draws that side.
      this.draw(grid.slice(0, -2), true);
    }
  }
}

function commandsOf(feature: TileFeature, tile: TileAddress): number[] {
  const pen = new Pen(tile);
  if (feature.kind === 'point') pen.point(feature.at);
  else if (feature.kind === 'line') feature.lines.forEach((line) => pen.line(line));
  else feature.polygons.forEach((polygon) => pen.polygon(polygon));
  return pen.commands;
}

const KIND_NUMBERS = { point: 1, line: 2, polygon: 3 };

function layerBytes(layer: TileLayer, tile: TileAddress): number[] {
  const writer = new Writer();
  const keys = new Map<string, number>();
  const values = new Map<string | number | boolean, number>();
  // An entry's number is its place of first appearance. A Map keeps that order, so writing out the
  // tables below puts every entry where its number points. Text "1" and number 1 remain separate
  // entries.
  const numberOf = <T>(table: Map<T, number>, entry: T): number => {
    const known = table.get(entry);
    if (known !== undefined) return known;
    table.set(entry, table.size);
    return table.size - 1;
  };
  writer.field(15, 2);
  writer.text(1, layer.name);
  for (const feature of layer.features) {
    const commands = commandsOf(feature, tile);
    // Skipped before its tags are numbered, so a feature too small to draw adds nothing to the
    // tables.
    if (commands.length === 0) continue;
    const tags = Object.entries(feature.tags).flatMap(([key, value]) => [
      numberOf(keys, key),
      numberOf(values, value),
    ]);
    const body = new Writer();
    body.chunk(2, packed(tags));
    body.field(3, KIND_NUMBERS[feature.kind]);
    body.chunk(4, packed(commands));
    writer.chunk(2, body.done());
  }
  for (const key of keys.keys()) writer.text(3, key);
  for (const value of values.keys()) writer.chunk(4, valueBytes(value));
  writer.field(5, EXTENT);
  return writer.done();
}

export function encodeTile(tile: TileAddress, layers: TileLayer[]): Uint8Array<ArrayBuffer> {
  const writer = new Writer();
  for (const layer of layers) {
    if (layer.features.length > 0) writer.chunk(3, layerBytes(layer, tile));
  }
  return Uint8Array.from(writer.done());
}
