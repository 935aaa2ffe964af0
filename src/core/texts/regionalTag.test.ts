/*
 * Puts a fixed list in place of the phone's languages and checks how amounts and a distance are
 * written for each app language.
 */
import { deviceLocale } from '@/platform/language/locale';

import { formatDistance, formatMoney, formatPaid } from './format';

test('numbers are written as where the phone is at home, in the languages that it speaks', () => {
  // regionalTag keeps the first tag it finds for a language, so the list must stand before
  // anything is formatted.
  jest
    .spyOn(deviceLocale, 'languages')
    .mockReturnValue(['es-MX-u-mu-celsius', 'de_CH', 'en-IN', 'ar-EG', 'zh-Hant-TW', 'ko']);
  const money = (['es', 'de', 'en', 'ar', 'zh', 'ko', 'fr'] as const).map((locale) =>
    // Which spaces and apostrophes these are differs between versions of Node.
    formatMoney(locale, 1_232_400, 'MXN').replace(/\s/g, ' ').replace(/’/g, "'"),
  );
  // French isn't in the phone's list, so its tag stays plain "fr".
  expect(money).toEqual([
    '$1,232,400',
    "MX$ 1'232'400",
    'MX$12,32,400',
    '\u200f1,232,400 MX$',
    'MX$1,232,400',
    'MX$1,232,400',
    '1 232 400 $MX',
  ]);
  expect(formatPaid('es', 1250.5, 'MXN')).toBe('$1,250.50');
  expect(formatDistance('es', 2540)).toBe('2.5\u00a0km');
});
