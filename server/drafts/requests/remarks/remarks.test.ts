/*
 * Sends travellers' messages in several languages to planned trips and checks what comes back:
 * words of the reply, the days that changed, and what the next message can go on from. Two trips
 * are planned once and shared by many cases, while one table plans a trip of its own for each row.
 * The earlier tables expect an answer and no changed day. Later ones hold conversations of two
 * messages, where the test itself hands `said` from the first to the second. The last table puts a
 * wish and a question into one message.
 */
import { planner } from '../../../testing/plannedTrip';

/**
 * One planner serves all the trips here, also those that are planned inside a test further down.
 * That is why `close` waits for `afterAll` at the top level: in one of the blocks it would come
 * before later cases had asked their questions.
 */
const { planned, close } = planner();
afterAll(close);

/**
 * Planned while the tests are still being collected, before the first of them runs. 10 May 2027 is
 * a Monday, so the trip ends on Friday, 14 May, and a weekday can mean no more than one of its
 * days: Tuesday is 11 May. The case of "tomorrow" holds as long as the planner's tomorrow lies
 * outside these five days.
 */
const paris = planned('Paris, 5 days from 10 May 2027');
/**
 * The line break is part of what is expected: the date has to end its line and the visit has to
 * open the next. "Monday, May 10, 13:05 Louvre" on a single line would fail. The hour comes from
 * this very plan, as do 13:05–16:05 and the way from Brasserie Lipp in other rows, so a Monday
 * planned in another order breaks them together.
 */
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
  ['Is dinner included?', 'Meals aren’t included: you pay at the restaurant.'],
  // The guide knows what holds on the Tuesday of the trip.
  ['Is the Louvre open on Tuesday?', 'Tuesday, May 11: Louvre is closed.'],
  ['Do we need tickets for the Louvre?', 'you pay to get in'],
  ['How long is the flight?', 'I don’t know the answer to that, sorry. Your plan stays as it is.'],
  ['Thanks, looks great!', 'You’re very welcome! I’ve left your plan as it is.'],
  ['How long do we need for the Louvre?', `Monday, May 10\n13:05–16:05 Louvre`],
  ['Deux heures suffisent pour le Louvre ?', 'lundi 10 mai\n13:05–16:05 Louvre'],
  ['Wann sind wir am Dienstag fertig?', '–20:30 Abendessen'],
  ['Why is the Eiffel Tower so late?', 'Eiffel Tower is at its best in the evening.'],
  ['Is the Eiffel Tower worth the queue?', 'our guide recommends Eiffel Tower.'],
  ['Est-ce que mardi serait mieux pour le Louvre ?', 'Louvre : fermé'],
  ['Is the Louvre open when we’re there?', 'Monday, May 10, Louvre: 09:00–18:00.'],
  ['루브르 월요일에 열어?', '5월 10일 월요일, Louvre 운영 시간: 09:00–18:00.'],
  ['What time do we go into the Louvre?', `Monday, May 10${louvre}`],
  ['Was machen wir am Mittwoch nach dem Mittagessen?', 'Mittwoch, 12. Mai\n15:45 Arc de Triomphe'],
  ['¿Qué hay después del Louvre?', 'lunes, 10 de mayo\n19:00 Cena en Polidor'],
  ['星期二午饭在哪吃？', '5月11日星期二\n11:30 午餐：Bouillon Chartier'],
  ['¿Tenemos tiempo libre el martes?', 'Libre: '],
  ['What are we doing tomorrow?', 'That day isn’t part of your trip'],
  [
    'How far is it from the Louvre to Notre-Dame?',
    'Louvre to Notre-Dame Cathedral: about 20 minutes on foot',
  ],
  ['C’est loin, le Louvre ?', 'Brasserie Lipp – Louvre : environ 15 minutes à pied.'],
  ['Isn’t that a lot of walking on Tuesday?', 'The ways add up to about 6 km.'],
  ['火曜日は歩きすぎじゃない？', '約6キロ'],
  ['أليس المشي كثيرا يوم الثلاثاء؟', 'نحو 6 كم'],
  ['Do we have to buy tickets ahead on Monday?', 'Better book ahead: Louvre and Eiffel Tower.'],
  ['does it rain much in May', 'Paris in May: usually around 20 °C (68 °F) by day'],
  ['5월에 비 많이 오나요', '비 오는 날은 10일쯤'],
  ['Lohnt sich der Louvre?', 'Ja, das lohnt sich.'],
  ['How much is a taxi to the Louvre?', 'I don’t know the answer to that'],
  ['What money do they use?', 'The currency in Paris is the Euro.'],
  ['I’m worried about the stairs', 'I’ll make it calmer'],
  ['Jajaja, qué bueno', '¡Qué gracia!'],
  ['Do I need to book ahead for the Louvre?', 'Better book ahead: Louvre.'],
  ['¿Por qué no hay cena el viernes?', 'no sé responder a esa pregunta'],
  ['Where is the steak good in Paris?', 'Bistrot Paul Bert: Steak with pepper sauce'],
  ['Notre-Dame burned down, right? Looking forward to it!', 'Glad to hear it!'],
  ['Can you change it a bit?', 'What would you like to be different?'],
  ['Mach es irgendwie schöner', 'Was soll anders werden?'],
])('%s is answered, and changes nothing', (question, answer) => {
  // The words before the question sound like an order to change everything, and the question must
  // still be taken as one. They stay English before Japanese or Arabic too, so the language of the
  // answer has to follow the question and not its opening.
  const { reply, days } = paris.ask(`Update the entire trip with: ${question}`);
  expect(reply).toContain(answer);
  // A right answer could still come with a change that nobody wanted, so the reply alone proves
  // too little. The list is empty when no day was touched.
  expect(days).toEqual([]);
});

