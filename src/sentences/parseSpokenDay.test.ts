/*
 * Requests in several languages pin down which words count as a numbered trip day and which must
 * yield null.
 */
import { parseSpokenDay } from './parseSpokenDay';

test.each([
  ['show day 3 of my Rome trip', 3, 'day 3'],
  ['the third day', 3, 'third day'],
  ['the 2nd day', 2, '2nd day'],
  ['¿Qué hacemos el día tres?', 3, 'día tres'],
  ['Le deuxième jour', 2, 'deuxième jour'],
  ['am dritten Tag', 3, 'dritten Tag'],
  ['第十二天', 12, '第十二天'],
  ['二十日目は？', 20, '二十日目'],
  ['셋째 날', 3, '셋째 날'],
  ['٣ اليوم ٤', 4, 'اليوم ٤'],
  ['اليوم الثالث', 3, 'اليوم الثالث'],
])('%s', (request, day, phrase) => {
  // The phrase keeps the request's own digits: "٤" stays, though day is 4.
  expect(parseSpokenDay(request)).toEqual({ day, phrase });
});

// Zero fails as falsy, 75 exceeds the limit of 60, and "de mayo" makes a date.
test.each([
  'day 0',
  'day 75',
  'day trip to Nara',
  'today',
  'a 3 day trip',
  'el día 3 de mayo',
  'day after tomorrow',
  'What do we do that day once the museum closes?',
  'اليوم السابق',
])('%s names no day of a trip', (request) => {
  expect(parseSpokenDay(request)).toBeNull();
});
