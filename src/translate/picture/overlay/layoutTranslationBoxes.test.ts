/*
 * Checks the reckoning behind the translation boxes with plain numbers and without rendering:
 * fitting the photo, estimating letters, growing boxes and choosing colours. Most layout cases
 * start from the same small source box in a photo of 300 by 200.
 */
import { mixHex, readableTextColor } from './boxColors';
import { layoutTranslationBoxes } from './layoutTranslationBoxes';
import { containRect, type PixelBox } from './photoBoxes';
import { fitFontSize, lineHeightRatio, longestRunWidth, sourceFontSize } from './textFit';

const box = (left: number, top: number, width: number, height: number): PixelBox => ({
  left,
  top,
  width,
  height,
});
const photo = box(0, 0, 300, 200);
const source = box(10, 10, 100, 20);

// The width limits the scale: 360 / 4000 = 0.09 makes the height 270, and (560 - 270) / 2 = 145 is
// left above. A photo of unknown size, with a width of 0, takes the whole view.
test('a photo stands whole in the middle of its view', () => {
  const whole = { offsetX: 0, offsetY: 145, width: 360, height: 270 };
  expect(containRect(4000, 3000, 360, 560)).toEqual(whole);
  expect(containRect(0, 3000, 360, 560)).toEqual({ ...whole, offsetY: 0, height: 560 });
});

// Stacked Vietnamese marks and Arabic script need more room than plain Latin letters, and kana lie
// between. Empty text counts as Latin.
test.each([
  ['', 1.3],
  ['Hello', 1.3],
  ['こんにちは', 1.4],
  ['Phở bò', 1.6],
  ['مرحبا بكم', 1.6],
])('lines of %j are %d times as high as their letters', (text, ratio) => {
  expect(lineHeightRatio(text)).toBe(ratio);
});

// Widths are in units of the font size: nine letters at 0.62 make 5.58. Chinese characters end a
// run and add nothing, as a line may break between them, so in the last case "defg" counts with
// 2.48.
test.each([
  ['Hello wonderful world', 5.58],
  ['中文菜单', 0],
  ['abc中defg', 2.48],
])('the longest word of %j', (text, width) => {
  expect(longestRunWidth(text)).toBeCloseTo(width);
});

// The 92 is the source box of 100 less a padding of 4 on both sides. Blank text or no width gives
// 9 instead of failing.
test.each([
  ['Hello world', 92, 20, 13],
  ['  ', 92, 20, 9],
  ['Hello', 0, 20, 9],
])('%j in %d × %d points is written in size %d', (text, width, height, size) => {
  // Blank source text sets no upper limit on the size.
  expect(fitFontSize(text, width, height)).toBe(size);
  expect(sourceFontSize(' ', source)).toBe(Infinity);
});

// The limits reach to the edges of the photo: 300 - 10 = 290 wide and 200 - 10 = 190 high. The
// line height is 13 × 1.3 = 16.9, rounded to 17.
test('a short translation stays on its line, no larger than what is printed', () => {
  const item = { box: source, text: 'Hello world', originalText: 'Bonjour le monde', padding: 4 };
  const [placed] = layoutTranslationBoxes([item], [source], photo);
  expect(placed).toEqual({
    anchor: 'left',
    ...source,
    width: expect.closeTo(105.7528),
    minWidth: 100,
    maxWidth: 290,
    minHeight: 20,
    maxHeight: 190,
    fontSize: 13,
    lineHeight: 17,
    numberOfLines: 1,
  });
});

const long = {
  box: source,
  text: 'A very long translated sentence that needs room',
  originalText: 'Texte court',
  padding: 4,
};
const others = [source, box(150, 12, 100, 18), box(10, 40, 200, 20)];

// Anchored left, the box stops 2 points before the neighbour at 150, so it is 148 - 10 = 138 wide,
// and 2 points above the one at 40, which leaves 28. Anchored right, its right edge stays at 110
// and it grows to the photo's left edge.
test.each([
  [false, { anchor: 'left', left: 10, width: 138, height: 24, numberOfLines: 2, maxHeight: 28 }],
  [true, { anchor: 'right', left: 0, width: 110, height: 20, numberOfLines: 1, maxHeight: 20 }],
])('a long one grows up to its neighbours (from the right: %s)', (rtlSource, expected) => {
  const [placed] = layoutTranslationBoxes([long], others, photo, { rtlSource });
  expect(placed).toMatchObject({ ...expected, fontSize: 9, lineHeight: 12 });
});

// Boxes are placed in the order of the list, so a text that arrives later has to fit around the
// earlier ones.
test('what stands already never moves when more arrives, and is not drawn over', () => {
  const below = { ...long, box: box(10, 34, 100, 14) };
  const [alone] = layoutTranslationBoxes([long], [], photo);
  const [first, second] = layoutTranslationBoxes([long, below], [], photo);
  expect(first).toEqual(alone);
  const [, covered] = layoutTranslationBoxes([below, long], [], photo);
  // With the lower box placed first at 34, the long one has to end 2 points above it, at 32 or
  // less.
  expect(covered.top + covered.height).toBeLessThanOrEqual(32);
  expect(second.top).toBe(34);
});

test('words can be read on every ground', () => {
  // The first two greys lie on either side of the point where the better ink changes from dark to
  // light.
  const inks = ['#7a7a7a', '#797979', '#0066cc', '#fff'].map(readableTextColor);
  expect(inks).toEqual(['#111111', '#ffffff', '#ffffff', '#111111']);
  // For the red channel, 250 + (0 - 250) × 0.16 = 210, which is d2. Below, an amount of 2 is held
  // at 1, and a colour that isn't hex leaves the first one unchanged.
  expect(mixHex('#fafaf7', '#0066cc', 0.16)).toBe('#d2e2f0');
  expect(mixHex('#FFFFFF', '#000000', 0.5)).toBe('#808080');
  expect(mixHex('#000000', '#ffffff', 2)).toBe('#ffffff');
  expect(mixHex('#ffffff', 'red', 0.5)).toBe('#ffffff');
});