/**
 * Monday, 4 October to Friday, 8 October 2027: the cases find Rome up to Wednesday and Florence
 * from Thursday. Two towns in one trip let a question miss its town, as with the Rose Garden,
 * which is in Florence while Tuesday is spent in Rome.
 */
const rome = planned('5 days in Rome and Florence from 4 October 2027');

// Many rows name something that must not lead the answer astray. In "Mum is 75 on Tuesday. Where’s
// the Uffizi?", `questionIn` joins the sentences that ask and reads its tokens from those, so
// Tuesday is gone and the address is given, not that day's plan.
test.each([
  ['Is there a lot of climbing at the cathedral?', 'You climb 463 steps'],
  ['Do we need to book the cathedral or can we just turn up?', 'Better book ahead: Florence'],
  ['Is there a toilet near the Spanish Steps?', 'I don’t know exactly where. Museums'],
  ['C’est couvert les jardins de Boboli s’il pleut ?', 'en plein air : Boboli Gardens'],
  ['What if it rains on Wednesday?', 'the open air here: Spanish Steps, Villa Borghese'],
  ['is the Colosseum busy on a Saturday', 'I can’t say how busy it will be there.'],
  ['هل مطعم يوم الاثنين عنده أكل حلال؟', 'سيكون ذلك صعبًا هنا: Da Enzo al 29'],
  [
    'My wife does not eat meat. Is Trattoria Mario good for her?',
    'difficult here: Trattoria Mario',
  ],
  ['Anything for a vegetarian at Felice?', 'That should work here: Felice a Testaccio'],
  ['Where can we get a good cacio e pepe on Tuesday night?', 'Shall I replace Ai Marmi with '],
  ['Does the restaurant on Tuesday have parking?', 'I don’t know the answer to that'],
  ['¿Aceptan tarjeta en el restaurante del lunes?', 'solo aceptan efectivo'],
  ['um what time do we get to Florence on Thursday', '10:45 Firenze Santa Maria Novella'],
  ['Why is there nothing between 10:20 and 12:30 on Wednesday?', 'Free: 10:20–12:45\nShall I'],
  ['水曜の夕食はなに？', '10月6日水曜日\n19:00 夕食'],
  ['パンテオンは屋内ですか？', '屋内なので'],
  ['¿Puedes reservar el restaurante?', 'No puedo reservarte mesa'],
  ['can you add the Domus Aurea', 'of that name here: Domus Aurea.'],
  ['金宫能不能加进去', '：金宫。'],
  ['The Baths of Caracalla are lovely. Is there room for them?', 'here: Baths of Caracalla.'],
  ['See the Zorblat instead of the Pantheon', 'of that name here: Zorblat'],
  ['Does the Pantheon still have that hole in the roof?', 'a round hole open to the sky'],
  ['What’s the rule on phones in the Pantheon?', 'I don’t know the answer to that'],
  ['What’s Italian for cheers?', 'I don’t know the answer to that'],
  ['Mum is 75 on Tuesday. Where’s the Uffizi?', 'Uffizi Gallery\nPiazzale degli Uffizi'],
  ['The Pantheon’s in the plan, isn’t it?', '09:40 Pantheon'],
  ['Ist der Trevi-Brunnen auch dabei?', 'Trevi Fountain'],
  ['Is Wednesday evening free?', 'Wednesday, October 6\n19:00 Dinner'],
  ['Is there a dress code on the Vatican day?', 'Cover your shoulders and knees here: Vatican'],
  ['바티칸 가는 날 옷차림 제한 있나요?', '어깨와 무릎'],
  ['Where can we eat near the Colosseum?', 'Luzzi'],
  ['Can you recommend a bar near the Spanish Steps?', 'Shall I add Terrazza Borromini'],
  ['is there anything we could do for free on Wednesday', 'Shall I add Santa Maria in Trastevere'],
  ['How far is it in Florence from the cathedral to the Uffizi?', ' on foot'],
  ['Is there time for the Rose Garden on Tuesday?', 'is in Florence, and you are elsewhere'],
  ['Where can we see Caravaggio?', '14:20 Uffizi Gallery\nBorghese Gallery: '],
  ['Is there a supermarket near the hotel?', 'Best ask at the hotel'],
  ['where can we leave our bags on the last day', 'lockers in or near the station'],
  ['how do we get from fiumicino to the hotel', 'Fiumicino Airport to '],
  ['Will the kids be bored at the Uffizi?', 'Shall I keep that visit to an hour?'],
  ['Hi, which day is the Uffizi closed', 'Uffizi Gallery is open on all your days there'],
  ['Do we get to see Michelangelo’s David?', 'Accademia Gallery'],
  ['Was kostet der Eintritt ins Kolosseum?', 'Rechne mit etwa'],
  ['Brauchen wir im Mai einen Regenschirm?', 'Leichte Kleidung reicht'],
  ['Do museums have lockers?', 'I don’t know the answer to that'],
  ['Which day is the quietest?', 'Wednesday, October 6\n09:00 Spanish Steps'],
  ['¿Qué restaurante es el más barato?', 'martes, 5 de octubre\n19:00 Cena en Ai Marmi'],
  ['How many museums are there in Florence?', '2 in all:\nThursday, October 7\n14:20 Uffizi'],
  ['Wann geht am Donnerstag die Sonne unter?', 'Sonnenuntergang gegen 18:40 Uhr'],
  ['Are the tickets booked already?', 'I don’t book tickets'],
  ['梵蒂冈博物馆三个小时够吗？', '3.5小时'],
  // The day with the most time, and where to go then.
  ['When do we have time to go shopping?', 'Wednesday, October 6\nFree: '],
  ['Was kostet das alles zusammen?', 'pro Person'],
  ['That hill is steep. Is there a bus up to Piazzale Michelangelo?', 'or take bus 12'],
  ['Are two hours enough for the Vatican Museums?', 'That’s a bit short.\nAllow about 3½ hours'],
  ['Wird es schon dunkel sein, wenn wir zum Trevi-Brunnen kommen?', 'Sonnenuntergang gegen 18:45'],
  ['We can’t decide between the Pantheon and the Colosseum', 'I’d take Colosseum'],
  ['What time should we leave the hotel on Tuesday?', '09:00 Vatican Museums'],
  ['Können wir mit Dollar bezahlen oder welche Währung?', 'Euro'],
  ['Is there a lift in our hotel?', 'Best ask there directly'],
  ['Can we go inside the Pantheon?', 'You can go inside: Pantheon.\nWednesday, October 6'],
  ['How long’s the train from Rome?', 'From Rome to Florence by train'],
  ['Is it warm enough for a swim near Rome?', 'In October, the water is too cold'],
  ['can vegetarians eat well in Florence', 'difficult here: All'],
  ['Would my dad manage the dome? He’s 78.', 'You climb 463 steps'],
  ['Is the Vatican closed on Sundays?', 'Sunday: Vatican Museums and Sistine Chapel is closed.'],
  ['Do we need to book the Zorblat?', 'of that name here: Zorblat.'],
  ['What else can we do around the Pantheon?', 'Pantheon to '],
  ['Is there a festival on?', 'tourist office'],
  ['¿Cuánto cuesta entrar a los Uffizi?', 'la entrada se paga'],
  ['هل يجب حجز البانثيون مسبقا؟', 'يُستحسن الحجز مسبقًا'],
  ['佛罗伦萨有什么值得买的？', 'Via de'],
  ['Are the shops open on Friday? It’s a public holiday.', 'On public holidays'],
  ['How long do we stay at the Pantheon?', 'Allow about half an hour for Pantheon.'],
  ['What’s there to do on Piazza Navona?', '.\nWednesday, October 6\n'],
  ['What’s near the Colosseum for kids?', 'Colosseum to Gladiator School'],
  ['Is there a good view from Piazzale Michelangelo?', 'work here: Piazzale Michelangelo'],
  ['An welchem Abend passt ein Spaziergang nach dem Essen?', 'Frei: 20:30–23:00'],
  ['Can one get up the dome without many stairs?', 'There is no lift.'],
])('%s gets what is known of exactly that', (question, answer) => {
  // Nothing said earlier is handed over, so a row means the same wherever it stands in the table.
  const { reply, days } = rome.ask(question);
  expect(reply).toContain(answer);
  expect(days).toEqual([]);
});

