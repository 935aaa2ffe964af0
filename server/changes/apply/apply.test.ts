/*
 * Runs orders through `apply` on one planned trip and compares, as short texts, what each changed
 * day has gained or lost, or the sentence that refuses the order. The trip is planned once, and
 * every table case starts from those same days, so the cases don't build on each other. One test
 * chains three orders by hand instead, handing on the plan from step to step. The last table sets
 * a current date and minute, which brings in the rules for what is already past.
 */
import { allCities, placesOf } from '../../planner/guide/places';
import { clockOf } from '../../planner/guide/openHours';
import { tripWords } from '../../planner/words/tripWords';
import { planner } from '../../testing/plannedTrip';
import { entriesOf } from '../../trips/day/dayEntries';
import type { Telling } from '../../trips/day/dayTitle';
import type { StoredDay } from '../../trips/trips';
import type { What } from '../order';
import { apply, type Doable } from './apply';

const { planned, close } = planner();
/**
 * Every expected hour and name below depends on this sentence. Indexes 0 to 3 are the days in Rome
 * and 4 to 6 those in Florence, and index 1 is 4 May 2027.
 */
const { days, telling } = planned('Four days in Rome and three in Florence from 3 May 2027');
afterAll(close);

/**
 * Places of all cities, not just of the two on the trip, so that a case can also ask for Siena.
 */
const places = allCities().flatMap((city) => placesOf(city).map(({ place }) => place));
/**
 * The first place with exactly this name wins. A name the guide doesn't have throws at `found.id`,
 * and for the tables that happens while they are being built, before any case runs.
 */
const the = (name: string): What => {
  const found = places.find((place) => 'name' in place && place.name === name)!;
  return { place: { key: `d:${found.id}`, name } };
};

/** "11:00 Colosseum, 12:50 Da Enzo al 29" */
const told = (day: StoredDay) =>
  entriesOf(day)
    .flatMap(({ from, stop, meal }) =>
      from === null ? [] : `${clockOf(from)} ${stop?.name ?? meal}`,
    )
    .join(', ');

/** What is new on each day that has changed, and what has gone from it after a dash; or why nothing has. */
function outcomeOf(order: Doable, now?: Telling['now']): string[] {
  // Counted afresh in each call, so the first new row is 1,000,001 whichever cases ran before.
  let row = 1_000_000;
  // `now` is written over the planned telling even when it is undefined. Without it, `today` is 1
  // March 2027, two months before the trip begins.
  const outcome = apply(order, {
    plan: { days },
    telling: { ...telling, now },
    words: tripWords('en'),
    today: now?.date ?? '2027-03-01',
    newRow: () => (row += 1),
  });
  // A refusal takes the same shape as a change, a list of texts, so one table can hold both. What
  // an outcome tells beside its plan isn't compared.
  if ('refused' in outcome) return [outcome.refused];
  return outcome.plan.days.flatMap((day, at) => {
    // The split relies on names without ", " in them. A day with no timed entry gives one empty
    // text, not an empty list.
    const [old, now] = [days[at], day].map((one) => told(one).split(', '));
    // Compared with the hour, so a stop that has only moved counts as new. One that merely lasts
    // longer doesn't show, since `told` gives no end.
    const came = now.filter((one) => !old.includes(one));
    // Six characters are the clock and its space: "17:15 Pantheon" becomes "Pantheon".
    const names = now.map((one) => one.slice(6));
    // Compared without the hour, so what has moved within its day isn't also listed as gone.
    const gone = old.map((one) => one.slice(6)).filter((one) => !names.includes(one));
    const left = gone.length ? [` - ${gone.join(', ')}`] : [];
    // Where things only went, the empty first part leaves two spaces, as in "1:  - Colosseum". An
    // unchanged day gives no text at all.
    return came.length || left.length ? [`${at + 1}: ${came.join(', ')}${left.join('')}`] : [];
  });
}

const borghese = the('Borghese Gallery');
const pantheon = the('Pantheon');

