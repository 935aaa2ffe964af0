/**
 * Draws the map's letters as signed distance fields, the form in which map renderers want them, and
 * writes them beside this file. Needed only when fonts or ranges change:
 *
 *   mkdir /tmp/glyphs && cd /tmp/glyphs && npm install opentype.js @expo-google-fonts/noto-sans
 *   node make.mjs /tmp/glyphs/node_modules
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';

/**
 * The node_modules folder given on the command line; both the font parser and the font files are
 * loaded from it.
 */
const modules = process.argv[2];
/**
 * createRequire needs only a path to resolve from, so x.js doesn't have to exist.
 */
const opentype = createRequire(join(modules, 'x.js'))('opentype.js');

const SIZE = 24;
const BORDER = 3;
const REACH = 8;
/**
 * Shifts the scale so that the outline itself gets about 191. With a reach of 8, a pixel 2 inside
 * is already 255 and one 6 outside is 0.
 */
const CUTOFF = 0.25;
/** Renderers measure a glyph's top from a line this far above the baseline. */
const ASCENT = 26;

const FONTS = {
  'noto-sans-regular': '400Regular/NotoSans_400Regular.ttf',
  'noto-sans-semibold': '600SemiBold/NotoSans_600SemiBold.ttf',
};
/** Latin with the letters of Vietnamese and Romanian, Greek, Cyrillic, quotes and dashes. */
const LETTERS = [
  [0x20, 0x17f],
  [0x1a0, 0x1b0],
  [0x218, 0x21b],
  [0x370, 0x3ff],
  [0x400, 0x45f],
  [0x490, 0x491],
  [0x1e80, 0x1e85],
  [0x1ea0, 0x1ef9],
  [0x2010, 0x2026],
  [0x20ac, 0x20ac],
];
/**
 * First codes of the blocks of 256 that get a file. Letters added to LETTERS outside these blocks
 * are not drawn until their block is listed here too.
 */
const RANGES = [0, 256, 512, 768, 1024, 7680, 8192];

/**
 * Flattens a glyph's outline into straight pieces, with eight chords for each curve, so that
 * fieldOf has to measure distances to lines only.
 */
function segmentsOf(path) {
  const segments = [];
  let [x, y, startX, startY] = [0, 0, 0, 0];
  const to = (nextX, nextY) => {
    segments.push([x, y, nextX, nextY]);
    [x, y] = [nextX, nextY];
  };
  for (const c of path.commands) {
    if (c.type === 'M') [x, y, startX, startY] = [c.x, c.y, c.x, c.y];
    else if (c.type === 'L') to(c.x, c.y);
    else if (c.type === 'Z') to(startX, startY);
    else {
      // `to` moves x and y along, so the curve's start must be kept for all eight steps.
      const [x0, y0] = [x, y];
      for (let i = 1; i <= 8; i++) {
        const t = i / 8;
        const u = 1 - t;
        if (c.type === 'Q') {
          to(
            u * u * x0 + 2 * u * t * c.x1 + t * t * c.x,
            u * u * y0 + 2 * u * t * c.y1 + t * t * c.y,
          );
        } else {
          to(
            u ** 3 * x0 + 3 * u * u * t * c.x1 + 3 * u * t * t * c.x2 + t ** 3 * c.x,
            u ** 3 * y0 + 3 * u * u * t * c.y1 + 3 * u * t * t * c.y2 + t ** 3 * c.y,
          );
        }
      }
    }
  }
  return segments;
}

/**
 * Gives each pixel its distance to the nearest segment, measured from the pixel's centre, and
 * takes the sign from the winding number: zero means outside.
 */
