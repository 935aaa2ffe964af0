/*
 * Checks how notes with unknown sentences are rendered, and how places and durations read in three
 * languages.
 */
import { render } from '../days/render';
import { note } from '../days/stayEntries';
import { anyWeekday } from '../guide/openHours';
import { say, tell } from './said';
import { english, tripWords } from './tripWords';

test('a stored day is told without the sentences that are gone since', () => {
  const gone = { say: 'gone_since' as 'home_day', with: { place: 'Rome' } };
  // The first note holds nothing but the unknown sentence and has to vanish whole, while the
  // second has to keep the known one beside it.
  const entries = [note(gone), note(gone, say('home_day')), note(say('journey_day'))];
  const day = { date: null, weekday: anyWeekday, monthDay: '06-15' };
  const told = (each: typeof entries) => render(each, { day }, english);
  expect(told(entries)).toBe(told([note(say('home_day')), note(say('journey_day'))]));
});

test.each([
  ['en', 'Le Marais, Sacré-Cœur and Montmartre', '7½ hours'],
  ['zh', 'Le Marais 和 Sacré-Cœur and Montmartre', '7.5 小时'],
  ['ja', 'Le Marais、Sacré-Cœur and Montmartre', '7.5時間'],
])('two places and some hours in %s', (language, places, hours) => {
  const words = tripWords(language);
  expect(tell({ all: ['Le Marais', 'Sacré-Cœur and Montmartre'] }, words)).toBe(places);
  // 450 minutes are 15 half hours, so 7.5 hours, which only English writes with ½.
  expect(words.duration(450)).toBe(hours);
});
