/*
 * Checks which days of a six-day Lisbon trip a request alters and that the others stay as they
 * were, in several languages and in the loose way people talk. One trip is planned while the tests
 * are being collected, and the three tables below all put their requests to it. The first table
 * compares the days before and after a request, so it sees what really changed. The second hands
 * on what was said in a first request to a second one that may lean on it. The third looks at
 * requests that shift the whole trip and reads the new first day from the result.
 */
import { planner } from '../../testing/plannedTrip';
import { draftDays } from '../draftDays';

const { planned, close } = planner();
// One planner serves all three tables, so it is closed once, after the last test, and not between
// rows.
afterAll(close);

/** From a Monday to a Saturday. */
const lisbon = planned('Lisbon, 6 days from 3 May 2027');

/** The days that each request changes, from 1; whatever isn't named stays as it was. */
const requests: [days: number[], request: string][] = [
  [[1, 2], 'Dinner at 8 on Monday and Tuesday'],
  [[1, 3], 'Make days 1 and 3 calmer'],
  [[2], 'Don’t touch day 1, but make day 2 calmer'],
  [[1, 2, 3], 'Dinner at 8 on days 1 to 3'],
  [[2, 3], 'Make 4 and 5 May calmer'],
  [[1, 3, 5, 6], 'Leave Tuesday as it is and make everything else calmer'],
  [[1, 2], 'Lunch at 1 on Monday and dinner at 8 on Tuesday'],
  [[5], 'On Thursday my sister arrives, so make Friday calmer'],
  [[6], 'The weekend should be calmer'],
  // All that stood there has room on others.
  [[2, 3, 4, 5, 6], 'Tuesday and Wednesday afternoon off'],
  [[3], 'Slow start on Wednesday'],
  [[4], 'Let us begin Thursday with a coffee'],
  [[2, 3], 'Swap Tuesday and Wednesday'],
  [[1, 3], 'Move the castle from Monday to Wednesday'],
  [[], 'Don’t touch Monday'],
  [[1, 2], 'Push the castle back a day'],
  [[1, 3], 'Could one thing from Monday go to Wednesday?'],
  [[1], 'Make the castle day calmer'],
  [[1, 3], 'Abendessen um 20 Uhr am Montag und Mittwoch'],
  [[2], 'Lass Tag 1, wie er ist, aber mach Tag 2 ruhiger'],
  [[1, 2, 3, 6], 'Alles ruhiger außer Freitag'],
  [[5, 6], 'Die letzten beiden Tage ruhiger'],
  [[1, 3], 'Cena a las 20:00 el lunes y el miércoles'],
  [[2], 'No toques el día 1, pero haz el día 2 más tranquilo'],
  [[1, 2], 'Los dos primeros días más tranquilos'],
  [[1, 3], 'Dîner à 20 h lundi et mercredi'],
  [[2], 'Ne touche pas au jour 1, mais allège le jour 2'],
  [[1, 2, 3, 6], 'Tout plus calme sauf vendredi'],
  [[1, 3], '星期一和星期三晚饭八点'],
  [[2], '第一天不要动，第二天轻松一点'],
  [[2], '周二午饭十二点，晚饭八点半，其他照旧'],
  [[1, 2, 3, 6], '除了星期五，其他都轻松点'],
  [[1, 3], '月曜と水曜の夕食を20時にして'],
  [[2], '1日目はそのままで、2日目をゆったりにして'],
  [[1, 2], '最初の2日間をゆったりにして'],
  [[1, 3], '월요일과 수요일 저녁은 8시에'],
  [[2], '1일차는 그대로 두고 2일차를 여유롭게 해 줘'],
  [[1, 2, 3, 6], '금요일 빼고 다 여유롭게 해 줘'],
  [[1, 3], 'العشاء الساعة 8 مساء يوم الاثنين والأربعاء'],
  [[2], 'لا تغير اليوم 1، لكن اجعل اليوم 2 أهدأ'],
  [[1, 2], 'اجعل أول يومين أهدأ'],
  // As people talk.
  [[1, 3], '月水の夕食は20時に'],
  [[1, 4, 5], '2日目と3日目はそのまま、他の日は夕食を20時に'],
  [[1, 3], '周一三晚饭八点'],
  [[1, 3], '월욜이랑 수욜 저녁은 8시로'],
  [[3], '화요일 말고 수요일만 좀 널널하게'],
  [[1, 3], 'بدنا نتعشى الساعة ٨ الاثنين والأربعاء'],
  [[2], 'اليوم التاني أهدى شوي'],
  // A day that is praised stays, and the rest is what is asked for.
  [[2], 'Monday is lovely, but Tuesday is too full, thin it out'],
  [[2], 'Der Montag gefällt uns, nur der Dienstag bitte ruhiger'],
  [[2], 'Lundi est parfait, mais allège mardi'],
  [[2], 'El lunes nos encanta, el martes más tranquilo'],
  [[2], '月曜は最高だけど、火曜は詰め込みすぎなのでゆったりにして'],
  [[2], '월요일은 완벽한데 화요일은 좀 여유롭게 해 줘'],
  [[2], '周一安排得很好，周二轻松一点'],
  [[2], 'يوم الاثنين رائع، بس الثلاثاء خليه أهدى'],
  [[], 'Monday is perfect, but dinner at 8'],
  // Each takes the place of the other.
  [[2, 3], 'Put Tuesday’s plan on Wednesday and Wednesday’s on Tuesday'],
  [[2, 3], 'Leg das Dienstagsprogramm auf Mittwoch und umgekehrt'],
  [[2, 3], 'Le programme de mercredi mardi et celui de mardi mercredi'],
  [[2, 3], 'Lo del martes el miércoles y lo del miércoles el martes'],
  [[2, 3], '火曜の予定を水曜に、水曜の予定を火曜にして'],
  [[2, 3], '화요일 일정을 수요일로, 수요일 일정을 화요일로'],
  [[2, 3], '周三的行程放周二，反过来也一样'],
  [[2, 3], 'برنامج الثلاثاء يوم الأربعاء والعكس'],
  // Who keeps a day free isn't going home.
  [[5], 'Keep Friday free'],
  [[5], '金曜は空けておいて'],
  [[5], 'خلي الجمعة فاضي'],
  // It isn't said what becomes of the other day.
  [[], '수요일 일정을 목요일로 옮겨 줘'],
  [[], '水曜の予定を木曜に移して'],
  // What is only told changes nothing.
  [[], 'Our anniversary is on 6 May'],
  [[], 'The flight home is on 9 May at 18:40'],
  [[], 'We leave on 8 May'],
  [[], 'School starts again on 10 May'],
  // But nobody has dinner during a concert.
  [[5], 'Das Konzert beginnt am 7. Mai um 20 Uhr'],
  [[], 'Morgen fahren wir los'],
  [[], 'Las clases empiezan el 10 de mayo'],
  [[], 'Le vol de retour part le 8 mai à 18 h 40'],
  [[], '5月10日开学'],
  [[], 'コンサートは5月7日に始まります'],
  [[], '콘서트는 5월 7일에 시작해'],
  [[], 'المدرسة تبدأ في 10 مايو'],
  [[], 'Don’t move the trip to 10 May'],
  [[], 'Three museums, that’s a lot'],
  [[], '两天三座教堂，哇'],
  [[], 'C’était le musée préféré de ma grand-mère'],
  [[], '돌아오는 비행기는 금요일 저녁 9시 10분'],
  [[], 'My brother has dinner at 9 every day'],
  [[], 'Meine Eltern haben Freitag frei'],
  [[], 'En España se cena a las 10'],
  [[], 'Jeudi il y a un concert gratuit'],
  [[], '我妈妈八点吃晚饭'],
  [[], '夕食はいつも8時です'],
  [[], '昨日は20時に夕食を食べた'],
  [[], '晚饭八点会不会太晚'],
  [[], '周二跟朋友吃饭'],
  [[], '저녁 8시면 너무 늦나?'],
  [[], 'المطاعم رح ندور عليها لحالنا'],
  [[], '화요일에는 박물관이 쉬어'],
  [[], 'أمي تتعشى دائما في الساعة 8'],
  [[], 'Skip the castle if it rains'],
  [[], 'Lass die Burg weg, falls es regnet'],
  [[], 'Supprime le château s’il pleut'],
  [[], 'Quita el castillo si llueve'],
  [[], 'Don’t change dinner on Monday'],
  [[], 'I hope lunch isn’t too late on Tuesday'],
  [[], 'Remove either the castle or the cathedral'],
  [[], 'Soll ich die Burg streichen?'],
  [[2], 'On a réservé une table mardi à 20 h'],
  [[], 'The restaurants in Lisbon are cheap'],
  [[], 'São Jorge Castle is beautiful at night'],
  [[], '圣若热城堡晚上很漂亮'],
  [[], 'Den Turm von Belém nicht am Vormittag'],
  [[], 'No me gusta la Torre de Belém por la mañana'],
  // What is heard, admired or remembered of a sight
  [[], 'I hear Belém Tower is packed'],
  [[], 'The castle on a Friday morning, never again'],
  [[], 'Das Carmo-Kloster soll ja völlig überlaufen sein'],
  [[], '¡El castillo de San Jorge al atardecer, qué fotos!'],
  [[], 'La tour de Belém le matin, j’en rêve encore'],
  [[], 'ベレンの塔は人だらけらしい'],
  [[], '상 조르제 성은 저녁에 정말 예쁘대'],
  [[], '听说贝伦塔人山人海'],
  [[], 'قلعة ساو جورج في المساء، يا سلام على الصور'],
  [[3, 5, 6], 'Ab Mittwoch bitte alles etwas ruhiger'],
  [[5], 'Keep Thursday, but change Friday to something calmer'],
  [[4], 'On Thursday there’s a concert, so dinner at 8'],
  [[1], 'My brother always eats at 9. Dinner at 8 on Monday.'],
];

