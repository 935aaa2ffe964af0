import { clockOf } from '../../planner/guide/openHours';
import { planner } from '../../testing/plannedTrip';
import { entriesOf } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';

const { planned, close } = planner();
afterAll(close);

const rome = planned('Rome, 4 days from 13 September 2027');

const namesOn = (day: StoredDay) => entriesOf(day).flatMap(({ stop }) => stop?.name ?? []);

/** What is other than planned after a talk: "2 -Castel Sant'Angelo". */
const changesAfter = (days: StoredDay[]): string[] =>
  rome.days.flatMap((day, at) => {
    const [old, now] = [namesOn(day), namesOn(days[at]!)];
    return [
      ...old.filter((name) => !now.includes(name)).map((name) => `${at + 1} -${name}`),
      ...now.filter((name) => !old.includes(name)).map((name) => `${at + 1} +${name}`),
    ];
  });

test.each<[talk: string, ...changes: string[]]>([
  ['Skip the castle > Dinner at eight on Tuesday > Put the castle back'],
  ['Die Engelsburg kann raus > Abendessen am Dienstag um acht > Nimm die Burg wieder rein'],
  ['Less walking, please > Put everything back how it was'],
  ['Skip the church > Both', "2 -St Peter's Basilica", '4 -Basilica of San Clemente'],
  ['Ice cream on Monday > And on Tuesday > No, only one. Monday', '1 +Fatamorgana'],
  [
    'Leave out the Spanish Steps and Piazza Navona > Navona can stay > But go there in the evening',
    '3 -Spanish Steps',
  ],
  [
    'Less walking > No, put Monday back',
    "2 -Castel Sant'Angelo",
    '3 -Villa Borghese Gardens and the Pincio',
  ],
  ['A coffee after the Pantheon > Move it before the Pantheon', "3 +Sant'Eustachio Il Caffè"],
  ["Another table for Tuesday's dinner > No, put the old one back"],
  [
    'Tuesday is too much for us > We’d like to see Trastevere, too',
    "2 -Castel Sant'Angelo",
    '3 +Trastevere',
  ],
  ['周三想吃冰淇淋 > 行，加进去吧', '3 +Giolitti'],
  [
    'Something for the kids instead of the castle > Is there a zoo, too? Wednesday maybe',
    "2 -Castel Sant'Angelo",
    '2 +Janiculum Terrace',
    '3 +Bioparco Zoo',
  ],
  ['A market in the evening > Actually, Tuesday is better for that', "2 +Campo de' Fiori"],
  [
    'Start at five on Monday > No, we can start at half past three. I’d like the Capitoline Museums back in',
    '1 -Colosseum',
    '1 -Da Enzo al 29',
    '3 +Colosseum',
  ],
  [
    'Trastevere on Tuesday > And the Borghese Gallery the day after',
    '2 +Trastevere',
    '3 +Borghese Gallery',
    '4 -Borghese Gallery',
  ],
  [
    'The opera on Monday evening > Sorry, on Tuesday > Monday can go back to how it was',
    '2 -Ai Marmi',
    '2 +Luzzi',
    '2 +Rome Opera House',
  ],
  ['An hour less at the Capitoline > No, leave out the museum', '1 -Capitoline Museums'],
  [
    'Leave out the Vatican Museums > That day we’d rather have a stroll through Trastevere',
    '2 -Vatican Museums and Sistine Chapel',
    '2 +Trastevere',
  ],
  ['Something for the kids on Tuesday > In the afternoon, please', '2 +Janiculum Terrace'],
  [
    'Finish an hour earlier on Tuesday > Another half hour earlier',
    "2 -Castel Sant'Angelo",
    "3 +Castel Sant'Angelo",
  ],
  [
    'Ostia Antica on Thursday > The Borghese Gallery in the morning on Thursday > Drop Ostia',
    '2 +Basilica of San Clemente',
    '4 -Basilica of San Clemente',
    '4 -Felice a Testaccio',
  ],
  ['Drop the Spanish Steps > And the castle > Actually, keep the castle', '3 -Spanish Steps'],
  ['Free from three to six on Tuesday > We’d also like Trastevere on Wednesday', '3 +Trastevere'],
  [
    'Am Dienstag von drei bis sechs frei > Nein, ich meinte Trastevere am Mittwoch',
    '3 +Trastevere',
  ],
  [
    'The Borghese Gallery on Wednesday > Too much art, leave that one out again',
    '4 -Borghese Gallery',
  ],
  ['Is the castle worth it? > Then leave it out', "2 -Castel Sant'Angelo"],
  // A rest is no day off, and five is in the afternoon.
  ['A rest on Tuesday would be good'],
  ['Am Dienstag brauchen wir mal eine Pause'],
  ['St Peter’s first thing in the morning > And finish by five that day'],
  ['The castle is tiring, so not much else that day', "2 -St Peter's Basilica"],
  [
    'Keep Wednesday afternoon free > We’d like the castle later, towards sunset',
    '3 -Villa Borghese Gardens and the Pincio',
  ],
  ['Trastevere on our last evening > No, the night before', '2 +Trastevere'],
  [
    'Where could we have dinner on Tuesday? > The second one, please > Half an hour later',
    '2 -Ai Marmi',
    '2 +Al Moro',
  ],
  [
    'Ai Marmi on Tuesday, can they do gluten-free pizza? > Find one that does, then',
    '2 -Ai Marmi',
    '2 +Mama Eat',
  ],
  ['The Vatican on Wednesday > No, leave it on Tuesday'],
  ['バチカン美術館は水曜日に > やっぱり火曜日のままでいいです'],
  ['Take something off Tuesday > Not that one, something else', "2 -St Peter's Basilica"],
  [
    'Die Engelsburg kann raus > Nein, die Engelsburg wollen wir sehen, nicht den Petersdom',
    "2 -St Peter's Basilica",
  ],
  [
    'Wednesday afternoon off, please > The Colosseum later in the day',
    '3 -Villa Borghese Gardens and the Pincio',
  ],
  ['Tuesday calmer, Wednesday fuller', "2 -Castel Sant'Angelo", "3 +Castel Sant'Angelo"],
  [
    'Wednesday is too full, the park on Thursday please',
    '3 -Villa Borghese Gardens and the Pincio',
    '4 +Villa Borghese Gardens and the Pincio',
  ],
  [
    'The castle and the Pantheon on Thursday > Sorry, the Pantheon should stay where it was, only the castle was meant to move',
    "2 -Castel Sant'Angelo",
    "4 +Castel Sant'Angelo",
  ],
  [
    'Das Pantheon und die Engelsburg am Donnerstag > Moment, das Pantheon sollte am Mittwoch bleiben, nur die Burg sollte umziehen',
    "2 -Castel Sant'Angelo",
    "4 +Castel Sant'Angelo",
  ],
  [
    'Is the Pantheon far from the castle? > Both on Thursday, please',
    "2 -Castel Sant'Angelo",
    '3 -Pantheon',
    '4 +Pantheon',
    "4 +Castel Sant'Angelo",
  ],
  ['The zoo on Wednesday > Oh, if that’s a whole day, we’d rather not'],
  ['Skip the castle > My wife would miss it. Put it back, but make it short'],
  ['No museums on Monday > The one on Tuesday can stay', '1 -Capitoline Museums'],
  [
    'Seafood on Monday evening > No, the castle was meant for Wednesday',
    '1 -Armando al Pantheon',
    '1 +Porto Fish & Chips',
    "2 -Castel Sant'Angelo",
    "3 +Castel Sant'Angelo",
  ],
  [
    'Make Monday calmer > The castle isn’t for us, can we do a park that day instead?',
    '1 -Capitoline Museums',
    "2 -Castel Sant'Angelo",
    '2 +Villa Doria Pamphilj',
  ],
  // Wednesday is to have no more than that.
  [
    'Just the Pantheon on Wednesday > Finish by three on Tuesday',
    "2 -Castel Sant'Angelo",
    '3 -Spanish Steps',
    '3 -Villa Borghese Gardens and the Pincio',
    '3 -Piazza Navona',
  ],
  // What has to leave the afternoon goes to a morning that is empty by now.
  [
    'Drop the Spanish Steps and the Pantheon > Monday afternoon off',
    '1 -Roman Forum and Palatine Hill',
    '1 -Capitoline Museums',
    '3 -Spanish Steps',
    '3 -Pantheon',
    '3 +Roman Forum and Palatine Hill',
  ],
])('no later message takes back more than it says: %s', (talk, ...changes) => {
  expect(changesAfter(rome.talk(talk.split(' > ')))).toEqual(changes);
});

