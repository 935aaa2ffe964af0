import type { TripStop } from '../../../../src/records/trip';
import { clockOf } from '../../../planner/guide/openHours';
import { plainText } from '../../../planner/words/plainText';
import { tripWords } from '../../../planner/words/tripWords';
import { planner } from '../../../testing/plannedTrip';
import { entriesOf } from '../../../trips/hours/dayEntries';
import type { StoredDay } from '../../../trips/trips';
import { isJourney, visitsOf, type Plan } from '../../plan';
import { withStopsInOrder } from '../../writeDay';
import type { Order, What } from '../order';
import { placeNames } from '../placeNames';
import { planSeen } from '../planSeen';
import { orderTold } from '../told';
import { apply } from './apply';
import { carryOut } from './together/carryOut';
import { check } from './check';
import { foundOn } from './found';

const { planned, close } = planner();
afterAll(close);

const lisbon = planned('Lisbon from 2 to 5 May 2027');
const rome = planned('Rome and Florence, 7 days from 3 May 2027');
const week = planned('5 days in Rome and Florence from 12 April 2027');
const kyoto = planned('Five days in Kyoto from 12 April 2027, temples, gardens and shopping');
const japan = planned('5 days in Kyoto and Tokyo from 10 May 2027');
const paris = planned('5 days in Paris from 12 April 2027');
const summer = planned('5 days in Rome and Florence from 12 July 2027');
const autumn = planned('Rome and Florence, 5 days from 9 November 2027');
const porto = planned('Lisbon and Porto, 5 days from 7 June 2027');
const venice = planned('Venice and Florence, 5 days from 8 April 2027');
const words = tripWords('en');

/** "3 09:00 Pantheon", "2 13:00 lunch" */
const linesOf = (days: StoredDay[]): string[] =>
  days.flatMap((day, at) =>
    entriesOf(day).flatMap(({ stop, meal, from }) =>
      from === null ? [] : `${at + 1} ${clockOf(from)} ${stop?.name ?? meal}`,
    ),
  );

let row = 1e6;
const workOn = ({ days, telling }: typeof rome) => ({
  plan: { days },
  telling,
  words,
  today: '2027-03-01',
  newRow: () => (row += 1),
  at: null,
});

/** What is new or at another hour after some orders, and "-" with what has gone; or why nothing is. */
function outcomeOf(trip: typeof rome, orders: Order[]): string[] {
  const done = carryOut(orders, workOn(trip));
  if ('refused' in done) return [done.refused];
  const [old, now] = [linesOf(trip.days), linesOf(done.plan.days)];
  const name = (line: string) => line.replace(/ [\d:]+ /, ' ');
  return [
    ...now.filter((line) => !old.includes(line)),
    ...old.flatMap((line) => (now.some((one) => name(one) === name(line)) ? [] : `-${name(line)}`)),
  ];
}

const place = (name: string): What => {
  const all = [rome, lisbon, japan, paris].flatMap(({ days }) =>
    placeNames(planSeen(days, '2027-03-01')),
  );
  const found = all.flatMap((names) => names.get(plainText(name)) ?? [])[0]!;
  return { place: { key: found.key, name } };
};
const [dinner, lunch]: [What, What] = [{ meal: 'dinner' }, { meal: 'lunch' }];
const museum: What = { kind: 'museum' };
const dome = place("Florence Cathedral and Brunelleschi's Dome");
const vatican = place('Vatican Museums and Sistine Chapel');

