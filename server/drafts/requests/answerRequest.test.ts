/*
 * Sends requests in several languages to planned trips and checks which days, stops, hours or
 * replies come of them. `planned` makes a trip, its `ask` answers one sentence, and the result is
 * either a refusal or changes, which `draftDays` lays over the stored days to show the plan that
 * would follow. The trips are shared constants, and cases compare an answer with the days as first
 * planned, so one request must not leave its mark on the next. Some expected lists are themselves
 * read from a planned day while the module loads, which is why trips and helpers have to stand
 * above the tables that use them.
 */
import { noteChipTexts } from '../../../src/modify/assistant/noteChipTexts';
import { frameOf } from '../../planner/guide/calendar';
import { clockOf, windowsOn } from '../../planner/guide/openHours';
import tripTexts from '../../planner/words/tripWords.json';
import { tripWords } from '../../planner/words/tripWords';
import { openedPlace } from '../../trips/hours/fitDay';
import { tellDay } from '../../trips/hours/tellDay';
import { nameFor } from '../../trips/nameFor';
import type { StoredDay } from '../../trips/trips';
import { planner } from '../../testing/plannedTrip';
import { draftDays } from '../draftDays';
import { entriesOf } from '../../trips/hours/dayEntries';
import type { Answered } from './message';

/**
 * Called while the module loads, since the trips below are made outside of tests and the tables of
 * cases need them. `close` has to wait for the last test, because `ask` is still called in every
 * one.
 */
const { planned, close } = planner();
afterAll(close);

/**
 * 3 May 2027 is a Monday, so "Tuesday" in a request is day 2 and "Saturday" is day 6. Day 5 is the
 * journey to Florence.
 */
const rome = planned('Rome and Florence, 7 days from 3 May 2027');
/**
 * Puts a request to the whole trip, so that a day has to come from the sentence itself. Tests that
 * want one day write "Update day 2 with: " instead. The space at the end matters, as the request
 * is joined on directly.
 */
const all = 'Update the entire trip with: ';

/** "1 -Colosseum >4" when it has gone from day 1 to day 4; a refusal in its own words. */
function changesIn({ result }: Answered): string[] {
  // A refusal becomes a list of one, so a case can expect a change or a reason in the same way.
  if ('refused' in result) return [result.refused];
  // Within a day what is added comes before what is removed, and the cases have to list their
  // changes in that order. Removed stops are keys, which `names` turns into words. A stop that
  // moves is told once, under the day it leaves: Piazza Navona going from day 3 to day 4 gives "3
  // -Piazza Navona >4" and no "4 +" beside it.
  return result.dayChanges.flatMap(
    ({ day, added = [], removed = [], moved_to = {}, names = {} }) => [
      ...added.map((name) => `${day} +${name}`),
      ...removed.map((key) => `${day} -${names[key]}${moved_to[key] ? ` >${moved_to[key]}` : ''}`),
    ],
  );
}

/**
 * Both stand on day 2. Adding Tivoli there pushes them out to days 4 and 3, while "no museums"
 * takes just the first.
 */
const vatican = ['Vatican Museums and Sistine Chapel', "St Peter's Basilica"];