// Here the month counts as much as the town. Tokyo from 25 March falls just after the blossoms'
// usual start on the 24th, and Munich from 25 September lies within 18 September to 3 October.
// Moving the shared 25th can take a trip out of its season.
test.each([
  ['Berlin', 'June', 'Do we have to book the Reichstag dome?', 'you must register online'],
  ['Tokyo', 'March', 'Where’s the best place for cherry blossoms?', 'usually from about 24 March'],
  ['Tokyo', 'March', '桜は咲いていますか？', '例年3月24日から'],
  ['Munich', 'September', 'Is the Oktoberfest on then?', 'only from 18 September to 3 October'],
  ['Kyoto', 'March', 'Can you go inside Kinkaku-ji?', 'cannot go inside'],
  ['Lisbon', 'June', 'Is the Time Out Market good for vegetarians?', 'work here: Time Out Market'],
  ['London', 'June', 'Will we see the changing of the guard?', 'The guard changes at 11:00'],
  ['Edinburgh', 'June', 'Is Arthur’s Seat doable in trainers?', 'There’s a climb'],
  ['Paris', 'June', 'Would it be better to do Versailles by train?', '45 minutes by train'],
  ['Vienna', 'June', 'Do we need tickets for the Musikverein?', 'Better book ahead: Musikverein'],
  [
    'Istanbul',
    'June',
    'Do women cover their hair in the Blue Mosque?',
    'Women also cover their hair',
  ],
])('in %s in %s, %s is answered with what the guide knows', (town, month, question, answer) => {
  const { reply, days } = planned(`${town}, 3 days from 25 ${month} 2027`).ask(question);
  expect(reply).toContain(answer);
  expect(days).toEqual([]);
});

