/*
 * Puts requests as travellers would phrase them, in several languages, to trips planned for fixed
 * dates, and checks what becomes of the days or what the reply says. A request goes through ask;
 * where its result holds changes, draftDays works them into the planned days, and the plans before
 * and after are boiled down to a short list of differences. The big table of such lists and the
 * tests of replies share the same trips. Expected lines therefore rest on the start dates, and on
 * a trip's days staying as first planned however many requests it has had. The last test plans a
 * trip of its own.
 */
import { clockOf } from '../../planner/guide/openHours';
import type { StoredDay } from '../../trips/trips';
import { planner } from '../../testing/plannedTrip';
import { draftDays } from '../draftDays';
import { entriesOf } from '../../trips/hours/dayEntries';

/**
 * Made while the module loads and not in a beforeAll: the table of changes holds the trips
 * themselves, and test.each reads that table while tests are still being registered. Trips made in
 * a hook would be undefined by then.
 */
const { planned, close } = planner();
// Handed over, not called: here the tests are not even registered, and they still have to ask
// their trips. The last one also plans another trip with this planner, so closing has to wait for
// that too.
afterAll(close);

/**
 * The first day is a Sunday, so "Monday" in a request is day 2 and "Tuesday" day 3. Another start
 * date would move every weekday to another day number, and with it the opening hours that the
 * replies quote: it is because day 2 is a Monday that Belém Tower is closed there.
 */
const lisbon = planned('Lisbon from 2 to 5 May 2027');
/**
 * This one begins on a Monday, so weekday and day number run together: Tuesday is 2, Sunday is 7
 * and the last day. Day 5, a Friday, is the first in Florence, which is why "the first day in
 * Florence" is expected to change dinner on day 5, and why requests about Florence only touch days
 * 5 to 7.
 */
const rome = planned('Rome and Florence, 7 days from 3 May 2027');
/**
 * Monday to Sunday again, so "Wednesday" is day 3 and "day 4" is the same day as "Thursday". Both
 * ways of naming a day occur in the rows for this trip.
 */
const vienna = planned('Vienna and Prague, 7 days from 7 June 2027');
/**
 * Monday to Friday, with no weekend in it: a request that speaks of Saturday needs another trip,
 * as in the last test. It is in June for the sake of the late dusk, which puts the lit Eiffel
 * Tower at 22:20.
 */
const paris = planned('Paris, 5 days from 7 June 2027');
/**
 * Monday to Thursday, so "our last day" is day 4. December is what the row on Tower Bridge needs:
 * after dark is 17:00 here, where the same wish in the Paris trip means late evening.
 */
const london = planned('London, 4 days from 6 December 2027');

/** "2 13:00 lunch", "2 16:15 São Jorge Castle" */
const hoursOf = (days: StoredDay[]): string[] =>
  days.flatMap((day, at) =>
    entriesOf(day).flatMap(({ meal, stop, from }) =>
      from === null ? [] : `${at + 1} ${clockOf(from)} ${meal ?? stop?.name}`,
    ),
  );
/**
 * Names are gathered over the whole trip, without their day, so that a sight which only moves
 * doesn't count as lost. With a Tuesday by the sea, Miradouro da Senhora do Monte goes from day 3
 * to day 2 and appears as "2 11:00", with no "-" line. Tables are stops too, so a restaurant that
 * is replaced does show up as gone. Entries that have no hour are counted here, though hoursOf
 * leaves them out; those without a named stop add nothing.
 */
const namesOf = (days: StoredDay[]): string[] =>
  days.flatMap(entriesOf).flatMap(({ stop }) => stop?.name ?? []);

/** What is at another hour or new after a request, and "-Belém Tower" for what has left the plan. */
function changesOf(trip: typeof lisbon, request: string): string[] {
  // The same words stand before the request here and in the tests of replies below, so both kinds
  // of test put the same sort of message. Only the result is used here: the wording of the answer
  // isn't checked by the table, and a row can pass whatever the reply says.
  const { result } = trip.ask(`Update the entire trip with: ${request}`);
  // Without changes the plan is compared with itself, which gives an empty list. So an expected []
  // is met by a refusal or a question back just as by a change that leaves no trace in hours or
  // names. Rows such as "Drop Florence" say only that the plan stays as it is, not why.
  const days = 'changes' in result ? draftDays(trip.days, result.changes) : trip.days;
  // Each list comes from the opposite plan to the one it is held against: the hours of the old
  // plan, to find what is new in the new one, and the names of the new plan, to find what has left
  // the old one. With the two swapped, the result would tell of the way back.
  const [hours, names] = [hoursOf(trip.days), namesOf(days)];
  // Order counts, since the lists are compared with toEqual: first the new lines by day, then the
  // lost names in the order of the old plan. A line is new as soon as its day, hour or label
  // differs, so whatever shifts because of a change is listed as well, at its new hour only. A
  // meal is shown as "lunch" or "dinner" without its table. "Dinner on Monday at 8, somewhere in
  // Alfama" thus gives "2 20:00 dinner" and "-Bonjardim", and the name of the new restaurant
  // appears nowhere; had the hour stayed, only the "-" line would be left.
  return [
    ...hoursOf(days).filter((line) => !hours.includes(line)),
    ...namesOf(trip.days).flatMap((name) => (names.includes(name) ? [] : `-${name}`)),
  ];
}