/** What each request changes, or a part of why it doesn't. */
const cases: [request: string, ...changes: string[]][] = [
  ['remove the Colosseum', '1 -Colosseum'],
  ['replace the Capitoline Museums with something for the children', '1 +', '1 -Capitoline'],
  ['Ersetze die Kapitolinischen Museen durch etwas für die Kinder', '1 +', '1 -Capitoline'],
  ['カピトリーノ美術館を子供向けのものに変えて', '1 +', '1 -Capitoline'],
  ['replace the Borghese Gallery with something for shopping', '4 +Via del Corso', '4 -Borghese'],
  ['replace the Borghese Gallery with a fountain', 'All that fits is in your plan'],
  ['Streiche das Colosseum und füge Appian Way hinzu', '1 -Colosseum', '4 +Appian Way'],
  ['Colosseumを削除', '1 -Colosseum'],
  ['删除Colosseum', '1 -Colosseum'],
  ['Colosseum 빼 줘', '1 -Colosseum'],
  ['احذف Colosseum', '1 -Colosseum'],
  ['enlève le Colosseo', '1 -Colosseum'],
  ['Leave the Colosseum out', '1 -Colosseum'],
  ['Das Kolosseum brauchen wir nicht', '1 -Colosseum'],
  ['Laisse tomber le Colisée', '1 -Colosseum'],
  ['Sáltate el Coliseo', '1 -Colosseum'],
  ['コロッセオは飛ばそう', '1 -Colosseum'],
  ['콜로세움은 건너뛰자', '1 -Colosseum'],
  ['斗兽场不要了', '1 -Colosseum'],
  ['بلاش الكولوسيوم', '1 -Colosseum'],
  ['mueve Piazza Navona al día 4', '3 -Piazza Navona >4'],
  ['replace Testaccio with Trastevere', '4 +Trastevere', '4 -Testaccio'],
  ['replace Trastevere with Testaccio', 'Trastevere isn’t in your plan'],
  ['replace the Colosseum with the Zorblat', 'I don’t know a place of that name'],
  ['add a cooking class on Saturday afternoon', '6 +Cooking class'],
  [
    'einen Töpferkurs am Dienstagnachmittag statt der Engelsburg',
    '2 +Töpferkurs',
    '2 -Castel Sant',
  ],
  ['remove the Colosseum and Piazza Navona for me', '1 -Colosseum', '3 -Piazza Navona'],
  ['add Tivoli', "2 +Villa d'Este, Tivoli", `2 -${vatican[0]} >4`, `2 -${vatican[1]} >3`],
  ['no museums on day 2', `2 -${vatican[0]}`],
  ['add Da Enzo al 29', 'Da Enzo al 29 is on day 1.'],
  ['add the Uffizi to day 2', 'Uffizi Gallery is in Florence'],
  ['add the Zorblat Museum', 'I don’t know a place of that name'],
  [
    'Add the Baths of Caracalla on Tuesday',
    'I don’t know a place of that name here: Baths of Caracalla',
  ],
  ['Add the Mucha Museum', 'Alfons Mucha Museum is in Prague'],
  ['コロッセオをゾルブラット美術館に変えて', 'その名前の場所は'],
  ['把斗兽场换成佐尔布拉特博物馆', '这个名字的地点'],
  ['콜로세움 대신 조르블랏 박물관', '그런 이름의 장소'],
  ['استبدل الكولوسيوم بمتحف زوربلات', 'مكانًا بهذا الاسم'],
  ['swap days 2 and 6', 'Days 2 and 6 are in different towns'],
  ['swap days 4 and 5', 'Day 5 is the way to another town'],
  ['swap days 2 and 9', 'Your trip has 7 days'],
  ['10 to 12 May', 'Your trip stays 7 days long'],
  ['start on 1 February 2027', 'That date is over'],
  ['no flights', 'No flight is planned'],
  ['don’t remove the Colosseum', 'Your plan is like that already'],
  ['Entferne das Colosseum nicht', 'Dein Plan ist schon so'],
  ['don’t leave the Colosseum out', 'Your plan is like that already'],
  ['别去掉斗兽场', '行程已经是这样了'],
  ['Ich will nicht ins Colosseum', '1 -Colosseum'],
  ['remove the Colosseum but keep Piazza Navona', '1 -Colosseum'],
  ['Remove everything but the Colosseum', 'Which day do you mean?'],
  ['Remove everything on day 3 but the Colosseum', 'Colosseum is on day 1'],
  ['Remove Piazza Navona, but leave everything else', '3 -Piazza Navona'],
  ['Nada de museos en el día 2', `2 -${vatican[0]}`],
  ['Start at 11 tomorrow', 'That day isn’t part of your trip'],
  ['Find us a cheaper hotel', 'I can’t change where you sleep'],
  ['Remove the Colosseum, we’ll go there another time', '1 -Colosseum'],
  ['콜로세움은 다른 날 갈 거니까 빼 줘', '1 -Colosseum'],
  ['Mueve el Coliseo', '¿Para cuándo lo cambio?'],
  ['Cambia el Coliseo a otro día', '1 -Colosseum >3'],
  ['Change le Colisée au jour 4', '1 -Colosseum >4'],
  ['Put a viewpoint near the hotel on day 4', '4 +Janiculum Terrace'],
  ['add a spaceship', 'I don’t know a place of that name'],
  ['add a day', 'I can’t make a planned trip longer or shorter'],
  ['remove day 2', 'I can’t make a planned trip longer or shorter'],
  ['write a poem', 'I’ve left your plan as it is'],
  // What can't be done keeps nothing else from being done.
  ['remove the Colosseum and the Zorblat', '1 -Colosseum'],
];

// The lists must be equally long, so a change that no case names fails the test as well. Each
// expected text need only be a part of the real one: "1 +" accepts whatever is added on day 1,
// where the choice of the place doesn't matter.
test.each(cases)('%s', (request, ...changes) => {
  const told = changesIn(rome.ask(all + request));
  expect(told).toEqual(changes.map((change) => expect.stringContaining(change)));
});

test.each([
  'Remove everything on day 3 but Piazza Navona',
  'Take everything else out on day 3 except Piazza Navona',
  'Entferne an Tag 3 alles außer Piazza Navona',
  'Enlève tout le jour 3 sauf Piazza Navona',
  'Quita todo el día 3 menos Piazza Navona',
  '3日目はナヴォーナ広場以外を全部外して',
  '第3天除了纳沃纳广场全部删掉',
  '3일차에서 나보나 광장만 남기고 다 빼 줘',
  'احذف كل شيء في اليوم 3 ما عدا Piazza Navona',
])('%s', (request) => {
  // Piazza Navona is missing here because it is the exception in the sentence. If the exception
  // were taken for the thing to remove, the list would hold just that one.
  expect(changesIn(rome.ask(all + request))).toEqual([
    '3 -Spanish Steps',
    '3 -Pantheon',
    '3 -Villa Borghese Gardens and the Pincio',
  ]);
});

test.each([
  'swap days 2 and 3',
  'Tausche Tag 2 und 3',
  'intercambia los días 2 y 3',
  'échange les jours 2 et 3',
  '2日目と3日目を入れ替えて',
  '交换第2天和第3天',
  '2일차와 3일차를 바꿔 줘',
  'بدّل اليوم 2 واليوم 3',
])('%s', (request) => {
  const { days, result } = rome.ask(all + request);
  // The ids as planned, to be compared with the order that the answer asks for.
  const [first, second, third] = rome.days.map(({ id }) => id);
  expect(days).toEqual([2, 3]);
  // With a refusal the left side is `false`, which is not equal to the list, so the test fails
  // without reading `changes` from a result that has none. Days 2 and 3 have changed places when
  // the first three ids read first, third, second.
  expect('changes' in result && result.changes.order.slice(0, 3)).toEqual([first, third, second]);
});

// Counted from 3 May: a week later is the 10th, two days later the 5th and two days earlier the
// 1st. A date that is named and a shift must end in the same field.
test.each([
  ['start on 10 May', '2027-05-10'],
  ['une semaine plus tard', '2027-05-10'],
  ['推迟两天', '2027-05-05'],
  ['zwei Tage früher', '2027-05-01'],
])('%s', (request, fromDate) => {
  expect(rome.ask(all + request).result).toMatchObject({ changes: { fromDate } });
});