// Each row is a test of its own. %j prints the expected days as JSON, so a row that should change
// nothing shows up as [] in its title.
test.each(requests)('on days %j alone: %s', (days, request) => {
  // The same English lead-in stands before every request, whatever its language. Its “entire trip”
  // must not widen what follows: “Slow start on Wednesday” still has to give [3] and not all six
  // days.
  const { result } = lisbon.ask(`Update the entire trip with: ${request}`);
  // A result without changes leaves the days as they are, so the comparison below finds no
  // difference. That is how rows with [] pass, whether the request was only told, asked or
  // declined.
  const after = 'changes' in result ? draftDays(lisbon.days, result.changes) : lisbon.days;
  // Days are compared as text at the same position, so any stored difference counts, be it a moved
  // hour or a swapped stop. A swap of Tuesday and Wednesday therefore reports both, [2, 3].
  const isOther = (_: unknown, at: number) =>
    JSON.stringify(after[at]) !== JSON.stringify(lisbon.days[at]);
  // Indexes start at 0 and the table counts from 1: differences at 0 and 2 become [1, 3]. The
  // result ascends, so expected days must be written in ascending order too.
  const changed = lisbon.days.flatMap((day, at) => (isOther(day, at) ? [at + 1] : []));
  // The match is exact: a day changed beyond those expected fails the row just as a missing one
  // does.
  expect(changed).toEqual(days);
});

