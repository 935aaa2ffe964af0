/*
 * Checks that `lengthsIn` gives the minutes of hours with a half, a decimal or added minutes, in
 * the order of the text, and nothing for a time of the clock such as "8.30".
 */
import { plainText } from '../../words/plainText';
import type { HourLanguage } from './hoursIn';
import { lengthsIn } from './lengthsIn';

test.each<[HourLanguage, string, number[]]>([
  ['en', 'Two and a half hours for the museum, 2.5 hrs for the park', [150, 150]],
  ['en', 'An hour and 15 minutes, not 3½ hours', [75, 210]],
  ['en', 'Dinner at 8.30, for two', []],
  ['de', 'Zweieinhalb Stunden im Museum und 1,5 Stunden im Park', [150, 90]],
  ['es', 'Tres horas y media en el museo', [210]],
  ['fr', '2h30 au musée', [150]],
  ['ja', '美術館は2時間半で', [150]],
  ['ko', '박물관은 두 시간 반', [150]],
  ['zh', '博物馆两个半小时', [150]],
  ['ar', 'ثلاث ساعات ونص للمتحف', [210]],
])('%s: %s', (language, text, minutes) => {
  expect(lengthsIn(plainText(text), language).map((one) => one.minutes)).toEqual(minutes);
});