const cases: [trip: typeof rome, orders: Order[], outcome: string[]][] = [
  // A morning on the train to Florence is no free one.
  [
    venice,
    [{ do: 'free', part: 'forenoon', isOnce: true, days: null }],
    ['2 12:00 Murano Glass Museum', '2 14:00 Trattoria al Gatto Nero', '2 15:05 Burano'],
  ],
  // "An early dinner on Monday, and no sights in the evening"
  [
    rome,
    [
      { do: 'put', what: [dinner], when: { by: -60 }, days: [0] },
      { do: 'free', part: 'evening', days: [0] },
    ],
    [
      '1 16:15 Capitoline Museums',
      '1 19:00 Armando al Pantheon',
      '3 10:30 Trevi Fountain',
      '-1 Trevi Fountain',
    ],
  ],
  // "The fountain on Tuesday, and skip whatever's there": that finds no other day.
  [
    rome,
    [
      { do: 'put', what: [place('Trevi Fountain')], days: [1] },
      { do: 'drop', what: ['all'], but: [place('Trevi Fountain')], days: [1] },
    ],
    [
      '2 13:30 Trevi Fountain',
      '-1 Trevi Fountain',
      '-2 Vatican Museums and Sistine Chapel',
      "-2 St Peter's Basilica",
      "-2 Castel Sant'Angelo",
    ],
  ],
  // "A free afternoon in Rome" is one of them, and what stood there isn't lost while another day has a free hour.
  [
    rome,
    [{ do: 'free', part: 'afternoon', isOnce: true, days: [0, 1, 2, 3] }],
    ['3 10:45 Testaccio', '-4 Testaccio'],
  ],
  // "At seven one morning": not on the one on which they arrive.
  [
    rome,
    [{ do: 'put', what: [place('Trevi Fountain')], when: { at: 420 }, isOnce: true, days: null }],
    ['2 07:00 Trevi Fountain', '-1 Trevi Fountain'],
  ],
  // On the day on which they are there.
  [
    rome,
    [{ do: 'put', what: [{ kind: 'icecream' }], near: place('Pantheon'), days: null }],
    ['3 17:00 Giolitti'],
  ],
  // They have that already.
  [
    rome,
    [{ do: 'eat', like: 'pasta', meal: 'dinner', days: null }],
    ['On day 1, you’ll eat here: Armando al Pantheon, 19:35.'],
  ],
  [
    rome,
    [{ do: 'put', what: [place('Mercato Centrale'), lunch], days: null }],
    ['7 13:05 Mercato Centrale', '7 14:25 Santa Croce', '-7 lunch'],
  ],
  // Meals
  [
    rome,
    [{ do: 'put', what: [dinner], when: { at: 1200 }, days: [0] }],
    ['1 20:00 Armando al Pantheon'],
  ],
  [rome, [{ do: 'put', what: [dinner], when: { at: 1200 }, days: [6] }], ['7 20:00 dinner']],
  [
    rome,
    [{ do: 'put', what: [dinner], when: { by: 60 }, days: [6] }],
    ['No dinner is planned on day 7'],
  ],
  [
    rome,
    [{ do: 'put', what: [lunch], when: { at: 840, limit: 'latest' }, days: [0] }],
    ['Your plan is like that already'],
  ],
  [
    rome,
    [
      {
        do: 'put',
        what: [lunch],
        when: { beside: { side: 'after', what: place("St Peter's Basilica") } },
        days: [1],
      },
    ],
    ["2 12:40 St Peter's Basilica", '2 14:10 lunch'],
  ],
  [
    rome,
    [{ do: 'put', what: [dinner], near: 'hotel', days: [2] }],
    ['3 19:30 Al Moro', '-3 dinner'],
  ],
  // Another table leaves the day as it is.
  [
    japan,
    [{ do: 'eat', meal: 'lunch', like: 'other', days: [1] }],
    ['2 13:15 Nanzenji Junsei', '-2 Honke Owariya'],
  ],
  // What is seen before lunch still is, if need be for a little less time.
  [
    rome,
    [{ do: 'put', what: [lunch], when: { at: 720 }, days: [5] }],
    ['6 12:00 Trattoria Mario', '-6 Trattoria Sostanza'],
  ],
  [
    japan,
    [{ do: 'put', what: [place('Honke Owariya')], when: { part: 'evening' }, days: null }],
    ['these are the opening hours of Honke Owariya: 11:00–15:00'],
  ],
  // A food hall is the dinner, and dinner may also change places with a lunch that has no table.
  [
    lisbon,
    [{ do: 'put', what: [place('Time Out Market')], when: { part: 'evening' }, days: [1] }],
    ['2 19:00 Time Out Market', '-2 Bonjardim'],
  ],
  [
    lisbon,
    [{ do: 'swap', what: [lunch, dinner], days: [0] }],
    [
      '1 13:05 Cervejaria Trindade',
      '1 14:45 Belém Tower',
      '1 15:55 MAAT',
      '1 17:35 LX Factory',
      '1 19:05 dinner',
      '-1 lunch',
    ],
  ],
  // Places
  [
    rome,
    [{ do: 'put', what: [place('Pantheon')], when: { edge: 'first' }, days: [2] }],
    ['3 09:00 Pantheon', '3 09:55 Spanish Steps'],
  ],
  [
    rome,
    [{ do: 'put', what: [place('Spanish Steps')], when: { edge: 'first' }, days: [2] }],
    ['Your plan is like that already'],
  ],
  [
    rome,
    [
      {
        do: 'put',
        what: [place('Basilica of San Clemente')],
        when: { part: 'forenoon' },
        days: null,
      },
    ],
    ['4 10:00 Basilica of San Clemente', '4 11:25 Borghese Gallery', '4 13:55 Felice a Testaccio'],
  ],
  [
    rome,
    [{ do: 'put', what: [place('Spanish Steps')], when: { edge: 'last' }, days: [2] }],
    ['3 09:00 Pantheon', '3 17:00 Spanish Steps'],
  ],
  // An hour that is earlier than the day turns nothing round, and one in its middle costs the next museum its last half hour.
  [
    rome,
    [{ do: 'put', what: [place('Accademia Gallery')], when: { at: 510 }, days: [5] }],
    ['6 08:30 Accademia Gallery', '6 09:55 Boboli Gardens'],
  ],
  [
    rome,
    [{ do: 'put', what: [dome], when: { at: 840 }, days: [4] }],
    [
      '5 11:05 Ponte Vecchio',
      "5 12:50 All'Antico Vinaio",
      "5 14:00 Florence Cathedral and Brunelleschi's Dome",
      '5 16:10 Uffizi Gallery',
    ],
  ],
  // What finds no room behind another order may before it.
  [
    rome,
    [
      { do: 'put', what: [dome], when: { beside: { side: 'after', what: lunch } }, days: [4] },
      { do: 'put', what: [place('Uffizi Gallery')], when: { part: 'forenoon' }, days: [4] },
    ],
    [
      '5 11:05 Uffizi Gallery',
      "5 14:10 All'Antico Vinaio",
      "5 15:20 Florence Cathedral and Brunelleschi's Dome",
      '5 17:30 Ponte Vecchio',
    ],
  ],
  // A shorter visit is better than a day the other way round.
  [
    rome,
    [{ do: 'put', what: [place('Santa Croce')], days: [4] }],
    ['5 14:25 Santa Croce', '5 15:50 Uffizi Gallery', '5 18:35 Ponte Vecchio', '-7 Santa Croce'],
  ],
  [
    rome,
    [
      {
        do: 'put',
        what: [place('Piazza Navona')],
        when: { beside: { side: 'before', what: dinner } },
        days: null,
      },
    ],
    ['3 17:45 Piazza Navona'],
  ],
  [
    rome,
    [{ do: 'put', what: [place('Pantheon')], when: { at: 600 }, days: [0] }],
    ['1 10:00 Pantheon', '3 10:15 Villa Borghese', '-3 Pantheon'],
  ],
  [
    rome,
    [{ do: 'put', what: [place('Piazzale Michelangelo')], when: { sun: 'set' }, days: null }],
    ['6 19:55 Piazzale Michelangelo', '6 20:40 dinner'],
  ],
  [
    paris,
    [{ do: 'put', what: [place('Eiffel Tower')], when: { sun: 'set' }, days: null }],
    ['1 18:50 Eiffel Tower', '1 21:20 Polidor'],
  ],
  [
    week,
    [{ do: 'put', what: [place("Castel Sant'Angelo")], when: { sun: 'set' }, days: null }],
    ["Castel Sant'Angelo from outside", '2 20:30 Ai Marmi'],
  ],
  // Who boards before the pier closes has the whole trip.
  [
    paris,
    [
      {
        do: 'put',
        what: [place('Seine cruise from Pont Neuf')],
        when: { beside: { side: 'after', what: dinner } },
        days: null,
      },
    ],
    ['2 20:55 Seine cruise from Pont Neuf'],
  ],
  // Of several days it is the one on which nothing else has to move.
  [week, [{ do: 'put', what: [place('Santa Croce')], days: [3, 4] }], ['5 16:10 Santa Croce']],
  // Nobody strolls to the bridge at eleven because dinner is late.
  [
    summer,
    [{ do: 'put', what: [dinner], when: { at: 1260 }, days: [3] }],
    ['4 17:45 Ponte Vecchio', '4 21:00 Il Santo Bevitore'],
  ],
  [
    lisbon,
    [{ do: 'put', what: [place('Belém Tower')], days: [1] }],
    ['Belém Tower is closed on day 2'],
  ],
  [
    rome,
    [{ do: 'put', what: [place('Janiculum Terrace')], when: { part: 'evening' }, days: [2] }],
    ['3 20:55 Janiculum Terrace'],
  ],
  [
    rome,
    [{ do: 'put', what: [place('Appian Way')], instead: [place('Borghese Gallery')], days: null }],
    // The morning isn't left empty for it.
    [
      '4 09:00 Appian Way',
      '4 14:15 Basilica of San Clemente',
      '4 15:40 Testaccio',
      '-4 Borghese Gallery',
    ],
  ],
  // What isn't planned can't change places: it takes the one of the other.
  [
    lisbon,
    [{ do: 'swap', what: [place('Lisbon Oceanarium'), place('São Jorge Castle')], days: null }],
    [
      '2 13:10 Miradouro de Santa Luzia',
      '2 14:20 Lisbon Oceanarium',
      '2 17:00 Praça do Comércio',
      '-2 São Jorge Castle',
    ],
  ],
  [
    lisbon,
    [{ do: 'put', what: [place('Time Out Market')], instead: [dinner], days: [1] }],
    ['2 19:00 Time Out Market', '-2 Bonjardim'],
  ],
  // One new thing takes the place of one, also where its hour is said.
  [
    lisbon,
    [
      {
        do: 'put',
        what: [{ kind: 'stop' }],
        when: { part: 'afternoon' },
        instead: [place('São Jorge Castle')],
        days: null,
      },
    ],
    ['2 13:10 Alfama', '-2 São Jorge Castle'],
  ],
  [rome, [{ do: 'put', what: [museum], days: [2] }], ['3 10:50 Centrale Montemartini']],
  // What is new takes a gap, or the hour of what it replaces, and leaves the rest as it is.
  [
    rome,
    [{ do: 'put', what: [museum], when: { part: 'afternoon' }, days: [2] }],
    ['3 17:10 Centrale Montemartini'],
  ],
  [
    rome,
    [{ do: 'put', what: [{ kind: 'viewpoint' }], instead: [place('Pantheon')], days: null }],
    ['3 09:50 Janiculum Terrace', '-3 Pantheon'],
  ],
  [rome, [{ do: 'put', what: [{ kind: 'garden' }], days: [4, 5, 6] }], ['7 15:25 Rose Garden']],
  [
    rome,
    [{ do: 'put', what: [{ kind: 'waterfall' }], days: null }],
    ['I know no place of that kind here'],
  ],
  // Who arrives at eleven is nowhere before the crowds, so it is another day that begins with it.
  [
    rome,
    [{ do: 'put', what: [place('Trevi Fountain')], when: { edge: 'first' }, days: null }],
    ['3 09:00 Trevi Fountain', '3 09:35 Spanish Steps', '3 10:15 Pantheon', '-1 Trevi Fountain'],
  ],
  // A food hall stands between lunch and dinner, and not beside them.
  [
    lisbon,
    [{ do: 'put', what: [place('Time Out Market')], days: [2] }],
    ['3 15:35 Time Out Market', '3 17:20 Miradouro da Senhora do Monte'],
  ],
  // Less
  [
    rome,
    [{ do: 'drop', what: [museum], days: [3, 4] }],
    ['5 14:25 Ponte Vecchio', '-4 Borghese Gallery', '-5 Uffizi Gallery'],
  ],
  // Whoever wants the hours of what goes has them.
  [
    rome,
    [{ do: 'drop', what: [place('Uffizi Gallery')], days: null, isFree: true }],
    ['-5 Uffizi Gallery'],
  ],
  // "Only one museum" is about museums, and "one museum a day" about days that have more.
  [
    rome,
    [{ do: 'drop', what: ['all'], but: [{ kind: 'museum', count: 1 }], days: [6] }],
    ['-7 Pitti Palace'],
  ],
  [rome, [{ do: 'drop', what: [{ kind: 'museum', over: 1 }], days: null }], ['-7 Pitti Palace']],
  // "Everything after lunch" isn't lunch.
  [
    rome,
    [{ do: 'drop', what: ['all'], part: 'afternoon', days: [2] }],
    ['-3 Villa Borghese', '-3 Piazza Navona'],
  ],
  [
    rome,
    [{ do: 'drop', what: [{ kind: 'museum', count: 1 }], days: [3, 4] }],
    ['-4 Borghese Gallery'],
  ],
  [
    rome,
    [{ do: 'drop', what: ['all'], but: [place('Pantheon')], days: [2] }],
    ['-3 Spanish Steps', '-3 Villa Borghese Gardens and the Pincio', '-3 Piazza Navona'],
  ],
  [rome, [{ do: 'drop', what: [dinner], days: [3] }], ['-4 dinner']],
  [
    rome,
    [{ do: 'drop', what: ['tables', place('Ai Marmi')], days: null }],
    ['2 19:00 dinner', '-2 Ai Marmi'],
  ],
  [rome, [{ do: 'drop', what: [place('Pantheon')], days: [0] }], ['Pantheon is on day 3']],
  [
    rome,
    [{ do: 'free', part: 'afternoon', days: [2] }],
    [
      '3 10:25 Piazza Navona',
      '4 16:35 Villa Borghese Gardens and the Pincio',
      '-3 Villa Borghese Gardens and the Pincio',
    ],
  ],
  [rome, [{ do: 'free', after: lunch, days: [6] }], ['-7 Santa Croce']],
  // Two hours for shopping are on one day, and who sleeps in sees the same later.
  [rome, [{ do: 'free', minutes: 120, isOnce: true, days: null }], ['4 15:55 Testaccio']],
  [
    rome,
    [{ do: 'free', part: 'forenoon', days: [2] }],
    [
      '3 12:00 Spanish Steps',
      '3 12:40 Pantheon',
      '3 13:40 Colline Emiliane',
      '3 15:00 Villa Borghese Gardens and the Pincio',
      '3 16:55 Piazza Navona',
    ],
  ],
  // An evening off is without a dinner, too.
  [rome, [{ do: 'free', part: 'evening', days: [1] }], ['-2 Ai Marmi']],
  [
    rome,
    [{ do: 'free', from: 840, to: 960, days: [2] }],
    ['3 16:20 Villa Borghese Gardens and the Pincio', '3 18:15 Piazza Navona'],
  ],
  // The morning stays as it was, and lunch is had afterwards.
  [
    rome,
    [{ do: 'free', from: 720, to: 840, days: [5] }],
    [
      '6 14:00 Trattoria Mario',
      '6 15:15 Palazzo Vecchio',
      '6 17:05 Piazzale Michelangelo',
      '-6 Trattoria Sostanza',
    ],
  ],
  // Who is in town at half past eleven only has the rest of those hours free.
  [
    japan,
    [{ do: 'free', from: 600, to: 720, days: [3] }],
    ['4 12:00 Senso-ji', '4 13:15 lunch', '4 14:40 Tokyo Skytree'],
  ],
  // What has no room any more has a free hour on another day.
  [
    japan,
    [{ do: 'day', ends: 840, days: [4] }],
    [
      '4 16:45 Takeshita Street',
      '5 10:35 Shibuya Sky',
      '5 11:55 Shibuya Crossing',
      '5 12:50 Tonkatsu Maisen Aoyama',
      '-5 Takeshita Street',
    ],
  ],
  // Home by eight: what was to come after dinner comes before, and they still eat.
  [
    paris,
    [{ do: 'day', ends: 1200, days: [0] }],
    ['1 12:45 Louvre', '1 16:30 Eiffel Tower', '1 18:30 dinner', '-1 Polidor'],
  ],
  // Where the ways are short, a park is the longest of them.
  [
    rome,
    [{ do: 'ease', like: 'walk', days: [2] }],
    ['3 14:05 Piazza Navona', '-3 Villa Borghese Gardens and the Pincio'],
  ],
  // What lies on the way saves no steps, and another order may.
  [rome, [{ do: 'ease', like: 'walk', days: [4] }], ['would hardly save you any walking']],
  [
    autumn,
    [{ do: 'ease', like: 'walk', days: [1] }],
    ['2 16:20 Pantheon', '2 17:10 Trevi Fountain'],
  ],
  [rome, [{ do: 'ease', like: 'calm', days: [1] }], ["-2 Castel Sant'Angelo"]],
  // What goes makes the day calmer by itself.
  [
    rome,
    [
      { do: 'drop', what: [place('Spanish Steps')], days: null },
      { do: 'ease', like: 'calm', days: null },
    ],
    ['-3 Spanish Steps'],
  ],
  [rome, [{ do: 'ease', like: 'full', days: [3] }], ['4 16:30 Santa Maria in Trastevere']],
  [
    rome,
    [
      { do: 'keep', days: [1] },
      { do: 'ease', like: 'calm', days: null },
    ],
    [
      '1 16:50 Trevi Fountain',
      '-1 Capitoline Museums',
      '-3 Spanish Steps',
      '-4 Testaccio',
      '-5 Ponte Vecchio',
      '-6 Piazzale Michelangelo',
      '-7 Santa Croce',
    ],
  ],
  // Tables
  // The pizza place of another day stays there, as long as there is one more.
  [
    rome,
    [{ do: 'eat', like: 'pizza', meal: 'dinner', days: [0] }],
    ['1 19:50 Emma Pizzeria', '-1 Armando al Pantheon'],
  ],
  [
    rome,
    [{ do: 'eat', like: 'cacio e pepe', meal: 'dinner', days: [1] }],
    ['2 19:00 Salumeria Roscioli', '-2 Ai Marmi'],
  ],
  // Who doesn't want a table doesn't want it on another day either.
  [
    rome,
    [{ do: 'eat', like: 'other', meal: 'dinner', days: [0] }],
    ['1 19:50 Emma Pizzeria', '-1 Armando al Pantheon'],
  ],
  [
    rome,
    [{ do: 'eat', like: 'other', instead: [place('Colline Emiliane')], days: null }],
    ['3 12:45 Al Moro', '-3 Colline Emiliane'],
  ],
  [
    rome,
    [{ do: 'eat', like: 'pizza', meal: 'dinner', days: [2] }],
    ['3 19:00 Emma Pizzeria', '-3 dinner'],
  ],
  [rome, [{ do: 'eat', like: 'seafood', days: [3] }], ['4 19:00 Porto Fish & Chips', '-4 dinner']],
  [
    rome,
    [{ do: 'eat', like: 'japanese', meal: 'lunch', days: [0] }],
    ['What I know of that kind isn’t open then, so I left that as it is: Hasekura.'],
  ],
  [rome, [{ do: 'eat', like: 'korean', days: [3] }], ['I know no restaurant of that kind nearby']],
  [
    rome,
    [{ do: 'ease', like: 'calm', most: 2, days: [2] }],
    ['3 14:05 Piazza Navona', '-3 Spanish Steps', '-3 Villa Borghese Gardens and the Pincio'],
  ],
  // The guide says where a steak is good.
  [
    rome,
    [{ do: 'eat', like: 'steak', meal: 'dinner', days: [4] }],
    ['5 19:30 Buca Lapi', '-5 Il Santo Bevitore'],
  ],
  [
    rome,
    [{ do: 'eat', like: 'pasta', meal: 'dinner', days: [5] }],
    ['6 19:00 Trattoria 4 Leoni', '-6 dinner'],
  ],
  [
    rome,
    [{ do: 'eat', like: 'good', meal: 'dinner', days: [5] }],
    ['6 19:00 Buca Lapi', '-6 dinner'],
  ],
  [
    rome,
    [{ do: 'eat', like: 'cheap', meal: 'dinner', days: [1] }],
    ['I know nothing cheaper nearby that is open then, so this stays: Ai Marmi'],
  ],
  // Nobody has lunch and dinner at the same table because it is cheap.
  [
    porto,
    [{ do: 'eat', like: 'cheap', days: [3] }],
    ['4 13:10 Conga', '4 19:00 Casa Guedes', '-4 Abadia do Porto', '-4 Adega São Nicolau'],
  ],
  // "Gluten-free" is no kitchen, but pizza is none for them, unless the guide says so.
  [rome, [{ do: 'eat', like: 'gluten-free', days: [1] }], ['2 19:00 Mama Eat', '-2 Ai Marmi']],
  // Other tables are wanted where they eat.
  [
    rome,
    [{ do: 'eat', like: 'other', meal: 'dinner', days: [0, 6] }],
    ['1 19:50 Emma Pizzeria', '-1 Armando al Pantheon'],
  ],
  // Who has dinner at five has the evening for what was to come before it.
  [
    lisbon,
    [{ do: 'put', what: [dinner], when: { at: 1020 }, days: [0] }],
    ['1 17:00 Cervejaria Trindade', '1 19:00 LX Factory'],
  ],
  [rome, [{ do: 'put', what: [dinner], days: [1] }], ['Ai Marmi is on day 2']],
  // A table that is booked is the dinner of its day, and nobody has two.
  [
    rome,
    [{ do: 'put', what: [place('Armando al Pantheon')], when: { at: 1230 }, days: [2] }],
    [
      '1 19:50 La Taverna dei Fori Imperiali',
      '3 20:30 Armando al Pantheon',
      '-1 Armando al Pantheon',
      '-3 dinner',
    ],
  ],
  // Days
  [
    kyoto,
    [{ do: 'day', begins: 600, days: [2] }],
    [
      '3 10:00 Todai-ji, Nara',
      '3 13:00 lunch',
      '3 15:00 Arashiyama Bamboo Grove',
      '3 15:45 Tenryu-ji',
    ],
  ],
  [
    rome,
    [{ do: 'day', begins: 600, days: [1] }],
    [
      '2 10:00 Vatican Museums and Sistine Chapel',
      '2 13:30 lunch',
      "2 14:40 St Peter's Basilica",
      "2 16:25 Castel Sant'Angelo",
    ],
  ],
  [rome, [{ do: 'day', ends: 900, days: [3] }], ['4 13:55 Testaccio']],
  // What is short still has room before.
  [
    rome,
    [{ do: 'day', ends: 1050, days: [0] }],
    ['1 16:50 Trevi Fountain', '4 16:35 Capitoline Museums', '-1 Capitoline Museums'],
  ],
  // A day that begins with a train is as much later as that is.
  [
    rome,
    [{ do: 'day', edge: 'begin', by: 30, days: [4] }],
    [
      '5 11:35 Florence Cathedral',
      "5 13:45 All'Antico Vinaio",
      '5 14:50 Uffizi Gallery',
      '5 17:55 Ponte Vecchio',
    ],
  ],
  // Nobody gets up earlier for what stood behind it.
  [
    rome,
    [{ do: 'put', what: [place('Boboli Gardens')], when: { part: 'afternoon' }, days: [5] }],
    ['6 16:40 Boboli Gardens'],
  ],
  // For a little later lunch, the afternoon is later as well.
  [
    rome,
    [{ do: 'put', what: [lunch], when: { at: 810 }, days: [2] }],
    ['3 13:30 Colline Emiliane', '3 14:50 Villa Borghese', '3 16:45 Piazza Navona'],
  ],
  // Nobody waits for lunch while other visits are cut short.
  [
    rome,
    [{ do: 'put', what: [place('Colosseum')], when: { at: 840 }, days: [0] }],
    [
      '1 11:00 Capitoline Museums',
      '1 12:40 Da Enzo al 29',
      '1 14:00 Colosseum',
      '1 15:40 Roman Forum',
    ],
  ],
  // Where the table isn't open yet, they eat elsewhere.
  [
    rome,
    [{ do: 'put', what: [dinner], when: { at: 1110 }, days: [4] }],
    ['5 18:30 Fishing Lab', '-5 Il Santo Bevitore'],
  ],
  [
    rome,
    [{ do: 'put', what: [dinner], when: { at: 1140 }, days: [4] }],
    ['5 19:00 Trattoria 4 Leoni', '-5 Il Santo Bevitore'],
  ],
  // Nobody has the afternoon before lunch for a few minutes.
  [week, [{ do: 'put', what: [lunch], when: { at: 750 }, days: [0] }], ['1 12:30 Da Enzo al 29']],
  [
    week,
    [{ do: 'put', what: [lunch], when: { by: -30 }, days: [3] }],
    ["4 12:55 All'Antico Vinaio"],
  ],
  [
    week,
    [
      {
        do: 'swap',
        what: [lunch, place("Florence Cathedral and Brunelleschi's Dome")],
        days: null,
      },
    ],
    [
      "4 11:30 All'Antico Vinaio",
      "4 12:40 Florence Cathedral and Brunelleschi's Dome",
      '4 14:50 Uffizi Gallery',
      '4 17:55 Ponte Vecchio',
    ],
  ],
  // Who is done by one has no lunch then, or an earlier one.
  [
    rome,
    [{ do: 'day', ends: 780, days: [3] }],
    ['4 11:05 Basilica of San Clemente', '4 12:20 Testaccio', '-4 Felice a Testaccio'],
  ],
  [rome, [{ do: 'day', begins: 480, days: [1] }], ['2 08:00 Vatican Museums and Sistine Chapel']],
  // What a message keeps stays, whatever it says beside that.
  [
    week,
    [
      { do: 'free', from: 1020, days: [3] },
      { do: 'keep', what: [dinner], days: [3] },
    ],
    ["4 12:55 All'Antico Vinaio", '4 14:00 Uffizi Gallery', '4 16:35 Ponte Vecchio'],
  ],
  [
    week,
    [
      { do: 'free', days: [2] },
      { do: 'keep', what: [place('Pantheon')], days: [2] },
    ],
    [
      '2 17:10 Piazza Navona',
      ...['Spanish Steps', 'Colline Emiliane', 'Villa Borghese', 'Piazza Navona', 'Felice'].map(
        (name) => `-3 ${name}`,
      ),
    ],
  ],
  // What leaves one day for another is what that one gets.
  [
    week,
    [
      { do: 'ease', like: 'calm', days: [3] },
      { do: 'ease', like: 'full', days: [4] },
    ],
    ['5 16:15 Ponte Vecchio', '-4 Ponte Vecchio'],
  ],
  // An afternoon out of town is no evening, and what was there is on one other day.
  [
    lisbon,
    [
      {
        do: 'put',
        what: [place('Cascais and Boca do Inferno')],
        days: [2],
        when: { part: 'afternoon' },
      },
    ],
    [
      '1 18:40 Miradouro da Senhora do Monte',
      '1 19:40 Cervejaria Trindade',
      '3 14:50 Cascais',
      '3 20:30 Cervejaria Ramiro',
      '4 16:05 Carmo Convent',
      '-3 Carmo Convent',
      '-3 Miradouro da Senhora do Monte',
    ],
  ],
  // Straight after means that nothing else comes first, and nobody waits for lunch.
  [
    rome,
    [
      {
        do: 'put',
        what: [{ kind: 'cafe' }],
        days: null,
        when: { beside: { side: 'after', what: place('Accademia Gallery') } },
      },
    ],
    // Lunch comes first, at its hour.
    ['6 13:40 Caffè Gilli', '6 14:30 Palazzo Vecchio', '6 16:20 Piazzale Michelangelo'],
  ],
  [
    rome,
    [
      {
        do: 'put',
        what: [lunch],
        days: [2],
        when: { beside: { side: 'after', what: place('Pantheon') } },
      },
    ],
    ['3 10:30 Spanish Steps', '3 11:20 Pantheon'],
  ],
  // On any other day it is where the least has to move, and not late; nothing waits where it was.
  [
    rome,
    [{ do: 'put', what: [place('Capitoline Museums')], days: [1, 2, 3] }],
    ['1 16:50 Trevi Fountain', '4 16:35 Capitoline Museums', '-1 Capitoline Museums'],
  ],
  [
    week,
    [
      { do: 'put', what: [place('Accademia Gallery')], when: { edge: 'last' }, days: [4] },
      { do: 'drop', what: [place('Piazzale Michelangelo')], days: null },
    ],
    ['5 15:05 Accademia Gallery', '-5 Piazzale Michelangelo'],
  ],
  // What goes takes no hours from the others, whatever is said first.
  [
    rome,
    [
      { do: 'day', begins: 660, days: [1] },
      { do: 'drop', what: [place('Vatican Museums')], days: null },
    ],
    ["2 11:00 St Peter's Basilica", '-2 Vatican Museums'],
  ],
  // The morning is before dinner as well, but nobody means that.
  [
    week,
    [
      {
        do: 'put',
        what: [place('Pantheon')],
        when: { beside: { side: 'before', what: dinner } },
        days: null,
      },
    ],
    ['3 17:45 Pantheon'],
  ],
  [
    week,
    [
      {
        do: 'put',
        what: [place('Piazza Navona')],
        when: { beside: { side: 'before', what: dinner } },
        days: [1],
      },
    ],
    ['2 17:45 Piazza Navona', '-3 Piazza Navona'],
  ],
  [
    week,
    [{ do: 'put', what: [dome], when: { at: 600, limit: 'latest' }, days: [3] }],
    ['you only get there around 11:05'],
  ],
  // A full day takes a fountain that would be lost.
  [
    week,
    [{ do: 'day', ends: 960, days: [0, 1] }],
    [
      '2 12:05 lunch',
      "2 13:15 St Peter's Basilica",
      "2 14:45 Castel Sant'Angelo",
      '3 10:30 Trevi Fountain',
      '-1 Capitoline Museums',
      '-1 Trevi Fountain',
    ],
  ],
  // Who is done earlier keeps the day as it was, where its last sight has room on another one.
  [
    week,
    [{ do: 'day', ends: 900, days: [4] }],
    ['4 18:10 Piazzale Michelangelo', '-5 Piazzale Michelangelo'],
  ],
  // For a rest on the last day, the way home begins later, and nothing else is shorter or lost.
  [
    week,
    [{ do: 'free', from: 840, to: 930, days: [4] }],
    ['5 15:45 Palazzo Vecchio', '5 17:20 Piazzale Michelangelo'],
  ],
  [week, [{ do: 'day', edge: 'end', by: 60, days: [4] }], ['5 16:05 San Miniato al Monte']],
  // Nothing else fills the hours of a rest that holds for each day.
  [
    lisbon,
    [{ do: 'free', to: 960, after: lunch, days: null }],
    [
      '1 16:20 Belém Tower',
      '1 17:35 LX Factory',
      '1 19:35 Cervejaria Trindade',
      '2 16:10 São Jorge Castle',
      '2 17:45 Miradouro de Santa Luzia',
      '2 18:30 Praça do Comércio',
      '2 19:20 Bonjardim',
      '3 16:25 Carmo Convent',
      '3 17:30 Miradouro da Senhora do Monte',
      '4 16:00 MAAT',
      '-1 MAAT',
      '-4 Gulbenkian Garden',
    ],
  ],
  // Who has seen the basilica before lunch has no empty afternoon for that: the castle stays at its hour.
  [rome, [{ do: 'day', begins: 420, days: [1] }], ["2 07:00 St Peter's Basilica"]],
  [
    rome,
    [{ do: 'day', begins: 300, days: [1] }],
    ['these are the opening hours of Vatican Museums'],
  ],
  // An hour's rest after lunch, and before dinner
  [
    rome,
    [{ do: 'free', minutes: 60, after: lunch, days: [1] }],
    ["2 14:40 St Peter's Basilica", "2 16:25 Castel Sant'Angelo"],
  ],
  // Nobody has lunch at three for a rest after a museum.
  [
    rome,
    [{ do: 'free', minutes: 120, after: place('Vatican Museums and Sistine Chapel'), days: [1] }],
    ["2 15:40 St Peter's Basilica", "2 17:25 Castel Sant'Angelo", '2 19:25 Ai Marmi'],
  ],
  // What is open begins earlier, and dinner stays.
  [rome, [{ do: 'day', edge: 'begin', by: -30, days: [2] }], ['3 08:30 Spanish Steps']],
  // "A rest after lunch, nothing until four": the morning stays.
  [
    rome,
    [
      { do: 'free', after: lunch, days: [1] },
      { do: 'day', begins: 960, days: [1] },
    ],
    ["2 16:10 St Peter's Basilica", "2 17:55 Castel Sant'Angelo", '2 19:55 Ai Marmi'],
  ],
  [
    japan,
    [{ do: 'free', from: 1080, to: 1140, days: [0] }],
    [
      '1 13:05 Honke Daiichi-Asahi',
      '1 14:20 Sanjusangen-do',
      '1 15:25 Kiyomizu-dera',
      '1 17:00 Gion',
      '1 19:05 Izuu',
    ],
  ],
  // What was asked for holds for what is asked for next, unless that says otherwise.
  [
    japan,
    [
      { do: 'day', begins: 600, days: [1] },
      { do: 'put', what: [place('Nijo Castle')], when: { edge: 'first' }, days: [1] },
      { do: 'put', what: [lunch], when: { at: 810 }, days: [1] },
    ],
    [
      '2 10:00 Nijo Castle',
      '2 11:55 Ryoan-ji',
      '2 13:30 Honke Owariya',
      '2 15:30 Kinkaku-ji',
      '2 16:40 Funaoka Onsen',
    ],
  ],
  [
    rome,
    [
      { do: 'day', ends: 1020, days: [1] },
      { do: 'put', what: [place('Pantheon')], when: { at: 1080 }, days: [1] },
    ],
    ['2 18:00 Pantheon', '3 10:15 Villa Borghese', '-3 Pantheon'],
  ],
  [
    rome,
    [{ do: 'day', edge: 'begin', days: [1] }],
    [
      '2 10:30 Vatican Museums and Sistine Chapel',
      '2 14:00 lunch',
      "2 15:10 St Peter's Basilica",
      "2 16:55 Castel Sant'Angelo",
    ],
  ],
  // One thing out for a rest after lunch, and no more
  [
    rome,
    [
      { do: 'ease', like: 'calm', days: [2] },
      { do: 'free', after: lunch, days: [2] },
    ],
    ['3 15:05 Piazza Navona', '-3 Villa Borghese Gardens and the Pincio'],
  ],
  [
    rome,
    [{ do: 'free', after: lunch, days: [1] }],
    [
      "3 10:45 St Peter's Basilica",
      "4 16:30 Castel Sant'Angelo",
      "-2 St Peter's Basilica",
      "-2 Castel Sant'Angelo",
    ],
  ],
  // The longest visit is the one that costs the most steps.
  [
    rome,
    [{ do: 'ease', like: 'walk', days: [0] }],
    ['1 14:05 Capitoline Museums', '1 16:20 Trevi Fountain', '-1 Roman Forum'],
  ],
  // Lunch doesn't keep apart what shall be one after the other.
  [
    rome,
    [
      {
        do: 'put',
        what: [place('Roman Forum and Palatine Hill')],
        when: { beside: { side: 'after', what: place('Colosseum') } },
        days: null,
      },
    ],
    ['1 11:00 Capitoline Museums', '1 13:15 Da Enzo', '1 14:35 Colosseum', '1 16:15 Roman Forum'],
  ],
  [
    rome,
    [{ do: 'put', what: [lunch], days: [1] }],
    ['2 12:30 Mama Eat', "2 13:55 St Peter's", '2 15:40 Castel', '-2 lunch'],
  ],
  [
    rome,
    [{ do: 'swap', days: [1, 5] }],
    ['Days 2 and 6 are in different towns, so they can’t change places'],
  ],
  [
    rome,
    [{ do: 'swap', what: [place('Pantheon'), place('Colosseum')], days: null }],
    ['1 11:00 Pantheon', '3 09:50 Colosseum', '-1 Colosseum', '-3 Pantheon'],
  ],
  // What stands on another day takes the place of what goes, whichever is said first.
  [
    week,
    [
      { do: 'put', what: [place('Piazza Navona')], days: null },
      { do: 'drop', what: [place("Castel Sant'Angelo")], days: null },
    ],
    ['2 15:35 Piazza Navona', "-2 Castel Sant'Angelo", '-3 Piazza Navona'],
  ],
  // It is closed on a Monday, and near what they see on Wednesday.
  [
    week,
    [
      {
        do: 'put',
        what: [place('Borghese Gallery')],
        instead: [place('Capitoline Museums')],
        days: null,
      },
    ],
    [
      '1 16:50 Trevi Fountain',
      '3 10:45 Borghese Gallery',
      '3 13:05 Colline Emiliane',
      '3 14:25 Villa Borghese Gardens',
      '3 16:20 Piazza Navona',
      '-1 Capitoline Museums',
    ],
  ],
  [rome, [{ do: 'trip', by: -90, days: null }], ['That date is over']],
  // Another order takes nothing from what others need.
  [
    japan,
    [
      {
        do: 'put',
        what: [place('Kiyomizu-dera')],
        when: { beside: { side: 'before', what: place('Sanjusangen-do') } },
        days: null,
      },
    ],
    [
      '1 11:00 Kiyomizu-dera',
      '1 12:55 Honke Daiichi-Asahi',
      '1 14:10 Sanjusangen-do',
      '1 15:20 Fushimi Inari Shrine',
      '1 17:50 Gion',
      '1 19:10 Izuu',
    ],
  ],
  [
    japan,
    [{ do: 'put', what: [place('Nijo Castle')], when: { edge: 'last' }, days: [1] }],
    ['these are the opening hours of Nijo Castle'],
  ],
  // Who asks to go there after lunch, and does so already, means right after it.
  [
    rome,
    [
      {
        do: 'put',
        what: [place('Piazza Navona')],
        when: { beside: { side: 'after', what: lunch } },
        days: [2],
      },
    ],
    ['3 14:05 Piazza Navona', '3 15:10 Villa Borghese Gardens and the Pincio'],
  ],
  // Who has left the morning empty has something else there, and nobody waits for dinner who can go out after it.
  [
    week,
    [{ do: 'put', what: [place('Pantheon')], when: { part: 'afternoon' }, days: null }],
    ['3 09:40 Villa Borghese Gardens and the Pincio', '3 14:05 Pantheon'],
  ],
  [
    week,
    [{ do: 'put', what: [place('Trastevere')], when: { part: 'evening' }, days: [0] }],
    ['1 21:25 Trastevere'],
  ],
  // Nobody is there in the evening who has gone home by then, or at nine who comes at eleven.
  [
    week,
    [{ do: 'put', what: [place('Piazzale Michelangelo')], when: { sun: 'set' }, days: null }],
    ['4 19:25 Piazzale Michelangelo', '4 20:35 Il Santo Bevitore', '-5 Piazzale Michelangelo'],
  ],
  [
    week,
    [
      {
        do: 'put',
        what: [place('Roman Forum and Palatine Hill')],
        when: { at: 570, limit: 'latest' },
        days: null,
      },
    ],
    ['On day 1, you only get there around 11:00'],
  ],
  // Who has tickets leaves a little sooner for lunch.
  [
    week,
    [
      {
        do: 'put',
        what: [place('Vatican Museums and Sistine Chapel')],
        when: { at: 690 },
        days: null,
      },
    ],
    [
      "2 09:15 St Peter's Basilica",
      '2 11:30 Vatican Museums and Sistine Chapel',
      '2 14:20 lunch',
      "2 15:40 Castel Sant'Angelo",
    ],
  ],
  [
    week,
    [
      {
        do: 'put',
        what: [place('Pantheon')],
        when: { beside: { side: 'after', what: place('Santa Croce') } },
        days: null,
      },
    ],
    ['Santa Croce isn’t in your plan'],
  ],
  // Each stands on the day of the other: they change places.
  [
    rome,
    [
      { do: 'put', what: [place('Pantheon')], days: [0] },
      { do: 'put', what: [place('Colosseum')], days: [2] },
    ],
    ['1 11:00 Pantheon', '3 09:50 Colosseum', '-1 Colosseum', '-3 Pantheon'],
  ],
  // What stood in daylight isn't pushed behind dinner: the one finds another day for which least has to change.
  [
    japan,
    [{ do: 'put', what: [place('Ryoan-ji')], days: [0] }],
    ['1 16:05 Ryoan-ji', '3 16:25 Kiyomizu-dera', '-1 Kiyomizu-dera', '-2 Ryoan-ji'],
  ],
  // Who is there at eleven and asks for the morning means early.
  [
    japan,
    [{ do: 'put', what: [place('Fushimi Inari Shrine')], when: { part: 'forenoon' }, days: null }],
    [
      '3 09:00 Fushimi Inari Shrine',
      '3 11:50 Arashiyama Bamboo Grove',
      '3 12:30 lunch',
      '3 13:35 Tenryu-ji',
      '3 14:45 Iwatayama Monkey Park',
      '-1 Fushimi Inari Shrine',
    ],
  ],
  [
    japan,
    [{ do: 'free', from: 840, to: 960, days: [2] }],
    ['3 09:45 Tenryu-ji', '3 12:45 Iwatayama Monkey Park'],
  ],
  [
    paris,
    [{ do: 'day', begins: 630, days: [2] }],
    ['3 10:30 Palace of Versailles', '3 14:30 lunch', '3 16:15 Arc de Triomphe'],
  ],
  // How long one stays: what follows comes sooner, and the next sight before lunch if there is time now.
  [
    rome,
    [{ do: 'stay', what: [place('Vatican Museums and Sistine Chapel')], minutes: 120, days: null }],
    ["2 11:10 St Peter's Basilica", '2 12:40 lunch', "2 13:50 Castel Sant'Angelo"],
  ],
  [
    paris,
    [{ do: 'stay', what: [place('Palace of Versailles')], minutes: 180, days: null }],
    ['3 13:00 lunch', '3 15:10 Arc de Triomphe'],
  ],
  // Or it is as much later as it has to be, and what has no room finds another day.
  [
    rome,
    [{ do: 'stay', what: [lunch], minutes: 90, days: [2] }],
    ['3 14:35 Villa Borghese Gardens and the Pincio', '3 16:30 Piazza Navona'],
  ],
  [
    rome,
    [{ do: 'stay', what: [place('Roman Forum and Palatine Hill')], by: 90, days: null }],
    ['4 16:35 Capitoline Museums', '-1 Capitoline Museums'],
  ],
  // Who spends the whole day out of town has lunch there.
  [
    paris,
    [{ do: 'stay', what: [place('Palace of Versailles')], minutes: 480, days: null }],
    ['3 17:45 Arc de Triomphe', '3 19:10 Chez Janou', '-3 lunch'],
  ],
  [
    paris,
    [{ do: 'stay', what: [place('Palace of Versailles')], minutes: 600, days: null }],
    ['these are the opening hours of Palace of Versailles'],
  ],
  [rome, [{ do: 'stay', what: [place('Pantheon')], by: 30, days: [0] }], ['Pantheon is on day 3']],
  [
    rome,
    [{ do: 'stay', what: [dinner], minutes: 120, days: [6] }],
    ['No dinner is planned on day 7'],
  ],
  // "Add a garden on Sunday, and two hours for it" is about that one.
  [
    rome,
    [
      { do: 'put', what: [{ kind: 'garden' }], days: [6] },
      { do: 'stay', what: [{ kind: 'garden' }], minutes: 120, days: null },
    ],
    ['7 12:35 lunch', '7 13:45 Santa Croce', '7 14:55 Rose Garden'],
  ],
  // Nobody has planned it yet.
  [
    rome,
    [{ do: 'stay', what: [place('Centrale Montemartini')], minutes: 60, days: [2] }],
    ['3 10:50 Centrale Montemartini'],
  ],
  // A table that is closed on another date costs its day nothing else.
  [week, [{ do: 'trip', by: 1, days: null }], ['2 19:00 dinner', '-2 Ai Marmi']],
  // The last day has time for all of what is named on it.
  [
    autumn,
    [{ do: 'swap', what: [place('Uffizi Gallery'), place('Accademia Gallery')], days: null }],
    [
      '4 14:30 Accademia Gallery',
      '4 15:50 Ponte Vecchio',
      '5 11:10 Uffizi Gallery',
      '5 14:25 Trattoria Mario',
      '5 15:45 Santa Croce',
      '5 17:10 Palazzo Vecchio',
      '-4 Uffizi Gallery',
      '-5 Accademia Gallery',
    ],
  ],
  // Who is there at eight is up by then, and all else can still be moved.
  [
    week,
    [
      { do: 'put', what: [vatican], when: { at: 480 }, days: null },
      {
        do: 'put',
        what: [place("St Peter's Basilica")],
        when: { beside: { side: 'after', what: vatican } },
        days: null,
      },
    ],
    ['2 08:00 Vatican Museums', "2 11:40 St Peter's Basilica", '2 13:10 lunch'],
  ],
  // "At three, and the Colosseum before it" is on one day.
  [
    week,
    [
      { do: 'put', what: [place('Pantheon')], when: { at: 900 }, days: null },
      {
        do: 'put',
        what: [place('Colosseum')],
        when: { beside: { side: 'before', what: place('Pantheon') } },
        days: null,
      },
    ],
    [
      '3 09:50 Colosseum',
      '3 15:00 Pantheon',
      '3 16:05 Villa Borghese',
      '3 18:00 Piazza Navona',
      '3 19:05 Felice',
      '-1 Colosseum',
    ],
  ],
  // Nobody waits until two for lunch where they don't go to Versailles, and sees all else in the morning.
  [
    paris,
    [{ do: 'drop', what: [place('Palace of Versailles')], days: null }],
    ['3 12:30 Bistrot Paul Bert', '3 14:10 Arc de Triomphe', '-3 Palace of Versailles', '-3 lunch'],
  ],
  // Who is with friends for two hours at lunchtime eats with them.
  [
    rome,
    [{ do: 'free', from: 750, to: 900, days: [1] }],
    ["2 15:10 St Peter's Basilica", "2 16:55 Castel Sant'Angelo", '-2 lunch'],
  ],
  // What a day has given away leaves it no empty morning.
  [
    rome,
    [{ do: 'put', what: [vatican], when: { at: 870 }, days: [2] }],
    [
      "2 10:00 St Peter's Basilica",
      '3 10:45 Villa Borghese',
      '3 14:30 Vatican Museums',
      '3 18:25 Piazza Navona',
      '3 19:05 dinner',
      '-2 Vatican Museums',
    ],
  ],
  // A day that has no time for all of it gives the other one something back.
  [
    rome,
    [{ do: 'put', what: [place('Uffizi Gallery')], when: { edge: 'first' }, days: [5] }],
    [
      '5 14:30 Boboli Gardens',
      '6 09:00 Uffizi Gallery',
      '6 13:50 Accademia Gallery',
      '6 15:05 Palazzo Vecchio',
      '6 16:55 Piazzale Michelangelo',
      '-5 Uffizi Gallery',
      '-6 Boboli Gardens',
    ],
  ],
  // Who sees the town from there pays for it, and who lands at ten does nothing more.
  [rome, [{ do: 'eat', like: 'view', meal: 'dinner', days: [2] }], ['3 19:00 Aroma', '-3 dinner']],
  [
    rome,
    [{ do: 'eat', like: 'view + good', meal: 'dinner', days: [5] }],
    ['6 19:30 Golden View', '-6 dinner'],
  ],
  [
    rome,
    [{ do: 'day', begins: 1320, days: [0] }],
    [
      '2 17:20 Trevi Fountain',
      '3 10:45 Colosseum',
      '3 17:00 Capitoline Museums',
      '4 16:30 Roman Forum',
      '-1 Colosseum',
      '-1 Da Enzo al 29',
      '-1 Roman Forum',
      '-1 Capitoline Museums',
      '-1 Trevi Fountain',
      '-1 Armando al Pantheon',
    ],
  ],
  // On the day they arrive, nobody is there at half past seven.
  [
    rome,
    [{ do: 'put', what: [place('Trevi Fountain')], when: { at: 450 }, days: null }],
    ['2 07:30 Trevi Fountain', '-1 Trevi Fountain'],
  ],
  // Siena takes the place of what stood there.
  [
    rome,
    [{ do: 'put', what: [place('Siena')], days: [5] }],
    [
      '5 17:25 Palazzo Vecchio',
      '5 19:00 Ponte Vecchio',
      '5 19:35 Il Santo Bevitore',
      '5 21:30 Piazzale Michelangelo',
      '6 09:15 Siena',
      '6 14:15 lunch',
      // They are back by then.
      '6 17:00 Accademia Gallery',
      '7 15:35 Boboli Gardens',
      '-6 Boboli Gardens',
      '-6 Trattoria Sostanza',
      '-6 Palazzo Vecchio',
      '-6 Piazzale Michelangelo',
    ],
  ],
  // Something new can come after a stop, or be where one has coffee.
  [
    rome,
    [
      {
        do: 'put',
        what: [{ kind: 'church' }],
        when: { beside: { side: 'after', what: place('Pantheon') } },
        days: null,
      },
    ],
    ['3 10:40 Santa Maria in Trastevere'],
  ],
  [
    rome,
    [{ do: 'put', what: [{ kind: 'cafe' }], instead: [place('Pantheon')], days: null }],
    ['3 10:10 Babingtons Tea Room', '-3 Pantheon'],
  ],
  // A beer on the way, and not at night; the day that begins with lunch has its first sight behind it.
  [
    paris,
    [
      {
        do: 'put',
        what: [{ kind: 'bar' }],
        when: { beside: { side: 'after', what: place('Louvre') } },
        days: null,
      },
    ],
    ["1 16:20 Harry's New York Bar"],
  ],
  [
    paris,
    [{ do: 'put', what: [place('Eiffel Tower')], when: { edge: 'first' }, days: [0] }],
    ['1 11:00 Eiffel Tower', '1 13:25 Brasserie Lipp', '1 14:40 Louvre'],
  ],
  // All or none
  [
    rome,
    [
      { do: 'drop', what: [place('Pantheon')], days: null },
      { do: 'put', what: [place('Uffizi Gallery')], days: [1] },
    ],
    ['3 10:15 Villa Borghese', '-3 Pantheon'],
  ],
  [
    rome,
    [
      { do: 'drop', what: [place('Pantheon')], days: null },
      { do: 'put', what: [{ kind: 'garden' }], days: null },
    ],
    ['3 09:50 Orange Garden and the Aventine Keyhole', '-3 Pantheon'],
  ],
  // Another kitchen is open by then; near the sight and for what no house has, they eat wherever they like.
  [
    rome,
    [{ do: 'put', what: [dinner], when: { by: -60 }, days: [4] }],
    ['5 18:30 Fishing Lab', '-5 Il Santo Bevitore'],
  ],
  [
    lisbon,
    [{ do: 'put', what: [dinner], near: place('LX Factory'), days: [0] }],
    ['1 19:00 dinner', '-1 Cervejaria Trindade'],
  ],
  [
    lisbon,
    [{ do: 'eat', like: 'schnitzel', meal: 'dinner', days: [1] }],
    ['2 19:00 dinner', '-2 Bonjardim'],
  ],
  // Any day will do, and the one that comes by there is the best.
  [
    paris,
    [{ do: 'put', what: [lunch], near: place('Le Marais'), days: null }],
    ['2 11:30 Au Petit Fer à Cheval', '-2 Bouillon Chartier'],
  ],
  // They leave the palace for lunch.
  [paris, [{ do: 'put', what: [lunch], when: { at: 780 }, days: [2] }], ['3 13:00 lunch']],
  // Where there is no such kind, the next one to it is meant.
  [paris, [{ do: 'put', what: [{ kind: 'pool' }], days: null }], ['4 16:30 Joséphine Baker Pool']],
  [
    rome,
    [{ do: 'drop', what: [lunch], but: [place('Felice a Testaccio')], days: [2, 3] }],
    ['-3 Colline Emiliane'],
  ],
];