// Orders count days from 0 and the expected texts from 1, so `days: [1]` shows up as "2:". Hours
// are minutes since midnight: 900 is 15:00 and 1200 is 20:00. With `days: null` the order itself
// names no day.
test.each<[string, Doable, string[]]>([
  [
    'on another day',
    { do: 'put', what: pantheon, days: [1] },
    ['2: 17:15 Pantheon', '3:  - Pantheon'],
  ],
  [
    'on a closed day',
    { do: 'put', what: borghese, days: [0] },
    ['Borghese Gallery is closed on day 1, so I left that as it is. Choose another day for it.'],
  ],
  [
    'at an hour',
    { do: 'put', what: pantheon, when: { at: 900 }, days: null },
    ['3: 15:00 Pantheon, 17:05 Villa Borghese Gardens and the Pincio'],
  ],
  [
    'too early',
    { do: 'put', what: the('Colosseum'), when: { at: 540 }, days: null },
    [
      'On day 1, you only get there around 11:00, so I left that as it is. Choose a later time or another day.',
    ],
  ],
  [
    'after lunch',
    {
      do: 'put',
      what: pantheon,
      days: null,
      when: { beside: { side: 'after', what: { meal: 'lunch' } } },
    },
    ['3: 14:05 Pantheon, 15:10 Villa Borghese Gardens and the Pincio, 17:05 Piazza Navona'],
  ],
  [
    'first',
    { do: 'put', what: the('Piazza Navona'), when: { edge: 'first' }, days: null },
    ['3: 09:00 Piazza Navona, 10:00 Spanish Steps, 10:40 Pantheon'],
  ],
  [
    'a new park',
    { do: 'put', what: { kind: 'park' }, days: [2] },
    ['3: 17:05 Villa Doria Pamphilj'],
  ],
  [
    'in its place',
    { do: 'put', what: { kind: 'church' }, instead: pantheon, days: null },
    ['3: 09:55 Santa Maria Maggiore - Pantheon'],
  ],
  [
    'dinner',
    { do: 'put', what: { meal: 'dinner' }, when: { at: 1200 }, days: [0] },
    ['1: 20:00 Armando al Pantheon'],
  ],
  [
    'out of town',
    { do: 'put', what: the('Siena'), days: [5] },
    [
      '6: 09:15 Siena - Boboli Gardens, Accademia Gallery, Trattoria Sostanza, Palazzo Vecchio and Piazza della Signoria, Piazzale Michelangelo',
    ],
  ],
  ['without', { do: 'drop', what: the('Colosseum'), days: null }, ['1:  - Colosseum']],
  ['without lunch', { do: 'drop', what: { meal: 'lunch' }, days: [0] }, ['1:  - Da Enzo al 29']],
  [
    'two days',
    { do: 'swap', days: [1, 2] },
    [
      "2: 09:00 Spanish Steps, 09:40 Pantheon, 12:45 Colline Emiliane, 14:05 Villa Borghese Gardens and the Pincio, 16:00 Piazza Navona, 19:00 dinner - Vatican Museums and Sistine Chapel, lunch, St Peter's Basilica, Castel Sant'Angelo, Ai Marmi",
      "3: 09:00 Vatican Museums and Sistine Chapel, 12:30 lunch, 13:40 St Peter's Basilica, 15:25 Castel Sant'Angelo, 20:00 Dal Toscano - Spanish Steps, Pantheon, Colline Emiliane, Villa Borghese Gardens and the Pincio, Piazza Navona, dinner",
    ],
  ],
  [
    'two towns',
    { do: 'swap', days: [3, 5] },
    ['Days 4 and 6 are in different towns, so they can’t change places.'],
  ],
  [
    'two stops',
    { do: 'swap', what: [pantheon, the('Piazza Navona')], days: null },
    ['3: 09:45 Piazza Navona, 16:00 Pantheon'],
  ],
  [
    'cheaper',
    { do: 'eat', meal: 'dinner', like: 'cheap', days: [0] },
    ['1: 19:40 La Taverna dei Fori Imperiali - Armando al Pantheon'],
  ],
  ['pizza', { do: 'eat', like: 'pizza', days: [3] }, ['4: 19:00 Mama Eat - dinner']],
  [
    'a free afternoon',
    { do: 'free', part: 'afternoon', days: [1] },
    ["2:  - St Peter's Basilica, Castel Sant'Angelo"],
  ],
  [
    'nothing after a visit',
    { do: 'free', after: the('Vatican Museums and Sistine Chapel'), days: null },
    ["2:  - lunch, St Peter's Basilica, Castel Sant'Angelo, Ai Marmi"],
  ],
  ['a free evening', { do: 'free', part: 'evening', days: [1] }, ['2:  - Ai Marmi']],
  [
    'longer',
    { do: 'stay', what: the('Colosseum'), by: 30, days: null },
    [
      '1: 13:20 Da Enzo al 29, 14:35 Roman Forum and Palatine Hill, 17:15 Capitoline Museums, 19:30 Trevi Fountain, 20:05 Armando al Pantheon',
    ],
  ],
  [
    'a late start',
    { do: 'day', begins: 600, days: [1] },
    [
      "2: 10:00 Vatican Museums and Sistine Chapel, 13:30 lunch, 14:40 St Peter's Basilica, 16:25 Castel Sant'Angelo",
    ],
  ],
  [
    'an early end',
    { do: 'day', ends: 1020, days: [0] },
    ['1: 16:20 Trevi Fountain - Capitoline Museums'],
  ],
  [
    'a train home at noon',
    { do: 'day', ends: 720, days: [6] },
    ['7:  - Opera del Duomo Museum, lunch, Santa Croce'],
  ],
  [
    'calmer',
    { do: 'ease', like: 'calm', days: [3] },
    ['4: 10:00 Borghese Gallery, 14:15 Basilica of San Clemente - Testaccio'],
  ],
  ['less walking', { do: 'ease', like: 'walk', days: [5] }, ['6:  - Piazzale Michelangelo']],
  [
    'indoors',
    { do: 'ease', like: 'indoors', days: [2] },
    [
      '3: 09:00 Pantheon, 10:05 Baths of Diocletian, 14:05 Doria Pamphilj Gallery, 16:00 Ara Pacis - Spanish Steps, Villa Borghese Gardens and the Pincio, Piazza Navona',
    ],
  ],
])('%s', (_, order, expected) => {
  // The whole list must match, so a day that changes unexpectedly fails the case too.
  expect(outcomeOf(order)).toEqual(expected);
});