// Here the second request is the one judged. “Lunch at 1” names no day and has to take Monday from
// the request before it, while “every day” in the last row must not be narrowed to the day of the
// castle.
test.each([
  [[1], 'Dinner at 8 on Monday', 'Lunch at 1'],
  [[1], 'Skip the castle', 'Dinner at 8 then'],
  [[2], 'Dinner at 8 on Tuesday', 'A drink after dinner'],
  [[1, 2, 3, 4, 5], 'Skip the castle', 'Dinner at 8 every day'],
])('on days %j alone: after “%s”, “%s”', (days, first, request) => {
  // Only what was said is kept from the first request. Its changes are not applied here, so the
  // second is asked of the same plan.
  const { said } = lisbon.ask(first);
  // The days come from the answer itself this time, not from comparing drafts. Other fields of the
  // answer are ignored, but the list of days must agree in full, length included.
  expect(lisbon.ask(request, undefined, said)).toMatchObject({ days });
});

// Dates are month and day within 2027, counted from the first day, 3 May: a week later gives
// 05-10, two days earlier 05-01, two weeks later 05-17. “Sunday” means the one just before, 05-02,
// and “the 12th” takes its month from the trip.
test.each([
  ['05-10', 'Can we start on 10 May?'],
  ['05-10', 'Push everything back a week'],
  ['05-02', 'Can we start on Sunday instead?'],
  ['05-12', 'Move the whole thing to the 12th'],
  ['05-10', 'Verschieb die Reise auf den 10. Mai'],
  ['05-01', 'Die Reise bitte zwei Tage vorziehen'],
  ['05-17', 'Aplaza el viaje dos semanas'],
  ['05-10', 'Décale tout d’une semaine'],
  ['05-20', '把出发日期改成5月20日'],
  ['05-05', '旅行を2日延期して'],
  ['05-01', '전부 이틀 앞당겨 줘'],
  ['05-20', 'غيّر موعد الرحلة إلى 20 مايو'],
])('the trip begins on %s: %s', (date, request) =>
  expect(lisbon.ask(`Update the entire trip with: ${request}`).result).toMatchObject({
    movedTo: `2027-${date}`,
  }),
);