/**
 * Begins on a Saturday. Its one row shows that a sight can take its table along: leaving out
 * Burano also loses the restaurant, and no line with a new hour may come of it.
 */
const venice = planned('Venice, 3 days from 12 June 2027');
/**
 * Friday to Sunday, so the hot spring that two of the requests place on Sunday is on day 3. That
 * row expects a lost name and nothing else, which means that the other entries have to keep their
 * hours to the minute.
 */
const kyoto = planned('Kyoto, 3 days from 19 November 2027');
/**
 * Monday to Friday. "Dinner at seven from Wednesday on" reaches to the end of the trip, yet only
 * days 3 and 4 are expected to have a new line: on day 5 no new dinner hour may appear.
 */
const madrid = planned('Madrid, 5 days from 4 October 2027');

/**
 * A row holds a trip, the differences expected, and the requests that must each lead to exactly
 * those. A wording with another outcome needs a row of its own: "Skip the castle and do the
 * Oceanário instead" puts the Oceanarium last, at 15:05, while "Not the castle but the Oceanário"
 * has it at 14:20, before Praça do Comércio. The tuple type is needed as well: without it
 * TypeScript would infer arrays of mixed elements, and taking rows apart into trip, expected and
 * requests would no longer type-check.
 */
const changes: [trip: typeof lisbon, changes: string[], requests: string[]][] = [
  // That is all there is on that day, and what stood there only gives way to it.
  [
    lisbon,
    [
      '2 11:00 Miradouro da Senhora do Monte',
      '3 09:00 Cascais and Boca do Inferno',
      '3 14:00 lunch',
      '-National Tile Museum',
      '-Feira da Ladra',
      '-Carmo Convent',
    ],
    [
      'Could we spend Tuesday by the sea instead?',
      'Könnten wir den Dienstag am Meer verbringen?',
      '¿Podemos pasar el martes en la playa?',
      'On voudrait passer mardi au bord de la mer',
      '火曜日は海で過ごしたい',
      '화요일은 바다에서 보내고 싶어요',
      '周二想在海边待一天',
      'نريد أن نقضي يوم الثلاثاء على البحر',
    ],
  ],
  // All that they see there comes along, and the other one takes its place.
  [
    rome,
    [
      '2 09:00 Borghese Gallery',
      '2 11:25 Basilica of San Clemente',
      '2 12:50 lunch',
      '2 15:20 Testaccio',
      '4 09:00 Vatican Museums and Sistine Chapel',
      '4 12:30 lunch',
      "4 13:40 St Peter's Basilica",
      "4 15:25 Castel Sant'Angelo",
    ],
    [
      'Could we do the Vatican on Thursday and the Borghese Gallery on Tuesday instead?',
      'Den Vatikan am Donnerstag und die Galleria Borghese am Dienstag',
    ],
  ],
  [
    rome,
    ['2 08:00 Vatican Museums and Sistine Chapel'],
    ['The Vatican Museums right when they open', 'Die Vatikanischen Museen, sobald sie öffnen'],
  ],
  // They have the dinner that they ask for, and the show after it.
  [rome, ['2 18:30 dinner'], ['Dinner at half past six on Tuesday, we have concert tickets at 8']],
  [
    rome,
    ["2 14:40 St Peter's Basilica", "2 16:25 Castel Sant'Angelo"],
    ['need an hour at the hotel on Tuesday after lunch'],
  ],
  [
    rome,
    [
      "2 09:00 St Peter's Basilica",
      '2 12:00 lunch',
      '2 13:10 Vatican Museums and Sistine Chapel',
      "2 17:00 Castel Sant'Angelo",
    ],
    ['My cousin wants to meet us for a coffee on Tuesday at 11, so keep an hour free for that'],
  ],
  [rome, [], ['We need some time at the hotel on Tuesday before dinner']],
  [
    madrid,
    ['3 19:00 dinner', '4 19:00 dinner'],
    ['Our youngest has to be in bed by nine, so could we have dinner at seven from Wednesday on?'],
  ],
  [
    lisbon,
    ['-Miradouro de Santa Luzia', '-Praça do Comércio'],
    ['Leave out whatever comes after the castle'],
  ],
  // Who stays in town has something to see there.
  [
    paris,
    [
      '3 10:00 Jardin des Plantes and Gallery of Evolution',
      '3 12:30 Le Marais',
      '-Palace of Versailles',
    ],
    [
      'Versailles is too far for us, let’s stay in Paris that day',
      'Versailles ist uns zu weit, wir möchten an dem Tag lieber in Paris bleiben',
      'Versailles c’est trop loin, on préfère rester à Paris ce jour-là',
    ],
  ],
  // What is too much for one day isn't lost.
  [
    paris,
    ['1 16:15 Eiffel Tower', '2 16:40 Arc de Triomphe'],
    [
      'The first day is brutal, can you spread it out a bit?',
      'Der erste Tag ist zu voll, verschieb etwas auf einen anderen Tag',
      'Le premier jour est trop chargé, déplacez quelque chose à un autre jour',
    ],
  ],
  [
    paris,
    ['3 12:30 lunch', '-Palace of Versailles', '-Place des Vosges'],
    ['Just dinner on Wednesday, nothing else'],
  ],
  [
    paris,
    ['-Place des Vosges'],
    [
      'Drop whatever is least worth it on Wednesday',
      'Streich am Mittwoch, was sich am wenigsten lohnt',
    ],
  ],
  // They are up early for Toledo on any day.
  [
    madrid,
    [
      '3 09:30 National Archaeological Museum',
      '3 11:30 Thyssen-Bornemisza Museum',
      '3 13:40 lunch',
      '3 15:05 Reina Sofía Museum',
      '4 08:35 Toledo',
      '4 15:10 San Antonio de la Florida',
    ],
    ['Toledo would be better on Thursday'],
  ],
  // One of them goes there, and no other museum comes in its place.
  [
    vienna,
    [
      '1 15:40 Albertina',
      '1 17:50 Prater and Giant Ferris Wheel',
      '1 20:00 dinner',
      '3 14:15 State Hall of the National Library',
    ],
    [
      'Two museums on Wednesday are a lot, can one go to another day?',
      '수요일에 미술관 두 개는 많아요. 하나는 다른 날로 옮겨 주세요',
    ],
  ],
  // Without it, they are back early enough, and keep their lunch.
  [
    kyoto,
    ['-Funaoka Onsen'],
    [
      'Skip the hot spring, we’d like to be back at the hotel earlier that day',
      '日曜の温泉はやめて、早めにホテルに戻りたいです',
      '周日不泡温泉了',
    ],
  ],
  // They want the park, and not only the time.
  [
    paris,
    [
      '5 10:15 Musée Carnavalet',
      '5 12:00 lunch',
      '5 13:20 Père Lachaise Cemetery',
      '5 14:55 Parc des Buttes-Chaumont',
    ],
    [
      'Two hours to relax in a park after lunch on Friday',
      '金曜の昼食のあと、公園で2時間ほどのんびりしたいです',
      '周五吃完午饭想在公园坐两个小时',
    ],
  ],
  [
    vienna,
    ['4 12:05 lunch', '4 13:25 Natural History Museum', '4 15:45 Haus der Musik'],
    ['木曜のお昼のお店も決めてもらえますか'],
  ],
  // What goes is what they find too much: the hills, or something of that morning.
  [
    lisbon,
    ['-Miradouro da Senhora do Monte'],
    ['Too many hills on Tuesday', 'Zu viele Steigungen am Dienstag für meine Mutter'],
  ],
  [lisbon, ['-Lisbon Cathedral'], ['Monday morning looks packed, can you make it more relaxed?']],
  [rome, ['-Spanish Steps'], ['Wednesday is too rushed']],
  [
    lisbon,
    ['-Lisbon Cathedral', '-Miradouro de Santa Luzia'],
    ['Only two sights on Monday, please', 'Nur zwei Sehenswürdigkeiten am Montag bitte'],
  ],
  [
    paris,
    ['-Place des Vosges'],
    ['El miércoles es demasiado para mi suegra, ¿lo aligeras un poco?'],
  ],
  // Nobody sleeps until dinner.
  [
    lisbon,
    ['2 14:10 São Jorge Castle', '2 15:45 Miradouro de Santa Luzia', '2 16:30 Praça do Comércio'],
    ['Can we go back to the hotel for a nap after lunch on Monday?'],
  ],
  [paris, ['2 16:40 Arc de Triomphe'], ['Two hours isn’t enough for the Louvre']],
  [
    paris,
    ['1 15:15 Arc de Triomphe', '1 16:35 Eiffel Tower', '1 19:30 dinner'],
    ['The Louvre for three hours is too much for the children'],
  ],
  // It is dark at half past ten in June, and at five in December.
  [
    paris,
    ['1 22:20 Eiffel Tower from outside'],
    ['The Eiffel Tower when it’s all lit up', 'I want to see the Eiffel Tower sparkle at night'],
  ],
  [london, ['3 17:00 Tower Bridge'], ['Tower Bridge after dark']],
  // Thursday has five sights already, and who has tickets for later isn't out until eleven for that.
  [paris, ['2 16:40 Galeries Lafayette'], ['My wife wants to go to Galeries Lafayette']],
  [paris, ['1 14:00 Louvre', '2 16:40 Arc de Triomphe'], ['Our Louvre ticket says 2 o’clock']],
  // They only come at eleven on Monday, and have all of Wednesday.
  [
    rome,
    [
      '1 11:00 Spanish Steps',
      '1 11:40 Pantheon',
      '1 12:45 lunch',
      '1 14:10 Villa Borghese Gardens and the Pincio',
      '1 16:05 Piazza Navona',
      '1 19:00 dinner',
      '3 09:00 Colosseum',
      '3 10:40 Roman Forum and Palatine Hill',
      '3 13:25 lunch',
      '3 14:45 Capitoline Museums',
      '3 17:00 Trevi Fountain',
      '3 19:35 dinner',
      '-Colline Emiliane',
    ],
    ['Swap Monday and Wednesday'],
  ],
  // On the day on which they fly home, something goes to another one for what comes.
  [
    london,
    ["1 11:00 Buckingham Palace and St James's Park", '1 12:35 lunch', '4 14:45 British Museum'],
    ['The British Museum on our last day please', 'Das British Museum bitte am letzten Tag'],
  ],
  [
    rome,
    ['5 14:25 Santa Croce', '5 15:55 Ponte Vecchio', '7 14:00 Uffizi Gallery'],
    ['The Uffizi on Sunday please'],
  ],
  // Nobody takes the boat to an island for lunch alone.
  [venice, ['-Trattoria al Gatto Nero', '-Burano'], ['Skip Burano', 'Burano lassen wir weg']],
  // Only on Wednesdays and Fridays is it open then.
  [
    paris,
    ['1 13:00 Arc de Triomphe', '1 14:20 Eiffel Tower', '3 18:00 Louvre', '3 21:25 dinner'],
    ['The Louvre in the evening', 'ルーブルは夜に行きたい'],
  ],
  // Nor are they up for what comes first then.
  [
    rome,
    [
      "2 10:00 St Peter's Basilica",
      '2 12:00 lunch',
      '2 13:10 Vatican Museums and Sistine Chapel',
      "2 17:00 Castel Sant'Angelo",
    ],
    [
      'The Vatican Museums after lunch, the kids are never up and dressed by nine',
      'Les musées du Vatican après le déjeuner, les enfants ne sont jamais levés à 9 h',
    ],
  ],
  [rome, [], ['No museums after six']],
  // Who wants to be earlier somewhere at half past seven doesn't mean the evening.
  [
    kyoto,
    ['2 07:30 Fushimi Inari Shrine', '2 09:55 Sanjusangen-do'],
    ['伏見稻荷早一點去，七點半左右'],
  ],
  // Nobody leaves without the lunch that they ask for.
  [
    rome,
    ['6 16:40 Pitti Palace', '7 10:20 Opera del Duomo Museum', '7 11:50 lunch', '-Santa Croce'],
    [
      'On the last day we leave for the airport at two, so lunch earlier please',
      '最后一天两点要去机场，午饭早点吃',
    ],
  ],
  [rome, ['4 13:55 Testaccio'], ['Finish earlier on day 4']],
  [
    lisbon,
    // The castle fills the morning, and the afternoon stays as it was.
    ['2 10:45 São Jorge Castle', '2 13:00 lunch', '2 20:00 dinner'],
    [
      'Lunch at 1 and dinner at 8 on day 2',
      'Montag um eins Mittagessen und um acht Abendessen',
      'El lunes, cena a las ocho y comida a la una',
      'Le jour 2, déjeuner à 13 h et dîner à 20 h',
      '2日目は昼食を1時、夕食を8時にして',
      '第二天午饭一点，晚饭八点',
      '둘째 날 점심은 1시, 저녁은 8시로 해 줘',
      'الغداء الساعة الواحدة والعشاء الساعة الثامنة في اليوم الثاني',
    ],
  ],
  [
    lisbon,
    ['1 11:00 Belém Tower', '1 12:05 Jerónimos Monastery', '1 13:35 lunch'],
    [
      'Visit Belém Tower in the morning',
      'Den Turm von Belém lieber am Vormittag',
      'La torre de Belém mejor por la mañana',
      'La tour de Belém plutôt le matin',
      '塔は朝に行きたい',
      '把塔放到早上',
      '탑은 아침에 보고 싶어',
      'انقل البرج إلى الصباح',
    ],
  ],
  [
    lisbon,
    [
      '3 11:30 National Tile Museum',
      '3 13:00 lunch',
      '3 14:25 Feira da Ladra',
      '3 16:05 Carmo Convent',
      '3 17:10 Miradouro da Senhora do Monte',
    ],
    [
      'Slow start on Tuesday',
      'Am Dienstag lassen wir es langsam angehen',
      'El martes empezamos tranquilos',
      'Mardi, on commence doucement',
      '火曜日は遅めに始めたい',
      '星期二早上晚点出发',
      '화요일은 늦게 시작하자',
      'ابدأ متأخرا يوم الثلاثاء',
    ],
  ],
  [
    lisbon,
    [
      '-Cervejaria Trindade',
      '-Martinho da Arcada',
      '-Bonjardim',
      '-Cervejaria Ramiro',
      '-Solar dos Presuntos',
    ],
    [
      'Remove all restaurants',
      'Alle Restaurants streichen',
      'Quita todos los restaurantes',
      'Enlève tous les restaurants',
      'レストランを全部外して',
      '把所有餐厅都删掉',
      '식당은 전부 빼 줘',
      'احذف كل المطاعم',
    ],
  ],
  [
    lisbon,
    // All come one after another, and dinner stays.
    [
      '2 13:10 Miradouro de Santa Luzia',
      '2 13:55 Praça do Comércio',
      '2 15:05 Lisbon Oceanarium',
      '-São Jorge Castle',
    ],
    [
      'Skip the castle and do the Oceanário instead',
      'Lass die Burg weg und geh stattdessen ins Oceanário',
      'Quita el castillo y pon el Oceanário en su lugar',
      '城はやめて水族館にして',
      '不去城堡了，改去海洋馆',
      'بلاش القلعة، نروح الأكواريوم',
      'Oublie le château, emmène-nous à l’Oceanário',
    ],
  ],
  [
    lisbon,
    [
      '2 13:10 Miradouro de Santa Luzia',
      '2 14:20 Lisbon Oceanarium',
      '2 17:00 Praça do Comércio',
      '-São Jorge Castle',
    ],
    ['Not the castle but the Oceanário', '성 말고 아쿠아리움 가자'],
  ],
  [
    rome,
    [],
    [
      'Drop Florence',
      'Florenz streichen',
      'Quita Florencia',
      'Laisse tomber Florence',
      'フィレンツェは外して',
      '去掉佛罗伦萨',
      '피렌체는 빼 줘',
      'احذف فلورنسا',
      // There is only one.
      'Remove the second museum on day 7',
    ],
  ],
  [
    rome,
    // One goes to that palace for its pictures.
    [
      '5 14:25 Ponte Vecchio',
      '-Uffizi Gallery',
      '-Accademia Gallery',
      '-Pitti Palace',
      '-Opera del Duomo Museum',
    ],
    ['Keine Museen in Florenz', 'No museums in Florence', 'فلورنسا: بدون متاحف'],
  ],
  [
    vienna,
    ['3 17:00 Café Hawelka'],
    [
      'A coffee break on Wednesday afternoon',
      'Une pause café mercredi après-midi',
      '星期三下午喝杯咖啡',
      '수요일 오후에 카페 들르자',
      'أضف مقهى بعد ظهر الأربعاء',
    ],
  ],
  [
    vienna,
    ['4 13:00 Haus der Musik', '-Natural History Museum'],
    ['Remove the second museum on day 4', 'Das zweite Museum an Tag 4 weglassen'],
  ],
  // One of two is one, however they are counted.
  [
    vienna,
    ['-Haus der Musik'],
    [
      'Two museums on day 4 are too many',
      'Lass eins der zwei Museen an Tag 4 weg',
      'Enlève un des deux musées du jour 4',
      'Quita uno de los dos museos del día 4',
      '4日目の2つの美術館のうち1つを外して',
      '第四天的两个博物馆去掉一个',
      '4일차 박물관 두 곳 중 하나 빼 줘',
      'احذف واحد من المتحفين في اليوم 4',
    ],
  ],
  [
    rome,
    ['-Pitti Palace'],
    [
      'One museum a day is enough',
      'Nur ein Museum pro Tag bitte',
      'Un musée par jour suffit',
      'Un museo al día es suficiente',
      '博物館は一日一つまで',
      '一天一个博物馆就够了',
    ],
  ],
  [
    rome,
    ['5 20:30 dinner'],
    [
      'Dinner at half past eight on the first day in Florence',
      'Dîner à 20 h 30 le premier jour à Florence',
      'フィレンツェの最初の日の夕食を8時半にして',
    ],
  ],
  // Not the cathedral, and not all museums.
  [
    rome,
    ['-Opera del Duomo Museum'],
    [
      'ドゥオーモ付属博物館はパス',
      '主教座堂博物馆就算了',
      '두오모 박물관은 안 가도 돼',
      'متحف الدومو مو لازم',
    ],
  ],
  [
    lisbon,
    ['3 17:40 Miradouro da Senhora do Monte'],
    [
      '火曜に自由時間を2時間ほしい',
      '周二给我们两个小时自由时间',
      '화요일에 자유시간 두 시간만 주세요',
      'بدنا ساعتين فراغ يوم الثلاثاء',
    ],
  ],
  [
    rome,
    [
      '7 09:00 Opera del Duomo Museum',
      '7 12:00 lunch',
      '7 13:20 Pitti Palace',
      '7 15:40 Santa Croce',
    ],
    [
      'Pitti Palace after lunch, please',
      'Palazzo Pitti nach dem Mittagessen',
      'Palacio Pitti después de comer',
      'Le palais Pitti après le déjeuner',
    ],
  ],
  // What isn't wanted takes nothing away.
  [
    rome,
    [
      '7 09:00 Opera del Duomo Museum',
      '7 12:00 lunch',
      '7 13:20 Pitti Palace',
      '7 15:40 Santa Croce',
    ],
    [
      'Pitti Palace after lunch, not in the morning',
      'Den Palazzo Pitti nicht vormittags, sondern nach dem Mittagessen',
      'El Palacio Pitti después de comer en vez de por la mañana',
      'Le palais Pitti après le déjeuner plutôt que le matin',
      'ピッティ宮殿は朝じゃなくて昼食後に',
      'ピッティ宮殿は朝じゃなくてランチしてから',
      '皮蒂宫午饭后去，不要上午',
      '피티 궁전은 아침 말고 점심 먹고 나서',
      'قصر بيتي بعد الغداء مش الصبح',
    ],
  ],
  [
    rome,
    [
      '7 09:00 Opera del Duomo Museum',
      '7 12:15 lunch',
      '7 13:25 Santa Croce',
      '7 15:00 Pitti Palace',
    ],
    [
      'Pitti Palace in the afternoon, we want to go shopping in the morning',
      '皮蒂宫下午去，上午我想逛街',
    ],
  ],
  [
    rome,
    ['3 09:00 Pantheon', '3 20:50 Spanish Steps'],
    [
      'The Spanish Steps are nicer at night',
      'Die Spanische Treppe lieber abends',
      'La Plaza de España mejor de noche',
      'La place d’Espagne, c’est mieux la nuit',
      'スペイン広場は夜のほうがいい',
      '西班牙广场晚上去更好',
      '스페인 광장은 밤이 더 좋아',
      'السلالم الإسبانية أحلى بالليل',
    ],
  ],
  // Money and food are about tables, in the town that is named.
  [
    rome,
    ['-Trattoria Sostanza'],
    [
      'Our food budget in Florence is tight, find something cheaper',
      'Beim Essen in Florenz müssen wir sparen',
      'En Florencia queremos comer barato',
      'À Florence, on veut manger à petit prix',
      'フィレンツェでは食費を抑えたい',
      '佛罗伦萨那几天吃便宜点',
      '피렌체에서는 밥값을 아끼고 싶어',
      'نريد أن نأكل رخيص في فلورنسا',
    ],
  ],
  [
    rome,
    [
      '2 13:00 lunch',
      "2 14:10 St Peter's Basilica",
      "2 15:55 Castel Sant'Angelo",
      '2 20:30 dinner',
    ],
    [
      'Tuesday: 1 pm at noon and 8:30 in the evening for the meals',
      'Mardi, le midi à 13h et le soir à 20h30',
      'El martes, al mediodía a las 13 y por la noche a las 20:30',
      'Am Dienstag mittags um 13 Uhr und abends um 20:30 Uhr',
    ],
  ],
  // A day without dinner gets one.
  [
    rome,
    ['7 20:00 dinner'],
    [
      'Dinner at 8 on the last day',
      'Am letzten Tag um 20 Uhr Abendessen',
      'Cena a las ocho el último día',
      'Dîner à 20 h le dernier jour',
    ],
  ],
  // What has room before comes earlier, and nothing goes.
  [
    rome,
    ['4 13:55 Testaccio'],
    [
      'Done by 3 on Thursday',
      'Am Donnerstag um 15 Uhr Schluss',
      'El jueves terminamos a las 15',
      'Jeudi, on finit à 15 h',
    ],
  ],
  [
    lisbon,
    ['2 13:10 Miradouro de Santa Luzia', '2 14:00 Praça do Comércio', '-São Jorge Castle'],
    [
      'Keep the cathedral, but drop the castle',
      'Behalte die Kathedrale, aber streich die Burg',
      'Deja la catedral, pero quita el castillo',
      'Garde la cathédrale, mais enlève le château',
    ],
  ],
  // Why it goes asks for nothing.
  [
    lisbon,
    ['-Bonjardim'],
    [
      'We’re invited out on Monday evening, no need for a table',
      'Montagabend essen wir bei Freunden, also kein Restaurant',
      'Lundi soir on mange chez des amis, donc pas de restaurant',
      'El lunes cenamos en casa de mi prima, no necesitamos restaurante',
      '月曜の夜は友達の家で食べるので、レストランはいりません',
      '월요일 저녁은 친구 집에서 먹으니까 식당은 필요 없어',
      '周一晚上在朋友家吃饭，所以不用餐厅',
      'مساء الاثنين نتعشى عند أصدقاء، فلا نحتاج مطعم',
    ],
  ],
  [
    rome,
    ['3 10:30 Trevi Fountain'],
    ['Is there room for the Trevi Fountain on day 3? Add it if so'],
  ],
  // A reason may name another town, and a sight the day that it isn't wanted on.
  [
    rome,
    // Only that day has nothing but a dear table.
    ['3 12:30 lunch', '-Colline Emiliane'],
    [
      'Cheap meals in Rome please, since Florence is expensive',
      'In Rom günstig essen, Florenz wird teuer genug',
      'Comamos barato en Roma, que luego Florencia es cara',
      'Mangeons pas cher à Rome, vu que Florence coûte cher',
    ],
  ],
  [
    rome,
    ['-Trattoria Sostanza'],
    [
      'ローマは高いから、フィレンツェでは安いレストランにして',
      '로마는 비싸니까 피렌체에서는 저렴한 식당으로 해 줘',
      '罗马太贵了，佛罗伦萨的餐厅换便宜点的',
      'مطاعم أرخص في فلورنسا، لأن روما غالية',
    ],
  ],
  [
    rome,
    ['3 20:45 Trevi Fountain'],
    [
      'Trevi Fountain on Wednesday evening instead of Thursday',
      'Können wir den Trevi-Brunnen nicht am Mittwochabend machen?',
      '¿Y si vemos la Fontana de Trevi el miércoles por la noche?',
      'La fontaine de Trevi, on la ferait bien mercredi soir',
      'トレビの泉は水曜の夜じゃダメ？',
      '트레비 분수는 수요일 밤에 보면 안 돼?',
      '特雷维喷泉能不能放到周三晚上',
      'نافورة تريفي مساء الأربعاء أحسن',
    ],
  ],
  // What goes has its part of the day, and a kind its number.
  [lisbon, ['-Bonjardim'], ['No restaurants on Monday evening', 'Lundi soir, pas de resto']],
  // Nobody has to say on which day they eat there.
  [
    rome,
    ['-Ai Marmi'],
    [
      'Ai Marmi is fully booked, what else is there for dinner?',
      'Instead of dinner at Ai Marmi choose us another restaurant',
    ],
  ],
  [rome, ['-Accademia Gallery'], ['Remove one museum in Florence']],
  // What it is to be with stays on its day.
  [
    rome,
    ['6 15:30 Pitti Palace', '7 09:00 Piazzale Michelangelo', '7 10:05 Opera del Duomo Museum'],
    [
      'Could the Pitti Palace and the Boboli Gardens be on the same day?',
      'Können wir den Palazzo Pitti und den Boboli-Garten am selben Tag sehen?',
    ],
  ],
  [rome, ['2 17:20 Spanish Steps'], ['The Spanish Steps the day after the Colosseum']],
  // One in each of them, and not on each day
  [
    rome,
    ['4 16:30 Fatamorgana', '7 15:30 Vivoli'],
    [
      'Ein Eis in jeder Stadt',
      'Une glace dans chaque ville',
      '各都市でジェラートを食べたい',
      '每个城市都吃一次冰淇淋',
      '도시마다 젤라토 한 번씩',
      'آيس كريم في كل مدينة',
    ],
  ],
  [
    rome,
    ['-Trattoria Sostanza'],
    [
      'Lunch at Mercato Centrale on Saturday',
      'Am Samstag Mittagessen im Mercato Centrale',
      'El sábado, comida en el Mercato Centrale',
    ],
  ],
  // What is said of a table beside its hour, or instead of its name
  [
    paris,
    ['2 19:30 dinner', "-L'As du Fallafel"],
    [
      'Somewhere smarter on Tuesday, around 7.30',
      'Am Dienstag lieber ein schickeres Restaurant, so gegen halb acht',
    ],
  ],
  [
    paris,
    ["-L'As du Fallafel"],
    [
      'A proper sit-down dinner on Tuesday rather than falafel, somewhere traditional',
      'Mardi soir plutôt un restaurant traditionnel, pas de falafel',
    ],
  ],
  [
    paris,
    ['-Bistrot Paul Bert'],
    [
      'We’d rather have a picnic in the park than a restaurant on Friday lunchtime',
      'Am Freitag mittags lieber ein Picknick im Park statt Restaurant',
      'Vendredi midi on préfère un pique-nique au parc',
    ],
  ],
  [lisbon, ['2 20:00 dinner', '-Bonjardim'], ['Dinner on Monday at 8, somewhere in Alfama']],
  [
    lisbon,
    ['-Bonjardim'],
    ['My wife doesn’t eat fish, can you change the restaurant for the dinner on Monday?'],
  ],
  [
    lisbon,
    ['2 20:45 Park Rooftop Bar'],
    ['A rooftop bar with a view on Monday night', 'Am Montagabend eine Rooftop-Bar mit Aussicht'],
  ],
  [
    vienna,
    ['-Schweizerhaus'],
    [
      'Monday dinner indoors please, not the beer garden',
      'Am Montag Abendessen bitte drinnen, nicht im Biergarten',
    ],
  ],
  [
    rome,
    ['-Trattoria Sostanza'],
    [
      'Cheaper restaurants please',
      'Günstigere Restaurants bitte',
      'Restaurantes más baratos',
      'Des restaurants moins chers',
      'もっと安いレストランにして',
      '餐厅换便宜点的',
      '더 저렴한 식당으로 바꿔 줘',
      'مطاعم أرخص من فضلك',
    ],
  ],
];

