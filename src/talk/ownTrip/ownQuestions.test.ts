/*
 * Asks whole questions in several languages and checks the sentences that come back. A request
 * goes through matchRequest and then answerFromTrip, mostly without a network, so the answers come
 * from trips that the tests have put into the phone's trip cache. That cache lasts from test to
 * test: the last ones still use the Lisbon trip of June 2026, and dates keep most trips apart. The
 * clock, the location and, for two tests, the backend are scripted. “And then?” depends on the
 * question asked before it, so the order of such calls counts.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { location } from '@/platform/location/location';
import { setTimeZone } from '@/core/tools/timeZone.testkit';
import type { TripStop } from '@/records/trip';
import { matchRequest } from '@/sentences/matchRequest';
import { tripCache } from '@/trips/copies/tripCache';

import { saveTrip, stop } from '../offline/savedTrips.testkit';
import { openAskedPage } from '../pages/openAskedPage';
import { answerFromTrip } from './answerFromTrip';

/**
 * Hours become minutes of the day: 10 gives from 600 to 660, a visit of one hour. What is in more
 * is spread last and would win over that.
 */
const visit = (name: string, hour: number, more: Partial<TripStop> = {}) =>
  stop(name, { visit: { from: hour * 60, to: hour * 60 + 60 }, ...more });
/**
 * The id 900 is also the key under which the opening hours are saved below. The two have to change
 * together.
 */
const castle = visit('São Jorge Castle', 10, { id: 900, types: ['castle'] });
const inn = visit('Bonjardim', 13, { types: ['restaurant'] });
const tower = visit('Belém Tower', 16);

beforeAll(async () => {
  setTimeZone('Europe/Lisbon');
  // Minutes since midnight: 540 is 09:00 and 1080 is 18:00. Only Monday and Tuesday are listed,
  // which is why the castle is told to be closed on Wednesday, June 10.
  const week = { mo: [[540, 1080]], tu: [[540, 1080]] };
  // June 8, 2026 is a Monday, so Monday has three stops and Tuesday only Alfama. The written texts
  // go by day too: the second one holds the lunch from 11:30 to 12:30 that no stop of Tuesday
  // provides.
  await saveTrip(
    { id: 1, name: 'Lisbon', from_date: '2026-06-08', timezone: 'Europe/Lisbon' },
    [[castle, inn, tower], [visit('Alfama', 10)]],
    {
      details: new Map([[900, { parsed_open_hours: { has_hours: true, hours: week } }]]) as never,
      written: ['', '<p><strong>11:30–12:30 Mittagessen</strong> Where you like.</p>'],
    },
  );
});
// Within one test the mocks stay, so a later call there that doesn't go through ask still sees the
// last time that was set.
afterEach(() => jest.restoreAllMocks());

/**
 * Gives the text of the answer, or else its error. Undefined means that answerFromTrip returned
 * null, or a result with neither. Without a stop to stand at, the permission for the location is
 * denied.
 */
async function ask(request: string, time: string, at?: TripStop, isOnline = false) {
  // The time is taken at UTC+1, the summer time of Lisbon, whatever zone the phone is set to:
  // 10:03 is 09:03 UTC. The offset stays the same in winter, when 08:00 here is 07:00 in Lisbon.
  jest.spyOn(Date, 'now').mockReturnValue(+new Date(`${time}:00+01:00`));
  jest.spyOn(location, 'permission').mockResolvedValue((at ? 'granted' : 'denied') as never);
  jest.spyOn(location, 'lastKnown').mockResolvedValue((at ?? null) as never);
  const result = await answerFromTrip(matchRequest(request), { userId: '7' }, isOnline);
  return result?.responseText ?? result?.error;
}

