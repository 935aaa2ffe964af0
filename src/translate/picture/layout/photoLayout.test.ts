import type { NormalizedBox } from '@/reading/photoText.types';

import type { LayoutUnit } from './layoutUnit.types';
import { isRuleLine, joinLinePieces } from './linePieces';
import {
  detectLayout,
  groupBlocksByLayout,
  resolveResultLayout,
  unitSourceText,
} from './photoLayout';
import { isTitleCapsLine } from './stackedTitle';
import { looksLikeTable, splitTableRow } from './tableRows';

type Place = Partial<NormalizedBox>;
function line(text: string, place: Place = {}, more: Partial<LayoutUnit> = {}): LayoutUnit {
  const boundingBox = { x: 0.1, y: 0, width: 0.8, height: 0.02, ...place };
  return { text, boundingBox, lines: [{ text, boundingBox }], ...more };
}
/** Lines under each other, `step` apart. */
const column = (texts: string[], step = 0.025) =>
  texts.map((text, i) => line(text, { y: i * step }));
const texts = (units: LayoutUnit[]) => units.map(({ text }) => text);
const positioned = { positioned: true, rules: [] };
const unpositioned = { positioned: false, rules: [] };

test.each([
  ['Coffee 3.50', ['Coffee', '3.50']],
  ['Tea 2 4', ['Tea', '2', '4']],
  ['Latte M 4.20', ['Latte M', '4.20']],
  ['Soup €4', ['Soup', '€4']],
  ['Open 9:00-18:00', ['Open', '9:00-18:00']],
  ['A|B | C', ['A', 'B', 'C']],
  ['Lisboa\t08:30  2', ['Lisboa', '08:30', '2']],
  ['Room 5', null],
  ['12 34', null],
  ['Tea |', null],
  ['', null],
])('the cells of %j', (text, cells) => expect(splitTableRow(text)).toEqual(cells));

test('most lines of a table are rows with as many cells', () => {
  const rows = column(['Tea 2.50', 'Cake 3.20', 'Soup 4.10', 'Wine 5.00 25.00']);
  expect(looksLikeTable([...rows, line('Drinks')])).toBe(true);
  expect(looksLikeTable(column(['Tea 2.50', 'Cake 3.20']))).toBe(false);
  expect(looksLikeTable([...rows, ...column(['Drinks', 'Food', 'Open'])])).toBe(false);
  expect(looksLikeTable(column(['A 1.5', 'B 1.5', 'C 1.5 2', 'D 1.5 2', 'E 1 2 3']))).toBe(false);
});

test('pieces of a printed line are joined where they stand close', () => {
  const piece = (text: string, x: number, more?: Partial<LayoutUnit>) =>
    line(text, { x, width: 0.1, height: 0.04 }, more);
  const pieces = [
    piece('Fish', 0.1, { background: '#ffffff', confidence: 0.9 }),
    piece('soup', 0.22, { uncertain: true }),
    piece('8.50', 0.36),
  ];
  const joined = joinLinePieces(pieces);
  expect(texts(joined)).toEqual(['Fish soup', '8.50']);
  expect(joined[1]).toBe(pieces[2]);
  const { lines, ...soup } = joined[0];
  expect(soup).toEqual({
    text: 'Fish soup',
    background: '#ffffff',
    uncertain: true,
    boundingBox: { x: 0.1, y: 0, width: expect.closeTo(0.22), height: 0.04 },
  });
  expect(lines).toHaveLength(1);
  const higher = line('soup', { x: 0.22, width: 0.1, height: 0.07 });
  expect(joinLinePieces([pieces[0], higher])).toHaveLength(2);
});

test.each([
  [['inter-', 'national'], 'inter-national'],
  [['and/', 'or'], 'and/or'],
  [['snake', '_case'], 'snake_case'],
  [['東京', 'タワー'], '東京タワー'],
  [['3 -', 'four'], '3 - four'],
])('%j is one text', (words, text) => {
  const pieces = words.map((word, i) => line(word, { x: 0.1 + i / 10, width: 0.1 }));
  expect(texts(joinLinePieces(pieces))).toEqual([text]);
});

