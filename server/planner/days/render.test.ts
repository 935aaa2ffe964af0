import { planTrip } from '../planTrip';
import { tripWords } from '../words/tripWords';
import type { Entry } from './entry.types';
import { render } from './render';

const today = '2027-02-01';

/** What the days of a plan consist of, as a store gives it back, with the ids of their stops. */
function entriesIn(query: string, locale: string) {
  const result = planTrip({ query, focusTags: [], today, locale });
  if (!('planned' in result)) throw new Error(query);
  const days = result.planned.chapters.flatMap((chapter) => chapter.days);
  const entries = days.flatMap(({ content }) =>
    content.entries.map((entry) =>
      entry.is === 'stop' ? { ...entry, stop: entry.stop.id ?? null } : entry,
    ),
  );
  return JSON.parse(JSON.stringify(entries)) as unknown[];
}

test.each([
  'A week in Lisbon and Porto from 22 December 2027 on 900 euros, vegan',
  '3 days in Rome from 3 May 2027, I have a meeting on 4 May from 3 to 4 pm',
  '5 days in Ljubljana by car',
])('a day consists of the same in every language: %s', (query) => {
  expect(entriesIn(query, 'ja')).toEqual(entriesIn(query, 'en'));
});

test('entries are told in the language of whoever reads them, and other people’s words as they are', () => {
  const own = { stop_kind: 'custom', id: 1 };
  const entries: Entry[] = [
    { is: 'text', text: 'Call <mum> & dad', from: null, to: null },
    { is: 'stop', stop: { ...own, name: 'Lunch' }, from: 540, to: 600 },
    { is: 'stop', stop: own, called: { say: 'work_meeting' }, from: 900, to: 960 },
    { is: 'meal', meal: 'dinner', from: 1140, to: 1230 },
  ];
  const day = { date: '2027-05-04', weekday: 'tue' as const, monthDay: '05-04' };
  const told = render(entries, { day }, tripWords('fr')).replace(/<\/p>/g, '\n');
  expect(told.replace(/<[^>]+>/g, '').split('\n')).toEqual([
    'Call &lt;mum&gt; &amp; dad',
    '09:00–10:00 Lunch ',
    expect.stringMatching(/^Temps libre .*15:00/),
    expect.stringMatching(/^15:00–16:00 Votre rendez-vous/),
    expect.stringMatching(/^Temps libre .*19:00/),
    expect.stringMatching(/^19:00–20:30 Dîner/),
    '',
  ]);
});
