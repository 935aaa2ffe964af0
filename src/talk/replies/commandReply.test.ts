/*
 * Checks the text, link and notes that `buildCommandReply` makes of an answered request, and the
 * short name that `describePlanRequest` finds in a wish for a trip. English wording is compared
 * exactly, while the pass through all locales looks only at whether the link survives. The locale
 * is shared by the tests and goes back to English after each one.
 */
import { setLocale } from '@/core/texts/texts';
import { LOCALE_CODES } from '@/core/texts/locales';

import { type AnsweredRequest, buildCommandReply } from './commandReply';
import { describePlanRequest } from './planRequest';

/**
 * A request that succeeded and opened `/there`, unless `rest` overrides that. `matchResult` names
 * another command on purpose: the reply has to follow the outer `command`.
 */
const reply = (command: string, args: object = {}, rest: Partial<AnsweredRequest> = {}) =>
  buildCommandReply({
    command,
    success: true,
    navigatedTo: '/there',
    matchResult: { command: 'AnswerQuestion', args: { ...args } },
    ...rest,
  });
/**
 * A reference resolved to Rome. Each test adds its own `trigger`, the word that referred to it.
 */
const rome = { slot: 'region', value: 'Rome', borrowedFrom: { text: 'a week in Rome', at: 1 } };

afterEach(() => setLocale('en'));

// The last column is the link's label, or null where no link may appear although `/there` was
// opened. “This one” only refers to something, so it gives way to “the place”. A blank `dayId`
// names no day and ends in “Done.”, and a region displaces the cuisine.
test.each([
  ['PlanTrip', { region: 'Kyoto', no_of_days: '3' }, 'Started planning 3 days in Kyoto.', null],
  ['ModifyTrip', {}, 'Opened your trip to change it.', 'your trip'],
  ['DestinationAudioGuide', { destination: 'Alfama' }, 'Playing the guide for Alfama.', 'Alfama'],
  ['NavigateToUserTripPreferenceOverview', {}, 'Opened your trips.', 'your trips'],
  ['NavigateToDestination', { destination: 'This one' }, 'Here’s the place.', 'the place'],
  ['DirectionsToDestination', { destination: 'Alfama' }, 'Directions to Alfama opened.', 'opened'],
  ['NavigateToUserDayItinerary', { dayId: 3 }, 'Opened Day 3.', 'Day 3'],
  ['NavigateToUserDayItinerary', { dayId: ' ' }, 'Done.', null],
  ['SearchFlights', { end_location: 'Oslo' }, 'Flights to Oslo opened.', 'opened'],
  [
    'SearchFlights',
    { start_location: 'Rome', end_location: 'Oslo' },
    'Flights Rome → Oslo opened.',
    'opened',
  ],
  ['SearchHotels', { region: 'Porto' }, 'Hotels in Porto opened.', 'opened'],
  ['SearchRestaurants', { cuisine: 'Sushi' }, 'Sushi near you opened.', 'opened'],
  ['SearchRestaurants', { cuisine: 'Sushi', region: 'x' }, 'Restaurants in x opened.', 'opened'],
  ['ShowDownloads', {}, 'Done.', null],
])('%s %p answers "%s"', (command, args, text, label) => {
  const { text: said, link } = reply(command, args);
  expect([said, link]).toEqual([text, label ? { label, href: '/there' } : undefined]);
});

test('a failure says why, and who has to sign in hears for what', () => {
  const failed = { success: false, error: 'No matching trips found' };
  // `toEqual` also proves that a failure carries no link, although `navigatedTo` is set.
  expect(reply('ModifyTrip', {}, failed)).toEqual({ text: failed.error });
  expect(reply('ModifyTrip', {}, { success: false })).toEqual({ text: 'That didn’t work.' });
  // Signing in is looked at before success, so the error text doesn't show.
  expect(reply('ModifyTrip', {}, { ...failed, needsLogin: true })).toEqual({
    text: 'Sign in to change your trip.',
  });
});

