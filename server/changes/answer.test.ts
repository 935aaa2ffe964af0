/*
 * Sends travellers' messages in eight languages to planned trips and checks what becomes of them.
 * `planned` makes a trip from a query, and its `ask` gives a result with either a changed plan or
 * a refusal, which may carry help that leads elsewhere. Changed plans are boiled down to lines of
 * hours and names. Where the help offers a new trip, several tests read its query again with
 * `readRequest`, to see that it says what was wished for.
 */
import { budgetIn } from '../planner/days/budgetNote';
import { clockOf } from '../planner/guide/openHours';
import { readRequest } from '../planner/reading/readRequest';
import { planner } from '../testing/plannedTrip';
import { entriesOf } from '../trips/day/dayEntries';
import type { StoredDay } from '../trips/trips';
import requests from './answer.requests.json';

/**
 * One planner serves all tests here, so it is closed only after the last of them.
 */
const { planned, close } = planner();
afterAll(close);

/** "2 13:00 lunch", "2 16:15 São Jorge Castle" */
const hoursOf = (days: StoredDay[]): string[] =>
  days.flatMap((day, at) =>
    entriesOf(day).flatMap(({ meal, stop, from }) =>
      from === null ? [] : `${at + 1} ${clockOf(from)} ${stop?.name ?? meal}`,
    ),
  );
/**
 * A meal without a stop has no name and drops out, so only stops can be missed when two plans are
 * compared.
 */
const namesOf = (days: StoredDay[]): string[] =>
  days.flatMap(entriesOf).flatMap(({ stop }) => stop?.name ?? []);

// The JSON has the query of a trip as its outer key, a request as the inner one and the expected
// lines as the value. The requests under one query share a single trip.
describe.each(Object.entries(requests))('%s', (query, table) => {
  const trip = planned(query);

  /** What is at another hour or new after a request, and "-Belém Tower" for what has left the plan; or why nothing is. */
  function outcomeOf(request: string): string[] {
    // A refusal answers with its text as the only line, so the table can expect a refusal just
    // like a change.
    const { result } = trip.ask(request);
    if ('refused' in result) return [result.refused];
    const { days } = result.plan;
    // The lines of hours are taken from the trip and the names from the new plan; each is then
    // compared with its counterpart from the other side.
    const [hours, names] = [hoursOf(trip.days), namesOf(days)];
    // Lunch that moves from 13:00 to 14:00 on day 2 gives "2 14:00 lunch" and nothing for the old
    // hour. A line holds its day, so a stop on another day counts as new, but names are compared
    // without days, so it isn't reported as gone. New hours come before dropped names, and the
    // order counts.
    return [
      ...hoursOf(days).filter((line) => !hours.includes(line)),
      ...namesOf(trip.days).flatMap((name) => (names.includes(name) ? [] : `-${name}`)),
    ];
  }

  test.each(Object.entries(table as Record<string, string[]>))('%s', (request, expected) => {
    expect(outcomeOf(request)).toEqual(expected);
  });
});

// Here `day_id` is the number of a day, counted from 1, and not a real id. Florence begins on day
// 5 of 7, so a day more there makes 4 and 4, or 8 in all. `undefined` stands for a refusal without
// help.
test.each([
  ['Another hotel in Florence', { kind: 'stay', day_id: 5 }],
  ['Add two more days', { kind: 'new_trip', query: '9 days in Rome and Florence', days: 9 }],
  [
    'A day longer in Florence',
    { kind: 'new_trip', query: '4 days in Rome and 4 days in Florence', days: 8 },
  ],
  ['Our hotel is the Bellavista', { kind: 'stay', day_id: 1 }],
  ['Hotel Bellavista\nCheck-in: 3 May, from 15:00\nCheck-out: 7 May', { kind: 'stay', day_id: 1 }],
  ['Drop the Louvre', undefined],
  ['No Florence on Friday', undefined],
])('a refusal says where the wish comes true: %s', (request, help) => {
  const { days, ask } = planned('Rome and Florence, 7 days from 3 May 2027');
  const { result } = ask(request);
  // A changed plan gives null rather than undefined, so it can't pass for a refusal without help.
  const found = 'refused' in result ? result.help : null;
  // An id that isn't among the days gives -1 + 1 = 0. The help is then compared with its raw id.
  const day = found?.kind === 'stay' && days.findIndex(({ id }) => id === found.day_id) + 1;
  expect(day ? { ...found, day_id: day } : found).toEqual(help);
});

