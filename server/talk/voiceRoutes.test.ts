/*
 * Puts spoken questions and searches to a running server and checks the wording of what comes
 * back. The first table asks without signing in, the second as a traveller with sample trips, and
 * the later tests search those trips and move the server's clock. All share one server, so
 * whatever a test changes there stays changed for those after it. The clock is set in the last
 * test only, and the answers before it depend on the real date.
 */
import type { RunningServer } from '../startServer';
import { openPhone, startTestServer } from '../testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

/**
 * No token is sent, so these answers can draw on no trip of the caller's.
 */
const ask = async (question: string, language: string): Promise<string> =>
  (await openPhone(server.origin).post('/audio_commands/answer', { question, language })).answer;

test.each([
  ['What currency do they use in Japan?', 'en', 'The currency in Japan is the Japanese Yen.'],
  ['Wann ist die beste Reisezeit für Lissabon?', 'de', /^Die besten Monate für Lissabon: April/],
  ['When is the Trevi Fountain open?', 'en', 'Trevi Fountain is always open.'],
  [
    'À quelle heure ouvre le Louvre mardi ?',
    'fr',
    /^(Louvre, mardi \d+(er)? \S+ : fermé|Fermé aujourd’hui : Louvre)\.$/,
  ],
  ['Abre el Prado mañana?', 'es', /^Prado Museum \(\S+, \d+ de \S+\): /],
  ['هل ماء الصنبور آمن في القاهرة؟', 'ar', /المعبأة/],
  ['Tell me about the Colosseum', 'en', /amphitheatre/],
  ['Wie viele Einwohner hat Rom?', 'de', /^Das weiß ich noch nicht/],
  ['コロッセオは何時だっけ', 'ja', /^Colosseum.*(営業時間|休み)/],
  ['コロッセオは誰が建てた？', 'ja', /^まだお答えできません/],
  ['何時に閉まりますか (ルーブル美術館)', 'ja', /^Louvre.*(営業時間|休み)/],
  ['Was kannst du alles?', 'de', /^Ich plane/],
  ['罗马的出租车贵吗', 'zh', /^(?!.*搜索)/],
  ['Rent a car in Rome', 'fr', /« Chercher et réserver »/],
  ['¿Cuánto cuesta el metro en Roma?', 'es', /^Eso aún no lo sé/],
  ['How far is Nijo Castle from the station?', 'en', /^I can’t answer that one yet/],
  ['How cold is Kyoto in January?', 'en', /^I can’t answer that one yet/],
  ['만 엔이면 한국 돈으로 얼마야?', 'ko', /^아직 답할 수 없는/],
  ['¿Y cuánto cuesta entrar? (Trevi Fountain)', 'es', /la entrada es gratuita/],
  ['コロッセオの入場料はいくら？', 'ja', /有料/],
  ['How much is a taxi to the Colosseum?', 'en', /^I can’t answer that one yet/],
  ['Why is the sky blue?', 'en', /^I can’t answer that one yet/],
  ['Ich brauche in Lissabon einen Arzt', 'de', 'Portugal: Polizei 112, Rettungsdienst 112'],
  ['I need help', 'en', /112/],
  ['¿A qué hora es la puesta de sol en Edimburgo?', 'es', /: puesta de sol hacia las \d\d:\d\d\.$/],
  ['東京は何時？', 'ja', /^東京は今\d/],
  // The hour of something else is no time of the day.
  ['ローマの夕食は何時？', 'ja', /^まだお答えできません/],
  ['¿A qué hora es la cena en Roma?', 'es', /^Eso aún no lo sé/],
  ['20 libras en euros', 'es', /^20\sGBP son unos 23\s€\.$/],
  ['What plug do they use in Edinburgh?', 'en', /type G/],
  ['¿Necesito pasaporte?', 'es', /embajada/],
  ['Was soll ich im Januar für Kopenhagen einpacken?', 'de', /warme Jacke/],
])('%s', async (question, language, answer) => {
  // With a string, toMatch looks for a part of the answer, so text around it passes. Only a
  // pattern with ^ and $ pins down the whole answer.
  expect(await ask(question, language)).toMatch(answer);
});

