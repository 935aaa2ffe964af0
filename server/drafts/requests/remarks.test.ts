import { planner } from '../../testing/plannedTrip';

const { planned, close } = planner();
afterAll(close);

const paris = planned('Paris, 5 days from 10 May 2027');
const louvre = '\n13:05 Louvre';

test.each([
  ['When are we at the Louvre?', `Monday, May 10${louvre}`],
  ['Wann sind wir im Louvre?', `Montag, 10. Mai${louvre}`],
  ['¿Cuándo vamos al Louvre?', `lunes, 10 de mayo${louvre}`],
  ['C’est quand le Louvre ?', `lundi 10 mai${louvre}`],
  ['卢浮宫是哪天？', `5月10日星期一${louvre}`],
  ['ルーブルはいつ？', `5月10日月曜日${louvre}`],
  ['루브르는 언제야?', `5월 10일 월요일${louvre}`],
  ['متى نزور اللوفر؟', `الاثنين، 10 مايو${louvre}`],
  ['What’s on Friday?', 'Friday, May 14\n09:00 Marché d'],
  ['Is dinner included?', 'Tuesday, May 11\n19:00 Dinner at '],
  // The guide knows what holds on the Tuesday of the trip.
  ['Is the Louvre open on Tuesday?', 'Tuesday, May 11: Louvre is closed.'],
  ['Do we need tickets for the Louvre?', 'you pay to get in'],
  ['How long is the flight?', 'I don’t know that one. Your plan stays as it is.'],
  ['Thanks, looks great!', 'You’re very welcome! I’ve left your plan as it is.'],
  ['How long do we need for the Louvre?', `Monday, May 10\n13:05–16:05 Louvre`],
  ['Deux heures suffisent pour le Louvre ?', 'lundi 10 mai\n13:05–16:05 Louvre'],
  ['Wann sind wir am Dienstag fertig?', '–20:30 Abendessen'],
  ['Why is the Eiffel Tower so late?', 'I don’t know that one.'],
  ['Do I need to book ahead for the Louvre?', 'I don’t know that one.'],
  ['¿Por qué no hay cena el viernes?', 'Eso no lo sé.'],
  ['Can you change it a bit?', 'What would you like to be different?'],
  ['Mach es irgendwie schöner', 'Was soll anders werden?'],
])('%s is answered, and changes nothing', (question, answer) => {
  const { reply, days } = paris.ask(`Update the entire trip with: ${question}`);
  expect(reply).toContain(answer);
  expect(days).toEqual([]);
});