test('what comes next begins the evening before, goes on from where one is, and leads on', async () => {
  const next = 'What’s the next stop?';
  expect(await ask(next, '2026-06-07T20:00')).toMatch(/^Monday, June 8: São Jorge Castle at 10:00/);
  // Goes on from the castle, which was told a minute before. Asked without the call above, it
  // would have nothing to follow.
  expect(await ask('And then?', '2026-06-07T20:01')).toMatch(/^Monday, June 8: Bonjardim at 13:00/);
  expect(await ask(next, '2026-06-08T09:30')).toMatch(/São Jorge Castle/);
  // The hotel may be next to a later stop.
  expect(await ask(next, '2026-06-08T09:30', tower)).toMatch(/São Jorge Castle/);
  // Ten minutes before its visit begins, standing at the castle already counts as being there, so
  // Bonjardim is next.
  expect(await ask(next, '2026-06-08T09:50', castle)).toMatch(/Bonjardim/);
  expect(await ask('And then?', '2026-06-08T09:51', castle)).toMatch(/Belém Tower/);
  // Belém Tower was told last and ends the day. “And then?” doesn't run on into Tuesday, while
  // asking for the next stop at 21:00, below, does.
  expect(await ask('And then?', '2026-06-08T09:52', castle)).toBe(
    'Nothing more is planned for today.',
  );
  expect(await ask(next, '2026-06-08T21:00')).toMatch(/^Tuesday, June 9: Alfama/);
  expect(await ask(next, '2026-06-09T21:00')).toMatch(/^Nothing more/);
});

test('where they are is the stop where they stand, and its town', async () => {
  // Puts whatever position is asked for in Lisbon. The answer for farAway is therefore the town
  // alone, as no stop is near enough to be named.
  jest.spyOn(location, 'placeAt').mockResolvedValue({ city: 'Lisbon' } as never);
  const here = 'You’re here: São Jorge Castle, Lisbon.';
  expect(await ask('Where are we?', '2026-06-08T10:10', castle)).toBe(here);
  expect(await ask('Wo sind wir?', '2026-06-08T23:30', farAway)).toBe('You’re here: Lisbon.');
  expect(await ask('Where are we?', '2026-06-08T10:10')).toBeUndefined();
});

/**
 * The test above may use this although it stands below, because its body runs later. The table
 * that follows reads it while the file loads, so it has to be declared before that.
 */
const farAway = stop('Hotel', { latitude: 41.94 });
/**
 * 10:03 falls within the castle's visit from 10:00 to 11:00. The time to leave, 12:40, is 20
 * minutes before Bonjardim's 13:00.
 */
const onNow =
  'Now: São Jorge Castle, until 11:00. Next is Bonjardim at 13:00. Leave São Jorge Castle by 12:40.';
/**
 * At 10:03 the time to leave for the castle, 09:40, has passed. So the answer tells when one would
 * arrive, and doesn't claim that the visit is going on.
 */
const isLate =
  'It starts with São Jorge Castle at 10:00. Leave now and you’ll be there at about 10:15.';
// A row without a fourth value is asked without a location, and the plan alone decides where the
// traveller is. With farAway the position counts: at 10:03 the castle is still worth going to, at
// 10:50, ten minutes before its visit ends, Bonjardim comes next.
test.each<[request: string, time: string, answer: string, at?: TripStop]>([
  ['What’s on now?', '10:03', onNow],
  ['¿Qué toca ahora?', '10:03', onNow],
  ['Was steht jetzt an?', '10:03', onNow],
  ['Qu’est-ce qu’on fait maintenant ?', '10:03', onNow],
  ['今何の予定？', '10:03', onNow],
  ['지금 일정이 뭐야?', '10:03', onNow],
  ['现在是什么安排？', '10:03', onNow],
  ['ماذا لدينا الآن؟', '10:03', onNow],
  ['What’s on now?', '10:03', onNow, castle],
  ['What’s next?', '10:03', 'Next is Bonjardim at 13:00. Leave São Jorge Castle by 12:40.'],
  // Who isn’t there yet hasn’t been there.
  ['What’s on now?', '10:03', isLate, farAway],
  ['What’s next?', '10:03', isLate, farAway],
  ['What’s next?', '10:50', 'Next is Bonjardim at 13:00. Leave here by 12:40.', farAway],
  [
    'What’s on now?',
    '12:55',
    'Next is Bonjardim at 13:00. Leave now: from São Jorge Castle you’d be there at about 13:15.',
  ],
  [
    'What’s on now?',
    '09:00',
    'It starts with São Jorge Castle at 10:00. Leave here by 09:40.',
    farAway,
  ],
  ['What’s on now?', '16:30', 'Now: Belém Tower, until 17:00.'],
  // Whatever is asked, there is one time to leave.
  [
    'When do we start today?',
    '09:00',
    'It starts with São Jorge Castle at 10:00. Leave here by 09:40.',
    farAway,
  ],
])('%s at %s', async (request, time, answer, ...at) => {
  expect(await ask(request, `2026-06-08T${time}`, ...at)).toBe(answer);
});