test.each([
  // There is one in Paris, too.
  ['Where is the Pantheon?', 'en', /^Pantheon: Piazza della Rotonda.* day \d of your trip\.$/],
  ['Wo ist Giolitti?', 'de', /^Giolitti: .*Rom[ea]?/],
  ['¿Qué enchufe hay?', 'es', / tipo C, /],
])('%s is asked of the own trip first', async (question, language, answer) => {
  const { token } = await openPhone(server.origin).post('/dev/sample', { name: 'maya' });
  const phone = openPhone(server.origin, token);
  const told = await phone.post('/audio_commands/answer', { question, language });
  expect(told.answer).toMatch(answer);
});

test('trips are found by their name, by where they lead and by what they visit', async () => {
  const { token } = await openPhone(server.origin).post('/dev/sample', { name: 'maya' });
  const found = async (region: string, days = 0) => {
    // The default of 0 days sets no limit on length: the searches by region below find trips of 3
    // and of 12 days with it.
    const query = new URLSearchParams({ region, no_of_days: String(days) });
    const { trips } = await openPhone(server.origin, token).get(
      `/audio_commands/search_trips?${query}`,
    );
    return trips.map(({ name }: { name: string }) => name);
  };
  expect(await found('罗马')).toEqual(['3 days in Rome']);
  expect(await found('Florencia')).toEqual(['12 days in Italy']);
  expect(await found('Louvre')).toEqual(['3 days in Paris']);
  expect(await found('Tokyo')).toEqual([]);
  // Her trip to Rome visits the Villa Borghese.
  expect(await found('セビリア')).toEqual([]);
  // An empty region leaves only the length to go by, so both trips of three days fit and the one
  // of twelve doesn't.
  expect(await found('', 3)).toEqual(['3 days in Rome', '3 days in Paris']);
  // Here the query names a locale and the region is in English: the trip found above as "12 days
  // in Italy" comes back with its name and region in German.
  const path = '/audio_commands/search_trips?region=Florence&locale=de';
  const { trips } = await openPhone(server.origin, token).get(path);
  expect(trips).toMatchObject([{ name: '12 Tage Italien', region: 'Italien' }]);
});

test('a day is reckoned where the trip is, else where the phone is, and nobody hears of others’ trips', async () => {
  const phone = openPhone(server.origin);
  // The clock belongs to the server and not to this phone. It is set before the sample trips are
  // made, as they are dated from it, and it isn't set back afterwards.
  await phone.post('/dev/clock', { now: '2031-05-05T12:00:00Z' });
  // Her trip begins today.
  const { token } = await phone.post('/dev/sample', { name: 'layla' });
  const path = '/audio_commands/where_are_we_going?language=en&day_reference=today&timezone=';
  // This phone never took over the token from the sample, so it still asks as a stranger.
  expect((await phone.call('GET', `${path}UTC`)).status).toBe(401);
  const layla = openPhone(server.origin, token);
  expect((await layla.get(`${path}Asia/Tokyo`)).summary).toMatch(/^Today you’re in Istanbul/);
  // On an evening in Istanbul the phone may show the next day, and on a morning the one before.
  await phone.post('/dev/clock', { now: '2031-05-05T18:00:00Z' });
  // 18:00 UTC is 21:00 on 5 May in Istanbul but 03:00 on 6 May in Tokyo. Both phones must get the
  // very same answer, as the trip's own place decides the day.
  const tonight = await layla.get(`${path}Europe/Istanbul`);
  expect(await layla.get(`${path}Asia/Tokyo`)).toEqual(tonight);
  await phone.post('/dev/clock', { now: '2031-05-05T04:00:00Z' });
  // 04:00 UTC is 07:00 on 5 May in Istanbul, while Pago Pago, eleven hours behind UTC, still has
  // 17:00 on 4 May.
  expect((await layla.get(`${path}Pacific/Pago_Pago`)).summary).toMatch(
    /^Today you’re in Istanbul/,
  );
  // The evening before, in Istanbul too.
  await phone.post('/dev/clock', { now: '2031-05-04T18:00:00Z' });
  // In Istanbul it is 21:00 on 4 May, so no trip is under way there and the phone's date counts:
  // in Tokyo it is already 03:00 on 5 May, the first day of the trip.
  expect((await layla.get(`${path}Asia/Tokyo`)).summary).toMatch(/^Today you’re in Istanbul/);
  // By UTC it is still 4 May, the day before the trip. The helper gives the body whatever the
  // status, so a refusal shows up as its error text.
  expect(await layla.get(`${path}UTC`)).toEqual({ error: 'You have no trip today.' });
});