// What the list of differences can't show is checked here by the reply: the reason for a refusal,
// the name of a new table, or an hour that had to give way. The museum asked for in the evening
// closes at 18:00, so the reply has them there at 16:30. The text expected is only a part of the
// reply, so more may stand around it, but line breaks inside that part have to match. Answers are
// expected in the language of the request, as with the German and French ones.
test.each([
  ['Move Belém Tower to Monday', 'Belém Tower is closed on day 2'],
  ['Den Turm von Belém auf Montag', 'An Tag 2 ist dort geschlossen'],
  ['The tower at 10 pm', 'Day 1 now has Belém Tower from outside.\nAt 22:00 you can’t go in'],
  ['Can we get bacalhau one evening?', 'o Rei do Bacalhau is known for it.'],
  ['I’d love some cassoulet on Tuesday night', 'no restaurant there that’s known for that.'],
  ['A friend joins us on Tuesday night, she’s vegan', 'Day 3 now has Os Tibetanos.'],
  ['Cheaper restaurants', 'Day 3 now has Páteo 13.\nGone from day 3: Cervejaria Ramiro.'],
  [
    'The National Tile Museum in the evening',
    'National Tile Museum is open 10:00–13:00 and 14:00–18:00 on day 3, so you’re there at 16:30.',
  ],
  ['Le petit-déjeuner à 8 h', 'Je ne prévois pas les petits-déjeuners'],
])('%s: %s', (request, reply) =>
  expect(lisbon.ask(`Update the entire trip with: ${request}`).reply).toContain(reply),
);