test('a day is no longer called after what has left it, also where it begins with a journey', () => {
  // Day 5 is the one that begins with a journey.
  for (const [day, name] of [
    [1, 'Colosseum'],
    [5, 'Uffizi Gallery'],
  ] as const) {
    // Without this the check after the removal would prove nothing, as a day that was never called
    // after the stop would pass it too.
    expect(nameFor(rome.days[day - 1]!, tripWords('en'))).toContain(name);
    const { result } = rome.ask(`${all}remove the ${name}`);
    const days = 'changes' in result ? draftDays(rome.days, result.changes) : [];
    expect(nameFor(days[day - 1]!, tripWords('en'))).not.toContain(name);
  }
});

test('on other dates everything is open when one comes', () => {
  // The museums of Florence are closed on Mondays: what was planned for one goes elsewhere.
  const { result } = rome.ask(`${all}two days later`);
  const days = 'changes' in result ? draftDays(rome.days, result.changes) : [];
  // The start moves from 3 to 5 May, which puts day 6 on 10 May, a Monday in Florence. That makes
  // sure the closing day really falls within the trip before the opening hours are looked at.
  expect(days[5]!.record.date).toBe('2027-05-10');
  const closed = days.flatMap((day) =>
    entriesOf(day).flatMap((entry) => {
      // Entries for which no place or no windows are found count as fine, for there are no hours
      // to break. An empty list of windows is different: nothing in it can be open, so the stop is
      // reported.
      const place = openedPlace(entry);
      // One window has to hold the whole visit, with both ends allowed to touch. In a window of
      // 540 to 1080 a visit from 600 to 660 fits, and one from 1020 to 1110 doesn't, although it
      // begins in time. Two windows can't share a visit across the break between them.
      const isOpen = ([open, close]: number[]) => open! <= entry.from! && entry.to! <= close!;
      const windows = place && windowsOn(place, frameOf(day.record.date!));
      return !windows || windows.some(isOpen) ? [] : [entry.stop!.name];
    }),
  );
  expect(closed).toEqual([]);
  // The empty list above could also come from dropping the museums. This shows that one of them
  // has gone to the next day instead.
  expect(changesIn(rome.ask(`${all}two days later`))).toContain('6 -Accademia Gallery >7');
});

test('what the app suggests is understood in every language', () => {
  const porto = planned('2 days in Porto');
  /** What it changes; refusals are worded in each language. */
  const ask = (text: string) => {
    const { result } = porto.ask(`Update day 2 with: ${text}`);
    if ('dayChanges' in result) return result.dayChanges;
    // A refusal is worded differently in each language, so its key in the table of texts is
    // compared in place of its words. The match is on the whole text: a refusal with a name or
    // number filled in finds no row and gives `undefined`.
    const rows = Object.entries(tripTexts);
    return rows.find(([, row]) => Object.values(row).some((each) => each === result.refused))?.[0];
  };
  // The heading is taken out so that the loop below doesn't send it as a request.
  const { 'at_sea.chips_heading': _heading, ...suggestions } = noteChipTexts.rows;
  for (const row of Object.values(suggestions)) {
    const { en, ...others } = row as Record<string, string>;
    const reply = ask(en!);
    // The English answer is the measure for the other languages. If it were `undefined`, a
    // suggestion that nobody understands in any language would pass as equal everywhere.
    expect(reply).toBeDefined();
    // The text is put on both sides so that a failure shows which wording it was.
    for (const text of Object.values(others)) expect([text, ask(text)]).toEqual([text, reply]);
  }
});

/**
 * From Sunday to Wednesday. "Monday" is therefore day 2, "4 May" is day 3, and a Friday lies
 * outside the trip.
 */
const lisbon = planned('Lisbon from 2 to 5 May 2027');

// These look at the reply and not at the changes, so that its language, the day it names and the
// reason it gives are checked too. The expected text may be any part of the reply.
test.each([
  // 2 May is a Sunday.
  ['Ajoute le musée du parapluie lundi', 'Je ne connais pas de lieu de ce nom'],
  ['Déplace la tour de Belém à lundi', 'Belém Tower est fermé le jour 2'],
  ['Retire la tour de Belém de mon voyage', 'Retiré du jour 1 : Belém Tower.'],
  ['enlève le musée des azulejos', 'Retiré du jour 3 : National Tile Museum.'],
  ['Swap the castle for the Zorblat Cathedral', 'I don’t know a place of that name'],
  ['성을 조르블랏 대성당으로 바꿔 줘', '그런 이름의 장소'],
  ['お城をゾルブラット大聖堂と入れ替えて', 'その名前の場所は'],
  ['把城堡和佐尔布拉特大教堂对调', '这个名字的地点'],
  ['Chuck out the wax museum', 'I don’t know a place of that name'],
  ['In Lisbon, skip the castle', 'Gone from day 2: São Jorge Castle'],
  ['Make Monday calmer', 'Gone from day 2: '],
  ['cambia el monasterio por el castillo', 'Ahora en el día 1: São Jorge Castle.'],
  ['primero la torre de Belém y luego el monasterio', 'El día 1 tiene ahora otro horario.'],
  ['make 4 May calmer', 'Gone from day 3: '],
  ['Mach den 2. Tag ruhiger', 'Nicht mehr an Tag 2: '],
  ['leave Monday free', 'Gone from day 2: '],
  ['Wir fahren erst am 15. Mai', 'Deine Reise beginnt jetzt am 15. Mai'],
  ['Add the Berardo on Friday', 'goes from 2 May to 5 May'],
  ['月曜日をもっとゆったり', '2日目から削除：'],
  // A name that isn't in the trip isn't its castle.
  ['ألغِ زيارة قصر فرساي', 'لا أعرف مكانًا بهذا الاسم'],
  ['ヴェルサイユ宮殿をやめて', 'その名前の場所'],
  ['베르사유 궁전은 빼 줘', '그런 이름의 장소'],
  ['Cancel the quad bikes', 'I don’t know a place of that name here: quad bikes.'],
  ['Swap the first and last stop', 'Which day do you mean?'],
  ['성이랑 박물관을 바꿔 줘', '어느 곳을 말씀하시나요?'],
  ['에펠탑도 넣어 줘', '파리에 있는 곳이라'],
  ['안필드도 가고 싶어요', ': 안필드.'],
  ['벨렝 탑 말고 안필드 가자', ': 안필드.'],
  ['Swap the museum for something else', 'Which one do you mean: '],
  ['Swap the Louvre and the Orsay', 'Louvre is in Paris, and this trip doesn’t go there.'],
  ['More time at the castle', '13:10–15:10 São Jorge Castle'],
  ['Don’t move dinner to eight', 'I’ve left your plan as it is'],
  ['Cancel Monday', 'Gone from day 2: '],
  ['No museum on Monday', 'Your plan is like that already'],
  ['Remove the second stop on day 2', 'Gone from day 2: Martinho da Arcada.'],
  ['Undo that', 'no change left to undo'],
  ['4日目は歩くのを減らして', '歩く距離が減ります'],
  ['Mach den Montag ruhiger', 'Nicht mehr an Tag 2: '],
  ['أريد يوم الاثنين أكثر هدوءًا', 'اليوم 2'],
  ['swap days 2 and 3', 'Days 2 and 3 have changed places.'],
])('%s', (request, reply) => expect(lisbon.ask(all + request).reply).toContain(reply));

