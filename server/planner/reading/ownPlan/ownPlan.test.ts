/*
 * Runs written plans, mails and tickets through the planner and checks the trip that comes out:
 * its dates and towns, the stops of each day, the hotel and the number of travellers. A helper
 * plans as of 10 March 2027 and throws when a text is refused, so dates told without a year are
 * expected in 2027. The first tests deal with plans written by hand; later ones turn to
 * confirmations in many languages, where names, prices and labels could be taken for places or
 * hours.
 */
import { planTrip } from '../../../testing/planTold';

function plan(query: string) {
  const result = planTrip({ query, focusTags: [], today: '2027-03-10' });
  if ('refused' in result) throw new Error(result.refused.failure_reason);
  const { facts, chapters } = result.planned;
  const days = chapters.flatMap((chapter) => chapter.days);
  // Days are counted from 1, as in the texts. Transit hubs and the hotel of the day are left out,
  // so that the tests compare just the places to visit.
  const stopsOf = (number: number) => {
    const { destinations, stay } = days[number - 1];
    return destinations
      .filter((stop) => !stop.transit_hub_type && stop.stop_key !== (stay?.stop_key ?? ''))
      .map(({ name }) => name);
  };
  return { facts, days, stopsOf };
}

// The dates stand in the heading alone, day 3 is missing, and hours come both before and after the
// names.
test('a written plan keeps its days, their order, its times and its hotel', () => {
  const { facts, days, stopsOf } = plan(`Lisbon with Ana, 3 to 7 May
    Hotel: Casa do Bairro, Rua da Rosa 12
    Day 1: Arrival and Alfama
    - 15:00 check in
    - 17:30 Miradouro de Santa Luzia
    - Dinner at Taberna do Calhau 8pm
    Day 2 – Belém
    • 10:00 Jerónimos (tickets booked, ref 8812)
    • Pastéis de Belém
    • Sunset Bar Belém Tower
    Day 4: Sintra
    Day 5: Fly home, booking reference XK4R2P`);
  expect(facts).toMatchObject({ from_date: '2027-05-03', to_date: '2027-05-07', no_of_days: 5 });
  expect(days[0].name).toBe('Arrival and Alfama');
  // Checking in has an hour but is no stop, and the dinner loses its "8pm" from the name.
  expect(stopsOf(1)).toEqual(['Miradouro de Santa Luzia', 'Dinner at Taberna do Calhau']);
  // A place that the guide does not know is kept as a custom stop without coordinates.
  expect(days[0].destinations[1]).toMatchObject({ stop_kind: 'custom', latitude: null });
  // A dash follows the hours planned for a stop, while the check-in keeps its own words. "8pm"
  // comes out as 20:00.
  expect(days[0].details).toMatch(/15:00 check in.*17:30–.*20:00–/);
  // The bar shares its line with a sight: the sight becomes the stop, and the bar survives in the
  // details.
  expect(stopsOf(2)).toEqual(['Jerónimos Monastery', 'Pastéis de Belém', 'Belém Tower']);
  expect(days[1].details).toContain('tickets booked, ref 8812');
  expect(days[1].details).toContain('Sunset Bar');
  expect(stopsOf(4)).toEqual(['Sintra: Pena Palace']);
  // The day that the text leaves out is planned, with nothing that stands on another one.
  expect(stopsOf(3).length).toBeGreaterThan(1);
  expect(stopsOf(3)).not.toContain('Sintra: Pena Palace');
  // The booking reference is shown as "…", whereas the reference of the tickets on day 2 stays
  // readable.
  expect(days[4].details).toMatch(/Fly home, booking reference …</);
  // Five days have four nights, so the day of going home is not looked at.
  for (const { stay } of days.slice(0, 4)) {
    expect(stay).toMatchObject({ name: 'Casa do Bairro', located: false, source: 'document' });
  }
});

