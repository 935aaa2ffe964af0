import type { RunningServer } from '../startServer';
import { openPhone, startTestServer } from '../testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

const match = (text: string, context = {}, token?: string) =>
  openPhone(server.origin, token).post('/audio_commands/match', {
    text,
    timezone: 'Asia/Tokyo',
    context,
  });

test('who wants to go to a town wants a trip; to a sight, its page', async () => {
  expect(await match('I want to go to Kyoto')).toMatchObject({
    command: 'PlanTrip',
    args: { query: 'I want to go to Kyoto', region: 'Kyoto' },
    original_text: 'I want to go to Kyoto',
  });
  expect(await match('I want to go to the Louvre')).toMatchObject({
    command: 'NavigateToDestination',
    args: { destination: 'Louvre' },
  });
});

test.each([
  ['Plane ein langes Wochenende in Lissabon, Donnerstag bis Sonntag', 4],
  ['Plan a long weekend in Lisbon from Thursday to Sunday', 4],
  ['Ein paar Tage in Granada', 4],
  ['Four nights in Marrakesh', 5],
  ['نهاية أسبوع في كوبنهاغن', 2],
  // The planner chooses the length, and knows a town that the phone doesn't.
  ['Plan a trip to Kyoto', 3],
  ['With my gran to Whitby', 2],
  // Nobody but the app knows where that is.
  ['Plan a week there', 7],
  ['Plan a trip there', undefined],
])('%s: a trip of %s days is announced', async (text, days) => {
  const { command, args } = await match(text);
  expect([command, args.no_of_days]).toEqual(['PlanTrip', days]);
});

test('a trip without a name is the one in view, else any', async () => {
  expect((await match('Change my trip', { trip_id: 42 })).args).toEqual({ tripId: 42 });
  expect((await match('Change my Rome trip', { trip_id: 42 })).args).toEqual({ region: 'Rome' });
  expect((await match('Muéstrame mis viajes')).args).toEqual({ region: '' });
});

test('what is no trip of theirs says where on the one in view, or how it is saved', async () => {
  const { token } = await openPhone(server.origin).post('/dev/sample', { name: 'maya' });
  const argsOf = async (text: string) => (await match(text, { trip_id: 42 }, token)).args;
  expect(await argsOf('Save my trip for offline use')).toEqual({});
  const wish = 'Add a day in Seville';
  expect(await argsOf(wish)).toEqual({ tripId: 42, wish });
  expect(await argsOf('Add a day in Rome')).toMatchObject({ region: 'Rome' });
});

test('a meal is planned on the trip that leads there, and without one a table is looked for', async () => {
  // She is in Lisbon, and has been to Paris.
  const { token } = await openPhone(server.origin).post('/dev/sample', { name: 'maya' });
  const wish = 'Lunch in Alfama on Sunday';
  const found = await openPhone(server.origin, token).get(
    '/audio_commands/search_trips?region=Lisbon',
  );
  expect((await match(wish, {}, token)).args).toEqual({ tripId: found.trips[0].id, wish });
  const search = (region: string) => ({ command: 'SearchRestaurants', args: { region } });
  expect(await match(wish)).toMatchObject(search('Alfama'));
  expect(await match('Lunch in Montmartre on Sunday', {}, token)).toMatchObject(
    search('Montmartre'),
  );
});

test.each([
  'A week’s cruise from Barcelona',
  'Busca un crucero del 5 al 30 de junio de 2027, 7 noches',
  'Such eine Kreuzfahrt vom 5. bis 30. Juni, 7 Nächte',
  'Croisière en Méditerranée, une semaine en juin',
  '6月に地中海クルーズ7泊',
  '6월 5일부터 30일 사이 7박 크루즈 찾아 줘',
  '找一个6月5日到30日的邮轮，7晚',
  'رحلة بحرية في البحر المتوسط لمدة أسبوع في يونيو',
  'Rent a car in Lisbon for 3 days',
  'Mietwagen für 7 Tage ab 5. Juni',
  '6月5日から7日間レンタカー',
  '在里斯本租车三天',
  'Leihwagen am Flughafen Malaga für 5 Tage',
  'Louer une voiture à l’aéroport de Nice pour 4 jours',
  '파리 공항에서 렌터카 3일',
  'Busca un viaje organizado a Mallorca del 5 al 12 de junio',
  'Such eine Pauschalreise nach Mallorca im Juni',
])('who asks for something else to book gets no trip planned: %s', async (wish) => {
  expect(await match(wish)).toMatchObject({ command: 'AnswerQuestion' });
});

