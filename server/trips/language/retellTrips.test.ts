import type { DayItinerary, Trip } from '../../../src/records/trip';
import { startTestServer, openPhone } from '../../testing/phone';
import { planTrip } from '../../testing/planTold';

/** What is read of a trip that was planned in one language, in the same or another. */
const textsIn = (query: string, locale: string, reader = locale) => {
  const result = planTrip({ query, focusTags: [], today: '2027-02-01', locale }, reader);
  if (!('planned' in result)) throw new Error(query);
  const { facts, chapters } = result.planned;
  return [
    ...[facts.name, facts.planned_reason, facts.places_without_guide],
    ...chapters.map(({ title, description }) => [title, description]),
    ...chapters.flatMap(({ days }) => days.map((day) => [day.name, day.summary, day.details])),
  ];
};

test.each([
  ['en', 'fr'],
  ['fr', 'ko'],
  ['ko', 'ar'],
  ['ar', 'de'],
  ['de', 'zh'],
  ['zh', 'es'],
  ['es', 'ja'],
  ['ja', 'en'],
])('days written in %s read in %s as if they had been planned in it', (before, after) => {
  for (const query of [
    '5 days in Lisbon and Porto from 3 May 2027',
    '4 days in Rome',
    '3 days in Ljubljana',
  ])
    expect(textsIn(query, before, after)).toEqual(textsIn(query, after));
});

test('after a change of the language the trips that one has are told in it, and one’s own words stay', async () => {
  const server = await startTestServer({ planSeconds: 0 });
  const phone = openPhone(server.origin);
  const { user } = await phone.beGuest();
  const planned = await phone.plan('Lisbon, 3 to 5 May 2027\nDay 1: Ana’s Lunch at home\nDay 2');
  const { id } = planned.user_trip_preference as Trip;
  await phone.post('/change_locale', { locale: 'fr' });
  const trip: Trip = await phone.get(`/users/${user.id}/user_trip_preferences/${id}`);
  const [first, second] = trip.day_itineraries!;
  await server.close();
  expect(first.name).toBe('Ana’s Lunch at home');
  expect(second.details).toMatch(/Déjeuner|Dîner/);
  expect(second.details).not.toMatch(/Lunch|Dinner|Free time/);
  expect(second.summary).toMatch(/ et .* avec (?:déjeuner|dîner) chez /);
});

test('the chapters of a long trip lie where their reader calls it', async () => {
  const server = await startTestServer({ planSeconds: 0 });
  const phone = openPhone(server.origin);
  const { user } = await phone.beGuest();
  const { user_trip_preference: planned } = await phone.plan('8 days in Florence and Rome');
  const path = `/users/${user.id}/user_trip_preferences/${planned.id}?locale=ja`;
  const { trip_sections: chapters }: Trip = await phone.get(path);
  await server.close();
  expect(chapters?.map(({ region }) => region)).toEqual([
    'フィレンツェ、イタリア',
    'ローマ、イタリア',
  ]);
});

test('owner and friend read one trip in their own languages, with the owner’s words as they are', async () => {
  const server = await startTestServer({ planSeconds: 0 });
  const [owner, friend] = [openPhone(server.origin), openPhone(server.origin)];
  const { user } = await owner.signInWithGoogle('Greta');
  await owner.post('/change_locale', { locale: 'de' });
  const { user_trip_preference: planned } = await owner.plan(
    'Lissabon vom 3. bis 5. Mai 2027, am 4. Mai habe ich von 15 bis 16 Uhr einen Termin',
  );
  const note = 'Schlüssel & Kuchen mitbringen';
  await owner.post(`/user_day_itineraries/${planned.day_itineraries[1].id}/stops`, {
    client_key: 'rosa',
    custom_place: { name: 'Mittagessen', note, latitude: 38.71, longitude: -9.14, source: 'pin' },
  });
  const path = `/users/${user.id}/user_trip_preferences/${planned.id}`;
  const { body: sharing } = await owner.call('PATCH', `${path}/make_public`);
  const own: Trip = await owner.get(path);
  const link = `/public_trips/${sharing.share_token}`;
  const { trip: shared }: { trip: Trip } = await friend.get(`${link}?locale=ja`);
  const sharedDay: DayItinerary = await friend.get(
    `/user_day_itineraries/${own.day_itineraries![1].id}?locale=ja`,
  );
  await server.close();
  expect([own.name, shared.name]).toEqual(['3 Tage Lissabon', 'リスボン3日間']);
  const [read, readByFriend] = [own, shared].map((trip) => trip.day_itineraries![1]);
  expect(sharedDay.details).toBe(readByFriend.details);
  for (const [day, appointment, dinner] of [
    [read, 'Dein Termin', 'Abendessen'],
    [readByFriend, 'お仕事の予定', '夕食'],
  ] as const) {
    expect(day.details).toContain(`15:00–16:00 ${appointment}`);
    expect(day.details).toMatch(
      new RegExp(`Mittagessen</strong> Schlüssel &amp; Kuchen mitbringen<`),
    );
    expect([day.summary, day.details]).toEqual([
      expect.stringMatching(new RegExp(`${appointment}.*${dinner}`)),
      expect.stringContaining(dinner),
    ]);
    expect(day.destinations!.map(({ name }) => name)).toContain(appointment);
  }
});
