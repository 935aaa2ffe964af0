import { coverFrame, cropRectangle, presetOf } from './cropFrame';

const wide = { width: 4000, height: 3000 };
const tall = { width: 900, height: 1600 };

test.each([
  ['centred', wide, { zoom: 1, x: 0, y: 0 }, [500, 0, 3000]],
  ['pushed to the right', wide, { zoom: 1, x: 999, y: 0 }, [0, 0, 3000]],
  ['pushed to the left', wide, { zoom: 1, x: -999, y: 50 }, [1000, 0, 3000]],
  ['nearer and moved', wide, { zoom: 2, x: 100 / 310, y: 0 }, [766, 750, 1500]],
  ['a tall one, pushed up', tall, { zoom: 1, x: 9, y: -999 }, [0, 700, 900]],
  ['a square', { width: 501, height: 501 }, { zoom: 1, x: 40, y: 40 }, [0, 0, 501]],
  [
    'a fraction of pixels',
    { width: 1001, height: 700 },
    { zoom: 3, x: -999, y: -999 },
    [767, 467, 233],
  ],
])('a photo that lies %s is cut where the frame stands', (_, photo, placing, [x, y, side]) => {
  const crop = cropRectangle(coverFrame(placing, photo), photo);
  expect(crop).toEqual({ originX: x, originY: y, width: side, height: side });
});

test('a zoom counts as the nearest choice', () => {
  expect([1, 1.25, 1.74, 1.75, 3].map(presetOf)).toEqual([1, 1.5, 1.5, 2, 3]);
});
