import { mix, type Canvas, type Colour, type Outline, type Paint } from './canvas';
import type { Land } from './landOf';
import type palettes from './palettes.json';
import { arch, below, curve, oval, rect } from './shapes';

type Palette = (typeof palettes)[number];

/** Where most subjects stand. */
export const GROUND = 640;

/** One picture in the making: the sheet, its colours and its dice. */
export class Scene {
  constructor(
    readonly canvas: Canvas,
    readonly colours: Palette,
    readonly random: () => number,
    readonly land: Land,
  ) {}

  draw(outline: Outline | Outline[], paint: Paint, alpha = 1): void {
    this.canvas.fill(outline, paint, alpha);
  }

  between(low: number, high: number): number {
    return low + this.random() * (high - low);
  }

  pick<T>(options: readonly T[]): T {
    return options[Math.floor(this.random() * options.length)];
  }

  sky(): void {
    const { sky, sun, night } = this.colours;
    this.draw(rect(0, 0, 1200, 800), { from: sky[0], to: sky[1], top: 0, bottom: 620 });
    const x = this.between(230, 970);
    const y = this.between(150, 260);
    if (night) {
      for (let i = 0; i < 70; i++) {
        this.draw(
          oval(this.between(0, 1200), this.between(0, 420), this.between(1, 2.6)),
          sun,
          0.7,
        );
      }
      this.draw(oval(x, y, 52), sun);
      this.draw(oval(x + 22, y - 12, 44), mix(sky[0], sky[1], y / 620));
      return;
    }
    for (const [size, alpha] of [
      [210, 0.13],
      [150, 0.18],
      [96, 1],
    ])
      this.draw(oval(x, y, size), sun, alpha);
    for (let i = 0; i < 3; i++) this.cloud(this.between(60, 1100), this.between(90, 330));
  }

  cloud(x: number, y: number): void {
    const size = this.between(0.7, 1.3);
    const rows = [
      [0, 0, 150],
      [-45, 17, 170],
      [40, 34, 120],
    ];
    for (const [shift, down, wide] of rows) {
      const [left, top, half] = [x + shift * size, y + down * size, 8.5 * size];
      this.draw(
        [
          ...oval(left, top, half, half, 90, 270),
          ...oval(left + wide * size, top, half, half, 270, 450),
        ],
        this.colours.sun,
        0.55,
      );
    }
  }

  /** A ridge across the picture. `rough` is the height of its hills. */
  ridge(height: number, rough: number, paint: Paint, steps = 7): void {
    const points: number[] = [];
    for (let i = 0; i <= steps; i++) {
      points.push(-40 + (1280 * i) / steps, height - this.random() * rough);
    }
    this.draw(below(curve(points)), paint);
  }

  /** Distant hills, fading into the haze at their feet. */
  hills(height = 520): void {
    const { far, hill, sky } = this.colours;
    this.ridge(height, 110, {
      from: far,
      to: mix(far, sky[1], 0.55),
      top: height - 110,
      bottom: 660,
    });
    this.ridge(
      height + 60,
      70,
      { from: hill, to: mix(hill, far, 0.5), top: height - 20, bottom: 700 },
      5,
    );
  }

  /** The outline of a city far away. */
  skyline(foot: number, tall: number, paint: Paint, lit = false): void {
    for (let x = -20; x < 1220;) {
      const wide = this.between(34, 84);
      const high = this.between(0.25, 1) * tall;
      this.draw(rect(x, foot - high, wide, high + 10), paint);
      if (this.random() < 0.25) this.draw(rect(x + wide / 2 - 2, foot - high - 34, 4, 36), paint);
      if (lit) {
        for (let i = 0; i < 9; i++) {
          const at = [x + 8 + this.random() * (wide - 20), foot - this.random() * (high - 16) - 12];
          this.draw(rect(at[0], at[1], 6, 8), this.colours.accent, 0.75);
        }
      }
      x += wide + this.between(-4, 10);
    }
  }

  plain(height = GROUND, paint: Paint = this.colours.ground): void {
    this.draw(below(curve([-10, height, 400, height - 6, 800, height + 5, 1210, height])), paint);
  }

  water(top: number, foot = 800): void {
    const { water, sky, sun } = this.colours;
    this.draw(rect(0, top, 1200, foot - top), {
      from: mix(water, sky[1], 0.4),
      to: water,
      top,
      bottom: foot,
    });
    for (let i = 0; i < 26; i++) {
      const y = top + 8 + (foot - top - 12) * this.random() ** 1.4;
      const wide = this.between(20, 60) * (0.6 + ((y - top) / (foot - top)) * 1.6);
      this.draw(
        oval(this.between(0, 1200), y, wide, 1.6 + ((y - top) / (foot - top)) * 1.6),
        sun,
        0.38,
      );
    }
  }

  tree(x: number, foot: number, size: number): void {
    const { leaf, leafShade, detail } = this.colours;
    this.draw(rect(x - size * 0.035, foot - size * 0.5, size * 0.07, size * 0.5), detail);
    const crown = [
      [0, 0.68, 0.3],
      [-0.17, 0.52, 0.2],
      [0.18, 0.54, 0.2],
    ];
    for (const [right, up, wide] of crown)
      this.draw(oval(x + right * size, foot - up * size, wide * size), leafShade);
    for (const [right, up, wide] of crown) {
      this.draw(
        oval(x + right * size - size * 0.05, foot - up * size - size * 0.04, wide * size * 0.8),
        leaf,
      );
    }
  }