// Thursday is day 4. The row on Galeries Lafayette names no day, and there the visit goes to day 2
// because Thursday is full; here the day is named, so it is kept and the reply points out what
// that means. The hours of the day aren't checked.
test('who adds a sixth sight to a day hears that it is a lot', () =>
  expect(paris.ask('Update the entire trip with: Shopping on Thursday').reply).toContain(
    'That makes day 4 a full one.',
  ));

// Every request becomes a test of its own, so a failure names the very sentence and language, and
// the others of its row still run. The row on a Tuesday by the sea, with eight requests, makes
// eight tests that share one list of six lines. The cases are objects and not arrays because
// test.each would spread an array over several arguments, and because the title picks its parts by
// field name.
test.each(
  changes.flatMap(([trip, expected, requests]) =>
    requests.map((request) => ({ trip, expected, request })),
  ),
)('$request: $expected', ({ trip, expected, request }) =>
  expect(changesOf(trip, request)).toEqual(expected),
);

// Requests that can be met only in part, or not at all, and must say so. Small differences in
// wording matter: the gardens "at sunset" are still visited, at 17:25 before they close at 18:30,
// while the sunset "from" them is moved to another viewpoint. "An hour later" has nothing to move
// on day 7, which has no dinner, whereas the table above expects "Dinner at 8 on the last day" to
// add one. Starting day 5 at 12 holds back the sights but not the train, which still leaves at
// 10:05.
test.each([
  ['The Boboli Gardens at sunset', 'is open 08:15–18:30 on day 6, so you’re there at 17:25.'],
  [
    'We’d like to see the sunset from the Boboli Gardens',
    'closes before sunset, so you’ll watch it from here: Piazzale Michelangelo.',
  ],
  ['Dinner an hour later on the last day', 'No dinner is planned on day 7'],
  ['Dinner at 18:00 every day', 'so they stay as planned: Il Santo Bevitore.'],
  ['Dinner half an hour earlier every day', 'so they stay as planned: Il Santo Bevitore.'],
  ['Lunch at 11:00 every day', 'Day 5 stays as it was'],
  ['Finish by three every day', 'all that’s left after that is dinner. If you have other plans'],
  ['Start day 5 at 12', '10:05 Florence by train\n12:00 Florence Cathedral'],
])('%s: %s', (request, reply) =>
  expect(rome.ask(`Update the entire trip with: ${request}`).reply).toContain(reply),
);

