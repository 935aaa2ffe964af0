import type { RunningServer } from '../startServer';
import { openPhone, startTestServer } from '../testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer({ planSeconds: 0 });
});
afterAll(() => server.close());

const LONGEST = 20_000;
const filled = (piece: string) => piece.repeat(LONGEST / piece.length).trim();

const letters = [...'abcdefghijklmnopqrst'];
const strangeNames = letters.flatMap((a) => letters.map((b) => `Rome and X${a}z${b}q`));
const stays = letters.map((_, at) => `Day ${at + 1}, ${at + 1} May 2027, Lisbon`);

const texts: [string, string][] = [
  [
    'a plan of twenty days',
    stays.map((day) => `${day}\n${'A walk, lunch at 13:00. '.repeat(25)}`).join('\n'),
  ],
  ['a chat', filled('[3.05.27, 10:12] Tom: wir waren schon in Rom, oder ans Meer?\n')],
  ['one letter', filled('a')],
  ['accents', filled('e\u0301')],
  ['a sign for many letters', filled('ﷺ')],
  ['a town again and again', filled('Rome ')],
  ['names that nobody knows', strangeNames.join(', ')],
  ['refusals', filled('not ')],
  ['bookings', filled('Check-in: 12 March 2027\nCheck-out: 15 March 2027\n')],
];

/** Far more than any of them takes on a slow machine; what hangs takes minutes. */
const PATIENCE = 20_000;

test.each(texts)(
  '%s keeps nobody waiting',
  async (_, text) => {
    const phone = openPhone(server.origin);
    await phone.beGuest();
    const { user_trip_preference: trip } = await phone.plan('3 days in Florence, 2 days in Rome');
    const edit = `/users/${trip.user_id}/user_trip_preferences/${trip.id}`;
    const { draft } = await phone.get(`${edit}/edit`);
    const before = process.cpuUsage();
    await phone.post('/audio_commands/match', { text });
    await phone.post('/audio_commands/answer', { question: text });
    await phone.post('/trips/import_text', { text });
    await phone.post(`${edit}/drafts/${draft.id}/process_message`, {
      message: text.slice(0, 5000),
    });
    expect(process.cpuUsage(before).user / 1000).toBeLessThan(PATIENCE);
  },
  120_000,
);