function fieldOf(segments, left, top, width, height) {
  const field = Buffer.alloc(width * height);
  for (let row = 0; row < height; row++) {
    for (let column = 0; column < width; column++) {
      const px = left + column + 0.5;
      const py = top + row + 0.5;
      let nearest = Infinity;
      let winding = 0;
      for (const [x0, y0, x1, y1] of segments) {
        const dx = x1 - x0;
        const dy = y1 - y0;
        const length = dx * dx + dy * dy;
        const t =
          length === 0 ? 0 : Math.max(0, Math.min(1, ((px - x0) * dx + (py - y0) * dy) / length));
        nearest = Math.min(nearest, Math.hypot(px - x0 - t * dx, py - y0 - t * dy));
        // The half-open comparison counts a corner shared by two segments once. It also rules out
        // level segments, so dy is not zero in the division.
        if (y0 <= py !== y1 <= py && px < x0 + ((py - y0) / dy) * dx) winding += dy > 0 ? 1 : -1;
      }
      const outside = winding === 0 ? nearest : -nearest;
      const value = 255 - 255 * (outside / REACH + CUTOFF);
      field[row * width + column] = Math.max(0, Math.min(255, Math.round(value)));
    }
  }
  return field;
}

/**
 * Protobuf's variable-length integer, seven bits to a byte with the lowest first: 300 becomes the
 * bytes 172 and 2.
 */
const varint = (value) => {
  const bytes = [];
  while (value > 127) {
    bytes.push((value & 127) | 128);
    value >>>= 7;
  }
  return Buffer.from([...bytes, value]);
};
const number = (field, value) => Buffer.concat([varint(field * 8), varint(value)]);
/**
 * Zigzag coding keeps small negative numbers short: 3 is written as 6 and -3 as 5.
 */
const signed = (field, value) => number(field, value < 0 ? -2 * value - 1 : 2 * value);
const chunk = (field, bytes) => Buffer.concat([varint(field * 8 + 2), varint(bytes.length), bytes]);

function glyphOf(font, code) {
  const glyph = font.charToGlyph(String.fromCodePoint(code));
  // Index 0 is the font's sign for a missing character, which must not be stored as a letter.
  if (!glyph || glyph.index === 0) return null;
  const advance = Math.round((glyph.advanceWidth / font.unitsPerEm) * SIZE);
  const segments = segmentsOf(glyph.getPath(0, 0, SIZE));
  const parts = [number(1, code)];
  // A space has no outline but still needs its advance, or words would run together.
  if (segments.length === 0) {
    parts.push(number(3, 0), number(4, 0), signed(5, 0), signed(6, 0), number(7, advance));
    return Buffer.concat(parts);
  }
  const xs = segments.flatMap((s) => [s[0], s[2]]);
  const ys = segments.flatMap((s) => [s[1], s[3]]);
  const left = Math.floor(Math.min(...xs));
  const top = Math.floor(Math.min(...ys));
  const width = Math.ceil(Math.max(...xs)) - left;
  const height = Math.ceil(Math.max(...ys)) - top;
  const field = fieldOf(
    segments,
    left - BORDER,
    top - BORDER,
    width + 2 * BORDER,
    height + 2 * BORDER,
  );
  // Width and height leave out the border, although the bitmap's rows include it on both sides.
  parts.push(chunk(2, field), number(3, width), number(4, height));
  // y grows downwards from the baseline, so a letter 17 high has top -17 and is stored as 17 - 26
  // = -9.
  parts.push(signed(5, left), signed(6, -top - ASCENT), number(7, advance));
  return Buffer.concat(parts);
}

for (const [name, file] of Object.entries(FONTS)) {
  const bytes = readFileSync(join(modules, '@expo-google-fonts/noto-sans', file));
  // A Buffer can be a view into a larger block of memory, so exactly this file's bytes are cut out
  // for the parser.
  const font = opentype.parse(
    bytes.buffer.slice(bytes.byteOffset, bytes.byteOffset + bytes.length),
  );
  for (const start of RANGES) {
    const range = `${start}-${start + 255}`;
    const parts = [chunk(1, Buffer.from(name)), chunk(2, Buffer.from(range))];
    for (let code = start; code < start + 256; code++) {
      if (!LETTERS.some(([first, last]) => code >= first && code <= last)) continue;
      const glyph = glyphOf(font, code);
      if (glyph) parts.push(chunk(3, glyph));
    }
    const packed = gzipSync(chunk(1, Buffer.concat(parts)), { level: 9 });
    // The name carries only the first code of the range, which is how the glyph route looks the
    // file up.
    writeFileSync(join(import.meta.dirname, `${name}-${start}.pbf.gz`), packed);
    console.log(name, range, packed.length);
  }
}
