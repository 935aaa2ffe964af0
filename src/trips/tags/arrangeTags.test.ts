/*
 * Checks the packing of rows by itself first, then the arrangement built on it, and last the gap
 * between chips. Tags are single letters, so that a row reads as a short word such as "ac".
 */
import { arrangeTags, calculateLocaleGap, ICON_WIDTH } from './arrangeTags';
import { packMeasuredRows } from './packMeasuredRows';

const measured = (widths: number[]) => widths.map((width, i) => ({ value: 'abcdefgh'[i], width }));
const words = (rows: { value: string }[][]) =>
  rows.map((row) => row.map((tag) => tag.value).join(''));

// The columns are widths, gap, number of rows, trailing width and expected rows, in a container of
// 250. In the first case b would make 150 + 120 = 270, so c joins a at 240 and b starts the next
// row.
test.each([
  ['a later tag fills a gap', [150, 120, 90], 0, 4, 0, ['ac', 'b']],
  ['the rows are used up', [100, 100, 100, 100], 4, 1, 0, ['ab']],
  ['a tag wider than the screen has its own row', [300, 50], 4, 4, 0, ['a', 'b']],
  ['the last row has room for what follows', [100, 100, 100], 4, 4, 60, ['ab', 'c']],
  ['a narrow tag takes the place of one that gave way', [100, 120, 30], 4, 1, 60, ['ac']],
  ['a row that gave way altogether is dropped', [100, 100, 200], 4, 4, 60, ['a']],
  ['nothing fits beside what follows', [100, 100, 100], 4, 4, 150, []],
])('%s', (_, widths, gap, numRows, trailing, rows) => {
  expect(words(packMeasuredRows(measured(widths), 250, gap, numRows, trailing))).toEqual(rows);
});

// Each tag is 100 wide and "More" 84 without pictures. At 215 one tag leaves 31, room for one
// picture of 26, so only x of "xyz" is shown.
test.each([
  ['what is chosen and in sight needs no picture', 250, 'ab', ['ab', 'cd', 'ef', 'g'], ''],
  ['pictures take the room of tags', 250, 'gh', ['ab', 'cd', 'ef', 'g'], 'h'],
  ['there are only as many as fit beside one tag', 215, 'xyz', ['ab', 'cd', 'ef', 'g'], 'x'],
  ['"More" fits beside no tag', 110, 'abcdefgh', ['a', 'b', 'c', ''], 'd'],
  ['"More" is wider than the screen', 50, 'abcdefgh', ['a', 'b', 'c', ''], ''],
])('%s', (_, width, chosen, rows, icons) => {
  const tags = measured([100, 100, 100, 100, 100, 100, 100, 100]);
  const room = { width, gap: 0, moreWidth: 110 - ICON_WIDTH };
  const found = arrangeTags(tags, [...chosen], room);
  expect(found.rows.map((row) => row.join(''))).toEqual(rows);
  expect(found.icons.join('')).toBe(icons);
  // `hidden` keeps the order of choice and includes the tags whose pictures are shown.
  const inSight = found.rows.flat();
  expect(found.hidden).toEqual([...chosen].filter((tag) => !inSight.includes(tag)));
});

// The widths lie on both sides of each limit: 375, 480 and 768.
test('the gap follows the width and the language', () => {
  const gaps = [374, 375, 479, 480, 767, 768].map((width) => calculateLocaleGap('en', width));
  expect(gaps).toEqual([0, 2, 2, 4, 4, 6]);
  expect(calculateLocaleGap('fr', 768)).toBe(0);
});