test.each([
  ['Is the castle open on Tuesday?', 'Tuesday, June 9: São Jorge Castle is open 09:00–18:00.'],
  ['¿Está abierto el castillo el miércoles?', 'Wednesday, June 10: São Jorge Castle is closed.'],
  ['When is lunch?', 'Lunch on Monday, June 8: Bonjardim at 13:00.'],
  ['昼飯どこだっけ', 'Lunch on Monday, June 8: Bonjardim at 13:00.'],
  ['When is lunch on Tuesday?', 'Lunch on Tuesday, June 9: 11:30–12:30.'],
  ['When is dinner on Tuesday?', 'No dinner is planned on Tuesday, June 9 yet.'],
  ['Where are we eating tonight?', 'No dinner is planned on Monday, June 8 yet.'],
  ['When do we check out?', 'There’s no hotel in your trip yet.'],
  [
    'When do we have to leave for the airport on Tuesday?',
    'No flight number is saved in your trip.',
  ],
  ['How long is my trip?', '“Lisbon” is from Monday, June 8 to Tuesday, June 9: 2 days.'],
])('without a network: %s', async (request, answer) => {
  // Seen from Monday, June 8, “Tuesday” is June 9. Hours are told even for days on which the
  // castle isn't planned, and a missing dinner, hotel or flight number is an answer too.
  const told = await ask(request, '2026-06-08T08:00');
  // U+2068 and U+2069 are invisible Unicode marks that isolate the writing direction of a piece of
  // text. Left in, they would make toBe fail on a sentence that looks the same.
  expect(told?.replace(/[\u2068\u2069]/g, '')).toBe(answer);
});

describe('a trip through two towns', () => {
  // Checks the numbers without the words around them: a 3 before the first 5, then that 5, then a
  // 3 with no other digit between. “July 3 to Sunday, July 5: 3 days” fits.
  const thirdToFifth = /^[^5]*3[^5]*5\D*3/;
  // The towns go by day, two in Vienna and three in Prague, so Prague lasts from July 3 to July 5.
  // Returning the promise makes Jest wait until the trip is saved.
  beforeAll(() =>
    saveTrip(
      { id: 2, name: 'Vienna and Prague', from_date: '2026-07-01' },
      [['Hofburg'], ['Albertina'], ['Prague Castle'], ['Kampa'], ['Petřín']],
      { towns: ['Vienna, Austria', 'Vienna, Austria', ...Array(3).fill('Prague, Czechia')] },
    ),
  );

  // “Prague” is answered with the days in the town, “Prague Castle” with the day of that stop. The
  // way from Vienna leads to the first day in Prague, July 3.
  test.each([
    ['When do we go to Prague?', 'You’re in Prague from Friday, July 3 to Sunday, July 5: 3 days.'],
    ['Wann sind wir in Prag?', thirdToFifth],
    ['Quand est-ce qu’on va à Prague ?', thirdToFifth],
    ['¿Cuándo vamos a Praga?', thirdToFifth],
    ['プラハにはいつ行きますか？', thirdToFifth],
    ['우리 프라하에 언제 가?', thirdToFifth],
    ['我们什么时候去布拉格？', thirdToFifth],
    ['متى نكون في براغ؟', thirdToFifth],
    ['Where are we staying in Prague?', /^No hotel is planned/],
    ['Wo schlafen wir in Prag?', /^No hotel is planned/],
    ['Où est-ce qu’on dort à Prague ?', /^No hotel is planned/],
    ['¿Dónde dormimos en Praga?', /^No hotel is planned/],
    ['プラハではどこに泊まりますか？', /^No hotel is planned/],
    ['프라하에서 어디서 자?', /^No hotel is planned/],
    ['我们在布拉格住哪里？', /^No hotel is planned/],
    ['أين سننام في براغ؟', /^No hotel is planned/],
    ['プラハでは何する予定？', /^Friday, July 3: Prague Castle[^]*\nSunday, July 5: Petřín/],
    ['When do we visit Prague?', /^You’re in Prague/],
    ['When do we go to Prague Castle?', /^Prague Castle is planned for Friday, July 3/],
    ['How do we get from Vienna to Prague?', /^Friday, July 3: Prague Castle/],
    ['ウィーンからプラハへはどうやって行くの？', /^Friday, July 3: Prague Castle/],
  ])('%s', async (request, answer) => {
    // June 20 is after the Lisbon trip and before this one, so the questions are about a trip
    // still to come.
    const told = await ask(request, '2026-06-20T08:00');
    expect(told?.replace(/[\u2068\u2069]/g, '')).toMatch(answer);
  });
});

