/*
 * Two tables drive the tests, and each row is both the test's name and its input. The first sends
 * a whole text through linesOf and readItinerary, the second a single line through readSteps. A
 * small helper folds each result into one string, so a single comparison covers order, count,
 * titles, times and remarks, and a failure shows the plan as a person would read it.
 */
import { linesOf, readItinerary } from './readItinerary';
import { readSteps } from './readSteps';

/**
 * Fixed, because the rows name dates without a year. Reading looks back 14 days from here, to
 * 2027-02-24, so "3 March" is still this year's and "3 May" the one ahead.
 */
const today = '2027-03-10';

/** "2027-05-03, 5 days: 1 Belém, 3 Sintra" */
function read(text: string): string | null {
  const plan = readItinerary(linesOf(text), today);
  if (!plan) return null;
  const days = plan.days.map(({ index, days: count, title, lines }) => {
    // The index counts from 0, the output from 1: "Day 3-5" has index 2 and 3 days, which gives 2
    // + 1 and 2 + 3.
    const number = count > 1 ? `${index + 1}-${index + count}` : index + 1;
    // A day without a title or without lines leaves no gap, as empty parts drop out: "1 (Forum)",
    // or just "2".
    return [number, title, lines.length > 0 && `(${lines.join('; ')})`].filter(Boolean).join(' ');
  });
  // The length is that of the trip, not the number of written days: Day 1 and Day 3 alone make 3.
  return `${plan.fromDate ?? 'any'}, ${plan.length} days: ${days.join(', ')}`;
}

test.each([
  ['Day 1: Belém\nDay 3 - Sintra', 'any, 3 days: 1 Belém, 3 Sintra'],
  ['**Day 1**\n- 9:00 Belém\n* Alfama\nDay two', 'any, 2 days: 1 (9:00 Belém; Alfama), 2'],
  ['Rome, 3 to 8 May\nDay 1: Forum\nDay 2', '2027-05-03, 6 days: 1 Forum, 2'],
  ['Day 1 (Mon 3 May): Forum\nDay 2 (Tuesday)', '2027-05-03, 2 days: 1 Forum, 2'],
  ['Day 1-2: Rome\nDay 3-5: Florence', 'any, 5 days: 1-2 Rome, 3-5 Florence'],
  ['Day 1: Rome Day 2: Siena Day 3: home', 'any, 3 days: 1 Rome, 2 Siena, 3 home'],
  ['Mon 3 May\nForum\nWed, May 5, 2027: Vatican', '2027-05-03, 3 days: 1 (Forum), 3 Vatican'],
  ['May 3 - 10:30 Forum\nMay 4 - Vatican', '2027-05-03, 2 days: 1 10:30 Forum, 2 Vatican'],
  // The trip has begun a week ago.
  ['3 March: Forum\n4 March: Vatican', '2027-03-03, 2 days: 1 Forum, 2 Vatican'],
  // "Mar" is Tuesday, too.
  ['Sun 14 Mar: Forum\nMar 15: Vatican', '2027-03-14, 2 days: 1 Forum, 2 Vatican'],
  ['Mar 16 de marzo: Prado\nMié 17 mar: Retiro', '2027-03-16, 2 days: 1 Prado, 2 Retiro'],
  ['Samstag: Prater\nSonntag: Heimfahrt', 'any, 2 days: 1 Prater, 2 Heimfahrt'],
  ['Tag 1: Prater\n2. Tag: Hofburg\nDritter Tag', 'any, 3 days: 1 Prater, 2 Hofburg, 3'],
  ['Jour 1 : Louvre\nJour 2 : Orsay', 'any, 2 days: 1 Louvre, 2 Orsay'],
  ['Primer día: Prado\nDía 2: Retiro', 'any, 2 days: 1 Prado, 2 Retiro'],
  ['第一天:浅草寺\n第2天 上野', 'any, 2 days: 1 浅草寺, 2 上野'],
  ['5月3日(月) 浅草寺\n5月4日(火) 渋谷', '2027-05-03, 2 days: 1 浅草寺, 2 渋谷'],
  ['1日目\n浅草寺\n2日目（火）：渋谷', 'any, 2 days: 1 (浅草寺), 2 渋谷'],
  ['1日目（5/3 月）\n浅草寺\n2日目（5/4 火）渋谷', '2027-05-03, 2 days: 1 (浅草寺), 2 渋谷'],
  ['2027年5月3日（月）浅草寺\n2027/5/4（火）渋谷', '2027-05-03, 2 days: 1 浅草寺, 2 渋谷'],
  ['1일차: 경복궁\n2일차 북촌', 'any, 2 days: 1 경복궁, 2 북촌'],
  ['東京へ。1日目は浅草寺、2日目は渋谷。', 'any, 2 days: 1 浅草寺, 2 渋谷'],
  ['東京2日間：1日目 浅草寺 2日目 渋谷', 'any, 2 days: 1 浅草寺, 2 渋谷'],
  ['京都と東京、2日目と3日目は渋谷', null],
  ['1일차는 경복궁, 2일차는 북촌', 'any, 2 days: 1 경복궁, 2 북촌'],
  ['Rome. Day 1: Forum, Day 2: Vatican', 'any, 2 days: 1 Forum, 2 Vatican'],
  ['اليوم 1: المتحف\nاليوم الثاني: القلعة', 'any, 2 days: 1 المتحف, 2 القلعة'],
  ['5 days in Lisbon', null],
  ['We fly on 3 May and are back on 8 May', null],
])('%s', (text, plan) => expect(read(text)).toBe(plan));

/**
 * Times are minutes since midnight, so 570 becomes "9:30". Only null is blank; 0 would still print
 * as "0:00".
 */
const clock = (minutes: number | null) =>
  minutes === null ? '' : `${Math.floor(minutes / 60)}:${String(minutes % 60).padStart(2, '0')}`;

test.each([
  ['9:00 Forum, 12:30 lunch in Monti', '9:00 Forum | 12:30 lunch in Monti'],
  ['9am-11am Forum → Pantheon', '9:00-11:00 Forum | Pantheon'],
  ['10:00 – 12:00 Uffizi', '10:00-12:00 Uffizi'],
  [
    "Forum at 10:00 (tickets, ref 12) then St. Peter's",
    "10:00 Forum [tickets, ref 12] | St. Peter's",
  ],
  ['um 14 Uhr Prater & Hofburg', '14:00 Prater | Hofburg'],
  ['9h30 Louvre', '9:30 Louvre'],
  ['下午3点 浅草寺、上野', '15:00 浅草寺 | 上野'],
  ['Tram 28, 3.50€', 'Tram 28 | 3.50€'],
])('%s', (line, steps) => {
  // The untouched piece in "said" is left out here, so these rows don't check it.
  const said = readSteps(line).map(({ text, from, to, remark }) => {
    const time = [from, to].map(clock).filter(Boolean).join('-');
    return [time, text, remark && `[${remark}]`].filter(Boolean).join(' ');
  });
  expect(said.join(' | ')).toBe(steps);
});
