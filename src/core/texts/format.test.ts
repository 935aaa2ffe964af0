import {
  dateFormat,
  formatDistance,
  formatDuration,
  formatMoney,
  formatPaid,
  formatPercent,
  timeAgo,
} from './format';

// Some languages put a narrow or unbreakable blank between a number and its unit.
const plain = (text: string) => text.replace(/[\u00a0\u202f]/g, ' ');

test('numbers are written as the language writes them', () => {
  expect([350.4, 999.6, 2540, 9999, 12_345].map((m) => plain(formatDistance('en', m)))).toEqual([
    '350 m',
    '1.0 km',
    '2.5 km',
    '10.0 km',
    '12 km',
  ]);
  expect(plain(formatDistance('de', 2540))).toBe('2,5 km');
  expect(plain(formatDistance('ar', 2540))).toBe('2.5 كم');
  expect(
    (['en', 'fr', 'de', 'ja', 'ar'] as const).map((l) => plain(formatPercent(l, 39.6))),
  ).toEqual(['40%', '40 %', '40 %', '40%', '40%']);
});

test.each([
  ['en', '€12,346', '$267', 'EUR 12345.60', 'JPY 1500'],
  ['zh', '€12,346', 'US$267', '€12,345.60', 'JP¥1,500'],
  ['es', '12.346 €', '267 US$', '12.345,60 €', '1500 JPY'],
  ['fr', '12 346 €', '267 $US', '12 345,60 €', '1 500 JPY'],
  ['ja', '€12,346', '$267', '€12,345.60', '￥1,500'],
  ['de', '12.346 €', '267 $', '12.345,60 €', '1.500 ¥'],
  ['ko', '€12,346', 'US$267', '€12,345.60', 'JP¥1,500'],
  ['ar', '\u200f12,346 €', '\u200f267 US$', '\u200f12,345.60 €', '\u200f1,500 JP¥'],
] as const)('in "%s" money reads %s and %s, and %s and %s where it is paid', (locale, ...texts) => {
  expect(
    [
      formatMoney(locale, 12_345.6, 'EUR'),
      formatMoney(locale, 266.67, 'USD'),
      formatPaid(locale, 12_345.6, 'EUR'),
      formatPaid(locale, 1500, 'JPY', 0),
    ].map(plain),
  ).toEqual(texts);
});

test('what is no currency stands as it came', () => {
  expect(formatMoney('en', 1234.56, 'points')).toBe('points 1235');
});

test('the first of a month is the "1er" in French alone', () => {
  const day = (locale: string, date: number) =>
    dateFormat(locale, { weekday: 'long', month: 'long', day: 'numeric' }).format(date);
  expect(day('fr-FR', Date.UTC(2027, 3, 1))).toBe('jeudi 1er avril');
  expect(day('fr-FR', Date.UTC(2027, 3, 21))).toBe('mercredi 21 avril');
  expect(day('es-ES', Date.UTC(2027, 3, 1))).toBe('jueves, 1 de abril');
});

test('a way takes minutes, then hours', () => {
  const minutes = [0, 45, 60, 72, 599, 601];
  expect(minutes.map((count) => formatDuration('en', count * 60))).toEqual([
    '1 min',
    '45 min',
    '1 h',
    '1 h 12 min',
    '9 h 59 min',
    '10 h',
  ]);
  expect(formatDuration('de', 601 * 60, 'exact')).toBe('10 Std. 1 Min.');
});

test('an age is told in its largest whole unit', () => {
  const minute = 60_000;
  const ages = [-5, 0.9, 1, 59, 60, 1440 * 29, 1440 * 30, 1440 * 400];
  expect(ages.map((minutes) => timeAgo('en', 0, minutes * minute))).toEqual([
    'just now',
    'just now',
    '1 minute ago',
    '59 minutes ago',
    '1 hour ago',
    '29 days ago',
    '1 month ago',
    '1 year ago',
  ]);
});