describe('on a phone that is still on the clock of Tokyo', () => {
  // 16:30 at UTC+1 is 15:30 UTC and 00:30 of the next day in Tokyo. Phone and trip are a day
  // apart, and “today” has to follow the trip under way.
  beforeAll(() => setTimeZone('Asia/Tokyo'));
  // The tests further down count on the clock of Lisbon again.
  afterAll(() => setTimeZone('Europe/Lisbon'));

  // In Tokyo it is the day after.
  test.each([
    ['What’s on now?', '2026-06-08T16:30', 'Now: Belém Tower, until 17:00.'],
    ['What’s next?', '2026-06-08T16:30', /^Tuesday, June 9: Alfama at 10:00/],
    ['What’s the 2nd stop today?', '2026-06-08T16:30', /^Monday, June 8: São Jorge Castle/],
    ['When does tomorrow start?', '2026-06-08T16:30', /^It starts with Alfama at 10:00/],
    ['Where do we have lunch today?', '2026-06-08T16:30', /^Lunch on Monday, June 8: Bonjardim/],
    ['How many days are left?', '2026-06-08T16:30', /^2 days left/],
    ['How many days are left?', '2026-06-09T16:30', /^Today is the last day/],
    ['What’s next?', '2026-06-09T16:30', 'Nothing more is planned for today.'],
    // Before the trip, the phone's day counts.
    ['Where do we have lunch today?', '2026-06-07T16:30', /^Lunch on Monday, June 8: Bonjardim/],
  ])('%s at %s', async (request, time, answer) => {
    // On June 7 no trip is under way and the phone already has June 8, so lunch “today” is that of
    // the first day. The “2 days left” on June 8 include that day itself.
    const told = await ask(request, time);
    expect(told?.replace(/[\u2068\u2069]/g, '')).toMatch(answer);
  });
});

test('nobody sleeps where a day without a bed ends', async () => {
  // The restaurant is both the last stop and the place for sleeping, and there is no stay. Neither
  // may turn it into a hotel.
  const day = { id: 501, day_index: 1, destinations: [inn], location_for_sleep: inn, stay: null };
  await saveTrip({ id: 5, from_date: '2026-08-01', day_itineraries: [day] }, [[inn]]);
  expect(await ask('Where do we sleep tonight?', '2026-08-01T20:00')).toMatch(
    /^No hotel is planned/,
  );
});

test.each(['¿Dónde dormimos hoy?', 'Take me to my hotel', 'Bring mich zum nächsten Stopp'])(
  '%s: that there is none is an answer',
  async (request) => {
    // No trip saved up to here covers this day. Those of December 2027 are saved only when their
    // own block runs, further down.
    jest.spyOn(Date, 'now').mockReturnValue(+new Date('2027-01-01T12:00:00Z'));
    const result = await answerFromTrip(matchRequest(request), { userId: '7' }, false);
    expect(result).toMatchObject({ success: true, responseText: expect.any(String) });
  },
);

test('the flight home is the one that ends the trip, and isn’t made up', async () => {
  // Only the first day has a flight, the one of the arrival. IB1 must not be told as the flight
  // home.
  const days = [1, 2].map((day_index) => ({
    id: 400 + day_index,
    day_index,
    destinations: [stop('Prado')],
    ...(day_index === 1 && { arrival_flight_no: 'IB1' }),
  }));
  const madrid = { id: 4, name: 'Madrid', from_date: '2026-09-01', no_of_days: 2 };
  // Reads the days when it is called, so a change made with Object.assign reaches the cache only
  // through another save.
  const save = () =>
    tripCache.saveTrip({ ...madrid, type: 'user_trip', day_itineraries: days }, days, {});
  const told = async () =>
    (await ask('When do we fly home?', '2026-09-01T08:00'))?.replace(/[\u2068\u2069]/g, '');
  await save();
  expect(await told()).toBe(
    'No flight home is saved in your trip. Its last day is Wednesday, September 2.',
  );
  // The second of two days is the last one, September 2, and its departure is the flight home.
  Object.assign(days[1], { departure_flight_no: 'IB2' });
  await save();
  expect(await told()).toBe('Your flight is IB2, on Wednesday, September 2.');
  const departure = { iataCode: 'MAD', at: '2026-09-02T18:40' };
  // Without the null, IB2 would still be saved, and the answer wouldn't rest on the departure time
  // alone.
  Object.assign(days[1], { departure_flight_no: null, departure_flight_status: { departure } });
  await save();
  expect(await told()).toBe('Your flight leaves on Wednesday, September 2 at 18:40.');
});