test('a day that is to be as it was keeps nothing of a change to all of them', () => {
  const changed = changesAfter(rome.talk(['Less walking, please', 'Put Monday back how it was']));
  expect(changed).toEqual(expect.arrayContaining(["2 -Castel Sant'Angelo"]));
  expect(changed.filter((one) => one.startsWith('1'))).toEqual([]);
});

test('what was asked for stays, and what was thrown out fills no day', () => {
  const calmer = rome.talk(['Trastevere on Tuesday', 'Make Tuesday calmer']);
  expect(namesOn(calmer[1]!)).toContain('Trastevere');
  const fuller = rome.talk(['No churches, please', 'Make Tuesday fuller']);
  expect(changesAfter(fuller).filter((one) => /\+.*(?:Santa|San |St |Basilica)/.test(one))).toEqual(
    [],
  );
});

test.each([
  ['A bit longer at the Colosseum > Even longer', 'Colosseum', '11:00', '13:30'],
  ['Skip the castle > Put it back > But in the morning', "Castel Sant'Angelo", '09:00', '10:30'],
  [
    'Lunch at half past one > No!! Only Monday. Put the other days back how they were',
    'Colline Emiliane',
    '12:45',
    '13:45',
  ],
  [
    'Longer at the Forum, shorter at the Capitoline > No, the other way round',
    'Capitoline Museums',
    '16:15',
    '18:45',
  ],
  ['The Trevi Fountain really early > Tuesday at seven', 'Trevi Fountain', '07:00', '07:25'],
  [
    'We have tickets for the Capitoline Museums on Monday at 15:00 > A coffee before that',
    'Capitoline Museums',
    '15:00',
    '17:00',
  ],
  ['The castle before St Peter’s > The other way round', "Castel Sant'Angelo", '15:25', '16:55'],
  // Of another day: it doesn't come to that of the Forum.
  ['The Forum on Wednesday > And the Colosseum earlier', 'Colosseum', '10:00', '11:30'],
  [
    'The Spanish Steps on Tuesday > Not that late, we have to get up early on Thursday',
    'Spanish Steps',
    '16:20',
    '16:45',
  ],
])('goes on from what has become of the plan: %s', (talk, place, ...hours) => {
  const all = rome.talk(talk.split(' > ')).flatMap(entriesOf);
  const { from, to } = all.find(({ stop }) => stop?.name === place)!;
  expect([from!, to!].map(clockOf)).toEqual(hours);
});
