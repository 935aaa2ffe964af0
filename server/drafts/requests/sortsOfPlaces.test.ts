import { planner } from '../../testing/plannedTrip';
import type { StoredDay } from '../../trips/trips';
import { visitsOf } from '../plan';

const { planned, close } = planner();
afterAll(close);

const paris = planned('Paris, 5 days from 7 June 2027');
const lisbon = planned('Lisbon, 4 days from 12 May 2027');
const london = planned('London, 4 days from 13 September 2027');
const vienna = planned('Vienna, 4 days from 10 May 2027');
const rome = planned('Rome and Florence, 6 days from 3 May 2027');
const edinburgh = planned('Edinburgh, 3 days from 6 August 2027');

const namesIn = (days: StoredDay[]) =>
  days.flatMap(visitsOf).flatMap(({ name, stop_kind: kind }) => (name && !kind ? name : []));

/** What a talk has brought into a plan, and "-Louvre" for what it has taken out. */
function changesOf(trip: typeof paris, talk: string): string[] {
  const [old, now] = [namesIn(trip.days), namesIn(trip.talk(talk.split(' > ')))];
  return [
    ...now.filter((name) => !old.includes(name)),
    ...old.filter((name) => !now.includes(name)).map((name) => `-${name}`),
  ];
}

test.each<[talk: string, trip: typeof paris, changes: string[]]>([
  // Who can't climb to the castle doesn't climb to the lookout beside it either.
  [
    'Something flatter instead of the castle, my knees are bad',
    lisbon,
    ['National Museum of Ancient Art', '-São Jorge Castle', '-Miradouro de Santa Luzia'],
  ],
  // "Before lunch" is when the viewpoint stands.
  [
    'Could we do something indoors instead of that viewpoint before lunch on Friday?',
    lisbon,
    ['National Museum of Ancient Art', '-Miradouro da Senhora do Monte'],
  ],
  ['위스키 시음할 수 있는 데도 하나 넣어줘', edinburgh, ['The Scotch Whisky Experience']],
  // In the town that is named, and not where there is room first.
  [
    '在佛罗伦萨想听一场音乐会',
    rome,
    ['Fishing Lab', 'Maggio Musicale Opera House', '-Il Santo Bevitore'],
  ],
  ['奥斯蒂亚不想去，太远了', rome, []],
  // Another museum is one for paintings as well.
  [
    'We’ve been to the Louvre twice. A smaller museum in its place, please',
    paris,
    ["Musée de l'Orangerie", '-Louvre'],
  ],
  // Clubs are there for the night; where none is known, nothing else comes without a "yes".
  ['A nightclub on Thursday, please', lisbon, ['Pink Street']],
  ['Clubbing on Tuesday night', vienna, []],
  ['Am Dienstag wollen wir in einen Club > Ja, gern', vienna, ['Donaukanal']],
  // One word of a name is no name.
  ['Add the Terme di Caracalla', rome, []],
  // What they want to see stays.
  ['I’d love to see the Tower of London, we can drop something else for it', london, []],
  ['Zorblat on Thursday, and nothing else', lisbon, []],
  // Nothing of the city is left for the evening.
  [
    'Bratislava on Wednesday instead of the city',
    vienna,
    ['Bratislava', '-Upper Belvedere', '-Albertina', '-Prater and Giant Ferris Wheel'],
  ],
  [
    'Was mit Tieren statt dem V&A',
    london,
    ['SEA LIFE London Aquarium', '-Victoria and Albert Museum'],
  ],
  [
    'something quieter than Borough Market please',
    london,
    ["Sir John Soane's Museum", '-Borough Market'],
  ],
  // What is said first tells why it goes.
  [
    'We’ve seen enough ruins by then, swap the Forum for something different',
    rome,
    ['Orange Garden and the Aventine Keyhole', '-Roman Forum and Palatine Hill'],
  ],
  // The guide says which one is meant.
  ['I read about a church made of bones, can we add it', rome, ['Capuchin Crypt']],
  ['put a bookshop in somewhere', london, ['Daunt Books']],
  ['Swap the Tower of London for something free', london, ['Hampstead Heath', '-Tower of London']],
  // Both are wanted, whatever of it was heard.
  ['A bookshop and a park on Wednesday would be nice', london, ['Daunt Books', 'Hampstead Heath']],
  [
    "Swap Arthur's Seat for a whisky tasting, my knees are bad",
    edinburgh,
    ['The Scotch Whisky Experience', "-Arthur's Seat"],
  ],
  // Any place that one goes to for a day will do, or else the one that is named.
  ['Una excursión el viernes', lisbon, ['Sintra: Pena Palace', '-Cervejaria Ramiro']],
  [
    'Am Freitag ein Ausflug nach Cascais',
    lisbon,
    ['Cascais and Boca do Inferno', '-Cervejaria Ramiro'],
  ],
  // There is one near Tokyo, too.
  [
    'Disneyland le mercredi à la place de Versailles',
    paris,
    ['Disneyland Paris', '-Palace of Versailles'],
  ],
  ['any street art on the way somewhere?', paris, ['Boulevard Paris 13']],
  // Dinner is over by then.
  ['an opera on tuesday night', vienna, ['Vienna State Opera']],
  // Its hours have no room for that, and the day does if something else goes: nothing is done before they say so.
  ['Could we do the zoo instead of the National Gallery?', london, []],
  ['One art gallery is enough', london, ['-Tate Modern']],
  [
    'Could we do the zoo instead of the National Gallery? > yes',
    london,
    ['London Zoo', '-Westminster Abbey', '-National Gallery'],
  ],
  // They have dinner where they spend the evening.
  [
    'an evening in Montmartre with dinner up there please',
    paris,
    ['La Mascotte', "-L'As du Fallafel"],
  ],
  // The market is their lunch, and the house with the band their dinner.
  [
    'For lunch on Friday something light, maybe at the food market',
    rome,
    ['Nerbone', '-Trattoria Sostanza'],
  ],
  ['Jazz one evening, and eat there too', paris, ['Duc des Lombards', '-Polidor']],
  ['周四晚上想找个能听法朵的地方吃饭', lisbon, ['Clube de Fado', '-Bonjardim']],
  ['The last dinner with a view of the Eiffel Tower', paris, ['Les Ombres', '-Le Train Bleu']],
  // One has dinner where they sing, whichever evening that is.
  ['Add a fado evening', lisbon, ['Clube de Fado', '-Cervejaria Trindade']],
  // Nobody goes to the opera for that, nor to any museum.
  ['Some flamenco one evening', lisbon, []],
  ['A museum about explorers would be nice', lisbon, []],
  ['A comedy show on Tuesday', london, ['The Comedy Store']],
  ['Add an art museum and drop the zoo', vienna, ['Secession', '-Schönbrunn Zoo']],
  ['Could we fit in a traditional coffee house on Tuesday?', vienna, ['Café Hawelka']],
  // What isn't wanted isn't added either.
  ['No Mozarthaus please', vienna, []],
  // One goes to either of them for the day.
  [
    'Oxford on Thursday > Cambridge instead',
    london,
    ['Cambridge', '-Borough Market', '-Greenwich Park and the Royal Observatory'],
  ],
  // A meal stays one, and where it was to be stays so as well.
  [
    'Lunch in a traditional coffee house on Tuesday > Café Central, then',
    vienna,
    ['Café Central', '-Bitzinger Würstelstand'],
  ],
  ['A fish restaurant on Tuesday evening > Another one please', rome, ['Pierluigi', '-Ai Marmi']],
  [
    'Somewhere more central for dinner on Wednesday',
    vienna,
    ['Zwölf Apostelkeller', '-Schweizerhaus'],
  ],
  ['Dinner in Marylebone on Tuesday', london, ['Royal China', '-St. John']],
  ['Could we have lunch outside on Thursday?', lisbon, ['Páteo 13', '-Martinho da Arcada']],
  // Where there is none, nothing has to change for that.
  ['We don’t want a steakhouse on Monday', london, []],
  ['Cake at Angelina on Tuesday afternoon', paris, ['Angelina']],
  // One table is all that they say of it, and what the last message has asked for.
  [
    'Seafood for dinner on Thursday, with a view of the river if possible',
    lisbon,
    ['Monte Mar Lisboa', '-Bonjardim'],
  ],
  ['Cheaper on Thursday evening please > And with a terrace', lisbon, ['Páteo 13', '-Bonjardim']],
  // A pint is no dinner, and a whisky none of just any bar.
  ['We’re meeting Tom at The George Inn on Tuesday at 6 for a pint', london, ['The George Inn']],
  ['A whisky bar after dinner on Saturday', edinburgh, ["The Devil's Advocate"]],
  // A drink before dinner is no evening in a quarter with bars.
  ['A spritz before dinner on Tuesday', vienna, ['Zwölf Apostelkeller']],
  // One meal there will do, and they have it already.
  ['We want to try ribollita in Florence', rome, []],
  [
    'Another restaurant on Wednesday evening, less touristy',
    rome,
    ['Al Moro', '-Felice a Testaccio'],
  ],
  ['We’d prefer pizza to falafel on Tuesday', paris, ['Pizzeria Popolare', "-L'As du Fallafel"]],
  // What is named or asked about is what goes, and nothing that was to stay.
  [
    'Is the Forum too much for a small child? > No, let’s go to the zoo instead',
    rome,
    ['Bioparco Zoo', '-Roman Forum and Palatine Hill'],
  ],
  ['We’d rather not go to the Capitoline Museums', rome, ['-Capitoline Museums']],
  ['Skip the tower, Sacré-Cœur is enough for us', paris, ['-Eiffel Tower']],
  ['Deux musées mercredi, c’est trop, garde seulement le V&A', london, ['-Natural History Museum']],
  ['Leave out the Tate and go to the V&A', london, ['-Tate Modern']],
  [
    'Too many museums on Wednesday, swap one for something else',
    london,
    ["Regent's Canal walk", '-Victoria and Albert Museum'],
  ],
  ['Move one of the museums to Monday', london, []],
  ['The Rodin Museum instead of the Picasso Museum', paris, ['Musée Rodin']],
  ['The kids won’t enjoy a graveyard, leave that out', edinburgh, ['-Greyfriars Kirkyard']],
  ['Could you move the National Museum to Sunday?', edinburgh, []],
  // Where the guide has no place for that, there is time for it.
  ['A walk along the river on Monday instead of the museum', rome, ['-Capitoline Museums']],
  ['My son would love to see a football stadium', lisbon, ['Estádio da Luz']],
])('%s', (talk, trip, changes) => expect(changesOf(trip, talk)).toEqual(changes));