test('a flight that was paid for in the app is told of, also without a trip', async () => {
  session.store.setState({ user: { id: 7, tier: 'free' } });
  // The clock isn't mocked in this test, so the year 2099 keeps both flights ahead. The later one
  // is listed first, yet 07:10 has to be told: the order of departure counts, not that of the
  // list.
  const bookings = ['18:40', '07:10'].map((time, id) => {
    const departure = { iataCode: 'LIS', at: `2099-05-02T${time}` };
    const segments = [{ carrierCode: 'VA', number: '12', departure }];
    return { id, status: 'booked', itineraries: [{ segments }] };
  });
  // The list of trips is empty, so VA 12 can come only from the bookings.
  scriptBackend({
    'GET /users/7/user_trip_preferences': [200, { trips: [] }],
    'GET /flight_bookings': [200, { bookings }],
  });
  const told = await answerFromTrip(matchRequest('When is our flight?'), { userId: '7' }, true);
  expect(told?.responseText).toMatch(/VA 12.*07:10/);
});

test('the hotel that is left next says when, and has its booking number', async () => {
  const booking = { source: 'booking', confirmation_number: 'X7' };
  const stay = { kind: 'hotel', name: 'Casa Sol', place_key: 'sol', ...booking };
  // The stay is on the first two days, the nights of August 1 and 2. Check-out therefore falls on
  // the third day, Monday, August 3, which has no stay itself.
  const days = [1, 2, 3].map((day_index) => ({
    id: 300 + day_index,
    day_index,
    destinations: [stop('Alcázar')],
    ...(day_index < 3 && { stay }),
  }));
  const seville = { id: 3, name: 'Seville', from_date: '2026-08-01', no_of_days: 3 };
  await tripCache.saveTrip({ ...seville, type: 'user_trip', day_itineraries: days }, days, {});
  expect(
    (await ask('When do we check out?', '2026-08-02T08:00'))?.replace(/[\u2068\u2069]/g, ''),
  ).toBe(
    'Casa Sol: check-in Saturday, August 1, check-out Monday, August 3. Ask the hotel for the exact times.',
  );
  const match = matchRequest('What was my hotel’s confirmation number?');
  // The clock still stands at August 2, 08:00, from the call of ask above.
  const told = await openAskedPage(match, { userId: '7' }, false);
  expect(told?.responseText?.replace(/[\u2068\u2069]/g, '')).toBe(
    'Casa Sol: your booking number is X7.',
  );
});

describe('with a trip under way and others to come', () => {
  beforeAll(async () => {
    const lisbon = { id: 11, name: 'Days in Lisbon', from_date: '2027-12-10' };
    await saveTrip(lisbon, [[visit('Belém Tower', 10)], [visit('Alfama', 10)], ['Oceanário']]);
    const rome = { id: 12, name: 'Christmas in Rome', from_date: '2027-12-20' };
    // One stop for each day: the Pantheon on December 20, the Vatican Museums on the 21st and the
    // Colosseum on the 22nd, where a table for lunch is added.
    const days = [visit('Pantheon', 10), visit('Vatican Museums', 11), visit('Colosseum', 12)];
    const names = [
      'Vatikanische Museen',
      'Musées du Vatican',
      'Museos Vaticanos',
      'バチカン美術館',
    ];
    // Has to be set before the trip is saved, so that the saved stop has its names in the
    // languages of the questions.
    days[1].other_names = [...names, '바티칸 박물관', '梵蒂冈博物馆', 'متاحف الفاتيكان'];
    const table = visit('Da Enzo', 13, { types: ['restaurant'] });
    await saveTrip(rome, [[days[0]], [days[1]], [days[2], table]]);
  });

  // The name of the trip comes first where the answer isn't about the one under way. Answers about
  // Lisbon begin with the day or the stop.
  const ofRome = /^“Christmas in Rome”: .*December 22.*Colosseum at 12:00/;
  const vatican = /^“Christmas in Rome”: .*Vatican Museums.*December 21/;
  test.each([
    ['What are we doing on December 22?', ofRome],
    ['Was machen wir am 22. Dezember?', ofRome],
    ['Qu’est-ce qu’on fait le 22 décembre ?', ofRome],
    ['¿Qué hacemos el 22 de diciembre?', ofRome],
    ['ماذا سنفعل يوم 22 ديسمبر؟', ofRome],
    ['12月22日は何をする？', ofRome],
    ['12월 22일에 뭐 해?', ofRome],
    ['12月22日有什么安排？', ofRome],
    ['When are we at the Vatican?', vatican],
    ['Wann sind wir im Vatikan?', vatican],
    ['Quand est-ce qu’on est au Vatican ?', vatican],
    ['¿Cuándo estamos en los Museos Vaticanos?', vatican],
    ['متى نكون في الفاتيكان؟', vatican],
    ['バチカンにはいつ行く？', vatican],
    ['바티칸에는 언제 가?', vatican],
    ['我们什么时候去梵蒂冈？', vatican],
    ['Where is lunch on December 22?', /^“Christmas in Rome”: Lunch on .*22: Da Enzo/],
    // The trip under way comes first where it fits.
    ['What are we doing on December 11?', /^Saturday, December 11: Alfama/],
    ['When do we see the tower?', /^Belém Tower is planned/],
    ['What are we doing on December 15?', /December 15/],
  ])('%s', async (request, answer) => {
    // December 10 is the first of three days in Lisbon. December 15 lies in neither trip, so that
    // answer only has to name the date.
    const told = await ask(request, '2027-12-10T08:00');
    expect(told?.replace(/[\u2068\u2069]/g, '')).toMatch(answer);
  });
});