test.each(
  cases.map(
    ([trip, orders, outcome]) => [orders.map(orderTold).join('; '), trip, orders, outcome] as const,
  ),
)('%s', (_told, trip, orders, outcome) =>
  expect(outcomeOf(trip, orders)).toEqual(outcome.map((line) => expect.stringContaining(line))),
);

test('only the way to a town stays on its day where that changes places with another', () => {
  const done = carryOut([{ do: 'swap', days: [4, 5] }], workOn(rome)) as { plan: Plan };
  const onDay = (days: StoredDay[], at: number) => visitsOf(days[at]!).map(({ name }) => name);
  const { days } = done.plan;
  expect([onDay(days, 4).sort(), onDay(days, 5).sort()]).toEqual([
    onDay(rome.days, 5).sort(),
    onDay(rome.days, 4).sort(),
  ]);
  expect(days.map(isJourney)).toEqual(rome.days.map(isJourney));
  expect(linesOf(days)).toContain('5 11:05 Accademia Gallery');
});

test.each([
  [paris, 'Palace of Versailles', 1],
  [rome, 'Vatican Museums and Sistine Chapel', 2],
])('what takes most of its day changes places with all of another one: %#', (trip, name, at) => {
  const turned = outcomeOf(trip, [{ do: 'swap', days: [1, 2] }]);
  expect(turned).toContain(`${at + 1} 09:00 ${name}`);
  expect(outcomeOf(trip, [{ do: 'put', what: [place(name)], days: [at] }])).toEqual(turned);
});

