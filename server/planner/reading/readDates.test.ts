/*
 * Checks that readDates finds the same start, length or month in many wordings and languages. Each
 * row begins with the expected result in short form, and all texts after it must lead there.
 * datesIn makes a text plain, reads it as if on the fixed day, and shortens what comes back.
 */
import { plainText } from '../words/plainText';
import { readDates } from './readDates';

/** A Thursday. */
const today = '2026-12-24';

/** "12-25 3": from that day on, for three days. */
function datesIn(text: string): string {
  // The way back, the remaining text and `isBack` are not compared, so a row can't tell a lone
  // return date from a start.
  const { fromDate, days, month } = readDates(plainText(text), today);
  // The year is cut off: "2027-01-08" with 3 days becomes "01-08 3". A month shows only where no
  // date was found, as in "m1 3", and a text without dates gives an empty string.
  return [fromDate?.slice(5) ?? (month && `m${month}`), days].filter(Boolean).join(' ');
}

// Lengths count both ends: "from 30 December until Sunday" runs to 3 January, which makes 5 days.
// As the fixed day is a Thursday, "this Friday" is 25 December and "next Friday" 1 January.
test.each([
  [
    '01-08 3',
    'from Friday 8 to Sunday 10 January',
    'Fri 8 - Sun 10 Jan',
    'from Friday 8 to Sunday 10',
    'from the 8th to the 10th',
    '8th till 10th',
    '8. bis 10.1.',
    '1월 8~10일 일정',
    'من 8 إلى 10',
    'du vendredi 8 au dimanche 10 janvier',
    'del viernes 8 al domingo 10 de enero',
    'vom Freitag, 8., bis Sonntag, 10. Januar',
    'Fr 8.1. - So 10.1.',
    '1月8日(金)から10日(日)まで',
    '1月8日星期五到10日星期天',
    '1월 8일 금요일부터 10일 일요일까지',
    'من الجمعة 8 يناير إلى الأحد 10 يناير',
  ],
  [
    '12-29 5',
    'Tuesday 29 December to Saturday 2 January',
    'du mardi 29 décembre au samedi 2 janvier',
    'del martes 29 de diciembre al sábado 2 de enero',
    'von Dienstag, dem 29. Dezember, bis Samstag, den 2. Januar',
    '12月29日（火）〜1月2日（土）',
    '12月29日周二到1月2日周六',
    '12월 29일 화요일부터 1월 2일 토요일까지',
    'من الثلاثاء 29 ديسمبر إلى السبت 2 يناير',
  ],
  [
    '12-26',
    'the day after tomorrow',
    'après-demain',
    'pasado mañana',
    'übermorgen',
    '明後日',
    '后天',
    '모레',
    'بعد غد',
  ],
  ['01-10', 'on the 10th', 'le 10', 'el 10', 'am 10.', '10日に東京', '10号去东京', '10일에 도쿄'],
  ['12-28 4', 'back on 31 December, leaving on 28 December'],
  ['12-25', 'tomorrow', 'demain', 'mañana por la mañana', 'morgen', '明日', '明天', '내일', 'غدا'],
  ['12-25', 'from tomorrow 5 days', 'ab morgen 5 Tage', '明日から5日間', '明天5天', 'غدا 5 أيام'],
  ['', 'اليوم 2'],
  [
    '01-01',
    'next Friday',
    'vendredi de la semaine prochaine',
    'el viernes de la próxima semana',
    'nächste Woche Freitag',
    '来週の金曜日',
    '下周五',
    '다음 주 금요일',
    'الجمعة من الأسبوع القادم',
  ],
  ['12-25', 'this Friday', 'vendredi prochain', 'el viernes que viene', 'kommenden Freitag'],
  [
    '12-25 3',
    'from Friday to Sunday',
    'Fri-Sun',
    'vendredi, samedi et dimanche',
    'de viernes a domingo',
    'Freitag bis Sonntag',
    '金曜日から日曜日まで',
    '周五到周日',
    '금요일부터 일요일까지',
    'من الجمعة إلى الأحد',
  ],
  [
    '12-27',
    '3 days from now',
    'dans trois jours',
    'dentro de tres días',
    '3日後',
    '三天后',
    '3일 후',
  ],
  ['12-25 10', 'from tomorrow to 3 January'],
  ['12-30 5', 'from 30 December until Sunday'],
  ['m1 3', 'January, from Friday to Sunday'],
  ['01-02 2', 'next weekend', 'nächstes Wochenende', '来週末', '下周末', '다음 주말'],
  ['', 'museos por la mañana', 'am Morgen ins Museum', '三周'],
])('%s: %s', (dates, ...texts) => {
  // Each result stands beside its text, so that a failure shows every wording of the row that went
  // wrong, not just the first.
  expect(texts.map((text) => [text, datesIn(text)])).toEqual(texts.map((text) => [text, dates]));
});