test.each([
  ['On fait quoi à Séville ?', '“Seville” has no dates yet.'],
  ['On fait quoi à Séville le deuxième jour ?', '“Seville”: Alcázar and Triana'],
  ['When do we go to Seville?', '“Seville” has no dates yet.'],
])('a trip without dates, while another is under way: %s', async (request, answer) => {
  const towns = ['Seville, Spain', 'Seville, Spain'];
  // Without a from_date, days can be counted but not dated: the second day is still found, with
  // Alcázar and Triana, while a question for the date is told that there is none.
  await saveTrip({ id: 4, name: 'Seville' }, [['Cathedral'], ['Alcázar', 'Triana']], { towns });
  expect(await ask(request, '2026-06-08T08:00')).toBe(answer);
});

describe('what a trip costs, and what to pack for it', () => {
  const cost = /Two days in Italy.*4,800/;
  const later = /^What to pack for “Two days in Italy” depends on the weather/;
  beforeAll(async () => {
    // The answers are checked for the lower total only, written as 4,800.
    const estimate = { currency: 'EUR', total_low: 4800, total_high: 5200 };
    const italy = { id: 31, name: 'Two days in Italy', from_date: '2028-03-12' };
    // The name of the trip has the country only in English. Besides it there is just the country
    // code, yet the questions name Italy in eight languages.
    await saveTrip({ ...italy, country_codes: ['IT'], cost_estimate: estimate }, [
      ['Pantheon'],
      ['Uffizi'],
    ]);
  });

  test.each([
    ['What will our trip to Italy cost?', cost],
    ['Was wird uns unsere Italienreise kosten?', cost],
    ['Combien va nous coûter notre voyage en Italie ?', cost],
    ['¿Cuánto nos va a costar nuestro viaje a Italia?', cost],
    ['イタリア旅行はいくらかかりますか？', cost],
    ['우리 이탈리아 여행에 돈이 얼마나 들어?', cost],
    ['我们的意大利之旅要多少钱？', cost],
    ['كم ستكلفنا رحلتنا إلى إيطاليا؟', cost],
    ['What do I pack for my trip to Italy?', later],
    ['Was packe ich für meine Reise nach Italien ein?', later],
    ['Qu’est-ce qu’on emporte pour notre voyage en Italie ?', later],
    ['¿Qué meto en la maleta para mi viaje a Italia?', later],
    ['イタリア旅行には何を持っていけばいい？', later],
    ['이탈리아 여행에 뭘 챙겨야 해?', later],
    ['去意大利要带什么？', later],
    ['ماذا أحزم لرحلتي إلى إيطاليا؟', later],
  ])('%s', async (request, answer) => {
    // 75 days before the trip begins on March 12, 2028, and no forecast is saved with it, so the
    // packing answer can only say what it depends on.
    const told = await ask(request, '2027-12-28T08:00');
    expect(told?.replace(/[\u2068\u2069]/g, '')).toMatch(answer);
  });
});