test('days change places, and a table that is closed on the other day stays where it was', () => {
  const { plan, told } = carryOut([{ do: 'swap', days: [1, 2] }], workOn(rome)) as {
    plan: Plan;
    told: string[];
  };
  expect(told).toContain('Ai Marmi is closed on day 3, so you eat somewhere else then.');
  expect(linesOf(plan.days)).toContain('2 19:00 Ai Marmi');
});

test('days change places, and a sight that is closed on the other day stays on its own', () => {
  const { plan, told } = carryOut([{ do: 'swap', days: [0, 1] }], workOn(paris)) as {
    plan: Plan;
    told: string[];
  };
  expect(told).toContain('Louvre is closed on day 2, so it’s on day 1.');
  expect(linesOf(plan.days)).toContain('1 14:45 Louvre');
});

test('days change places though one of them ends before dinner, which stays on its own', () => {
  const outcome = outcomeOf(rome, [{ do: 'swap', days: [5, 6] }]);
  expect(outcome).toContain('7 10:55 Accademia Gallery');
  expect(outcome).not.toContain('-6 dinner');
});

test.each<[order: Order, done: Order, objection: string]>([
  [
    { do: 'put', what: [dinner], when: { at: 1200 }, days: [0] },
    { do: 'put', what: [dinner], when: { at: 1230 }, days: [0] },
    'I can’t make that work the way you’d like',
  ],
  [
    { do: 'put', what: [dinner], when: { at: 1200 }, days: [0] },
    { do: 'put', what: [dinner], when: { at: 1200 }, days: [0, 1] },
    'That would also change day 2',
  ],
  [
    { do: 'drop', what: [place('Pantheon')], days: null },
    { do: 'drop', what: [place('Pantheon'), place('Spanish Steps')], days: null },
    'That leaves no time for Spanish Steps',
  ],
  [
    { do: 'put', what: [place('Pantheon')], days: [0] },
    { do: 'drop', what: [place('Pantheon')], days: null },
    'That leaves no time for Pantheon',
  ],
  [
    { do: 'free', part: 'afternoon', days: [2] },
    { do: 'drop', what: [place('Piazza Navona')], days: null },
    'I can’t make that work the way you’d like',
  ],
  [
    { do: 'stay', what: [lunch], minutes: 90, days: [2] },
    { do: 'stay', what: [lunch], minutes: 75, days: [2] },
    'I can’t make that work the way you’d like',
  ],
])(
  'what has become of a plan is compared with the order, whoever has changed it: %#',
  (order, done, why) => {
    const work = workOn(rome);
    const outcome = apply(done, work);
    const after = 'plan' in outcome ? outcome.plan : work.plan;
    expect(check(order, work.plan, after, work)).toContain(why);
    expect(check(done, work.plan, after, work)).toBeNull();
  },
);

