import { dishes, ingredients, kinds } from './menu.json';
import { saySame, translate } from './phraseBook';
import { languages, phrases } from './phrases.json';

test('all that the book holds can be said in each language, and leads back', () => {
  const lines = [
    ...phrases,
    ...ingredients,
    ...Object.values(kinds),
    ...dishes.map((d) => d.names),
  ];
  for (const line of lines) {
    const names = line.split('|').map((name) => name.split('/')[0]);
    expect(names).toHaveLength(languages.length);
    names.forEach((name, i) => {
      expect(translate(names[0], 'English', languages[i])).toBe(name);
      expect(translate(name, languages[i], 'English')).toBe(names[0]);
    });
  }
});

test.each([
  ['hello, where is the train station', 'English', 'Japanese', 'こんにちは。駅はどこですか？'],
  ['こんにちは。駅はどこですか？', 'Japanese', 'German', 'Hallo. Wo ist der Bahnhof?'],
  [
    'Der Zug fährt um 9:30 ab. Gleis 4!',
    'German',
    'English',
    'The train leaves at 9:30. Platform 4.',
  ],
  ['唐揚げ 800円', 'Japanese', 'English', 'Fried chicken 800円'],
  ['鸡肉、花生、辣椒油', 'Chinese', 'English', 'chicken, peanuts, chilli oil'],
  ['IC 521', 'English', 'German', 'IC 521'],
  ['Salida', undefined, 'English', 'Exit'],
  ['12,50 €', 'German', 'English', '12,50 €'],
  [
    'Thank you. The platypus sleeps.',
    'English',
    'German',
    '[English → German] Thank you. The platypus sleeps.',
  ],
])('“%s” from %s to %s', (text, from, to, translation) => {
  expect(translate(text, from, to)).toBe(translation);
});

test('what the book lacks comes back whole, also by way of English', () => {
  const text = 'カモノハシが眠る。\nそうだ。';
  const english = translate(text, 'Japanese', 'English');
  const swedish = translate(english, 'English', 'Swedish');
  expect(swedish).toBe(`[Japanese → Swedish] ${text}`);
  expect(translate(swedish, 'Swedish', 'Japanese')).toBe(text);
  expect(saySame(translate(swedish, 'Swedish', 'English'), english)).toBe(true);
  expect(saySame('Two cats', 'A dog')).toBe(false);
});