/** When a day has a table for dinner, on the clock. */
function dinnerOn(day: number, { result }: Answered): string | undefined {
  // After a refusal the planned days are read, so the hour that comes back is the planned one. A
  // case that expects another hour then fails on the time.
  const days = 'changes' in result ? draftDays(lisbon.days, result.changes) : lisbon.days;
  const dinner = entriesOf(days[day - 1]!).find(({ meal }) => meal === 'dinner');
  return dinner && clockOf(dinner.from!);
}

// An hour without morning or evening is taken by its meal: "eight" for dinner is 20:00, and "halb
// neun" is half past eight, 20:30.
test.each([
  ['Move dinner to eight', '20:00'],
  ['Leg das Abendessen auf halb neun', '20:30'],
  ['Décale le dîner à 21 heures', '21:00'],
  ['Pasa la cena a las nueve', '21:00'],
  ['cena a las nueve mejor', '21:00'],
  ['夕食を8時にして', '20:00'],
  ['저녁을 여덟 시로 옮겨줘', '20:00'],
  ['把晚饭改到八点', '20:00'],
  ['انقل العشاء إلى الثامنة', '20:00'],
])('%s', (request, time) => {
  const answered = lisbon.ask(`Update day 2 with: ${request}`);
  // The second half makes sure that no other day was touched on the way to the right hour.
  expect([dinnerOn(2, answered), answered.days]).toEqual([time, [2]]);
  expect(answered.reply).toContain(`${time} Dinner at `);
});

/** What the second day in Lisbon holds after a request on the day before, and when it begins. */
function secondDay(request: string) {
  // Asked at 8:00 (minute 480) on 2 May, the first day. "Tomorrow" is then day 2, and nothing of
  // that day has begun, so the whole of it is free to change.
  const { result } = lisbon.ask(all + request, { date: '2027-05-02', minutes: 480 });
  const days = 'changes' in result ? draftDays(lisbon.days, result.changes) : lisbon.days;
  const entries = entriesOf(days[1]!);
  return { from: clockOf(entries[0]!.from!), names: entries.map(({ stop }) => stop?.name) };
}
/**
 * A request that changes nothing, so this is the day as planned, read by the same way as the
 * answers it is compared with.
 */
const planned2 = secondDay('write a poem');
/**
 * The names are given by position, so they hold as long as the planned day has these six entries
 * in this order. If planning puts the stops differently, the labels land on other places and the
 * lists below change their meaning.
 */
const [cathedral, lunch, castle, view, square, dinner] = planned2.names;
const withCastle = [castle, lunch, cathedral, view, square, dinner];
/**
 * The cathedral and the square trade places. "Stops 1 and 5" counts lunch as the second entry,
 * which makes the square the fifth. "The first and the last stop" means the same two, so there
 * dinner isn't the last; likewise "the first two stops" are the cathedral and the castle, with
 * lunch left out.
 */
const withSquare = [square, lunch, castle, view, cathedral, dinner];

// The day must still begin when it did, whichever stop comes first now. A waterfall that can't be
// had leaves the castle where it was.
test.each([
  [withSquare, 'Tausch morgen die Kathedrale mit dem Praça do Comércio'],
  [withSquare, 'Swap stops 1 and 5 on day 2'],
  [planned2.names, 'Tausche die Burg gegen einen Wasserfall'],
  [withSquare, 'Tausche den ersten und den letzten Stopp an Tag 2'],
  [withCastle, 'Swap the cathedral and the castle'],
  [withCastle, 'Échange la cathédrale et le château demain'],
  [withCastle, 'Intercambia las dos primeras paradas de mañana'],
  [withCastle, '明日の最初の2つのスポットを入れ替えて'],
  [withCastle, '내일 대성당이랑 성을 바꿔 줘'],
  [withCastle, '明天把大教堂和城堡对调'],
  [withCastle, 'بدّل أول محطتين غدا'],
])('two stops change places: %s, %s', (names, request) =>
  expect(secondDay(request)).toEqual({ from: planned2.from, names }),
);

