import { clockOf } from '../planner/guide/openHours';
import { planner } from '../testing/plannedTrip';
import { entriesOf } from '../trips/hours/dayEntries';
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
  ['Add two more days', { kind: 'new_trip', towns: 'Rome and Florence' }],
  ['Drop the Louvre', undefined],
])('a refusal says where the wish comes true: %s', (request, help) => {
  const { days, ask } = planned('Rome and Florence, 7 days from 3 May 2027');
  const { result } = ask(request);
  const found = 'refused' in result ? result.help : null;
  const day = found?.kind === 'stay' && days.findIndex(({ id }) => id === found.day_id) + 1;
  expect(day ? { ...found, day_id: day } : found).toEqual(help);
});

test('who hears what has gone also hears what is at quite another hour', () => {
  const { reply } = planned('Rome and Florence, 7 days from 3 May 2027').ask(
    'Be done by five on Monday',
  );
  expect(reply).toMatch(/Capitoline Museums[^]*16:20 Trevi Fountain/);
});