// These wishes sound like taking back a change, but must lead to a new trip that has the same
// towns the other way round.
test.each([
  ['en', 'Reverse the trip, Florence first'],
  ['en', 'Reverse the trip'],
  ['en', 'Swap Rome and Florence'],
  ['en', 'Start the trip in Florence'],
  ['de', 'Die Reise in Florenz beginnen'],
  ['fr', 'Inverse le voyage, Florence d’abord'],
  ['ja', '旅行を逆にして、フィレンツェから先に'],
])('who turns the trip round takes no change back, in %s: %s', (language, request) => {
  const { days, ask } = planned('Rome and Florence, 7 days from 3 May 2027');
  const { result } = ask(request, language);
  const help = 'refused' in result && result.help?.kind === 'new_trip' ? result.help : undefined;
  // The fixed date keeps the reading independent of the day on which the tests run.
  const read = readRequest({ query: help?.query ?? '', focusTags: [], today: '2027-03-01' });
  const towns =
    'wish' in read ? read.wish.places.map((place) => place.type === 'city' && place.city.city) : [];
  // Without help for a new trip the second value is undefined, so an undo that is refused fails
  // here, whatever the towns are.
  expect([towns, help?.days]).toEqual([['Florence', 'Rome'], days.length]);
});

/** Another town, one more town, two days less, and two more. */
const wished = ['Dresden 5', 'Copenhagen Dresden 5', 'Copenhagen 3', 'Copenhagen 7'];
// The requests of each row stand in the order of `wished`. The trip has 5 days: another town or
// one more keeps them, two less make 3 and two more make 7.
test.each([
  ['en', 'Rather Dresden', 'Add Dresden', 'Two days shorter', 'Two more days in Copenhagen'],
  ['es', 'Mejor a Dresde', 'Añade Dresde', 'Dos días menos', 'Dos días más en Copenhague'],
  ['fr', 'Plutôt à Dresde', 'Ajoute Dresde', 'Deux jours de moins', 'Deux jours de plus'],
  [
    'de',
    'In den Ferien lieber nach Dresden',
    'Auch nach Dresden',
    'Zwei Tage kürzer',
    'Noch zwei Tage mehr in Kopenhagen',
  ],
  ['zh', '不去哥本哈根了，改去德累斯顿', '再加上德累斯顿', '缩短两天', '在哥本哈根多待两天'],
  ['ja', 'やっぱりドレスデンに行きたい', 'ドレスデンも追加して', '2日短くして', 'あと2日延ばして'],
  ['ko', '드레스덴으로 바꿔 줘', '드레스덴도 추가해 줘', '이틀 줄여 줘', '이틀 더 있고 싶어'],
  ['ar', 'نفضل الذهاب إلى دريسدن', 'أضف دريسدن', 'أقصر بيومين', 'يومين إضافيين في كوبنهاغن'],
])('the new trip is the one that is wished for in %s', (language, ...requests) => {
  // What stands before the town is said anew, and what stands behind it stays.
  const { ask } = planned('With our own car 5 days in Copenhagen, my mum is in a wheelchair');
  // What goes wrong returns the request or the query itself instead of towns and days, so the
  // failed comparison shows which one it was.
  const found = requests.map((request) => {
    const { result } = ask(request, language);
    const help = 'refused' in result && result.help;
    if (!help || help.kind !== 'new_trip') return request;
    const read = readRequest({ query: help.query!, focusTags: [], today: '2027-03-01' });
    if (!('wish' in read)) return help.query;
    const { places, days, byCar, taste } = read.wish;
    // The car and the gentle pace that the wheelchair asks for must outlast every rewriting of the
    // query, and the length that the help promises must be the one that is read from it.
    expect([byCar, taste.gentle, help.days]).toEqual(['from_home', true, days]);
    const names = places.map((place) =>
      place.type === 'city' ? place.city.city : place.type === 'town' && place.town.name,
    );
    return [...names, days].join(' ');
  });
  expect(found).toEqual(wished);
});

