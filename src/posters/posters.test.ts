import { detailsTablePoster, type DetailsTableContent } from './detailsTablePoster';
import { itineraryMapPoster, type ItineraryMapContent } from './itineraryMapPoster';
import type { Poster } from './poster.types';
import { posterSvg } from './posterSvg';
import { textWidth } from './textWidth';

const route = (days: number, parts: string[]) =>
  Array.from({ length: days }, (_, i) => ({
    day_index: i + 1,
    short_label: `Day ${i + 1}`,
    parts,
    transportation_mode_icon: '🚌',
  }));
const names = [
  'Jerónimos Monastery',
  'Vatikanische Museen und Sixtinische Kapelle',
  'قلعة ساو جورج',
];
const picks = (count: number) =>
  Array.from({ length: count }, (_, i) => ({
    day_index: i + 1,
    attraction_name: names[i % 3],
    user_day_itinerary_id: i + 1,
    trip_day_destination_id: i + 1,
  }));

const map = (content: Partial<ItineraryMapContent>) =>
  itineraryMapPoster({ language: 'en', titleDefault: 'Lisbon', ...content });
const page = (content: Partial<DetailsTableContent>) =>
  detailsTablePoster({ language: 'en', titleDefault: 'Lisbon', ...content });
const textOf = ({ lines }: Poster) => lines.map(({ text }) => text).join(' ');

const signature = 'Maya Lindqvist and the whole family, who walked every one of these streets';
const shortLink = 'https://velmora.example/public_trips/ab12cd34ef56';

test.each<[string, () => Poster]>([
  ['an upright map', () => map({ dayRouteChain: route(2, names), signature, shortLink })],
  ['a wide map', () => map({ dayRouteChain: route(8, names), aspectRatio: 16 / 9, signature })],
  ['a long trip', () => map({ dayRouteChain: route(30, names), aspectRatio: 1, shortLink })],
  ['a long title', () => map({ overrides: { title: 'Unsere große Rundreise '.repeat(8) } })],
  ['one day', () => page({ sections: [{ title: 'lisbon ', day_picks: picks(7) }], signature })],
  ['three towns', () => page({ sections: [4, 6, 1].map((n) => ({ day_picks: picks(n) })) })],
  ['a day to be changed', () => page({ sections: [{ day_picks: picks(5) }], canToggle: true })],
  [
    'an Arabic day with photos to be changed',
    () => {
      const day_picks = picks(5).map((pick) => ({ ...pick, photo_url: '/a.png' }));
      return page({ sections: [{ day_picks }], canToggle: true, language: 'ar' });
    },
  ],
  ['long tips', () => page({ overrides: { tips: 'Bring shoes that grip. '.repeat(60) } })],
  ['nothing yet', () => page({})],
])('lines stay on the poster and keep clear of each other: %s', (_, draw) => {
  const { width, height, lines, areas } = draw();
  const boxes = lines
    .filter(({ text }) => text)
    .map(({ text, x, y, size, align, isBold }) => {
      const wide = textWidth(text, size, isBold);
      const left = { left: x, center: x - wide / 2, right: x - wide }[align];
      return { text, left, right: left + wide, top: y - size / 2, bottom: y + size / 2 };
    });
  const signs = areas
    .filter(({ press }) => press.kind === 'star' || (press.kind === 'stop' && press.isCorner))
    .map(({ label, x, y, ...size }) => ({
      text: label,
      left: x,
      right: x + size.width,
      top: y,
      bottom: y + size.height,
    }));
  for (const [i, a] of boxes.entries()) {
    expect(Math.min(a.left, a.top)).toBeGreaterThanOrEqual(0);
    expect(a.right).toBeLessThanOrEqual(width);
    expect(a.bottom).toBeLessThanOrEqual(height);
    const over = [...boxes.slice(i + 1), ...signs].filter(
      (b) => a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom,
    );
    expect([a.text, over.map(({ text }) => text)]).toEqual([a.text, []]);
  }
});

test('a stop taken off a day can be put back in the preview, and is not on the print', () => {
  const content = {
    canToggle: true,
    sections: [{ day_picks: picks(2).map((p) => ({ ...p, day_index: 1 })) }],
    overrides: { day_route_chain: { '1': { parts: [names[1]] } } },
  };
  const back = page(content).areas.find(({ id }) => id === 'details-table-pick-restore-0');
  expect(back?.press).toMatchObject({ kind: 'stop', day: 1, name: names[0], kept: true });
  const parts = names.slice(1, 3);
  const stops = names.slice(0, 3).map((label) => ({ label, day_index: 1 }));
  expect(
    textOf(page({ ...content, stops, overrides: { day_route_chain: { '1': { parts } } } })),
  ).toContain('2 stops');
  expect(textOf(page({ ...content, isPrinted: true }))).not.toContain('Jerónimos');
  expect(textOf(page({ ...content, mapKeptStops: [names[0]] }))).not.toContain('Vatikan');
});

test.each([
  [
    'the override of a day',
    { day_route_chain: { '2': { parts: ['Sintra'] } } },
    /Day 1 .*Day 2 Sintra/,
  ],
  ['an empty title', { title: '' }, /^Lisbon/],
])(
  'what the traveller wrote holds, and nothing written is no text: %s',
  (_, overrides, expected) => {
    expect(textOf(map({ overrides, dayRouteChain: route(2, ['Belém']) }))).toMatch(expected);
  },
);

test('the legend stands in for days, and only days can be pressed', () => {
  const poster = map({ legendDefault: 'Rome  •  Florence•Venice\nPisa' });
  expect(textOf(poster)).toMatch(/Rome Florence Venice Pisa/);
  expect(poster.areas.map(({ press }) => press.kind)).toEqual(['title']);
});

test('what travellers write stays text in the drawing', () => {
  const svg = posterSvg(map({ overrides: { title: '</text><script>"&' } }), 720, () => '');
  expect(svg).not.toContain('<script');
  expect(svg).toContain('&#60;script&#62;');
});

test('no line of a route begins with an arrow or with how one travels', () => {
  for (let length = 8; length < 40; length++) {
    const parts = ['São Jorge', 'x'.repeat(length), 'Time Out Market', 'Alfama'];
    const { lines } = map({ dayRouteChain: route(3, parts) });
    expect(lines.filter(({ text }) => /^\s*[→🚌]/u.test(text))).toEqual([]);
  }
});