describe('of two trips under way, the one where the phone is tells what comes now', () => {
  const from_date = '2030-03-04';
  const forum = visit('Forum', 10);
  // Both trips have the same date, so only the place can tell them apart. That is why Alfama has
  // coordinates of its own here.
  const alfama = visit('Alfama', 10, { latitude: 38.7, longitude: -9.1 });
  beforeEach(() => saveTrip({ id: 41, name: 'Lisbon', from_date }, [[alfama]]));

  test('where only the other one is saved', async () => {
    session.store.setState({ user: { id: 7 } });
    const day = { id: 430, day_index: 1, destinations: [forum] };
    const rome = { id: 43, from_date, to_date: from_date, day_itineraries: [day] };
    // The list names the trip and the second request gives it whole. The Forum isn't in the saved
    // trip, so an answer that names it shows that the backend was asked, although the phone had a
    // trip for that date.
    scriptBackend({
      'GET /users/7/user_trip_preferences': [200, { trips: [rome] }],
      'GET /users/7/user_trip_preferences/43': [200, rome],
    });
    expect(await ask('Where do we go now?', '2030-03-04T08:00', forum, true)).toMatch('Forum');
  });

  test('without a network', async () => {
    // Now both trips are on the phone and nothing can be fetched. The position at the Forum has to
    // put Rome before Lisbon.
    await saveTrip({ id: 42, name: 'Rome', from_date }, [[forum]]);
    expect(await ask('现在去哪儿', '2030-03-04T08:00', forum)).toMatch('Forum');
  });
});

test('once there is a forecast, it says what to pack for', async () => {
  const day = (mintemp_c: number, maxtemp_c: number, daily_chance_of_rain: number) => ({
    mintemp_c,
    maxtemp_c,
    daily_chance_of_rain,
  });
  // The range spans both days: 6 is the low of the second, 21 the high of the first. An 80 for
  // rain on one day is enough for the advice, although the other has 10.
  const forecast = [
    { date: '2029-05-01', day: day(9, 21, 10) },
    { date: '2029-05-02', day: day(6, 14, 80) },
  ];
  const days = { today: { arrival: { forecast } }, tomorrow: { arrival: { forecast } } };
  // Fetched at 06:00 and asked at 07:00, so the forecast is one hour old.
  const weatherData = { fetchedAt: +new Date('2029-05-01T06:00:00+01:00'), days };
  const porto = { id: 32, name: 'Two days in Porto', from_date: '2029-05-01' };
  await saveTrip(porto, [['Clérigos Tower'], ['Livraria Lello']], {
    weather: weatherData,
  } as never);
  const told = await ask('What should we pack for our trip to Porto?', '2029-05-01T07:00');
  expect(told?.replace(/[\u2068\u2069]/g, '')).toBe(
    'For “Two days in Porto”, pack for 6°C to 21°C, and take something for the rain.',
  );
});

test('of days without a forecast, none is said to stay dry', async () => {
  const day = { mintemp_c: 9, maxtemp_c: 21, daily_chance_of_rain: 0 };
  // Only July 1 has a forecast, with no chance of rain. July 2 is unknown, so the advice about
  // rain stays, while the temperatures come from the one known day.
  const days = { today: { arrival: { forecast: [{ date: '2029-07-01', day }] } } };
  const weather = { fetchedAt: +new Date('2029-07-01T06:00:00+01:00'), days };
  const faro = { id: 33, name: 'Two days in Faro', from_date: '2029-07-01' };
  await saveTrip(faro, [['Old Town'], ['Ilha Deserta']], { weather } as never);
  expect(await ask('What should we pack for our trip to Faro?', '2029-07-01T07:00')).toMatch(
    /9°C to 21°C, and take something for the rain/,
  );
});

test('nobody on the way is told to ask before leaving', async () => {
  // The Lisbon trip is under way on June 8. Undefined stands for the null of answerFromTrip, which
  // leaves the question to others.
  expect(await ask('What should I pack?', '2026-06-08T09:30')).toBeUndefined();
});

test('a forecast that never reached the phone isn’t said to be missing', async () => {
  // The Lisbon trip was saved without any weather, and ask is offline unless told otherwise, so
  // the answer has to point to the connection.
  expect(await ask('What’s the weather today?', '2026-06-08T09:30')).toMatch(/internet connection/);
});
