import type { Trip } from '../../../src/records/trip';
import { planTrip } from '../../planner/planTrip';
import { tripWords } from '../../planner/words/tripWords';
import { startTestServer, openPhone } from '../../testing/phone';
import { sayAgain } from './sayAgain';

const detailsIn = (query: string, locale: string) => {
  const result = planTrip({ query, focusTags: [], today: '2027-02-01', locale });
  if (!('planned' in result)) throw new Error(query);
  return result.planned.chapters.flatMap(({ days }) => days.map((day) => day.details ?? ''));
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
  const say = sayAgain(tripWords(before), tripWords(after));
  for (const query of [
    '5 days in Lisbon and Porto from 3 May 2027',
    '4 days in Rome',
    '3 days in Ljubljana',
  ])
    expect(detailsIn(query, before).map(say)).toEqual(detailsIn(query, after));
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
  expect(first!.name).toBe('Ana’s Lunch at home');
  expect(second!.details).toMatch(/Déjeuner|Dîner/);
  expect(second!.details).not.toMatch(/Lunch|Dinner|Free time/);
  expect(second!.summary).toMatch(/ et .* avec (?:déjeuner|dîner) chez /);
});