// The whole text is compared. Five days and two more become "7 Tage", and the start date is gone
// from both. Rosenborg goes when Copenhagen does, but stays when only the length changes.
test.each([
  [
    'Lieber nach Dresden, und zwei Tage länger',
    '7 Tage Dresden mit meiner Mutter im Rollstuhl, gemütlich\nWir essen gern Fisch.',
  ],
  [
    '10 Tage statt 5',
    '10 Tage Kopenhagen mit meiner Mutter im Rollstuhl, gemütlich, nach Rosenborg.\nWir essen gern Fisch.',
  ],
])('its request reads as if it had been written for it: %s', (request, query) => {
  const { ask } = planned(
    'Fünf Tage Kopenhagen mit meiner Mutter im Rollstuhl, gemütlich, nach Rosenborg. Los geht es am 3. Mai 2027. Wir essen gern Fisch.',
  );
  expect(ask(request, 'de').result).toMatchObject({ help: { query } });
});

// Each row tells of a child with its age, then of a new total, then of a mother who joins.
test.each([
  ['en', 'Add a child of 6', "We'll be three after all", 'My mum is coming, too'],
  ['es', 'Añade un niño de 6 años', 'Al final seremos tres', 'Mi madre también viene'],
  ['fr', 'Ajoute un enfant de 6 ans', 'Finalement nous serons trois', 'Ma mère vient aussi'],
  [
    'de',
    'Ein Kind von 6 Jahren kommt mit',
    'Wir sind doch zu dritt',
    'Meine Mutter kommt auch mit',
  ],
  ['zh', '加一个6岁的孩子', '我们最后是三个人', '我妈妈也一起去'],
  ['ja', '6歳の子供を追加して', 'やっぱり3人で行きます', '母も一緒に行きます'],
  ['ko', '6살 아이를 추가해 줘', '결국 세 명이 가요', '엄마도 같이 가요'],
  ['ar', 'أضف طفلا عمره 6 سنوات', 'سنكون ثلاثة في النهاية', 'أمي ستأتي معنا أيضا'],
])('who tells of other travellers is led to them in %s', (language, ...requests) => {
  // All requests of a row are asked of the same trip, one after the other.
  const { ask } = planned('Rome and Florence, 7 days from 3 May 2027');
  for (const request of requests)
    expect(ask(request, language).result).toMatchObject({ help: { kind: 'travelers' } });
});

// Nearly all of these name no number, only who joins or stays behind. Rows may differ in length,
// as the rest parameter takes whatever follows the language.
test.each([
  ['en', 'My sister is joining us', 'Add another traveller'],
  ['es', 'Mi hermana se une al viaje', 'El mayor se queda en casa'],
  ['fr', 'Ma sœur vient avec nous', 'Le grand reste à la maison'],
  ['de', 'Wir sind doch nur zu dritt, der Große bleibt bei Oma', 'Der Große bleibt zu Hause'],
  ['zh', '再加一位旅客', '老大留在家里'],
  // The last one once took back the change before.
  [
    'ja',
    '旅行者を追加して',
    '長男は家に残ります',
    '大人2人に変更して',
    '友達と二人で行くことになった',
  ],
  ['ko', '여행자 추가해 줘', '첫째는 집에 남아요'],
  ['ar', 'أختي ستنضم إلينا', 'ابني الكبير سيبقى في البيت'],
])('so is who tells that somebody comes along or stays at home in %s', (language, ...requests) => {
  const { ask } = planned('Rome and Florence, 7 days from 3 May 2027');
  for (const request of requests)
    expect(ask(request, language).result).toMatchObject({ help: { kind: 'travelers' } });
});

