import {
  buildGuideSourceText,
  collectGuideSections,
  hasGuideContent,
  stripMarkdownForTTS,
} from './spokenText';

test.each([
  ['Opening hours: 9 (closed on Monday)...', 'Opening hours. 9 , closed on Monday, .'],
  ['## **Tips**\n- Go early\n* Stay *late*', 'Tips Go early Stay late'],
  ['Open 10:30 daily, 周一：10：30', 'Open 10:30 daily, 周一. 10：30'],
  ['See [the map](https://maps.example/a:b?c=1) first', 'See the map first'],
  ['Day 2 · Belém Tower · 娜塔莎·罗斯', 'Day 2, Belém Tower, 娜塔莎·罗斯'],
  [null, ''],
])('%j is read as %j', (text, spoken) => expect(stripMarkdownForTTS(text)).toBe(spoken));

test('a guide tells what there is, in its order or in that of the caller', () => {
  const details = { food: 'Pasta', tips: 'Go *early*', history: '## ', rating: 4 };
  const keys = (only?: ('food' | 'tips')[]) =>
    collectGuideSections(details, { only }).map(({ key }) => key);
  expect([keys(), keys(['food', 'tips'])]).toEqual([
    ['tips', 'food'],
    ['food', 'tips'],
  ]);
  expect(buildGuideSourceText(details)).toBe('Go early\n\nPasta');
  expect([hasGuideContent({ history: '## ', tips: ' ' }), hasGuideContent(null)]).toEqual([
    false,
    false,
  ]);
});
