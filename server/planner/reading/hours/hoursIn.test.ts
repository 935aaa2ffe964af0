/*
 * Runs one sentence for each row through `plainText` and `hoursIn`, and compares the times found
 * as one string, in the order in which they stand. Lengths in the same sentence, such as "2時間" or
 * "deux heures plus tard", must add nothing to it.
 */
import { plainText } from '../../words/plainText';
import { hoursIn, type HourLanguage } from './hoursIn';

/**
 * Minutes after midnight as a clock shows them: 525 gives "8:45".
 */
const clock = (minutes: number) =>
  `${Math.floor(minutes / 60)}:${String(minutes % 60).padStart(2, '0')}`;

/** With "!", where nobody can take it for the other half of the day. */
test.each<[HourLanguage, string, string]>([
  [
    'en',
    'Half past eight, 8 pm, quarter to nine or noon, for 1.50 euros',
    '8:30 20:00! 8:45 12:00!',
  ],
  ['de', 'Um halb neun, um 20 Uhr 30, 17:30h oder um acht Uhr abends', '8:30 20:30! 17:30! 20:00!'],
  ['de', 'Um halb achte, am liebsten erst um dreiviertel fünfe', '7:30 4:45'],
  ['es', 'A las ocho y media, a las 9 de la noche o a las 20:30 h', '8:30 21:00! 20:30!'],
  ['fr', 'À 20 h 30 ou huit heures et demie, et non deux heures plus tard', '20:30! 8:30'],
  ['ja', '夜8時半か午後3時に2時間', '20:30! 15:00!'],
  ['ko', '8시 반이나 오후 세 시에 2시간', '8:30 15:00!'],
  ['zh', '晚上八点半, 三点一刻, 早一点', '20:30! 3:15'],
  ['ar', 'الساعة الثامنة والنصف أو الساعة ٨ مساءً', '8:30 20:00!'],
])('%s: %s', (language, text, expected) => {
  const found = hoursIn(plainText(text), language);
  expect(found.map(({ at, isExact }) => `${clock(at)}${isExact ? '!' : ''}`).join(' ')).toBe(
    expected,
  );
});