// Numbers and children appear here too, but belong to a table, a sight, another town or a single
// evening, not to the number of travellers.
test.each([
  'Dinner for three on Friday',
  "Add a children's museum",
  'A table for four on Tuesday at eight',
  'Something for the kids on Friday',
  "We're tired",
  'Go to Naples with the kids',
  'The kids stay at home on Tuesday evening',
])('who speaks of travellers for another reason isn’t: %s', (request) => {
  const { result } = planned('Rome and Florence, 7 days from 3 May 2027').ask(request);
  // A changed plan gives false, which passes as well: only being led to the travellers is ruled
  // out.
  expect('refused' in result && result.help).not.toEqual({ kind: 'travelers' });
});

test('who hears what has gone also hears what is at quite another hour', () => {
  const { reply } = planned('Rome and Florence, 7 days from 3 May 2027').ask(
    'Be done by five on Monday',
  );
  // `[^]*` also matches line breaks, so the two may stand on different lines of the reply, but the
  // museums that have gone must come first.
  expect(reply).toMatch(/Capitoline Museums[^]*16:20 Trevi Fountain/);
});

// The trip starts with a budget of 1000 euros, and the amount in the request takes its place.
test.each([
  ['en', 'Our budget is 5000 euros now', 'fits'],
  ['de', 'Wir haben jetzt nur noch ein Budget von 300 Euro', 'over'],
  ['zh', '预算改成2万元', 'fits'],
  ['ar', 'ميزانيتنا الآن 3000 يورو', 'fits'],
])('a plan tells how far the last budget goes, in %s', (language, request, how) => {
  const { result } = planned('Rome, 3 days, budget 1000 euros').ask(request, language);
  const notes =
    'plan' in result ? result.plan.days.flatMap(entriesOf).filter((one) => budgetIn(one)) : [];
  // Matching an array also compares its length, so the whole plan must hold exactly one note on
  // the budget. A refusal gives an empty list and fails.
  expect(notes).toMatchObject([{ said: [{ say: `budget_${how}` }] }]);
});

// Both wishes are refused with help for a new trip instead of being carried out on the plan.
test.each([
  ['en', 'Shorten the trip to four days', 'We’re not going to Florence any more'],
  ['es', 'Acorta el viaje a cuatro días', 'Ya no vamos a Florencia'],
  ['fr', 'Raccourcis le voyage à quatre jours', 'On ne va plus à Florence'],
  ['de', 'Verkürze die Reise auf vier Tage', 'Wir fahren nicht mehr nach Florenz'],
  ['zh', '把行程缩短到四天', '不去佛罗伦萨了'],
  ['ja', '4日間に短くして', 'フィレンツェには行かない'],
  ['ko', '여행을 4일로 줄여 줘', '피렌체는 안 가요'],
  ['ar', 'اختصر الرحلة إلى أربعة أيام', 'لن نذهب إلى فلورنسا'],
])('a shorter trip and one without a town are new ones, in %s', (language, shorter, without) => {
  const { ask } = planned('Rome and Florence, 7 days from 3 May 2027');
  const wishFor = (request: string) => {
    const { result } = ask(request, language);
    const help = 'refused' in result && result.help?.kind === 'new_trip' ? result.help : null;
    const read = readRequest({ query: help?.query ?? '', focusTags: [], today: '2027-03-01' });
    // The length is taken twice, from the query as it is read again and from the help, as the two
    // must agree.
    return 'wish' in read ? [read.wish.places.length, read.wish.days, help?.days] : request;
  };
  // Four days keep both towns. Without Florence, the one town left gets all seven days.
  expect([shorter, without].map(wishFor)).toEqual([
    [2, 4, 4],
    [1, 7, 7],
  ]);
});

