/** Closed outlines as flat lists: x0, y0, x1, y1, … */
export type Outline = number[];
/**
 * Written as # and six hex digits; rgb cuts off the first character and reads the rest as one
 * number.
 */
export type Colour = string;

/**
 * Heights are in the picture's units, not pixels, and must differ, as blend divides by their
 * distance. Above top and below bottom the end colours carry on. Strengths left out count as 1.
 */
interface Fade {
  /** Colour and strength at the upper and at the lower height. */
  from: Colour;
  to: Colour;
  top: number;
  bottom: number;
  fromAlpha?: number;
  toAlpha?: number;
}

export type Paint = Colour | Fade;

export type Rgb = [red: number, green: number, blue: number];

export const rgb = (colour: Colour): Rgb => {
  const value = parseInt(colour.slice(1), 16);
  return [value >> 16, (value >> 8) & 255, value & 255];
};

/**
 * A share of 0 gives a, 1 gives b: black and white at 0.2 make 51 a channel, #333333. Padding
 * keeps a channel below 16 at two digits.
 */
export function mix(a: Colour, b: Colour, share: number): Colour {
  const [from, to] = [rgb(a), rgb(b)];
  const mixed = from.map((value, i) => Math.round(value + (to[i] - value) * share));
  return `#${mixed.map((value) => value.toString(16).padStart(2, '0')).join('')}`;
}

/** A picture of 1200 by 800 units, drawn at any size, with soft edges. */
export class Canvas {
  readonly width: number;
  readonly height: number;
  readonly pixels: Uint8ClampedArray;
  private readonly scale: number;
  /**
   * Holds the notes of edge until blend sums them and sets them back to 0, so it must be all zeros
   * between fills. Rows have two spare cells, because an edge on the right border notes columns
   * width and width + 1.
   */
  private readonly cover: Float32Array;

  constructor(width: number, units = { width: 1200, height: 800 }) {
    this.width = width;
    this.scale = width / units.width;
    this.height = Math.round(units.height * this.scale);
    this.pixels = new Uint8ClampedArray(this.width * this.height * 3);
    this.cover = new Float32Array((this.width + 2) * (this.height + 1));
  }

  fill(outlines: Outline | Outline[], paint: Paint, alpha = 1): void {
    // All rings count as one shape: a ring inside another cuts a hole if it turns the other way,
    // and changes nothing if it turns the same way.
    const rings = (Array.isArray(outlines[0]) ? outlines : [outlines]) as Outline[];
    const box = { left: Infinity, right: -Infinity, top: Infinity, bottom: -Infinity };
    for (const ring of rings) {
      for (let i = 0; i < ring.length; i += 2) {
        box.left = Math.min(box.left, ring[i] * this.scale);
        box.right = Math.max(box.right, ring[i] * this.scale);
        box.top = Math.min(box.top, ring[i + 1] * this.scale);
        box.bottom = Math.max(box.bottom, ring[i + 1] * this.scale);
      }
    }
    const left = Math.max(0, Math.floor(box.left));
    const right = Math.min(this.width, Math.ceil(box.right) + 1);
    const top = Math.max(0, Math.floor(box.top));
    const bottom = Math.min(this.height, Math.ceil(box.bottom));
    // Must come before the edges are noted: those off the picture are clamped to its border and
    // would leave notes that no blend clears.
    if (left >= right || top >= bottom) return;
    for (const ring of rings) {
      for (let i = 0; i < ring.length; i += 2) {
        // The last point joins the first, so outlines need not repeat it.
        const next = (i + 2) % ring.length;
        this.edge(ring[i], ring[i + 1], ring[next], ring[next + 1]);
      }
    }
    this.blend(left, right, top, bottom, paint, alpha);
  }