// The morning has room for one of them.
const noAfternoon = [cathedral, square, lunch, dinner];
/**
 * Dinner is the last entry of the planned day.
 */
const noDinner = planned2.names.slice(0, -1);

// An entry without a stop has no name and is filtered out before the comparison, so free time
// doesn't count as a stop. The last three rows mention dinner, tomorrow or lunch without asking
// for anything to go, and must leave the names as planned.
test.each([
  [noDinner, 'We’ll skip dinner tomorrow'],
  [noDinner, 'Morgen kein Abendessen'],
  [noDinner, 'Sans dîner demain'],
  [noDinner, 'Mañana sin cena'],
  [noDinner, '明日は夕食なしで'],
  [noDinner, '내일 저녁은 빼 줘'],
  [noDinner, '明天不要晚饭'],
  [noDinner, 'ألغ عشاء الغد'],
  [noAfternoon, 'Can we have tomorrow afternoon off?'],
  [noAfternoon, 'Morgen Nachmittag bitte frei'],
  [noAfternoon, 'Un après-midi libre demain'],
  [noAfternoon, 'Tarde libre mañana'],
  [noAfternoon, '明日の午後は空けて'],
  [noAfternoon, '내일 오후는 비워 줘'],
  [noAfternoon, '明天下午空出来'],
  [noAfternoon, 'خلي بعد ظهر الغد فاضي'],
  [planned2.names, 'I’d like a swim before dinner tomorrow'],
  [planned2.names, 'The kids are done, cut it tomorrow'],
  [planned2.names, 'Two hours for lunch tomorrow'],
])('a meal or a part of the day goes, and nothing for a remark: %s, %s', (names, request) =>
  expect(secondDay(request).names.filter(Boolean)).toEqual(names),
);

/**
 * The castle moves in front of the cathedral and the rest follows in its old order. In
 * `withCastle` the two trade places around lunch, which is what "the cathedral after lunch" comes
 * to.
 */
const castleFirst = [castle, cathedral, lunch, view, square, dinner];

// Each language has a negated twin that keeps the plan, since "don't do the castle before the
// cathedral" holds the same words in the same order. "Why don't we" is a proposal in spite of its
// "don't", and is carried out.
test.each([
  [castleFirst, 'Do the castle before the cathedral'],
  [castleFirst, 'Erst die Burg, dann die Kathedrale'],
  [castleFirst, 'Visitons d’abord le château, puis visitons la cathédrale'],
  [castleFirst, 'Haz el castillo antes de la catedral'],
  [castleFirst, '大聖堂の前にお城に行きたい'],
  [castleFirst, '성을 대성당보다 먼저 보자'],
  [castleFirst, '先去城堡，再去大教堂'],
  [castleFirst, 'زر القلعة قبل الكاتدرائية'],
  [planned2.names, 'Don’t do the castle before the cathedral'],
  [planned2.names, 'Nicht die Burg vor der Kathedrale'],
  [planned2.names, 'Ne visitons pas le château avant la cathédrale'],
  [planned2.names, 'No visites el castillo antes de la catedral'],
  [planned2.names, '大聖堂の前にお城に行かないで'],
  [planned2.names, '성을 대성당보다 먼저 가지 말자'],
  [planned2.names, '别在大教堂之前去城堡'],
  [planned2.names, 'لا تزر القلعة قبل الكاتدرائية'],
  [castleFirst, 'Why don’t we do the castle before the cathedral?'],
  [withCastle, 'Visit the cathedral after lunch'],
  [withCastle, '점심 먹고 대성당 가자'],
  // Nobody gets in by then, and one sees it all the same.
  [[...planned2.names, `${castle} from outside`], 'Visit the castle after dinner'],
])('stops of a day are put in order: %s, %s', (names, request) =>
  expect(secondDay(request)).toEqual({ from: planned2.from, names }),
);

// Both halves count: the day begins at 11:00, and no stop is lost or moved past another to make
// room for the hour.
test.each([
  'Start an hour later tomorrow',
  'Können wir morgen eine Stunde später anfangen?',
  'On peut commencer une heure plus tard demain ?',
  '¿Podemos empezar una hora más tarde mañana?',
  '明日は1時間遅く始められる？',
  '내일 한 시간 늦게 시작할 수 있을까?',
  '明天可以晚一个小时开始吗？',
  'هل نبدأ غدا متأخرين ساعة؟',
])('%s: by an hour, in the same order', (request) =>
  expect(secondDay(request)).toEqual({ from: '11:00', names: planned2.names }),
);

// Asked on 3 May, which is day 2. "Today", "this afternoon" and "tonight" have to stay on that
// day, and "tomorrow" has to reach day 3.
test.each([
  ['hoy comemos más tarde', [2]],
  ['esta tarde estamos cansadas, algo más tranquilo', [2]],
  ['We’re tired this afternoon, something calmer', [2]],
  ['明日は朝ゆっくりで', [3]],
  ['Morgen früh lieber gemütlich', [3]],
  ['Keep tonight free', [2]],
])('%s: on day %j alone', (request, days) => {
  const { result, ...answered } = lisbon.ask(all + request, { date: '2027-05-03', minutes: 480 });
  expect(answered.days).toEqual(days);
  const changed = 'changes' in result ? draftDays(lisbon.days, result.changes) : [];
  const begins = (day: StoredDay) => entriesOf(day)[0]!.from!;
  // Just the cases about tomorrow morning ask for a later beginning. The others are about lunch,
  // the afternoon or the evening, so day 2 must not begin later because of them.
  const isLater = begins(changed[days[0]! - 1]!) > begins(lisbon.days[days[0]! - 1]!);
  expect(isLater).toBe(days[0] === 3);
});

