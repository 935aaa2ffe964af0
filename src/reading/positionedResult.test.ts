import type { PhotoLine } from '@/platform/reading/photoLines.types';

import { toBoundingBox, toPositionedResult, toSpreadResult } from './positionedResult';

const line = (text: string, x: number, y: number, more: Partial<PhotoLine> = {}): PhotoLine => ({
  text,
  box: { x, y, width: 0.2, height: 0.05 },
  ...more,
});
const read = (lines: PhotoLine[], rtl?: boolean) =>
  toPositionedResult({ width: 1200, height: 1600, lines }, rtl).text.split('\n');

test('lines come row by row, each from where its language begins', () => {
  const menu = [
    line('32', 0.7, 0.31),
    line('Tea', 0.1, 0.3),
    line('  ', 0, 0),
    line('Menu', 0.4, 0.1),
  ];
  expect(read(menu)).toEqual(['Menu', 'Tea', '32']);
  expect(read(menu, true)).toEqual(['Menu', '32', 'Tea']);
  // A line below begins where more than half a line lies between them.
  expect(read([line('below', 0.1, 0.326), line('above', 0.7, 0.3)])).toEqual(['above', 'below']);
});

test('rows that slope stay apart, also where one ends lower than the next begins', () => {
  const row = (name: string, top: number) =>
    [0, 1, 2].map((i) => line(`${name}${i}`, 0.1 + 0.3 * i, top + 0.02 * i));
  expect(read([...row('b', 0.335), ...row('a', 0.3)])).toEqual([
    'a0',
    'a1',
    'a2',
    'b0',
    'b1',
    'b2',
  ]);
});

test.each([
  [
    { x: 0.9, y: 0.5, width: 0.3, height: 0.1 },
    { x: 0.9, y: 0.5, width: 1 - 0.9, height: 0.1 },
  ],
  [
    { x: -0.2, y: 1.2, width: 0.3, height: 0.1 },
    { x: 0, y: 1, width: 0.3, height: 0 },
  ],
  [
    { x: NaN, y: 0, width: 0.3, height: NaN },
    { x: 0, y: 0, width: 0.3, height: 0 },
  ],
])('a box stays on its photo: %j', (box, expected) => {
  expect(toBoundingBox(box)).toEqual(expected);
});

test('lines without places are spread over the photo', () => {
  const size = { width: 3000, height: 4000 };
  const { blocks, hasBoundingBoxes } = toSpreadResult(['a', '', 'b', 'c'], size);
  expect(hasBoundingBoxes).toBe(false);
  expect(blocks.map(({ boundingBox }) => boundingBox.y)).toEqual(
    [0.05, 0.275, 0.5, 0.725].map((y) => expect.closeTo(y)),
  );
  expect(toSpreadResult([], size)).toMatchObject({ text: '', blocks: [] });
});