test.each([
  'Ten days in Egypt with a Nile cruise',
  'A mini cruise on the fjords, then two nights in Bergen',
  'Eine Woche Sizilien mit Mietwagen',
  'Paris-Rome with flights, 6 days',
])('a trip may have that, too: %s', async (wish) => {
  expect(await match(wish)).toMatchObject({ command: 'PlanTrip' });
});

test.each([
  ['vuelos a Roma para dos el viernes', { end_location: 'Roma', no_of_adults: 2 }],
  ['搜机票，广州到曼谷，下周五走', { start_location: '广州', end_location: '曼谷' }],
  ['vol Paris-Tokyo vendredi', { start_location: 'Paris', end_location: 'Tokyo' }],
  ['flights to Rome for two from Friday to Sunday', { end_location: 'Rome', no_of_adults: 2 }],
  ['Quiero volar a París el próximo fin de semana', { end_location: 'París' }],
  ['Vuelos para mañana de Sevilla a Oporto', { start_location: 'Sevilla', end_location: 'Oporto' }],
  ['flug hamburg rom 3. mai zurück 7. mai', { start_location: 'hamburg', end_location: 'rom' }],
  ['北京巴黎机票 5月3日去 5月7日回', { start_location: '北京', end_location: '巴黎' }],
  [
    'flights from Berlin to Lisbon on the 14th back on the 20th',
    { start_location: 'Berlin', end_location: 'Lisbon' },
  ],
])('%s: no day is taken for a place, and nobody is left behind', async (wish, expected) => {
  const { departure_date: day, return_date: _, ...args } = (await match(wish)).args;
  expect(day).toBeTruthy();
  expect(args).toEqual(expected);
});

test('a hotel for the weekend is looked for in the town', async () => {
  const { args } = await match('hotels in Rome from Friday to Sunday for two');
  expect(args).toMatchObject({ region: 'Rome', no_of_adults: 2 });
});

test.each([
  ['2 rooms in Amsterdam, 4 to 7 July', { no_of_rooms: 2 }],
  ['Zwei Doppelzimmer in Rom für vier, 3. bis 6. Juni', { no_of_rooms: 2, no_of_adults: 4 }],
  ['암스테르담 호텔 방 두 개 7월 4일부터 7일까지', { no_of_rooms: 2 }],
  ['غرفتان في أمستردام من 4 إلى 7 يوليو', { no_of_rooms: 2 }],
  ['アムステルダムのホテル2部屋', { region: 'アムステルダム', no_of_rooms: 2 }],
  ['Hotel in Rome for one person', { no_of_adults: 1 }],
  ['로마 호텔, 아이 한 명이랑', { no_of_adults: 2, no_of_kids: 1 }],
  ['Hotel in Rome 3 to 6 June, two adults and a baby', { no_of_kids: 1, children_ages: [1] }],
  ['Vols pour Rome le 3 mai avec un enfant et un bébé', { no_of_kids: 2, children_ages: [1] }],
  ['Flights to Rome on 3 June for two adults and two babies', { children_ages: [1, 1] }],
  [
    'Hotel in Rome 3 to 6 June, two adults and a 6 year old, two rooms',
    { no_of_rooms: 2, no_of_kids: 1, children_ages: [6] },
  ],
  [
    'Hotel in Rome 3 to 6 June for two adults with an 8-month-old, one room',
    { no_of_kids: 1, children_ages: [0], check_out_date: expect.stringMatching(/-06-06$/) },
  ],
])('%s: the search hears of %j', async (wish, people) => {
  const { command, args } = await match(wish);
  expect(command).toMatch(/^Search(Hotels|Flights)$/);
  expect(args).toMatchObject(people);
});

test('near a place that is named, nobody has to tell where they are', async () => {
  const { args } = await match('Restaurants in der Nähe vom Trevi-Brunnen');
  expect(args).toEqual({ region: 'Trevi-Brunnen' });
  const here = await match('Restaurants in der Nähe');
  expect(here.args).toMatchObject({ use_current_location: true });
});