test('an hour later is an hour after the one that was planned, today and on no other day', () => {
  const today = { date: '2027-05-03', minutes: 600 };
  // The hour is read from the plan and not written down here. With dinner planned for 19:00 this
  // is "19", and the answer must begin with "20".
  const [planned] = dinnerOn(2, lisbon.ask('write a poem'))!.split(':');
  for (const request of [
    'Push dinner back an hour',
    'Décale le dîner d’une heure',
    '夕飯を1時間遅らせて',
  ]) {
    const answered = lisbon.ask(all + request, today);
    // The minutes are cut off, so the comparison is by the hour. `+planned! + 1` turns the text
    // into a number first; without the plus sign "19" and 1 would join to "191".
    expect([dinnerOn(2, answered)?.slice(0, 2), answered.days]).toEqual([`${+planned! + 1}`, [2]]);
  }
});

// The number is the time of asking in minutes after midnight: 1155 is 19:15, 1235 is 20:35 and 810
// is 13:30. Dinner from 19:00 is under way at 19:15 and can go to 20:30, but not back to 18:00,
// which has passed. The last column holds what differs from the planned hours; `{}` means that
// nothing moves.
test.each([
  ['Move dinner to half past eight', 1155, { [dinner!]: '20:30' }],
  ['Push dinner back an hour', 1155, { [dinner!]: '20:00' }],
  ['Move dinner to six', 1155, {}],
  ['Move dinner to half past nine', 1235, {}],
  [
    'Put the castle off till three',
    810,
    { [view!]: '14:25', [castle!]: '15:00', [square!]: '16:40' },
  ],
  ['Move the castle earlier', 755, { [castle!]: '13:00' }],
  ['Move Praça do Comércio to 9 am', 480, { [square!]: '09:00' }],
  ['Leg die Praça do Comércio auf 9 Uhr', 480, { [square!]: '09:00' }],
  ['Move lunch to 3 am', 480, {}],
  ['Nothing after seven', 480, { [dinner!]: '17:30' }],
  ['Skip the castle', 810, { [castle!]: undefined }],
  ['Push the cathedral back an hour', 810, {}],
])('%s, at minute %i: what has begun and isn’t over can be put off', (request, minutes, moved) => {
  // From the name of a stop to its beginning, so a stop that moves shows as another hour under the
  // same name.
  const hoursOf = (day: StoredDay) =>
    Object.fromEntries(entriesOf(day).map(({ stop, from }) => [stop?.name, clockOf(from!)]));
  const { result } = lisbon.ask(all + request, { date: '2027-05-03', minutes });
  const days = 'changes' in result ? draftDays(lisbon.days, result.changes) : lisbon.days;
  // What should change is laid over the planned hours, so a stop that shifts without being listed
  // fails the case. `toEqual` treats a key that is `undefined` like one that is missing, which is
  // how "Skip the castle" expects it to be gone.
  expect(hoursOf(days[1]!)).toEqual({ ...hoursOf(lisbon.days[1]!), ...moved });
});

// The pattern runs to the end of the name, so a castle that was moved to another day, with " >3"
// behind it, would fail. Which day it leaves is left open.
test.each([
  'We’re not doing the castle',
  'Die Burg machen wir doch nicht',
  'On laisse tomber le château',
  'Al final no vamos al castillo',
  '城はやっぱりやめる',
  '성은 안 가기로 했어',
  '我们不去城堡了',
  'لن نذهب إلى القلعة',
])('%s: the only castle goes', (request) =>
  expect(changesIn(lisbon.ask(all + request))).toEqual([
    expect.stringMatching(/^\d -São Jorge Castle$/),
  ]),
);

/** On the sixth day of seven, after lunch. */
const underway = { date: '2027-05-08', minutes: 850 };

test.each([
  'Less walking',
  'Make it calmer',
  'Something cheaper',
  'No museums',
  'More food',
  'More shopping',
])('%s: on the way, what is over stays as it was', (request) => {
  const { result } = rome.ask(all + request, underway);
  const days = 'changes' in result ? draftDays(rome.days, result.changes) : rome.days;
  // Five days are over by then. A refusal passes here as well, since it leaves the planned days.
  expect(days.slice(0, 5)).toEqual(rome.days.slice(0, 5));
  // What began before or at the time of asking, even if it is still going on. It has to stay with
  // its hours and its table, while later entries of the day may change.
  const begun = (day: StoredDay) =>
    entriesOf(day).filter(({ from }) => from !== null && from <= underway.minutes);
  expect(begun(days[5]!)).toEqual(begun(rome.days[5]!));
  // Two empty lists would be equal too, so this makes sure that something had begun.
  expect(begun(days[5]!).length).toBeGreaterThan(1);
});

test.each([
  ['Make day 2 calmer', 'Day 2 is over'],
  ['Swap days 6 and 7', 'Day 6 has already begun'],
  ['One week later', 'Your trip has already begun'],
  ['Remove the Colosseum', 'what’s past stays as it is'],
  ['Replace the Colosseum with the Appian Way', 'what’s past stays as it is'],
])('%s, when that is over', (request, reply) =>
  expect(rome.ask(all + request, underway).reply).toContain(reply),
);

const spain = planned('Madrid and Seville, 8 days');
/**
 * The texts in all their languages, from which a case picks by what is fixed and by the language
 * of its request.
 */
const fixed = { towns: tripTexts.towns_fixed, length: tripTexts.length_fixed };

