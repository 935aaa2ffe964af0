import type { Outline } from './canvas';

export const rect = (x: number, y: number, width: number, height: number): Outline => [
  x,
  y,
  x + width,
  y,
  x + width,
  y + height,
  x,
  y + height,
];

export function oval(x: number, y: number, wide: number, high = wide, from = 0, to = 360): Outline {
  const steps = Math.max(12, Math.min(72, Math.round(Math.max(wide, high) / 2)));
  const outline: Outline = [];
  for (let i = 0; i <= steps; i++) {
    const angle = ((from + ((to - from) * i) / steps) * Math.PI) / 180;
    outline.push(x + Math.cos(angle) * wide, y + Math.sin(angle) * high);
  }
  return outline;
}

/** The upper half of an oval, standing on its flat side. */
export const dome = (x: number, y: number, wide: number, high = wide): Outline =>
  oval(x, y, wide, high, 180, 360);

/** A dome drawn out to a tip, as on mosques and Russian churches. */
export function onion(x: number, y: number, wide: number, high: number): Outline {
  const side: [number, number][] = [
    [0.82, 0],
    [1, 0.14],
    [1.04, 0.3],
    [0.94, 0.47],
    [0.7, 0.62],
    [0.4, 0.74],
    [0.16, 0.86],
    [0, 1],
  ];
  const right = side.flatMap(([out, up]) => [x + out * wide, y - up * high]);
  const left = [...side].reverse().flatMap(([out, up]) => [x - out * wide, y - up * high]);
  return [...right, ...left];
}

/** A door or window with a round head. `x` is its middle and `y` its foot. */
export function arch(x: number, y: number, width: number, height: number): Outline {
  const half = width / 2;
  return [x - half, y, ...oval(x, y - height + half, half, half, 180, 360), x + half, y];
}

export function pointedArch(x: number, y: number, width: number, height: number): Outline {
  const half = width / 2;
  const spring = y - height + width * 0.9;
  return [
    x - half,
    y,
    x - half,
    spring,
    x - half * 0.86,
    spring - width * 0.35,
    x - half * 0.5,
    spring - width * 0.65,
    x,
    y - height,
    x + half * 0.5,
    spring - width * 0.65,
    x + half * 0.86,
    spring - width * 0.35,
    x + half,
    spring,
    x + half,
    y,
  ];
}

/** A line of some thickness through points. */
export function band(points: number[], thick: number, endThick = thick): Outline {
  const there: number[] = [];
  const back: number[] = [];
  const last = points.length - 2;
  for (let i = 0; i <= last; i += 2) {
    const before = Math.max(0, i - 2);
    const after = Math.min(last, i + 2);
    const dx = points[after] - points[before];
    const dy = points[after + 1] - points[before + 1];
    const length = Math.hypot(dx, dy) || 1;
    const half = (thick + ((endThick - thick) * i) / (last || 1)) / 2;
    there.push(points[i] - (dy / length) * half, points[i + 1] + (dx / length) * half);
    back.unshift(points[i] + (dy / length) * half, points[i + 1] - (dx / length) * half);
  }
  return [...there, ...back];
}

/** A soft line through points, left to right, for hills and waves. */
export function curve(points: number[]): number[] {
  const line: number[] = [points[0], points[1]];
  for (let i = 0; i + 3 < points.length; i += 2) {
    const [x0, y0, x1, y1] = points.slice(i, i + 4);
    for (let step = 1; step <= 16; step++) {
      const share = step / 16;
      const eased = (1 - Math.cos(share * Math.PI)) / 2;
      line.push(x0 + (x1 - x0) * share, y0 + (y1 - y0) * eased);
    }
  }
  return line;
}

/** Everything below a line, down to the foot of the picture. */
export const below = (line: number[], foot = 800): Outline => [
  ...line,
  line[line.length - 2],
  foot,
  line[0],
  foot,
];

export const turned = (outline: Outline, x: number, y: number, degrees: number): Outline => {
  const angle = (degrees * Math.PI) / 180;
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  const result: Outline = [];
  for (let i = 0; i < outline.length; i += 2) {
    const [dx, dy] = [outline[i] - x, outline[i + 1] - y];
    result.push(x + dx * cos - dy * sin, y + dx * sin + dy * cos);
  }
  return result;
};

/** An outline drawn the other way round: inside another outline it is a hole. */
export const backwards = (outline: Outline): Outline => {
  const result: Outline = [];
  for (let i = outline.length - 2; i >= 0; i -= 2) result.push(outline[i], outline[i + 1]);
  return result;
};