test('what has been said to take so long does, whatever changes around it', () => {
  const vatican = place('Vatican Museums and Sistine Chapel');
  const done = carryOut(
    [
      { do: 'stay', what: [vatican], minutes: 150, days: null },
      { do: 'stay', what: [lunch], minutes: 90, days: [1, 2] },
      { do: 'put', what: [place('Pantheon')], days: [1] },
      { do: 'day', begins: 600, days: [1] },
      { do: 'eat', like: 'other', meal: 'lunch', days: [2] },
    ],
    workOn(rome),
  );
  const { days } = (done as { plan: Plan }).plan;
  const minutesOf = (what: What, at: number) =>
    foundOn({ days }, what, [at]).map(({ entry }) => entry.to! - entry.from!);
  expect([minutesOf(vatican, 1), minutesOf(lunch, 1), minutesOf(lunch, 2)]).toEqual([
    [150],
    [90],
    [90],
  ]);
  // Also where its stops are put into another order by hand.
  const [first, ...others] = days[1]!.record.destinations!;
  const turned = withStopsInOrder(days[1]!, [...others, first!], rome.telling);
  expect(entriesOf(turned)).toContainEqual(
    expect.objectContaining({ meal: 'lunch', keepsLength: true }),
  );
});

test('nobody waits with dinner for what has gone', () => {
  const tower = place('Eiffel Tower');
  const early: Order = { do: 'put', what: [tower], when: { at: 1110 }, days: [0] };
  const late = carryOut([early], workOn(paris)) as { plan: Plan };
  const { days } = late.plan;
  const done = carryOut([{ do: 'drop', what: [tower], days: null }], workOn({ ...paris, days }));
  expect(linesOf(days)).toContain('1 21:00 Polidor');
  expect(linesOf((done as { plan: Plan }).plan.days)).toContain('1 19:30 Polidor');
});