// In the first row no day has a sight of a larger city, and the towns themselves become the trip.
// In the second, day 2 lies in Lisbon, so the town of day 1 remains an outing from there.
test.each([
  ['Day 1: Toledo\nDay 2: Cádiz\nDay 3: Cádiz', '3 days in Toledo (Spain) and Cadiz (Spain)'],
  ['Day 1: Sintra\nDay 2: Alfama, Belém Tower', '2 days in Lisbon'],
])('who sees nothing of a city stays in the towns around it: %s', (query, name) => {
  expect(plan(query).facts.name).toBe(name);
});

// Each row has the text, then the words expected for the landing, the way home and the hotel, then
// the stops of day 2. The text tells the later of these first, and they must come out by the
// clock.
test.each([
  [
    'Lisbon\nDay 1\nLand 14:20\nCheck in Hotel Mundial\nDay 2\n16:00 LX Factory\n10:00 MAAT\nDay 3: fly home 12:55',
    ['Land 14:20', 'fly home 12:55', 'Hotel Mundial'],
    ['MAAT', 'LX Factory'],
  ],
  [
    'Rom\nTag 1: Landung 14:20, Hotel Artemide einchecken\nTag 2: 15 Uhr Pantheon, 10 Uhr Monti\nTag 3: Rückflug 12:55',
    ['Landung 14:20', 'Rückflug 12:55', 'Hotel Artemide'],
    ['Monti', 'Pantheon'],
  ],
  [
    'Madrid\nDía 1: aterrizamos a las 14:20, hotel Ritz\nDía 2: 17:00 Matadero, 10:00 Prado\nDía 3: vuelo a casa 12:55',
    ['aterrizamos a las 14:20', 'vuelo a casa 12:55', 'Hotel Ritz'],
    ['Prado Museum', 'Matadero and Madrid Río'],
  ],
  [
    '东京3天\n第1天：14:20 落地，入住新宿王子酒店\n第2天：15:00 上野，9:00 浅草寺\n第3天：12:55 飞回家',
    ['14:20 落地', '12:55 飞回家', '新宿王子酒店'],
    ['Senso-ji', '上野'],
  ],
])('hours of arrival, of the way home and of each entry hold: %s', (text, told, order) => {
  const { days, stopsOf } = plan(text);
  const [landing, home, hotel] = told;
  expect(days[0].details).toContain(landing);
  // The first clock before a dash is that of the first planned stop. "24:00" stands in for a day
  // without one and passes the comparison, which works on text because hours have two digits.
  const [first] = /\d\d:\d\d(?=–)/.exec(days[0].details!) ?? ['24:00'];
  // After a landing at 14:20 nothing may begin for 70 minutes.
  expect(first >= '15:30').toBe(true);
  expect(stopsOf(2)).toEqual(order);
  // The hotel is named on the first day alone and has to hold for the second night too.
  expect([days[0].stay!.name, days[1].stay!.name]).toEqual([hotel, hotel]);
  expect(stopsOf(3)).toEqual([]);
  expect(days[2].details).toContain(home);
});

// The sums come with a dot, a comma or both, and "18.00" must not turn into six in the evening.
test('prices are no hours, and what has been paid or flown is no stop', () => {
  const { days, stopsOf } = plan(`Rome, 3 to 5 May 2027
    Day 1: Colosseum 18.00 €, dinner at Luigi 45,00 €
    Total: 63.00 EUR
    Day 2: 10:00 Vatican Museums (booked, 20.00 EUR)
    Taxi MXN 1,312.00
    Day 3: AM 0107 Rome 18:05 - Guadalajara 23:10
    Gesamtpreis: 2.318,40 EUR
    行李额：23公斤`);
  expect(stopsOf(1)).toEqual(['Colosseum', 'Dinner at Luigi']);
  expect(days[0].details).not.toContain('18:00–');
  expect(stopsOf(2)).toEqual(['Vatican Museums and Sistine Chapel']);
  // Here an hour and a price share a line: 10:00 sets the visit, and the sum stays in the details.
  expect(days[1].details).toMatch(/10:00–.*booked, 20.00 EUR/);
  // The flight, the total and the baggage line all stand below day 3, and none of them may become
  // a custom stop.
  expect(days[2].destinations.filter((stop) => stop.stop_kind === 'custom')).toEqual([]);
});