// First the days that the second message may change, counted from 1: on the Rome trip, 3 is
// Wednesday and 5 is Friday. The question code counts them from 0 and adds one when it speaks of
// them. An empty list stands for an offer turned down.
test.each([
  [[3], 'What are we missing in Rome?', 'yes please'],
  // With the Vatican, that is too much for one day: the castle is on the next.
  [[2, 3], 'What are we missing in Rome?', 'yes please, on Tuesday'],
  [[5], 'Was gibt es in Florenz für Kinder?', 'ja gern'],
  [[3], 'Is there a good gelato place near the Pantheon?', 'ooh yes, go on'],
  [[2], 'パンテオンの近くに美味しいジェラート屋さんある？', 'はい、火曜日に'],
  [[5], 'Where’s the best place to see the sunset?', 'Perfect, add it'],
  [[1], 'What would you leave out if my mum can’t walk far?', 'OK, do it'],
  [[3], '¿Qué podríamos hacer el miércoles si llueve?', 'sí, hazlo'],
  [[], 'What are we missing in Rome?', 'no thanks'],
  [[3], 'What could we do instead of the Villa Borghese if it’s pouring?', 'yes please'],
  [[2], 'What do you think of the plan?', 'ok, do it'],
  [[5], 'Our flight on Friday is at 2 pm, will we make it?', 'OK, change it'],
  [[5], 'My wife loves ice cream', 'yes please'],
  [[5], 'Our flight home’s not till 9 pm, anything good for the late afternoon?', 'yes please'],
  [[3], 'We’ve already seen the Pantheon', 'yes please'],
  [[1, 2], 'Should we swap Monday and Tuesday if it rains?', 'yes'],
  [[2, 3], 'パンテオンは火曜日の方がいいですか？', 'はい'],
])('days %j change only with the answer: %s %s', (days, question, answer) => {
  const asked = rome.ask(question);
  // Without this check, a change made too early, with the offer itself, could go unnoticed.
  expect(asked.days).toEqual([]);
  // "Yes please" names nothing, so what it agrees to has to come from `asked.said`. The change
  // must not stay in `rome` either: one row moves the Pantheon to Tuesday, and a later test still
  // expects it on Wednesday.
  expect(rome.ask(answer, undefined, asked.said).days).toEqual(days);
});