// From six days, "2 days shorter" makes 4, "one day longer" or another night 7, and two more 8. A
// plain length such as "Only 4 days" counts as the new total. Leaving earlier or later moves the
// trip and doesn't change its length, so no help is expected.
test.each([
  ['Make it 2 days shorter', 4],
  ['Make it one day longer', 7],
  ['Add another night', 7],
  ['Two nights more', 8],
  ['Give us a week instead', 7],
  ['Only 4 days', 4],
  ['Rather seven days, and dinner at eight', 7],
  ['Make it seven days, no museums', 7],
  ['3 days in Florence instead', 6],
  ['Verlängere um zwei Tage', 8],
  ['Move the trip to 2 days later', undefined],
  ['4日に早く出発したい', undefined],
])('six days in two towns: %s', (request, days) => {
  // The table has no column for the language: Chinese characters mean the Japanese row, and a
  // leading "Ver" the German one.
  const language = /\p{Script=Han}/u.test(request) ? 'ja' : /^Ver/.test(request) ? 'de' : 'en';
  const { result } = planned('Rome and Florence, 6 days from 3 May 2027').ask(request, language);
  const help = 'refused' in result ? result.help : undefined;
  // Help of another kind is compared as it is, so it fails both against a number and against
  // undefined.
  expect(help?.kind === 'new_trip' ? help.days : help).toBe(days);
});

// An amount that belongs to a lunch or a museum must change the plan without leaving a note on the
// budget of the whole trip.
test.each(['Lunch for a budget of 20 euros', 'Find a museum within our budget of 30 euros'])(
  'a budget for one thing is none for the trip: %s',
  (request) => {
    const { result } = planned('Rome, 3 days').ask(request);
    expect('plan' in result && result.plan.days.flatMap(entriesOf).some(budgetIn)).toBe(false);
    // A refusal would make the value above false, too. This makes sure that there is a plan.
    expect(result).toHaveProperty('plan');
  },
);

// The sight is dropped at once, while the hotel can't be changed in the plan and has to be
// mentioned.
test.each([
  ['en', 'Drop the Colosseum. And a quieter hotel please'],
  ['es', 'Quita el Coliseo. Y un hotel con piscina'],
  ['fr', 'Supprime le Colisée. Et un hôtel avec piscine'],
  ['de', 'Streich das Kolosseum. Und ein ruhigeres Hotel'],
  ['zh', '不去斗兽场。另外换一家酒店'],
  ['ja', 'コロッセオはやめて。あと別のホテルにして'],
  ['ko', '콜로세움은 빼 줘. 그리고 다른 호텔로 바꿔줘'],
  ['ar', 'احذف الكولوسيوم. وفندق آخر قريب من المركز'],
])('a hotel that is wished for beside a change is heard, in %s', (language, request) => {
  const { result } = planned('Rome, 3 days').ask(request, language);
  expect('plan' in result && namesOf(result.plan.days)).not.toContain('Colosseum');
  // `left` holds why not everything was done, and here that can only be the hotel.
  expect(result).toHaveProperty('left');
});

// The Louvre is in neither town, so that wish must fail without holding up the other two.
test('of several wishes, all are carried out that can be, and the reply names the other', () => {
  const wishes = ['a cooking class on day 2', 'drop the Louvre', 'dinner at eight on day 1'];
  // Each wish gets a line and the same words before it, which must not get in the way of reading
  // it.
  const { result, reply } = planned('Rome and Florence, 7 days from 3 May 2027').ask(
    wishes.map((wish) => `Update the entire trip with: ${wish}`).join('\n'),
  );
  expect('plan' in result && namesOf(result.plan.days)).toContain('cooking class');
  // Dinner "at eight" is 20:00, and the 1 before it is the number of the day.
  expect('plan' in result && hoursOf(result.plan.days).join()).toContain('1 20:00');
  expect(reply).toMatch(/louvre/i);
});

// The class goes into the plan under its German name. The unknown stall isn't found, and the reply
// quotes it with its place, in German quotation marks and without the article.
test('names that nobody knows stay as they were written', () => {
  const { ask } = planned('Rome, 3 days from 3 May 2027');
  const { result } = ask('Am Dienstag um 15 Uhr ein Töpferkurs', 'de');
  expect('plan' in result && namesOf(result.plan.days)).toContain('Töpferkurs');
  const { reply } = ask('Bau am Dienstag die Würstchenbude am Südtor ein', 'de');
  expect(reply).toContain('„Würstchenbude am Südtor“');
});