test('a dinner without a time is in the evening', () => {
  const { days } = plan('Rome\nDay 1 - arrival\nPantheon\ndinner at Luigi');
  // The title is what follows "Day 1 -", with a capital letter.
  expect(days[0].name).toBe('Arrival');
  expect(days[0].details).toMatch(/19:00–20:00 Dinner at Luigi/);
});

test('a meal without a time stays where it was written', () => {
  const { days } = plan('Rome\nDay 1\n10:00 Colosseum\nLunch\n15:00 Dentist');
  // The `s` flag lets the dots run over line breaks, so that the order is checked and not the
  // layout between.
  expect(days[0].details).toMatch(/Colosseum.*Lunch.*Dentist/s);
});

test('a plan goes from city to city where its places are', () => {
  const { facts, days, stopsOf } = plan(`Mon 3 May
    Colosseum, Roman Forum
    Tue 4 May: St. Peter's Basilica
    Wed 5 May: Train to Florence
    Uffizi
    Thu 6 May: Fly home to London`);
  // No line says where the trip begins: Rome follows from its sights, and the train moves the plan
  // to Florence on day 3. The last day stays with Florence, although it names London as home.
  expect(facts.name).toBe('4 days in Rome and Florence');
  expect(stopsOf(1)).toEqual(['Colosseum', 'Roman Forum and Palatine Hill']);
  expect(stopsOf(3)).toEqual(['Uffizi Gallery']);
  expect(days.map((day) => day.trip_region)).toEqual([
    'Rome, Italy',
    'Rome, Italy',
    'Florence, Italy',
    'Florence, Italy',
  ]);
});

test('a town that the guide has no places for keeps the names', () => {
  const { stopsOf, facts } = plan('Gmunden\nDay 1: Schloss Ort, Café Baumgartner\nDay 2: Grünberg');
  expect(facts.region).toBe('Gmunden, Austria');
  // The written stops come first, and the town itself is added behind them.
  expect(stopsOf(1)).toEqual(['Schloss Ort', 'Café Baumgartner', 'Gmunden']);
  expect(stopsOf(2)).toEqual(['Grünberg', 'Gmunden']);
});

test('a list without days still brings every place', () => {
  const { days } = plan('4 days in Lisbon: LX Factory, Évora, National Museum of Ancient Art');
  const names = days.flatMap((day) => day.destinations.map(({ name }) => name));
  const named = ['LX Factory', 'Évora', 'National Museum of Ancient Art'];
  // `arrayContaining` asks for neither an order nor an end: the four days may hold further stops.
  expect(names).toEqual(expect.arrayContaining(named));
});

/**
 * The name of the house has no label, and the confirmation number has a dot like a decimal.
 */
const hotelMail = `Your booking is confirmed!
York House
Rua das Janelas Verdes 32, Lisbon
Confirmation number: 4711.0815
Check-in: Monday, 3 May 2027 (from 15:00)
Check-out: Friday, 7 May 2027 (until 11:00)
2 adults, 1 child`;

/**
 * Here the labels stand on lines above their dates, and the month comes before the day.
 */
const guestHouseMail = `Thank you for your reservation at Casa do Bairro Guesthouse in Lisbon.
Booking reference: ABC123
Check-in
Mon, May 3, 2027
Check-out
Fri, May 7, 2027`;

/**
 * The day of booking is a date as well, but it lies before the trip and must not begin it.
 */
const flightMail = `Booked on 1 February 2027
Outbound flight TP1351
Mon 3 May 2027 08:15 London (LHR) - 11:00 Lisbon (LIS)
Return flight TP1350
Fri 7 May 2027 19:00 Lisbon (LIS) - 21:40 London (LHR)`;

