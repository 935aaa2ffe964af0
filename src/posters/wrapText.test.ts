import { textWidth } from './textWidth';
import { fitText, wrapText } from './wrapText';

const LONG = 'Donaudampfschifffahrtsgesellschaftskapitänsmütze';

test.each([
  ['words', 'São Jorge Castle and the old streets of Alfama', 80],
  ['paragraphs', 'First tip\n\nSecond tip', 200],
  ['one long word', LONG, 60],
  [
    'Japanese, which has no blanks',
    '近い場所は同じ日にまとめました。移動を減らして、ゆっくり見て回れます。',
    90,
  ],
  ['Arabic', 'الأماكن المتقاربة في يوم واحد فيبقى وقت أطول للمشاهدة', 70],
])('lines hold all of a text and are no wider than their room: %s', (_, text, width) => {
  const lines = wrapText(text, width, 10);
  expect(lines.join('').replace(/\s/g, '')).toBe(text.replace(/\s/g, ''));
  for (const line of lines) expect(textWidth(line, 10)).toBeLessThanOrEqual(width);
});

test('no Japanese line begins with a sign that belongs to the one before', () => {
  for (let width = 45; width < 120; width += 7)
    for (const line of wrapText('春は花、夏は海。秋は「山」、冬は雪。', width, 10))
      expect(line).not.toMatch(/^[、。」]/);
});

test('a Japanese title keeps a number with what it counts, and a name in one line', () => {
  const lines = wrapText('フィレンツェ、ローマ8日間', textWidth('フィレンツェ、ローマ8日', 10), 10);
  expect(lines).toEqual(['フィレンツェ、ローマ', '8日間']);
});

test('letters get smaller before a text or a word is broken', () => {
  expect(fitText('Guggenheim', { width: 60, size: 11 }).lines).toEqual(['Guggenheim']);
  const tips = fitText('Bring shoes that grip. '.repeat(60), { width: 150, height: 90, size: 9 });
  expect(tips.height).toBeLessThanOrEqual(90);
  expect(tips.lines.join(' ').match(/grip/g)).toHaveLength(60);
});