  cypress(x: number, foot: number, size: number): void {
    const { leaf, leafShade } = this.colours;
    const shape = (out: number) => [
      x,
      foot - size,
      x + out * 0.7,
      foot - size * 0.6,
      x + out,
      foot - size * 0.25,
      x + out * 0.6,
      foot,
    ];
    this.draw(
      [
        ...shape(size * 0.13),
        x - size * 0.08,
        foot,
        x - size * 0.13,
        foot - size * 0.25,
        x - size * 0.09,
        foot - size * 0.6,
      ],
      leafShade,
    );
    this.draw([...shape(-size * 0.13), x, foot], leaf);
  }

  pine(x: number, foot: number, size: number): void {
    const { leaf, leafShade, detail } = this.colours;
    this.draw(rect(x - size * 0.03, foot - size * 0.2, size * 0.06, size * 0.2), detail);
    for (const [up, wide] of [
      [0.12, 0.26],
      [0.36, 0.21],
      [0.58, 0.15],
    ]) {
      const [top, base] = [foot - size * (up + 0.4), foot - size * up];
      this.draw([x, top, x + size * wide, base, x - size * wide, base], leafShade);
      this.draw([x, top, x + size * wide * 0.1, base, x - size * wide, base], leaf);
    }
  }

  /** Or what stands in its place where it would freeze. */
  palm(x: number, foot: number, size: number): void {
    if (this.land !== 'mild') return this.pine(x, foot, size);
    const { leaf, leafShade, detail } = this.colours;
    const [topX, topY] = [x + size * 0.12, foot - size];
    this.draw(
      [
        x - size * 0.035,
        foot,
        x + size * 0.035,
        foot,
        topX + size * 0.02,
        topY,
        topX - size * 0.02,
        topY,
      ],
      detail,
    );
    for (const angle of [-172, -140, -108, -70, -38, -8, 16, 164]) {
      const way = (angle * Math.PI) / 180;
      const reach = size * 0.46;
      const tip = [topX + Math.cos(way) * reach, topY + Math.sin(way) * reach * 0.62 + size * 0.13];
      const bend = [
        topX + Math.cos(way) * reach * 0.55,
        topY + Math.sin(way) * reach * 0.7 - size * 0.06,
      ];
      const thick = size * 0.075;
      this.draw(
        [topX, topY, bend[0], bend[1] - thick * 0.5, tip[0], tip[1], bend[0], bend[1] + thick],
        Math.abs(angle) > 90 ? leaf : leafShade,
      );
    }
  }

  /** A walker, for the scale of things. */
  person(x: number, foot: number, size = 46): void {
    const coat = this.pick([
      this.colours.accent,
      this.colours.roof,
      this.colours.wall,
      this.colours.water,
    ]);
    const half = size * 0.13;
    this.draw(rect(x - half * 0.8, foot - size * 0.4, half * 0.6, size * 0.4), this.colours.detail);
    this.draw(rect(x + half * 0.2, foot - size * 0.4, half * 0.6, size * 0.4), this.colours.detail);
    this.draw(
      [
        x - half * 0.7,
        foot - size * 0.8,
        x + half * 0.7,
        foot - size * 0.8,
        x + half * 1.2,
        foot - size * 0.34,
        x - half * 1.2,
        foot - size * 0.34,
      ],
      coat,
    );
    this.draw(oval(x, foot - size * 0.9, half * 0.8), mix(this.colours.detail, '#d9a07c', 0.7));
  }

  people(count: number, foot: number, from = 150, to = 1050): void {
    for (let i = 0; i < count; i++) {
      this.person(this.between(from, to), foot + this.between(0, 26), this.between(42, 52));
    }
  }

  /** A wall lit from the left, with its right part in the shade. */
  block(
    x: number,
    top: number,
    wide: number,
    foot: number,
    face: Colour = this.colours.wall,
  ): void {
    const shade =
      face === this.colours.wall ? this.colours.shade : mix(face, this.colours.detail, 0.22);
    this.draw(rect(x, top, wide, foot - top), face);
    this.draw(rect(x + wide * 0.72, top, wide * 0.28, foot - top), shade);
  }

  /** Rows of windows spread over a wall. */
  windows(
    x: number,
    top: number,
    wide: number,
    foot: number,
    columns: number,
    rows: number,
    round = false,
  ): void {
    const [cellWide, cellHigh] = [wide / columns, (foot - top) / rows];
    const size = [Math.min(cellWide * 0.46, 34), cellHigh * 0.58];
    for (let row = 0; row < rows; row++) {
      for (let column = 0; column < columns; column++) {
        const middle = x + cellWide * (column + 0.5);
        const base = top + cellHigh * (row + 0.5) + size[1] / 2;
        const lit = this.colours.night ? this.random() < 0.65 : this.random() < 0.12;
        const paint = lit ? this.colours.accent : this.colours.detail;
        const shape = round
          ? arch(middle, base, size[0], size[1])
          : rect(middle - size[0] / 2, base - size[1], size[0], size[1]);
        this.draw(shape, paint, lit ? 1 : 0.78);
      }
    }
  }

  /** Dark leaves in the lower corners: they lead the eye inwards. */
  frame(): void {
    const { ground, detail } = this.colours;
    const paint = mix(ground, detail, 0.45);
    for (const side of [0, 1200]) {
      for (let i = 0; i < 5; i++) {
        const inward = side === 0 ? i * 46 : -i * 46;
        this.draw(oval(side + inward, 806 + i * 7, 68, 74 - i * 9), paint);
      }
    }
  }
}
