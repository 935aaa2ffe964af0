import { render } from '../days/render';
import { note } from '../days/stayEntries';
import { anyWeekday } from '../guide/openHours';
import { say } from './said';
import { english } from './tripWords';

test('a stored day is told without the sentences that are gone since', () => {
  const gone = { say: 'gone_since' as 'home_day', with: { place: 'Rome' } };
  const entries = [note(gone), note(gone, say('home_day')), note(say('journey_day'))];
  const day = { date: null, weekday: anyWeekday, monthDay: '06-15' };
  const told = (each: typeof entries) => render(each, { day }, english);
  expect(told(entries)).toBe(told([note(say('home_day')), note(say('journey_day'))]));
});
