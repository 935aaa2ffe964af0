/*
 * Runs kept readings of whole photos through the steps that turn pieces of text into units, and
 * checks the kind of photo, the layout and the units together. Prices are set apart first, the
 * other texts are joined into lines, and the kind guessed from them decides whether dishes are
 * marked or table cells are joined. The layout is chosen only after that, from the lines as they
 * are by then.
 */
import { mergeBlocksIntoParts } from './groupBlocks';
import type { LayoutUnit } from './layoutUnit.types';
import { joinLinePieces } from './linePieces';
import { markDishes } from './menuDishes';
import { classifyContentTypeHeuristic, isMeaningfulText, ocrCertainty } from './photoContent';
import { detectLayout, groupBlocksByLayout } from './photoLayout';
import readings from './photoReadings.json';
import { isPriceOnlyText } from './prices';
import { joinTableCells } from './tableCells';

/** What a reader found in photos, in pieces as it gave them. */
const blocksOf = (photo: keyof typeof readings) =>
  (readings[photo] as [string, ...number[]][]).map(([text, confidence, x, y, width, height]) => {
    // The block and its single line share this box, as each piece starts out as a line of its own.
    const boundingBox = { x, y, width, height };
    return { text, confidence, boundingBox, lines: [{ text, boundingBox }] };
  });

function layOut(photo: keyof typeof readings) {
  const blocks: LayoutUnit[] = blocksOf(photo);
  const prices = blocks.filter(({ text }) => isPriceOnlyText(text));
  // Compares the blocks themselves, not their texts, so both lists have to come from the same call
  // of blocksOf.
  const others = blocks.filter((block) => !prices.includes(block));
  const texts = joinLinePieces(others.filter(({ text }) => isMeaningfulText(text)));
  // Times and numbers have nothing to translate, but joinTableCells needs them to put the rows of
  // a timetable together again.
  const numbers = others.filter(({ text }) => !isMeaningfulText(text));
  const options = { positioned: true, rules: [] };
  // These parts only help to guess the kind of photo. The units are grouped anew below, from the
  // lines that have been marked or joined.
  const type = classifyContentTypeHeuristic(texts, prices, mergeBlocksIntoParts(texts, options));
  const lines = type === 'menu' ? markDishes(texts, prices) : joinTableCells(texts, numbers);
  const layout = detectLayout(lines, type);
  const units = groupBlocksByLayout(lines, layout, options);
  return { type, layout, units };
}

test('each dish of a menu stands for itself, between headings and what it is made of', () => {
  const { type, layout, units } = layOut('menu');
  expect([type, layout]).toEqual(['menu', 'rows']);
  // Without an argument it picks the units that have no "between", which are the dishes
  // themselves.
  const those = (part?: LayoutUnit['between']) =>
    units.filter(({ between }) => between === part).map(({ text }) => text);
  expect(those('heading')).toEqual(['老街川菜馆', '凉菜', '热菜', '主食', '饮料']);
  expect(those('contents')).toHaveLength(4);
  expect(those()).toHaveLength(10);
  expect(units[3]).toMatchObject({ text: '口水鸡', contents: '鸡肉、花生、芝麻、辣椒油' });
});

test('a sign has a title, and sentences that run over several lines', () => {
  const { type, layout, units } = layOut('sign');
  expect([type, layout]).toEqual([undefined, 'parts']);
  expect(units.map(({ text, title }) => [text, !!title])).toEqual([
    ['BEACH CLOSED', true],
    [
      'Strong currents today. Please swim only between the yellow flags at the north end of the bay.',
      false,
    ],
    ['Lifeguards are here until 18:00.', false],
  ]);
});

test('a timetable keeps its rows and columns', () => {
  const { layout, units } = layOut('timetable');
  expect(layout).toBe('table');
  // "Departures" is a single cell and so no row, which is why its text is compared. The other
  // seven of eight lines have four cells each, well over the share of 0.6 that a table needs.
  expect(units.map(({ text, cells }) => cells ?? text)).toEqual([
    'Departures',
    ['Train', 'To', 'Departs', 'Platform'],
    ['IC 521', 'Porto', '08:39', '4'],
    ['AP125', 'Braga', '09:09', '2'],
    ['IC523', 'Guarda', '09:30', '7'],
    ['AP 127', 'Porto', '10:09', '4'],
    ['IC 570', 'Faro', '10:23', '1'],
    ['AP129', 'Braga', '11:09', '2'],
  ]);
});

test('a page of text has a heading and paragraphs', () => {
  const { type, layout, units } = layOut('page');
  expect([type, layout]).toEqual(['document', 'paragraphs']);
  expect(units.map(({ text }) => text.slice(0, 16))).toEqual([
    'The Lighthouse',
    'The lighthouse o',
    'For ninety years',
    'Today the light ',
  ]);
});

test('nothing can be read of a blurred menu', () => {
  const texts = blocksOf('blurred').filter(({ text }) => isMeaningfulText(text));
  // The list has one entry, so this also checks that just one text of the photo is meaningful at
  // all.
  expect(texts.map((block) => ocrCertainty(block, 0.85, 0.5))).toEqual(['unreadable']);
});