test.each([
  ['Wo kann ich in der Nähe des Eiffelturms frühstücken?', 'Restaurants', 'Eiffelturm'],
  ['今晚八点在斗兽场附近吃饭', 'Restaurants', '斗兽场'],
  ['Where can we eat in Covent Garden at 9 pm', 'Restaurants', 'Covent Garden'],
  ['Actividades en Triana el sábado', 'Activities', 'Triana'],
  ['Somewhere to eat in Chinatown, Singapore', 'Restaurants', 'Chinatown, Singapore'],
  ['Find me a hotel near the train station', 'Hotels', undefined],
  ['Find me a hotel close to the bank', 'Hotels', undefined],
  // The search says that nobody knows it.
  ['Hotel near Montepulcianno', 'Hotels', 'Montepulcianno'],
  ['Restaurant in der Nähe von Oberammerau', 'Restaurants', 'Oberammerau'],
  ['مطعم بالقرب من شرم الشيخ', 'Restaurants', 'شرم الشيخ'],
  // What is called like a sight of another town is not there.
  ['Hotel near Notre-Dame in Strasbourg', 'Hotels', 'Strasbourg'],
  ['Hotel near Gare de Lyon', 'Hotels', 'Gare de Lyon'],
  ['Que faire près de la cathédrale demain ?', 'Activities', undefined],
  ['Hotel am Hauptbahnhof', 'Hotels', undefined],
  ['수영장 있는 호텔 좀 보여줘', 'Hotels', undefined],
  ['银行附近的咖啡馆', 'Restaurants', undefined],
  ['婺源附近的民宿', 'Hotels', '婺源'],
  ['달빛고을 근처 맛집', 'Restaurants', '달빛고을'],
  ['فندق بالقرب من زرقميلة', 'Hotels', 'زرقميلة'],
  ['Two nights in Trier, find a hotel', 'Hotels', 'Trier'],
  ['Hotels near Heathrow with a shuttle?', 'Hotels', 'Heathrow'],
])('%s: %s are looked for around %s', async (wish, kind, region) => {
  const { command, args } = await match(wish);
  expect([command, args.region]).toEqual([`Search${kind}`, region]);
});

test.each([
  '2031年12月11日から2泊のホテルを予約して',
  'Book a hotel for two nights from December 11, 2031',
])('%s: the nights tell the day of leaving', async (wish) => {
  const { args } = await match(wish);
  expect(args).toMatchObject({ check_in_date: '2031-12-11', check_out_date: '2031-12-13' });
});

test('the way back may be named apart', async () => {
  const { args } = await match(
    'Vuelos a Roma el 3 de junio de 2031 y vuelta el 8 de junio de 2031',
  );
  expect(args).toMatchObject({ departure_date: '2031-06-03', return_date: '2031-06-08' });
});

test.each([
  'Flight to Istanbul, return June 14',
  'Vol pour Istanbul, retour le 14 juin',
  '去伊斯坦布尔的机票，6月14日返回',
])('%s: the day of the way back is none to leave on', async (wish) => {
  const { args } = await match(wish);
  expect(args.departure_date).toBeUndefined();
  expect(args.return_date).toMatch(/-06-14$/);
});

test('searches get their dates and people, and an empty request is refused', async () => {
  const wish = 'Flüge für zwei nach Rom vom 3. bis 8. Juni 2031 mit einem Kind';
  expect((await match(wish)).args).toEqual({
    end_location: 'Rom',
    departure_date: '2031-06-03',
    return_date: '2031-06-08',
    no_of_adults: 2,
    no_of_kids: 1,
  });
  expect((await match('Hotels in Rome from 3 to 8 June 2031')).args).toEqual({
    region: 'Rome',
    check_in_date: '2031-06-03',
    check_out_date: '2031-06-08',
  });
  // The trip knows who comes along.
  expect((await match('Hotels in Rome for our trip')).args).toEqual({ region: 'Rome' });
  const refused = await openPhone(server.origin).call('POST', '/audio_commands/match', {});
  expect(refused.status).toBe(400);
});