// Swapping two big sights changes how long the day's visits take and where they are, so its meals
// have to be set anew. The test is about which meals come out of that and in which order, and
// leaves their hours open.
test('where lunch no longer fits in, nobody has two dinners in a row', () => {
  // Planned inside the test, as no other test needs it. It begins on a Friday, which makes
  // Saturday day 2; the Paris trip above has no Saturday to swap anything to.
  const trip = planned('Paris, 5 days from 14 May 2027');
  // Unlike ask, talk takes a list of messages and hands back the days themselves, so no changes
  // have to be worked in first. The sentence goes in as it is, without the words that the other
  // tests put before theirs.
  const days = trip.talk(['Swap the Louvre and Versailles, we want to go there on Saturday']);
  // Index 1 is day 2, the Saturday. Sights have no meal and drop out through the empty array. A
  // meal without a table would leave a blank after its name, which trim takes off, so it reads
  // "lunch" and not "lunch ".
  const tables = entriesOf(days[1]!).flatMap(({ meal, stop }) =>
    meal ? `${meal} ${stop?.name ?? ''}`.trim() : [],
  );
  // The whole list is compared, so a second dinner, a missing lunch or the two in reverse would
  // each fail. Lunch is expected without a table, and dinner with one.
  expect(tables).toEqual(['lunch', 'dinner Bouillon Chartier']);
});