// The whole reply has to match, in the language of the request. The rows with day 8 name a day
// that could be emptied, but going home early makes them about the length of the trip.
test.each([
  ['towns', 'en', 'Barcelona instead of Madrid'],
  ['towns', 'de', 'Lass Madrid weg'],
  ['towns', 'es', 'Cambia Madrid por Barcelona'],
  ['towns', 'fr', 'Barcelone au lieu de Madrid'],
  ['towns', 'zh', '把马德里换成巴塞罗那'],
  ['towns', 'ja', 'マドリードの代わりにバルセロナ'],
  ['towns', 'ko', '마드리드 대신 바르셀로나'],
  ['towns', 'ar', 'برشلونة بدلا من مدريد'],
  ['length', 'en', 'Stay one more day in Seville'],
  ['length', 'de', 'Einen Tag länger in Sevilla'],
  ['length', 'es', 'Quedarnos un día más en Sevilla'],
  ['length', 'fr', 'Rester un jour de plus à Séville'],
  ['length', 'zh', '在塞维利亚多待一天'],
  ['length', 'ja', 'セビリアにもう一日滞在'],
  ['length', 'ko', '세비야에 하루 더 있을래'],
  ['length', 'ar', 'يوم آخر في إشبيلية'],
  ['length', 'en', 'We fly home a day early, so delete day 8'],
  ['length', 'de', 'Wir müssen früher heim, streich also Tag 8'],
  ['length', 'es', 'Volvemos antes a casa, borra el día 8'],
  ['length', 'fr', 'On rentre plus tôt, supprime le jour 8'],
  ['length', 'zh', '我们提前回家，删掉第八天'],
  ['length', 'ja', '早く帰るので、8日目を削除して'],
  ['length', 'ko', '일찍 집에 가야 해서 8일차는 삭제해 줘'],
  ['length', 'ar', 'لازم نرجع قبل، احذف اليوم 8'],
] as const)('the %s of a trip stay as planned: %s, %s', (what, language, request) =>
  expect(spain.ask(all + request).reply).toBe(fixed[what][language]),
);

// These hold words that also ask for more of something, so a reading by "more" alone would add
// museums. An evening of flamenco has to stay, as it is no museum, and nothing may come in for
// what goes.
test.each([
  'No more museums',
  'Plus de musées du tout',
  '美術館はもういい',
  '박물관은 그만',
  '不想再看博物馆了',
  'لا مزيد من المتاحف',
])('%s: only museums go, and none comes', (request) => {
  const { result } = spain.ask(all + request);
  const changes = 'dayChanges' in result ? result.dayChanges : [];
  const gone = changes.flatMap(({ removed = [], names = {} }) => removed.map((key) => names[key]));
  expect(gone).toContain('Reina Sofía Museum');
  expect(gone).not.toContain('Flamenco at Corral de la Morería');
  expect(changes.flatMap(({ added = [] }) => added)).toEqual([]);
});

// "Un día más" alone would be "one more day". Here "más" belongs to "tranquilo", and a request
// that is taken for a longer trip would change no day.
test.each(['Make the last day less busy', 'Un día más tranquilo', '더 여유로운 하루'])(
  '%s asks for no other length',
  (request) => expect(spain.ask(all + request).days.length).toBeGreaterThan(0),
);

const vienna = planned('Vienna from 14 to 17 May 2027');

// What can't be done mustn't get lost behind what can: where a sentence asks for several things,
// the reply names the part that was left.
test.each([
  // 15 May is a Saturday.
  [
    'Am Samstag keine Museen, wir wollen auf einen Weihnachtsmarkt',
    'Dieser Teil ging nicht: „wir wollen auf einen Weihnachtsmarkt“',
  ],
  ['remove the Albertina, we would like to see the Zorblat', 'a place of that name here: Zorblat'],
  ['remove the Albertina and the Zorblat', 'a place of that name here: Zorblat'],
  ['Haus der Geschichte instead of the Albertina', 'of that name here: Haus der Geschichte'],
  [
    'A waterfall on Saturday, and dinner at eight that day',
    'do this part: “waterfall on Saturday”',
  ],
  ['Wir essen vegetarisch', 'ob es dort etwas ohne Fleisch und Fisch gibt'],
])('%s: the reply says what is left undone', (request, reply) =>
  expect(vienna.ask(all + request).reply).toContain(reply),
);

/**
 * The railway museum is named in the wish for the trip so that the plan has it for the cases
 * below.
 */
const kyoto = planned('Kyoto 4 days from 3 May 2027, Kyoto Railway Museum');
const otherDinner = ['1 +Gion Karyo', '1 -Izuu'];
const garden = ['1 +Ginkaku-ji', '1 -Kyoto Railway Museum'];

// These compare whole texts, unlike the cases for Rome, so the new table or garden is fixed as
// well and nothing beside it may change. In the last row "too packed" gives the reason, and just
// the onsen is to go.
test.each([
  [otherDinner, 'Izuu 빼고 다른 저녁 식당 넣어 줘'],
  [otherDinner, '첫날 저녁 식당을 다른 곳으로 바꿔 줘'],
  [otherDinner, 'Another restaurant instead of Izuu'],
  [otherDinner, 'Change the dinner restaurant on day 1'],
  [otherDinner, 'Tausch das Restaurant am ersten Abend aus'],
  [otherDinner, 'On peut dîner ailleurs le premier soir ?'],
  [otherDinner, 'Cambia el restaurante de la cena del día 1'],
  [otherDinner, '1日目の夕食のレストランを別の店に変えて'],
  [otherDinner, '第一天的晚餐餐厅换一家'],
  [otherDinner, 'غيّر مطعم العشاء في اليوم الأول'],
  [garden, '철도박물관 대신 정원 넣어 줘'],
  [garden, '첫날 철도박물관 빼고 정원으로 바꿔 줘'],
  [garden, 'A garden instead of the railway museum'],
  [garden, 'Drop the railway museum on day 1 and change it to a garden'],
  [garden, 'Statt dem Eisenbahnmuseum lieber einen Garten'],
  [garden, 'Un jardin à la place du musée du chemin de fer'],
  [garden, 'En vez del museo del ferrocarril, un jardín'],
  [garden, '把铁路博物馆换成花园'],
  [garden, '철도박물관은 쉬는 날이네. 거기 빼고 정원 넣어 줘'],
  [garden, 'The railway museum is closed that day. Drop it and add a garden'],
  [garden, '鉄道博物館はその日休みだね。そこを外して庭園を入れて'],
  [garden, 'متحف السكك الحديدية مغلق في ذلك اليوم. احذفه وأضف حديقة'],
  [['3 -Funaoka Onsen'], '셋째 날은 너무 빡빡해. 온천만 빼 줘'],
])('%s: %s', (changes, request) => expect(changesIn(kyoto.ask(all + request))).toEqual(changes));

