/*
 * Reads whole sentences and compares the orders, told as text, with the expected ones. Each
 * language runs its own requests, and the later tests use a long message and a plan with times.
 */
import { requestsIn, readingOf, tripCalled } from './requests/requests.testkit';
import { read } from './read';
import { told } from './told';
import { languageCodes, phrasesIn } from './words/wordsOf';

const isWord = (key: string) =>
  !/^-|[-$^]$|^(?:links|umlauts|nth|dates|tells|particles)$/.test(key);

describe.each(languageCodes)('%s', (language) => {
  test.each(requestsIn(language))('$request = $orders', (expected) => {
    expect(told(readingOf(expected, language))).toBe(expected.orders);
  });

  test('no phrase stands in two lists', () => {
    const lists = new Map<string, Set<string>>();
    // The keys go into a Set, so a phrase repeated under one key passes and only different keys
    // clash.
    for (const [key, phrase] of phrasesIn(language))
      if (isWord(key)) lists.set(phrase, (lists.get(phrase) ?? new Set()).add(key));
    expect([...lists].filter(([, keys]) => keys.size > 1).map(([phrase]) => phrase)).toEqual([]);
  });
});

test('all of a long message is read, and what was pasted asks for nothing', () => {
  // Above 48 tokens a message is read in pieces, so an order at the very end is found only if the
  // later pieces are read too.
  const story = 'We have been to Rome before and liked it very much. '.repeat(6);
  expect(told(read(`${story}Drop the Pantheon.`, tripCalled('rome'), 'en'))).toBe('drop Pantheon');
  expect(read(story.repeat(40), tripCalled('rome'), 'en').orders).toEqual([]);
});

test.each([
  ['Swap Monday’s dinner with Tuesday’s', 'swap Armando al Pantheon + Ai Marmi on 1,2'],
  ['Armando al Pantheon is too expensive', 'eat cheap dinner on 1'],
])('who speaks of a restaurant means the meal that they have there: %s', (request, orders) => {
  const plan = tripCalled('rome');
  // The stops get 600, 720, 840 and so on, because heardAs adds the meal to a table only when its
  // stop has a time.
  const days = plan.days.map((day) => ({
    ...day,
    stops: day.stops.map((stop, at) => ({ ...stop, at: 600 + at * 120 })),
  }));
  expect(told(read(request, { ...plan, days }, 'en'))).toBe(orders);
});