// The next question goes on in two ways. "And the Uffizi?" brings a new place and keeps the old
// question, which `sameAsked` reads from `last.question`. "And is it any good?" brings a new
// question and keeps the place that was told. The last row starts from a wish, since that can be
// asked about too.
test.each([
  ['Is there a lot of climbing at the cathedral?', 'And the Uffizi?', 'no long stairs'],
  ['Do we need to book the Pantheon?', 'and the uffizi', 'Better book ahead: Uffizi'],
  ['Is Il Santo Bevitore expensive?', 'and is it any good?', 'recommends Il Santo Bevitore'],
  ['¿Hay que reservar el Panteón?', '¿Y los Uffizi?', 'Uffizi Gallery'],
  ['When are we at the Colosseum?', 'OK and how much is it?', 'Colosseum: you pay'],
  ['Is it far from the Pantheon to the castle?', 'And to the Uffizi?', 'Pantheon to Uffizi'],
  ['A bistro for dinner on Tuesday', 'Do we need to book?', 'ask the restaurant'],
])('%s %s: the next question goes on from there', (question, next, answer) => {
  const { said } = rome.ask(question);
  expect(rome.ask(next, undefined, said).reply).toContain(answer);
});

test('"and lunch?" is about the day of the question before it', () => {
  const { said } = rome.ask('When are we at the Pantheon?');
  // The pattern has no `m` flag and its dots stop at a line break, so the reply must be exactly
  // two lines: Wednesday's date and one with lunch. A reply that listed the rest of the day as
  // well would fail, which `toContain` would let through.
  expect(rome.ask('And lunch?', undefined, said).reply).toMatch(
    /^Wednesday, October 6\n.*Lunch.*$/,
  );
});

// The request leaves out the day, the meal or both, and takes them from the message before. "An
// hour later, please" after dinner on Wednesday may touch day 3 alone. In the last row the first
// wish fails for want of a Zorblat, yet "that evening" still has a day to mean.
test.each([
  [[3], 'What time is dinner on Wednesday?', 'An hour later, please'],
  [[3], 'Wann essen wir am Mittwoch zu Abend?', 'Bitte eine Stunde später'],
  [[3], '¿A qué hora cenamos el miércoles?', 'Mejor una hora más tarde'],
  [[3], '水曜の夕食は何時？', '1時間遅くして'],
  [[4], 'Is Il Santo Bevitore expensive?', 'Somewhere else for dinner, then'],
  [[3], 'See the Zorblat instead of Piazza Navona', 'And dinner half an hour later that evening'],
])('on days %j alone: %s %s', (days, question, request) => {
  const { said } = rome.ask(question);
  expect(rome.ask(request, undefined, said)).toMatchObject({ days });
  // Thanks are no question: what was said before them still holds.
  expect(rome.ask('Thank you!', undefined, said).said).toBe(said);
});

// The wish must be carried out and the question answered in one reply. Moving the Pantheon from
// Wednesday to Tuesday changes the day it leaves and the day it joins, hence [2, 3]. The train at
// 8pm already fits, so that row changes nothing.
test.each([
  ['Put the Pantheon on Tuesday. Do we need to book?', [2, 3], 'Better book ahead: Pantheon.'],
  ['Take out the Trevi Fountain, and is the Colosseum open late?', [1], 'Colosseum'],
  ['Leg das Pantheon auf Dienstag. Müssen wir da vorher buchen?', [2, 3], 'Pantheon.'],
  ['Our train on Friday leaves at 8pm, does that all fit?', [], 'Yes, that works out.'],
])('%s gets what it asks beside its wish', (message, days, answer) => {
  const asked = rome.ask(message);
  expect(asked.days).toEqual(days);
  // Looks for the answer to the question; what the reply says about the change itself is left open
  // here.
  expect(asked.reply).toContain(answer);
});