test('what was understood from earlier words is told', () => {
  const there = { ...rome, trigger: 'there' } as never;
  const conversationContext = {
    originalText: 'and hotels? ',
    resolvedText: 'Hotels in Rome',
    summary: '',
  };
  // The resolved text differs from the original, so both parts of the note appear, joined by a
  // dot.
  expect(reply('SearchHotels', {}, { contextResolution: there, conversationContext }).note).toBe(
    'Understood as “Hotels in Rome” · “there” = Rome',
  );
  // Without a trigger word the note names the earlier sentence instead. The texts are equal here,
  // so the “Understood as” part is missing.
  const silent = { ...rome, trigger: '' } as never;
  const same = { ...conversationContext, originalText: 'Hotels in Rome' };
  expect(
    reply('SearchHotels', {}, { contextResolution: silent, conversationContext: same }).note,
  ).toBe('from “a week in Rome”');
  // “there” is no name, so the resolved value stands in the sentence and in the link.
  expect(
    reply('NavigateToDestination', { destination: 'there' }, { contextResolution: there }),
  ).toMatchObject({ text: 'Here’s Rome.', link: { label: 'Rome' } });
});

test('an answer is spoken, and a link leads where the answer was found', () => {
  const navigationParams = { tripId: '7' };
  expect(reply('AnswerQuestion', {}, { responseText: 'It’s open.' })).toEqual({
    text: 'It’s open.',
    spoken: true,
  });
  expect(reply('LiveTranslate', {}, { navigationParams }).link).toMatchObject({
    params: navigationParams,
  });
});

// A translation that leaves out the word that leads on would lose the way to what was opened.
test.each(LOCALE_CODES)('in %s every reply keeps its link', (code) => {
  setLocale(code);
  // The second round keeps only `dayId`, so the sentences without a place or region are tested as
  // well. `dayId` has to stay, as a reply about a day has no link without it.
  const args = { region: 'Porto', end_location: 'Oslo', destination: 'Alfama', dayId: 2 };
  for (const command of [
    'ModifyTrip',
    'DestinationAudioGuide',
    'NavigateToUserTripPreferenceOverview',
    'NavigateToDestination',
    'DirectionsToDestination',
    'NavigateToUserDayItinerary',
    'SearchFlights',
    'SearchHotels',
    'SearchActivities',
    'SearchRestaurants',
    'LiveTranslate',
  ])
    for (const given of [args, { dayId: 2 }])
      expect([command, reply(command, given).link?.href]).toEqual([command, '/there']);
  // This command links only with the verdict `opened`, so it can't join the loop above.
  const opened = { command: 'ShowDownloads', verdict: 'opened' } as const;
  expect(reply('ShowDownloads', {}, { download: opened }).link).toBeDefined();
});

// A count of 0 days is left out of the name. Words that merely ask for planning are cut off in
// each language shown, yet a bare “plan” stays, so that the name isn't empty. Where the query
// names two cities and `region` holds one of them, the name is just “a trip”.
test.each([
  [{ region: 'Lisbon', no_of_days: 5 }, '5 days in Lisbon'],
  [{ region: 'Lisbon', no_of_days: 0 }, 'a trip to Lisbon'],
  [{ query: 'Lisbon for 5 days', region: 'Lisbon', no_of_days: 5 }, '5 days in Lisbon'],
  [{ query: 'ローマとフィレンツェ 7日間', region: 'ローマ', no_of_days: 7 }, 'a trip'],
  [{ query: 'Plan a trip for two weeks in Japan' }, 'two weeks in Japan'],
  [{ query: 'make a Paris weekend' }, 'Paris weekend'],
  [{ query: 'plan' }, 'plan'],
  [{}, 'a trip'],
  [{ query: 'Plane mir bitte eine Reise nach Köln' }, 'Köln'],
  [{ query: 'Organízame un viaje a Perú' }, 'Perú'],
  [{ query: 'Planifiez-moi un week-end à Nîmes' }, 'week-end à Nîmes'],
  [{ query: '请帮我规划一次京都五日游' }, '京都五日游'],
  [{ query: '京都の旅行を計画して' }, '京都'],
  [{ query: '제주도 여행을 계획해 줘' }, '제주도 여행'],
  [{ query: 'خطط لي رحلة إلى روما' }, 'روما'],
])('%p is called "%s"', (args, text) => {
  expect(describePlanRequest(args)).toBe(text);
});
