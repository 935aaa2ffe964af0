import { bubbleStart, keepInside, spreadOut } from './chartWords';
import { dayAt, trendPlot, valuesOn } from './trendPlot';

const FRAME = { width: 120, height: 100, start: 10, end: 10, top: 20, bottom: 20 };
type Days = Record<string, number>;
const plotOf = (...all: Days[]) =>
  trendPlot(
    all.map((days, id) => ({
      id,
      color: 'red',
      points: Object.entries(days).map(([day, value]) => ({ day, value })),
    })),
    FRAME,
  );

test.each<[string, Days[], string[]]>([
  ['higher values stand higher', [{ a: 1, b: 3, c: 2 }], ['M10.0,80.0 L60.0,20.0 L110.0,50.0']],
  ['one day is the middle', [{ a: 5 }], ['M60.0,50.0']],
  ['equal values are the middle', [{ a: 5, b: 5 }], ['M10.0,50.0 L110.0,50.0']],
  ['one trend keeps its order', [{ May: 0, Apr: 1 }], ['M10.0,80.0 L110.0,20.0']],
  [
    'several share days and scale',
    [{ b: 4, c: 2 }, {}, { a: 0, c: 4 }],
    ['M60.0,20.0 L110.0,50.0', 'M10.0,80.0 L110.0,20.0'],
  ],
  ['nothing is known', [{}], []],
])('lines: %s', (_, all, lines) => {
  expect(plotOf(...all).lines.map(({ path }) => path)).toEqual(lines);
});

test.each([
  [-50, 0],
  [34, 0],
  [35, 1],
  [84, 1],
  [86, 2],
  [500, 2],
])('a finger at %d reads day %d', (x, day) => {
  expect(dayAt(x, plotOf({ a: 1, b: 2, c: 3 }))).toBe(day);
});

test('the least value of a day is known where there are several', () => {
  const plot = plotOf({ a: 3, b: 1, c: 2 }, { b: 1, c: 5 }, { b: 2 });
  const on = (day: number) =>
    valuesOn(day, plot).map(({ dot, isLeast }) => `${dot?.value ?? '-'}${isLeast ? '!' : ''}`);
  expect([0, 1, 2].map(on)).toEqual([
    ['3', '-', '-'],
    ['1!', '1!', '2'],
    ['2!', '5', '-'],
  ]);
});

test.each([
  [[], Infinity, []],
  [[50, 50, 10], Infinity, [50, 63, 10]],
  [[50, 45, 48], Infinity, [71, 45, 58]],
  [[90, 95], 97, [84, 97]],
])('words at %j, none below %d, are moved to %j', (heights, lowest, moved) => {
  expect(spreadOut(heights, 13, lowest)).toEqual(moved);
});

test('words and bubbles stay on the drawing', () => {
  // Five letters are 34 wide.
  expect([0, 100, 200].map((x) => Math.round(keepInside(x, '$1234', 200)))).toEqual([19, 100, 181]);
  expect([0, 76, 77, 150].map((x) => bubbleStart(x, 112, 200))).toEqual([12, 88, 0, 26]);
  expect(bubbleStart(50, 112, 100)).toBe(0);
});