test.each([
  ['hotel', hotelMail, { name: 'York House', source: 'booking', confirmation_number: '4711.0815' }],
  ['guest house', guestHouseMail, { name: 'Casa do Bairro Guesthouse', located: false }],
  ['flight', flightMail, { source: 'suggested' }],
])('the confirmation of a %s becomes a trip on its dates', (_, mail, stay) => {
  const { facts, days } = plan(mail);
  // The three mails share their dates and their town, so one expectation serves them all.
  const dates = { from_date: '2027-05-03', to_date: '2027-05-07', region: 'Lisbon, Portugal' };
  expect(facts).toMatchObject(dates);
  // The flight mail names no hotel, so its stay is expected as a suggestion.
  expect(days[1].stay).toMatchObject(stay);
  // Day 2 has to be filled, though no mail names a sight.
  expect(days[1].destinations.length).toBeGreaterThan(2);
});

// Both texts are full of numbers, and the second has a month and a date, which must not be enough
// for a trip.
test.each([
  'Pancakes: 200 g flour, 2 eggs, 300 ml milk. Mix all of it, let it rest for 1 hour and bake in a hot pan.',
  'Quarterly report: revenue grew by 12% in March. The board will meet on 3 May to discuss the forecast in detail.',
])('what is no trip is told apart from a place that nobody knows: %s', (query) => {
  // Calls the planner itself, since the helper would throw on the refusal that is expected here.
  const result = planTrip({ query, focusTags: [], today: '2027-03-10' });
  expect(result).toMatchObject({ refused: { error_code: 'not_travel_content' } });
});

test('a plan within a sentence keeps its month and the places of each day', () => {
  const { facts, stopsOf } = plan(
    '来年の5月に京都へ。1日目は伏見稲荷、2日目は奈良公園、3日目は嵐山',
  );
  // The text tells a month and no day, so the month is checked instead of dates.
  expect(facts).toMatchObject({ no_of_days: 3, planned_month: 5 });
  expect([1, 2, 3].map(stopsOf)).toEqual([
    ['Fushimi Inari Shrine'],
    ['Todai-ji, Nara'],
    ['Arashiyama'],
  ]);
});