test('drawn lines', () => {
  expect(['- - -', '……', '·····', '──', '= 3 ='].filter(isRuleLine)).toEqual(['- - -', '·····']);
});

test('words in capitals that may be a title', () => {
  const titles = ['MAIN STREET', 'EXIT', '--- MENU ---', 'ÉTÉ'];
  const others = ['NO PARKING ZONE', 'SALE!', 'EXIT →', 'Main', '12A', '250', 'A'.repeat(25)];
  expect([...titles, ...others].filter(isTitleCapsLine)).toEqual(titles);
});

test('capitals that are centred over each other are one title', () => {
  const main = line('MAIN', { x: 0.4, width: 0.2, height: 0.05 });
  const street = line('- STREET -', { x: 0.35, width: 0.3, y: 0.07, height: 0.05 });
  const [title, ...rest] = groupBlocksByLayout([main, street], 'parts', positioned);
  expect(rest).toEqual([]);
  expect(title).toMatchObject({ text: 'MAIN STREET', title: true });
  expect(unitSourceText(title)).toBe('Main street');

  const apart = [
    [main, { ...street, uncertain: true }],
    [main, line('STREET', { x: 0.4, width: 0.3, y: 0.07, height: 0.05 })],
    [main, line('STREET', { x: 0.35, width: 0.3, y: 0.12, height: 0.05 })],
  ];
  for (const lines of apart)
    expect(groupBlocksByLayout(lines, 'parts', positioned)).toHaveLength(2);
  const rules = [{ x: 0.1, y: 0.06, width: 0.8, height: 0.002 }];
  const options = { positioned: true, rules };
  expect(groupBlocksByLayout([main, street], 'parts', options)).toHaveLength(2);
});

const STORY = [
  'The house was built by a merchant who',
  'had come from the north with two ships',
  'and never went back to the town where',
];

test('a wider gap begins a paragraph', () => {
  const next = (y: number) => [...column(STORY), line('he was born in the same year', { y })];
  expect(groupBlocksByLayout(next(0.075), 'paragraphs', positioned)).toHaveLength(1);
  expect(groupBlocksByLayout(next(0.09), 'paragraphs', positioned)).toHaveLength(2);
  expect(groupBlocksByLayout(next(0.09), 'paragraphs', unpositioned)).toHaveLength(1);
});

test.each([
  ['The house in the hills', 'The merchant came from the north', 2],
  ['The house in the hills:', 'The merchant came from the north', 1],
  ['The house in the hills', 'of which the merchant was so proud', 1],
])('%j in large letters over %j: %i', (heading, text, units) => {
  const lines = [line(heading, { height: 0.06 }), line(text, { y: 0.07 })];
  expect(groupBlocksByLayout(lines, 'paragraphs', positioned)).toHaveLength(units);
});

test.each([
  [['Bring these.', '2. Warm shoes for the evening', '3. A lamp'], 3],
  [['Please bring', '• warm shoes'], 1],
  [['Please bring:', '• warm shoes', '• a lamp'], 3],
])('the items of a list: %j', (lines, units) => {
  expect(groupBlocksByLayout(column(lines), 'paragraphs', unpositioned)).toHaveLength(units);
});

test('no unit grows without end', () => {
  const lines = [900, 500, 300, 1].map((length) => line('a'.repeat(length)));
  const units = groupBlocksByLayout(lines, 'parts', unpositioned);
  expect(units.map(({ text }) => text.length)).toEqual([900, 801, 1]);
});

test('how a result is laid out, also an old one', () => {
  expect(detectLayout(column(['Tea 2.50', 'Cake 3.20', 'Soup 4.10']), 'menu')).toBe('rows');
  expect(resolveResultLayout(null)).toBe('rows');
  expect(resolveResultLayout({ contentType: 'document' })).toBe('paragraphs');
  expect(resolveResultLayout({ contentType: 'sign' })).toBe('rows');
  expect(resolveResultLayout({ contentType: 'document', layout: 'table' })).toBe('table');
});