// `calmer` begins a day at 600 or at the hour asked for before, whichever is later: here 720, so
// noon must outlast it. Putting in the Pantheon then has the day arranged once more, which must
// respect that hour as well.
test('a calmer day still begins as late as was asked for', () => {
  const late: Doable = { do: 'day', begins: 720, days: [3] };
  const calmer: Doable = { do: 'ease', like: 'calm', days: [3] };
  const more: Doable = { do: 'put', what: pantheon, days: [3] };
  const work = { telling, words: tripWords('en'), today: '2027-03-01', newRow: () => 1_000_000 };
  const plan = [late, calmer, more].reduce(
    (before, order) => {
      const outcome = apply(order, { ...work, plan: before });
      // A refused order hands on the plan it was given, so the next one still has something to
      // work on.
      return 'plan' in outcome ? outcome.plan : before;
    },
    { days },
  );
  // The first timed entry must begin between 12:00 and 12:59, with the Pantheon there or anywhere
  // after it.
  expect(told(plan.days[3])).toMatch(/^12:.*Pantheon/);
});

test('on other dates, what is closed is on another day', () => {
  // `told` shows no dates, so only the consequences of the move appear: Pitti Palace leaves day 7
  // and turns up on day 6 at 16:30.
  const moved = outcomeOf({ do: 'trip', by: 1, days: null });
  expect(moved).toEqual([
    '2: 20:00 Dal Toscano - Ai Marmi',
    '6: 12:30 I Due Fratellini, 13:35 Palazzo Vecchio and Piazza della Signoria, 15:25 Piazzale Michelangelo, 16:30 Pitti Palace - Trattoria Sostanza',
    '7:  - Pitti Palace',
  ]);
});

// It is 15:00 on day 2. St Peter's Basilica has begun and stays, so a free day takes only Castel
// Sant'Angelo and Ai Marmi, while the free afternoon in the first table took the basilica too. For
// `calmer`, visits already past still count: three are more than the two that are enough, so the
// one still ahead goes.
test.each<[string, Doable, string[]]>([
  ['a free day', { do: 'free', days: [1] }, ["2:  - Castel Sant'Angelo, Ai Marmi"]],
  ['calmer', { do: 'ease', like: 'calm', days: [1] }, ["2:  - Castel Sant'Angelo"]],
  [
    'indoors',
    { do: 'ease', like: 'indoors', days: null },
    ['Your plan is like that already, so I changed nothing.'],
  ],
  ['an hour later', { do: 'day', by: 60, days: [1] }, ["2: 16:25 Castel Sant'Angelo"]],
  [
    'another table',
    { do: 'eat', like: 'other', days: [0, 1] },
    ["2: 15:30 Castel Sant'Angelo, 20:00 Dal Toscano - Ai Marmi"],
  ],
  [
    'without what is over',
    { do: 'drop', what: the('Colosseum'), days: null },
    ['Colosseum was on the plan earlier, and what’s past stays as it is.'],
  ],
])('on the second afternoon: %s', (_, order, expected) => {
  expect(outcomeOf(order, { date: '2027-05-04', minutes: 900 })).toEqual(expected);
});
