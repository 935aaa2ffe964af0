import { sayFilter } from './sayFilter';

test.each<[string, [text: string, language: string, second: number][], string]>([
  [
    'the same again counts after two seconds, and in another language at once',
    [
      ['hi', 'en', 0],
      ['hi', 'en', 1.9],
      ['hi', 'it', 1.9],
      ['hi', 'it', 3.9],
    ],
    'yes no yes yes',
  ],
  [
    'ten things in ten seconds, and the next when the first of them is that long ago',
    [
      ...Array.from({ length: 11 }, (_, i): [string, string, number] => [`${i}`, 'en', i / 2]),
      ['one more', 'en', 9.9],
      ['one more', 'en', 10],
      ['too many', 'en', 10.1],
    ],
    `${'yes '.repeat(10)}no no yes no`,
  ],
])('%s', (_, said, answers) => {
  const maySay = sayFilter();
  const told = said.map(([text, language, second]) => maySay(text, language, second * 1000));
  expect(told.map((may) => (may ? 'yes' : 'no')).join(' ')).toBe(answers);
});
