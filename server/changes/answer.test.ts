import { clockOf } from '../planner/guide/openHours';
import { planner } from '../testing/plannedTrip';
import { entriesOf } from '../trips/day/dayEntries';
import type { StoredDay } from '../trips/trips';
import requests from './answer.requests.json';

const { planned, close } = planner();
afterAll(close);

/** "2 13:00 lunch", "2 16:15 São Jorge Castle" */
const hoursOf = (days: StoredDay[]): string[] =>
  days.flatMap((day, at) =>
    entriesOf(day).flatMap(({ meal, stop, from }) =>
      from === null ? [] : `${at + 1} ${clockOf(from)} ${stop?.name ?? meal}`,
    ),
  );
const namesOf = (days: StoredDay[]): string[] =>
  days.flatMap(entriesOf).flatMap(({ stop }) => stop?.name ?? []);

describe.each(Object.entries(requests))('%s', (query, table) => {
  const trip = planned(query);

  /** What is at another hour or new after a request, and "-Belém Tower" for what has left the plan; or why nothing is. */
  function outcomeOf(request: string): string[] {
    const { result } = trip.ask(request);
    if ('refused' in result) return [result.refused];
    const { days } = result.plan;
    const [hours, names] = [hoursOf(trip.days), namesOf(days)];
    return [
      ...hoursOf(days).filter((line) => !hours.includes(line)),
      ...namesOf(trip.days).flatMap((name) => (names.includes(name) ? [] : `-${name}`)),
    ];
  }

  test.each(Object.entries(table as Record<string, string[]>))('%s', (request, expected) => {
    expect(outcomeOf(request)).toEqual(expected);
  });
});

test.each([
  ['Another hotel in Florence', { kind: 'stay', day_id: 5 }],
  ['Add two more days', { kind: 'new_trip', asked: 'Rome and Florence' }],
  ['Drop the Louvre', undefined],
])('a refusal says where the wish comes true: %s', (request, help) => {
  const { days, ask } = planned('Rome and Florence, 7 days from 3 May 2027');
  const { result } = ask(request);
  const found = 'refused' in result ? result.help : null;
  const day = found?.kind === 'stay' && days.findIndex(({ id }) => id === found.day_id) + 1;
  expect(day ? { ...found, day_id: day } : found).toEqual(help);
});

test.each([
  ['en', 'Add a child of 6', "We'll be three after all", 'My mum is coming, too'],
  ['es', 'Añade un niño de 6 años', 'Al final seremos tres', 'Mi madre también viene'],
  ['fr', 'Ajoute un enfant de 6 ans', 'Finalement nous serons trois', 'Ma mère vient aussi'],
  [
    'de',
    'Ein Kind von 6 Jahren kommt mit',
    'Wir sind doch zu dritt',
    'Meine Mutter kommt auch mit',
  ],
  ['zh', '加一个6岁的孩子', '我们最后是三个人', '我妈妈也一起去'],
  ['ja', '6歳の子供を追加して', 'やっぱり3人で行きます', '母も一緒に行きます'],
  ['ko', '6살 아이를 추가해 줘', '결국 세 명이 가요', '엄마도 같이 가요'],
  ['ar', 'أضف طفلا عمره 6 سنوات', 'سنكون ثلاثة في النهاية', 'أمي ستأتي معنا أيضا'],
])('who tells of other travellers is led to them in %s', (language, ...requests) => {
  const { ask } = planned('Rome and Florence, 7 days from 3 May 2027');
  for (const request of requests)
    expect(ask(request, language).result).toMatchObject({ help: { kind: 'travelers' } });
});

test.each([
  'Dinner for three on Friday',
  "Add a children's museum",
  'A table for four on Tuesday at eight',
  'Something for the kids on Friday',
  "We're tired",
  'Go to Naples with the kids',
])('who speaks of travellers for another reason isn’t: %s', (request) => {
  const { result } = planned('Rome and Florence, 7 days from 3 May 2027').ask(request);
  expect('refused' in result && result.help).not.toEqual({ kind: 'travelers' });
});

test('who hears what has gone also hears what is at quite another hour', () => {
  const { reply } = planned('Rome and Florence, 7 days from 3 May 2027').ask(
    'Be done by five on Monday',
  );
  expect(reply).toMatch(/Capitoline Museums[^]*16:20 Trevi Fountain/);
});
