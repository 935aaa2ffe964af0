/*
 * Checks the facts and sums behind the two reports of a trip. The guide's countries and the price
 * of a night are tested directly, while the trip as a whole goes through a test server, where both
 * reports can be pending for a while.
 */
import { allCities } from '../../planner/guide/places';
import { tripCost } from '../../planner/days/tripCost';
import { english } from '../../planner/words/tripWords';
import { openPhone, startTestServer } from '../../testing/phone';
import { knownCountries, safetyReport } from './safetyReport';

test('every city of the guide has its safety facts', () => {
  for (const { country_code } of allCities()) {
    // The code stands on both sides so that a failure tells which country lacks its facts.
    expect([country_code, knownCountries([country_code])]).toEqual([country_code, [country_code]]);
    const { tips } = safetyReport(knownCountries([country_code]), english);
    // The first tip must name the place and carry both numbers; a brace before the colon would be
    // a gap in the sentence left unfilled.
    expect(tips).toMatch(/^<ul><li>\w[^{]+: police \d+, ambulance \d+<\/li>/);
  }
});

test('a trip has a cost whose parts add up, and a safety report to be made anew', async () => {
  // Planning takes a moment here, unlike with 0, so that a report asked for anew is pending before
  // it is completed.
  const server = await startTestServer({ planSeconds: 0.1 });
  const phone = openPhone(server.origin);
  const { user } = await phone.beGuest();
  const { user_trip_preference: trip } = await phone.plan('3 days in Lisbon with 2 adults');
  const own = `/users/${user.id}/user_trip_preferences/${trip.id}`;

  // Asks every 50 milliseconds until the answer is no longer pending; only the time limit of the
  // test ends it otherwise.
  const until = async (path: string) => {
    for (;;) {
      const answer = await phone.get(`${own}/${path}`);
      if (answer.status !== 'pending') return answer;
      await new Promise((resolve) => setTimeout(resolve, 50));
    }
  };
  const cost = await until('cost_estimation_status');
  const parts = Object.values<{ low: number }>(cost.breakdown).map(({ low }) => low);
  // The low ends of the parts must add up exactly, so rounding may not happen separately in the
  // parts and the total. The total is also exactly twice the share of one of the two adults.
  expect(parts.reduce((sum, low) => sum + low)).toBe(cost.total_low);
  expect(cost.total_low).toBe(2 * cost.per_person_low);
  expect(cost.per_person_low).toBeGreaterThan(150);
  expect(await phone.get(own)).toMatchObject({ cost_estimate: cost, peace_of_mind_enabled: true });

  expect(await phone.post(`${own}/generate_safety_alert`)).toEqual({ status: 'pending' });
  expect(await until('safety_alert_status')).toMatchObject({ crime_level: 'low' });
  await server.close();
});

test('a hotel that the traveller chose counts, though it is no stop of the plan', () => {
  const bed = { name: 'Hotel Smeraldo', latitude: 41.8945, longitude: 12.4747 };
  expect(tripCost([{ location_for_sleep: bed }], 'USD').breakdown.hotel?.low).toBeGreaterThan(50);
  // The same place under the name Home costs nothing, and the breakdown then has no hotel entry at
  // all, not one of zero.
  const home = { ...bed, name: 'Home' };
  expect(tripCost([{ location_for_sleep: home }], 'USD').breakdown).not.toHaveProperty('hotel');
  // One traveller pays for the whole room, so one and two cost the same.
  const roomFor = (travelers: number) =>
    tripCost([{ location_for_sleep: bed }], 'USD', travelers).breakdown.hotel;
  expect(roomFor(1)).toEqual(roomFor(2));
});
