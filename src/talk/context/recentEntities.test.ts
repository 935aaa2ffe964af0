/*
 * Checks what a request borrows from the ones before it: a region, a destination, or the place a
 * question is about. buildRecentEntities condenses the history, and resolveCommandArgs fills gaps
 * from the result at a given time. applyCommandContext reads the entities held by the module
 * instead and judges their age by the clock, so the tests that use it first call setRecentEntities
 * with a current time.
 */
import { clock } from '@/platform/clock/clock';
import type { CommandArgs, VoiceCommandType } from '@/records/voiceCommand';

import type { CommandHistoryEntry } from '../history/commandHistory.types';
import {
  applyCommandContext,
  buildRecentEntities,
  recentEntityNames,
  resolveCommandArgs,
  setRecentEntities,
} from './recentEntities';

const NOW = Date.UTC(2027, 4, 10);
const minutesAgo = (minutes: number) => NOW - minutes * 60_000;
/**
 * The id and text derive from the minutes, so an entry needs a number of its own to be told apart.
 */
const entry = (
  minutes: number,
  command: VoiceCommandType,
  args: CommandArgs,
  success = true,
): CommandHistoryEntry => ({
  id: String(minutes),
  timestamp: minutesAgo(minutes),
  text: `${command}, ${minutes} minutes ago`,
  command,
  success,
  matchResult: { command, args },
});

/**
 * Only two entries leave a name to borrow: Kyoto as region and Kinkaku-ji as destination. The
 * others lie in the future, say only "there", failed, or are 31 minutes old.
 */
const history = [
  entry(-5, 'PlanTrip', { region: 'Tomorrow’s Town' }),
  entry(1, 'SearchHotels', { region: 'there' }),
  entry(2, 'PlanTrip', { region: 'Oslo' }, false),
  entry(10, 'PlanTrip', { region: 'Kyoto' }),
  entry(12, 'DestinationAudioGuide', { destination: 'Kinkaku-ji' }),
  entry(31, 'PlanTrip', { region: 'Rome' }),
];
const recency = { now: NOW };
const recent = buildRecentEntities(history, recency);

// The last column is the borrowed name, or null where the request must stay as it is. "Louvre"
// already names a place, and a taxi or rain has nothing to do with the last destination.
test.each<[VoiceCommandType, CommandArgs, string | null]>([
  ['SearchHotels', { region: 'there' }, 'Kyoto'],
  ['SearchHotels', { region: '那里' }, 'Kyoto'],
  ['SearchHotels', {}, 'Kyoto'],
  ['NavigateToDestination', {}, 'Kinkaku-ji'],
  ['DirectionsToDestination', { destination: ' Dorthin ' }, 'Kinkaku-ji'],
  ['NavigateToDestination', { destination: 'Louvre' }, null],
  ['AnswerQuestion', { query: 'When does it close?', about: 'hours', place: 'it' }, 'Kinkaku-ji'],
  ['AnswerQuestion', { query: '何時に閉まりますか', about: 'hours' }, 'Kinkaku-ji'],
  ['AnswerQuestion', { query: 'Wann schließt sie?', about: 'hours', place: 'sie' }, 'Kinkaku-ji'],
  ['AnswerQuestion', { query: 'Is it open on Monday?' }, 'Kinkaku-ji'],
  ['AnswerQuestion', { query: '¿Cómo llegamos allí?' }, 'Kinkaku-ji'],
  ['AnswerQuestion', { query: 'Comment y aller ?' }, 'Kinkaku-ji'],
  ['AnswerQuestion', { query: '¿Y está lejos?' }, 'Kinkaku-ji'],
  ['AnswerQuestion', { query: '入場料はいくら？' }, 'Kinkaku-ji'],
  ['AnswerQuestion', { query: 'How much is a taxi?' }, null],
  ['AnswerQuestion', { query: 'Is it raining?' }, null],
  // They say where they are about, or don't read the region.
  ['SearchRestaurants', { useCurrentLocation: true }, null],
  ['SearchHotels', { use_current_location: true }, null],
  ['PlanTrip', { query: 'a week by the sea' }, null],
  // A trip is planned where it is wished for, or "there".
  ['PlanTrip', {}, null],
  ['PlanTrip', { region: 'there' }, 'Kyoto'],
  ['SearchFlights', { end_location: 'Rome' }, null],
  ['AnswerQuestion', {}, null],
])('%s with %j borrows %s', (command, args, value) => {
  const resolved = resolveCommandArgs({ command, args }, recent, recency);
  expect(resolved?.resolution.value ?? null).toBe(value);
  // The name may land in region, destination or place, so all values are searched.
  if (resolved) expect(Object.values(resolved.args)).toContain(value);
});

test('a name is borrowed for half an hour', () => {
  const match = { command: 'SearchHotels', args: { region: 'there' } } as const;
  // Kyoto was said 10 minutes before NOW: 19 minutes later it is 29 minutes old and still counts,
  // 21 minutes later it is 31 and doesn't.
  expect(resolveCommandArgs(match, recent, { now: NOW + 19 * 60_000 })).not.toBeNull();
  expect(resolveCommandArgs(match, recent, { now: NOW + 21 * 60_000 })).toBeNull();
});

test('the match keeps all else and tells where the name is from', () => {
  // Taken from the clock and not from NOW, because applyCommandContext accepts no time of its own.
  const at = clock.now();
  setRecentEntities({ region: { value: 'Kyoto', at, fromText: 'plan a trip to Kyoto' } });
  const match = { command: 'SearchHotels' as const, args: { region: 'there' }, confidence: 0.8 };
  expect(applyCommandContext(match)).toEqual({
    match: { ...match, args: { region: 'Kyoto' } },
    resolution: {
      slot: 'region',
      value: 'Kyoto',
      trigger: 'there',
      borrowedFrom: { text: 'plan a trip to Kyoto', at },
    },
  });
});

test('the planner hears where "there" is, and nobody plans a trip to nowhere', () => {
  const match = {
    command: 'PlanTrip' as const,
    args: { query: 'Plan a week there', region: 'there', no_of_days: 7 },
  };
  const region = { value: 'Kyoto', at: clock.now(), fromText: 'hotels in Kyoto' };
  setRecentEntities({ region });
  // The query is kept and gets the name in brackets, because the planner reads the whole sentence
  // and "there" alone would tell it nothing.
  expect(applyCommandContext(match).match.args).toEqual({
    query: 'Plan a week there (Kyoto)',
    region: 'Kyoto',
    no_of_days: 7,
  });
  setRecentEntities({});
  // With no region known, the query goes as well as "there". lacksPlace is true for a PlanTrip
  // only without a query, so keeping it would prevent the question back.
  expect(applyCommandContext(match).match.args).toEqual({ no_of_days: 7 });
});

test('the recogniser of speech also hears of names that nothing was found for', () => {
  // Oslo counts although its request failed. "there" is no name, and the entries of the future and
  // of 31 minutes ago are left out. The order is newest first.
  expect(recentEntityNames(history, recency)).toEqual(['Oslo', 'Kyoto', 'Kinkaku-ji']);
});