  /**
   * Notes how much of each pixel lies right of an edge. Summed along a row, these notes say how much
   * of every pixel the shape covers.
   */
  private edge(ax: number, ay: number, bx: number, by: number): void {
    // A level edge spans no height and would divide by zero in the slope.
    if (ay === by) return;
    // Downward edges add and upward ones subtract, so the sum returns to 0 on the far side of a
    // shape.
    const turn = ay < by ? 1 : -1;
    let [x0, y0, x1, y1] = [ax, ay, bx, by].map((value) => value * this.scale);
    if (turn < 0) [x0, y0, x1, y1] = [x1, y1, x0, y0];
    const slope = (x1 - x0) / (y1 - y0);
    // An edge that starts above the picture is moved along its slope to row 0: from y0 = -2 with
    // slope 0.5, x moves on by 1.
    let x = y0 < 0 ? x0 - y0 * slope : x0;
    const last = Math.min(this.height, Math.ceil(y1));
    const clamp = (value: number) => Math.max(0, Math.min(this.width, value));
    for (let row = Math.max(0, Math.floor(y0)); row < last; row++) {
      // The part of this row's height that the edge spans: starting at 2.25, it spans 0.75 of row
      // 2.
      const tall = Math.min(row + 1, y1) - Math.max(row, y0);
      const nextX = x + slope * tall;
      // What lies left of the picture still counts from column 0, so a shape cut by the left
      // border stays filled; what lies to the right falls into the spare cells.
      const from = clamp(Math.min(x, nextX));
      const to = clamp(Math.max(x, nextX));
      x = nextX;
      const start = row * (this.width + 2);
      const first = Math.floor(from);
      const end = Math.ceil(to);
      const weight = turn * tall;
      // The edge stays within one column. From 3.2 to 3.6 the middle is 0.4: column 3 gets 0.6 of
      // the weight and column 4 the other 0.4, making it full from there on.
      if (end <= first + 1) {
        const middle = (from + to) / 2 - first;
        this.cover[start + first] += weight * (1 - middle);
        this.cover[start + first + 1] += weight * middle;
        continue;
      }
      // The edge crosses several columns, each noting how much its cover grows over the last. From
      // 0.5 to 2.5 with weight 1, the notes are 0.0625, 0.4375, 0.4375 and 0.0625, which sum to
      // 0.0625, 0.5, 0.9375 and 1. The notes must add up to the weight, or a streak would run on
      // along the row.
      const part = 1 / (to - from);
      const begin = 1 - (from - first);
      const firstShare = 0.5 * part * begin * begin;
      const over = to - end + 1;
      const lastShare = 0.5 * part * over * over;
      this.cover[start + first] += weight * firstShare;
      if (end === first + 2) {
        this.cover[start + first + 1] += weight * (1 - firstShare - lastShare);
      } else {
        const second = part * (1.5 - (from - first));
        this.cover[start + first + 1] += weight * (second - firstShare);
        for (let i = first + 2; i < end - 1; i++) this.cover[start + i] += weight * part;
        // The sum reached before the last column crossed; with the last share it fixes what that
        // column must add.
        const before = second + (end - first - 3) * part;
        this.cover[start + end - 1] += weight * (1 - before - lastShare);
      }
      this.cover[start + end] += weight * lastShare;
    }
  }

  private blend(
    left: number,
    right: number,
    top: number,
    bottom: number,
    paint: Paint,
    alpha: number,
  ): void {
    const fade = typeof paint === 'string' ? null : paint;
    const from = rgb(fade ? fade.from : (paint as Colour));
    const to = fade ? rgb(fade.to) : from;
    const strengths = [fade?.fromAlpha ?? 1, fade?.toAlpha ?? 1];
    for (let row = top; row < bottom; row++) {
      // Pixel rows are turned back into units, so a fade looks the same at any size.
      const height = fade ? (row / this.scale - fade.top) / (fade.bottom - fade.top) : 0;
      const share = Math.max(0, Math.min(1, height));
      const red = from[0] + (to[0] - from[0]) * share;
      const green = from[1] + (to[1] - from[1]) * share;
      const blue = from[2] + (to[2] - from[2]) * share;
      const strength = alpha * (strengths[0] + (strengths[1] - strengths[0]) * share);
      const start = row * (this.width + 2);
      let sum = 0;
      // Runs one column past the painted ones where right is the width: that cell is cleared, not
      // painted.
      for (let column = left; column <= right; column++) {
        sum += this.cover[start + column];
        this.cover[start + column] = 0;
        if (column >= this.width) continue;
        // The sign only tells which way the outline turns, so it is dropped; the cap keeps
        // overlapping rings from counting twice.
        const covered = Math.min(1, Math.abs(sum)) * strength;
        if (covered < 0.004) continue;
        const at = (row * this.width + column) * 3;
        // The clamped array rounds the result and holds it within 0 to 255.
        this.pixels[at] += (red - this.pixels[at]) * covered;
        this.pixels[at + 1] += (green - this.pixels[at + 1]) * covered;
        this.pixels[at + 2] += (blue - this.pixels[at + 2]) * covered;
      }
      // Clears the cell after the loop's last, where an edge on the right border may have left a
      // note that would show up in the next fill.
      this.cover[start + right + 1 < start + this.width + 2 ? start + right + 1 : start + right] =
        0;
    }
  }

  /** Turns the picture left to right. */
  mirror(): void {
    // The whole row is read into one number per pixel first, since writing in place would
    // overwrite pixels not yet moved.
    const pixels = new Uint32Array(this.width);
    for (let y = 0; y < this.height; y++) {
      const start = y * this.width * 3;
      for (let x = 0; x < this.width; x++) {
        const at = start + x * 3;
        pixels[x] = (this.pixels[at] << 16) | (this.pixels[at + 1] << 8) | this.pixels[at + 2];
      }
      for (let x = 0; x < this.width; x++) {
        const at = start + x * 3;
        const pixel = pixels[this.width - 1 - x];
        this.pixels[at] = pixel >> 16;
        this.pixels[at + 1] = (pixel >> 8) & 255;
        this.pixels[at + 2] = pixel & 255;
      }
    }
  }

  /** Paper grain: specks two pixels wide, faint enough to be felt rather than seen. */
  grain(random: () => number): void {
    for (let y = 0; y + 1 < this.height; y += 2) {
      for (let x = 0; x + 1 < this.width; x += 2) {
        const dice = random();
        // Three blocks in ten change, half of them lighter and half darker. The dice is thrown
        // once per block of two by two; an odd last row or column stays as it is.
        if (dice > 0.3) continue;
        const change = dice < 0.15 ? 3 : -3;
        // The pixels on the left of the block, one in each row; six values from each cover two
        // pixels.
        for (const at of [y * this.width + x, y * this.width + x + this.width]) {
          for (let i = at * 3; i < at * 3 + 6; i++) this.pixels[i] += change;
        }
      }
    }
  }
}