// Each row ends with the towns, the first day and the last. A trip begins where the way out lands:
// leaving on 8 May and landing on 9 May gives 05-09. Without a flight back three days are planned,
// as from 05-08 to 05-10. Towns where one merely changes planes are not listed.
test.each([
  [
    'Vol Paris - Lisbonne, vendredi 12 mars 2027, 17:40 - 19:10\nVol Lisbonne - Paris, lundi 15 mars 2027, 07:15 - 10:45',
    'Lisbon 03-12 03-15',
  ],
  [
    'Passengers\nAnna Berlin\nGARCIA/ROMA MS\nLTN → PRG 7 May 27 06:00 09:05 Seat 12A\nPRG → LTN 10 May 27 21:00 22:05 Terminal 1',
    'Prague 05-07 05-10',
  ],
  [
    'Hamburg – München 03.05.2027 09:00–10:15\nMünchen – Athen LH1752 03.05.2027 11:30–15:00\nAthen – Hamburg 09.05.2027 16:00–20:15',
    'Athens 05-03 05-09',
  ],
  ['DL72 ATL to AMS\nDepart 5/3/2027 5:30 PM\nArrive 5/4/2027 8:05 AM', 'Amsterdam 05-04 05-06'],
  [
    'IDA\nMadrid (MAD) 07:05\nViena (VIE) 10:00\njueves, 6 de mayo de 2027\nVUELTA\nViena (VIE) 20:30\nMadrid (MAD) 23:25\ndomingo, 9 de mayo de 2027',
    'Vienna 05-06 05-09',
  ],
  [
    'من الرياض (RUH) إلى روما (FCO)\n١٠ مايو ٢٠٢٧، ٠٩:٠٠ - ١٣:٢٠\nمن روما (FCO) إلى الرياض (RUH)\n١٥ مايو ٢٠٢٧، ١٨:٠٠ - ٢٢:١٠',
    'Rome 05-10 05-15',
  ],
  [
    '上海浦东→巴黎 6月2日 00:05-07:10 MU553\n巴黎→上海浦东 6月9日 13:30-07:00+1 MU570',
    'Paris 06-02 06-09',
  ],
  [
    'NH7 東京(羽田) 17:00 → サンフランシスコ 10:30 2027年5月5日\nNH8 サンフランシスコ 13:00 → 東京(羽田) 16:10 2027年5月10日',
    'San Francisco 05-05 05-10',
  ],
  [
    '제주항공 부산-방콕 6월 10일 20:00 23:40\n방콕-부산 6월 15일 00:50 08:10',
    'Bangkok 06-10 06-15',
  ],
  [
    'Fri 12 March\nFlight Paris - Lisbon 17:40 - 19:10\nPassengers: Ana Costa, Tom Roma\nSeat 14C\nSat 13 March\nBelém Tower\nSun 14 March: fly home 19:00',
    'Lisbon 03-12 03-14',
  ],
  // One changes planes in Mexico City, on a way whose date stands above it, and goes home by it.
  [
    'Código de reserva: KXPL7Q\nSábado 8 de mayo de 2027\nAM 0107 Guadalajara (GDL) 09:15 - Ciudad de México (MEX) 10:50\nAM 0070 Ciudad de México (MEX) 13:40 - Roma Fiumicino (FCO) 08:35 (+1)\nDomingo 16 de mayo de 2027\nAM 0071 Roma Fiumicino (FCO) 17:00 - Ciudad de México (MEX) 22:10\nTotal: MXN 48,312.00',
    'Rome 05-09 05-16',
  ],
  [
    'Samstag, 3. April 2027\nLH 2081 Hamburg 06:30 – München 07:45\nLH 714 München 10:15 – Tokio Haneda 06:20 (+1)\nNH 261 Tokio Haneda 09:00 – Fukuoka 10:55\nFreitag, 16. April 2027\nNH 240 Fukuoka 07:00 – Tokio Haneda 08:40\nLH 715 Tokio Haneda 12:20 – München 19:00\nLH 2086 München 21:00 – Hamburg 22:15\nGesamtpreis: 18,40 EUR\nFreigepäck: 1 x 23 kg',
    'Fukuoka 04-04 04-16',
  ],
  [
    '2027년 5월 8일 토요일\nKE 1104 부산 (PUS) 07:00 - 서울 인천 (ICN) 08:05\nKE 931 서울 인천 (ICN) 12:45 - 로마 (FCO) 18:50\n총액: 2,483,120원',
    'Rome 05-08 05-10',
  ],
  [
    'Sat 5 June 2027\nAZ 209 London (LHR) 08:10 - Rome (FCO) 11:45\nTotal: EUR 18.40\nSun 13 June 2027\nAZ 230 Milan (LIN) 18:05 - London (LHR) 19:10',
    'Rome,Milan 06-05 06-13',
  ],
  // Back within a day, from a town that is known by its way alone
  [
    'Monterrey - Cancún, 8 de mayo de 2027, 17:15 - 20:50\nCancún - Monterrey, 9 de mayo de 2027, 12:15 - 14:05',
    'Cancún 05-08 05-09',
  ],
])('booked flights lead to where they land, and nobody’s name is a stop: %s', (mail, trip) => {
  const { facts, days } = plan(mail);
  // Each town once, in the order of the days; a trip that lands in one and leaves from another
  // gives "Rome,Milan".
  const towns = [...new Set(days.map((day) => day.trip_region!.split(',')[0]))].join();
  expect(`${towns} ${facts.from_date!.slice(5)} ${facts.to_date!.slice(5)}`).toBe(trip);
  // Passengers with the name of a town, seats, terminals and totals must leave no custom stop
  // behind.
  expect(
    days.flatMap((day) => day.destinations).filter((stop) => stop.stop_kind === 'custom'),
  ).toEqual([]);
});