test('each line is a wish of its own, and a new trip has them all', () => {
  const wishes = 'Cuatro días en Oporto y tres en Lisboa\nUna tarde de playa';
  const { result } = planned('Porto and Lisbon, 9 days from 3 May 2027').ask(wishes, 'es');
  // Four days and three make 7 in place of the 9 planned. The query is the message itself, so the
  // afternoon at the beach goes along.
  const help = { kind: 'new_trip', query: wishes, days: 7 };
  expect('refused' in result && result.help).toEqual(help);
});

// The last column is what the new query must still contain, so the wish beside the length isn't
// lost. From 7 days, two more make 9 and one less 6, while "4 days" is a total.
test.each([
  [
    'en',
    4,
    'Drop the Colosseum, dinner at seven on day 1 and shorten the trip to 4 days',
    'Colosseum',
  ],
  ['en', 9, 'Add two more days. Drop the Colosseum.', 'Colosseum'],
  ['en', 9, 'Two more days and a cooking class', 'a cooking class'],
  ['es', 6, 'Un día menos, y quita el Coliseo', 'quita el Coliseo'],
  [
    'de',
    4,
    'Streich das Kolosseum, Abendessen am ersten Tag um 19 Uhr und kürze die Reise auf 4 Tage',
    'Kolosseum',
  ],
  ['zh', 9, '去掉斗兽场，再多两天', '去掉斗兽场'],
])(
  'another length is heard beside other wishes, in %s: %i days',
  (language, days, request, beside) => {
    const { result } = planned('Rome and Florence, 7 days from 3 May 2027').ask(request, language);
    const query = expect.stringContaining(beside);
    expect(result).toMatchObject({ help: { kind: 'new_trip', days, query } });
  },
);

// Three messages on one trip, each mixing wishes that end differently.
test('of several wishes, each is carried out, is in the new trip, or is named', () => {
  const { ask } = planned('Rome and Florence, 7 days from 3 May 2027');
  const more = ask('Add two more days, a child more, and drop the Colosseum');
  expect(more.reply).toMatch(/longer[^]*Travelers/);
  // 7 + 2 = 9 days open the new query, and the dropped sight stands somewhere after them, on
  // whatever line, as the `s` flag lets the dot match line breaks.
  expect(more.result).toMatchObject({ help: { query: expect.stringMatching(/^9 .*Colosseum/s) } });
  // No other length is asked for here, so the plan itself changes. Travellers and hotel are only
  // pointed to, ahead of the line on the dropped sight.
  const { reply, result } = ask('A child more, another hotel, and drop the Colosseum');
  expect(reply).toMatch(/Travelers[^]*sleep[^]*Colosseum/);
  expect('plan' in result && namesOf(result.plan.days)).not.toContain('Colosseum');
  expect(ask('Drop the Zorblat. Another hotel.').reply).toMatch(/sleep[^]*Zorblat/);
});

// Five days differ from the seven planned and ask for a new trip. Seven are what the trip has
// already, so saying so asks for nothing.
test.each([
  ['We only have five days', 5],
  ['We’re there for 7 days', undefined],
  ['Seven days in this heat kill me. A park on Tuesday', undefined],
])('who tells how long the trip is wants another one if it isn’t: %s', (request, days) => {
  const { result } = planned('Rome and Florence, 7 days from 3 May 2027').ask(request);
  const help = 'refused' in result && result.help?.kind === 'new_trip' ? result.help : undefined;
  expect(help?.days).toBe(days);
});

test('who takes a sight for one of another day still gets it dropped', () => {
  const { days, ask } = planned('Rome and Florence, 7 days from 3 May 2027');
  const at = days.findIndex((day) => namesOf([day]).includes('Colosseum'));
  // `at` counts from 0, so the sight is on day `at + 1` and the request names the day after. If it
  // is found at index 1, that is day 2, and the request says day 3.
  const { result } = ask(`Drop the Colosseum on day ${at + 2}`);
  expect('plan' in result && namesOf(result.plan.days)).not.toContain('Colosseum');
  // The check before says little about a refusal, which has no plan to look into, so a plan is
  // asked for as well.
  expect('plan' in result).toBe(true);
});