test('a visit that can’t be an hour earlier is half of that, and no other leaves its day', () => {
  const forum = place('Roman Forum and Palatine Hill');
  const done = carryOut(
    [{ do: 'put', what: [forum], when: { by: -60 }, days: null }],
    workOn(rome),
  );
  expect(done).toMatchObject({ told: ['On day 1, 13:35 is as close as I get.'] });
  const names = (days: StoredDay[]) =>
    days.map((day) =>
      visitsOf(day)
        .map(({ name }) => name)
        .sort(),
    );
  expect(names((done as { plan: Plan }).plan.days)).toEqual(names(rome.days));
});

test('a ticket keeps its hour on a day that begins later', () => {
  const palace = 'Palazzo Vecchio and Piazza della Signoria';
  const days = rome.days.map((day) => {
    const destinations = day.record.destinations!.map((stop) =>
      stop.name === palace ? { ...stop, booking: {} as TripStop['booking'] } : stop,
    );
    return { ...day, record: { ...day.record, destinations } };
  });
  const later: Order = { do: 'day', edge: 'begin', by: 60, days: [5] };
  const { plan } = carryOut([later], workOn({ ...rome, days })) as { plan: Plan };
  const hourOf = (all: StoredDay[]) => linesOf(all).find((line) => line.includes(palace));
  expect(hourOf(plan.days)).toBe(hourOf(days));
  expect(linesOf(plan.days)).toContain('6 10:00 Boboli Gardens');
});