// The last figures are adults and children. A mail without names counts as 1+0, a passenger listed
// twice counts once, one marked as a child goes to the second figure, and a bare "2" gives 2+0.
test.each([
  [
    'Your trip: Brussels → Rome\nSat, 10 Apr 2027 09:15 – 11:05\nReturn: Rome → Brussels\nTue, 13 Apr 2027 18:40\nPassengers\nMr Milan Vega',
    'Rome 04-10 04-13, 1+0',
  ],
  [
    'IDA: Bilbao - Venecia, vie 23 abr 2027, 06:20-08:15\nVUELTA: lun 26 abr 2027, 21:05\nViajeros: Ana Roma, Leo Roma (niño)',
    'Venice 04-23 04-26, 1+1',
  ],
  [
    'JL45 羽田 - パリ 2027/7/1 08:20-15:50\nJL46 パリ - 羽田 2027/7/8\n搭乗者：山田太郎 様、山田花子 様',
    'Paris 07-01 07-08, 2+0',
  ],
  [
    'From: Sunny Tours\nDate: Tue, 2 Mar 2027 at 10:14\nSubject: Your ticket\nWe wish you a pleasant flight!\nDublin - Lisbon\n17 September 2027\nBoarding 06:20\n07:00 to 09:45\nLisbon - Dublin\n20 September 2027\n20:30 to 23:20',
    'Lisbon 09-17 09-20, 1+0',
  ],
  [
    'Flug: Köln – Rom, 04.10.2027, 07:00 – 09:05\nHotel Artemide, Via Nazionale 22, Rom\n04.10.2027 – 08.10.2027, 4 Nächte\nFlug: Rom – Köln, 08.10.2027, 20:00 – 22:10\nTeilnehmer: Petra Kuhn und Olaf Kuhn',
    'Rome 10-04 10-08, 2+0',
  ],
  [
    'VOL AF12 12JUN BRU-ATH 0915 1415\nVOL AF13 16JUN ATH-BRU 1505 1820\nMOREAU/JULIE MRS\nMOREAU/PAUL MR\nMOREAU/PAUL MR',
    'Athens 06-12 06-16, 2+0',
  ],
  [
    '去程 6月3日 08:30 广州 - 曼谷 10:25\n返程 6月8日 19:00 曼谷 - 广州 22:50\n乘机人\n陈晨\n刘芳',
    'Bangkok 06-03 06-08, 2+0',
  ],
  [
    'أسماء المسافرين: سارة أحمد، عمر أحمد\nالذهاب: دبي ← القاهرة، 7 أكتوبر 2027، 08:00 - 10:15\nالعودة: القاهرة ← دبي، 11 أكتوبر 2027، 18:00 - 23:20',
    'Cairo 10-07 10-11, 2+0',
  ],
  [
    '가는 편: 김포 → 도쿄 4월 9일 08:00 - 10:20\n오는 편: 도쿄 → 김포 4월 12일 19:00 - 21:40\n탑승객 정보\n김민수\n이지은',
    'Tokyo 04-09 04-12, 2+0',
  ],
  [
    '5/3 OZ111 福岡 11:30 仁川 13:00\n5/6 OZ112 仁川 17:00 福岡 18:25\n旅行者: 2',
    'Seoul 05-03 05-06, 2+0',
  ],
])('a confirmation tells where, when and who: %s', (mail, trip) => {
  const { facts, days } = plan(mail);
  const towns = [...new Set(days.map((day) => day.trip_region!.split(',')[0]))].join();
  // Month and day are enough to compare: "2027-09-17" leaves "09-17".
  const dates = `${facts.from_date!.slice(5)} ${facts.to_date!.slice(5)}`;
  expect(`${towns} ${dates}, ${facts.no_of_adults}+${facts.no_of_kids}`).toBe(trip);
});
