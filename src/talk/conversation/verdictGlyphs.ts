import type { Shape } from '@/platform/drawing/drawing.types';

/** A request was carried out, a task has come to its end, or it failed. */
export type CommandVerdict = 'done' | 'completed' | 'failed';

export const GLYPH_UNITS = 32;
/** A little longer than the check, so that nothing of it shows while it is hidden. */
export const CHECK_LENGTH = 22;

// Each path begins with a place; all the rest is reckoned from there, so that it can be moved.
const THUMB =
  'M9.5 14.2l5.1-8.6c.6-1.2 1.8-1.6 2.8-1.4 2.2.5 3 2.6 2.5 4.8l-.9 3.8h6.3c1.9 0 2.9 1.4 2.6 3l-2 9.8c-.4 1.8-1.7 2.9-3.5 2.9h-9.8c-1.6 0-3.1-.9-3.1-2.5z';
const BAR = 'M12.6 6.4a3.4 3.4 0 0 1 6.8 0l-1 12.5a2.4 2.4 0 0 1-4.8 0z';

function ellipse(x: number, y: number, rx: number, ry: number, tilt = 0): string {
  const angle = (tilt * Math.PI) / 180;
  const [dx, dy] = [rx * Math.cos(angle), rx * Math.sin(angle)];
  const half = (sign: number) => `a${rx} ${ry} ${tilt} 1 0 ${2 * sign * dx} ${2 * sign * dy}`;
  return `M${x - dx} ${y - dy}${half(1)}${half(-1)}z`;
}

const box = (x: number, y: number, width: number, height: number, corner: number): string =>
  `M${x + corner} ${y}h${width - 2 * corner}a${corner} ${corner} 0 0 1 ${corner} ${corner}` +
  `v${height - 2 * corner}a${corner} ${corner} 0 0 1 ${-corner} ${corner}` +
  `h${2 * corner - width}a${corner} ${corner} 0 0 1 ${-corner} ${-corner}` +
  `v${2 * corner - height}a${corner} ${corner} 0 0 1 ${corner} ${-corner}z`;

const shadowOf = (path: string): Shape => ({
  path: path.replace(/M(\S+) ([\d.]+)/, (_, x, y) => `M${x} ${Number(y) + 1.2}`),
  fill: '#000000',
  opacity: 0.22,
});

const light = (path: string, opacity: number): Shape => ({ path, fill: '#ffffff', opacity });

const GOLD = {
  shade: [
    [0, '#ffe783'],
    [0.55, '#ffc531'],
    [1, '#f39b00'],
  ],
  stroke: '#d98a00',
  strokeWidth: 0.9,
} as const;
const GREEN = [
  [0, '#6ee79a'],
  [1, '#149a45'],
] as const;
const RED = [
  [0, '#ff8080'],
  [1, '#d81b2c'],
] as const;

const crease = (y: number): Shape => ({
  path: `M20 ${y}h7`,
  stroke: '#d98a00',
  strokeWidth: 1.1,
});

const square = box(3, 3, 26, 26, 7.5);
const dot = ellipse(16, 26.2, 2.9, 2.9);

/** `hidden` is how much of the check's line is still to be drawn. */
export function glyphOf(verdict: CommandVerdict, hidden = 0): Shape[] {
  if (verdict === 'done')
    return [
      shadowOf(THUMB),
      { path: box(3, 13.4, 5, 15.2, 1.8), ...GOLD },
      { path: THUMB, ...GOLD },
      ...[17.2, 21.3, 25.2].map(crease),
      light(ellipse(14.6, 8.6, 1.2, 2.6, 24), 0.6),
    ];
  if (verdict === 'failed')
    return [
      shadowOf(BAR),
      shadowOf(dot),
      { path: BAR, shade: RED },
      { path: dot, shade: RED },
      light(ellipse(15, 7.4, 0.9, 2.4), 0.55),
    ];
  const check: Shape = {
    path: 'M9.6 16.4l4.4 4.4l8.6-9.4',
    stroke: '#ffffff',
    strokeWidth: 3.6,
    dash: hidden ? [CHECK_LENGTH - hidden, CHECK_LENGTH] : undefined,
  };
  return [
    shadowOf(square),
    { path: square, shade: GREEN },
    light(box(5.5, 4.6, 21, 9, 4.5), 0.22),
    // The round end of a line without length would show.
    ...(hidden < CHECK_LENGTH ? [check] : []),
  ];
}
