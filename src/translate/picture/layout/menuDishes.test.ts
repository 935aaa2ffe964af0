import { markDishes } from './menuDishes';

type Line = [text: string, x: number, y: number, height?: number];

function block([text, x, y, height = 0.03]: Line) {
  const boundingBox = { x, y, width: (text.length * height) / 2, height };
  return { text, boundingBox, lines: [{ text, boundingBox }] };
}

const kinds = (lines: Line[], prices: Line[] = []) =>
  markDishes(lines.map(block), prices.map(block)).map(({ between = 'dish' }) => between);

test.each<[string, Line[], Line[]]>([
  [
    'a heading with a price',
    [
      ['Desserts', 0.1, 0.1],
      ['Tiramisu', 0.1, 0.2],
    ],
    [
      ['€5', 0.8, 0.1],
      ['€6', 0.8, 0.2],
    ],
  ],
  [
    'the courses of one meal',
    [
      ['Starters', 0.1, 0.1],
      ['Main courses', 0.1, 0.2],
      ['Desserts', 0.1, 0.3],
    ],
    [],
  ],
  [
    'a dish with its price below',
    [
      ['Pizza Margherita', 0.1, 0.1, 0.04],
      ['small €8', 0.1, 0.15],
    ],
    [],
  ],
  [
    'a dish of several things, as large as the others',
    [
      ['Burger €9', 0.1, 0.1],
      ['Ham, eggs, chips', 0.1, 0.14],
    ],
    [],
  ],
  [
    'a smaller dish with its price below',
    [
      ['Burger €9', 0.1, 0.1],
      ['Ham, eggs, chips', 0.1, 0.14, 0.02],
    ],
    [['€8', 0.1, 0.165, 0.02]],
  ],
])('what might be a dish counts as one: %s', (_, lines, prices) => {
  expect(kinds(lines, prices)).toEqual(lines.map(() => 'dish'));
});

test('headings are known in the languages of menus, each above its own column', () => {
  const lines: Line[] = [
    ['— ΟΡΕΚΤΙΚΆ —', 0.1, 0.1],
    ['Getränke', 0.6, 0.1],
    ['Τζατζίκι €4', 0.1, 0.2],
    ['Bier €3', 0.6, 0.2],
  ];
  expect(kinds(lines)).toEqual(['heading', 'heading', 'dish', 'dish']);
});