test('a place out of town that is added to a road trip is driven to', () => {
  const drive = planned('Road trip: 3 days in Porto and 4 in Lisbon from 3 May 2027');
  const { result } = drive.ask(`${all}replace Sintra with Évora`);
  const days = 'changes' in result ? draftDays(drive.days, result.changes) : [];
  // Day 6 of the trip, in the Lisbon part after three days in Porto. The day is told as it would
  // be shown, because the means of travel appears in its name, its route and its details, and
  // these three must agree.
  const { record, routePoint } = tellDay(days[5]!, drive.telling);
  expect([record.name, record.transportation_mode]).toEqual(['Évora by car', 'car']);
  expect([routePoint.leg_transportation_mode, record.details]).toEqual([
    'car',
    expect.stringMatching(/^(?!.*by train).*minutes by car/s),
  ]);
});

// Two ways out of a closed table. In Florence another one takes its place at the hour asked for.
// Izuu is kept, and dinner goes to 19:30 instead of 20:00 because it closes at 21:00.
test('a table that is closed at the new hour is replaced, if not by a feast, and the reply says so', () => {
  expect(rome.ask(`${all}Lunch at 12 on day 6`).reply).toContain(
    'Trattoria Sostanza isn’t open at that time, so you’ll eat at Trattoria Mario at 12:00.',
  );
  expect(kyoto.ask(`${all}1日目の夕食を8時にして`).reply).toContain(
    'Izuuの営業時間は11:00–21:00のため、お食事は19:30から',
  );
});

test('where the food hall was lunch, a swap leaves time for another', () => {
  // Other dates than the Kyoto trip above, for a plan in which the market was also the lunch of
  // its day. Day 5 must have a lunch of its own after the swap.
  const market = planned('Kyoto from 2 to 6 May 2027');
  const { result } = market.ask(`${all}Swap Nishiki Market and Nanzen-ji`);
  const days = 'changes' in result ? draftDays(market.days, result.changes) : [];
  expect(entriesOf(days[4]!).map(({ meal }) => meal)).toContain('lunch');
});

test('a table for dinner is open at dinner, and the others of the day stay', () => {
  const { result } = kyoto.ask(`${all}Another restaurant instead of Izuu`);
  const days = 'changes' in result ? draftDays(kyoto.days, result.changes) : [];
  const hours = (day: StoredDay) => entriesOf(day).map(({ from }) => from);
  // The new table takes over the hour of the old one, and no other entry of the day begins earlier
  // or later for it.
  expect(hours(days[0]!)).toEqual(hours(kyoto.days[0]!));
});

/**
 * Planned without dates, which the test of weekdays below needs as well.
 */
const manyMuseums = planned('Vienna, 4 days');

// The Leopold Museum is already on day 4. It has to move to day 3, where the Albertina was, and
// not be added a second time. The languages differ in which of the two they name first, so the
// order of the names can't decide which one goes.
test.each([
  'Replace the Albertina with the Leopold Museum',
  'Swap the Albertina for the Leopold Museum',
  'Ersetze die Albertina durch das Leopold Museum',
  'Leopold Museum statt Albertina',
  'Remplace l’Albertina par le Leopold Museum',
  'Sustituye la Albertina por el Leopold Museum',
  '把Albertina换成Leopold Museum',
  '用Leopold Museum替换Albertina',
  'AlbertinaをLeopold Museumに変更して',
  'Albertina를 Leopold Museum으로 바꿔 줘',
  'استبدل Albertina بـ Leopold Museum',
])('%s: also when the plan has both, on different days', (request) =>
  expect(changesIn(manyMuseums.ask(all + request))).toEqual([
    '3 -Albertina',
    '4 -Leopold Museum and MuseumsQuartier >3',
  ]),
);

// No weekday can be matched to a day here, so the reply asks back with the range of days and
// changes nothing.
test('who names a weekday of a trip without dates hears which days there are', () =>
  expect(changesIn(manyMuseums.ask(`${all}Dinner at eight on Tuesday`))).toEqual([
    'Your trip has no dates yet. Which day do you mean, 1 to 4?',
  ]));

/**
 * Refusals that end in an example of what could be asked.
 */
const examples = [
  'request_example',
  'which_days',
  'which_stop',
  'which_lunch',
  'which_dinner',
] as const;

test('the examples in a refusal work', () => {
  for (const language of ['en', 'es', 'fr', 'de', 'zh', 'ja', 'ko', 'ar']) {
    const words = tripWords(language);
    for (const key of examples) {
      // Cuts off everything up to the first colon or opening quote, with a space after it, so that
      // just the example is sent. "Try: swap days 2 and 3" would leave "swap days 2 and 3". The
      // place and the day filled in are ones that the Rome trip has.
      const example = words.say(key, { place: 'Colosseum', day: 5 }).replace(/^.*?[:：「‘] ?/, '');
      const { days } = rome.ask(all + example);
      // Two days change places.
      expect([example, days.length]).toEqual([example, key === 'which_days' ? 2 : 1]);
    }
  }
});
