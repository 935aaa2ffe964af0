/*
 * Plans trips on a test server, plans them again over PATCH with replan set, and reads the result
 * back as the phone would. One test looks at what survives on the new days, the other at which
 * days are written at all.
 */
import type { DayItinerary } from '@/records/trip';
import { openPhone, startTestServer } from '../testing/phone';

/**
 * Dates of the coming year lie ahead whenever the test runs, so no day is over unless the test
 * moves the clock.
 */
const nextYear = new Date().getFullYear() + 1;

test('a plan for another season keeps what travellers have added, each on its day and at its meal', async () => {
  const server = await startTestServer({ planSeconds: 0 });
  try {
    const phone = openPhone(server.origin);
    const { user } = await phone.beGuest();
    const { user_trip_preference: trip } = await phone.plan(
      `Copenhagen for two ${nextYear}-08-07 to ${nextYear}-08-11`,
    );
    const path = `/users/${user.id}/user_trip_preferences/${trip.id}`;
    const daysNow = async () => (await phone.get(path)).day_itineraries as DayItinerary[];
    const spot = { latitude: 55.68, longitude: 12.58 };
    const add = ({ id }: DayItinerary, name: string, more = {}) =>
      phone.post(`/user_day_itineraries/${id}/stops`, {
        client_key: name,
        custom_place: { name, ...spot, ...more },
      });

    const [first, second] = await daysNow();
    // The last stop but one is taken away, so that the traveller's own restaurant can hold the
    // evening meal in its place.
    const dinner = first.destinations!.at(-2)!;
    const table = `/user_day_itineraries/${first.id}/stops/${dinner.trip_day_destination_id}`;
    await phone.call('DELETE', table);
    await add(first, 'Smørrebrød', { icon_key: 'restaurant' });
    await add(second, 'Aunt Rosa');
    const bed = `/user_day_itineraries/${second.id}/stops/${second.stay!.trip_day_destination_id}`;
    const flat = { name: 'Rosa’s flat', ...spot };
    await phone.call('PUT', `${bed}/place`, {
      client_key: 'flat',
      scope: 'night',
      custom_place: flat,
    });

    // Again five days, as from 7 to 11 August: replan writes new days only if the plan has as many
    // as the trip.
    const december = { from_date: `${nextYear}-12-27`, to_date: `${nextYear}-12-31` };
    await phone.call('PATCH', path, { user_trip_preference: december, replan: true });
    const days = await daysNow();
    const namesOn = (at: number) => days[at].destinations!.map(({ name }) => name);
    // Other names on the first day show that it was really planned anew and not just given another
    // date.
    expect(namesOn(0)).not.toEqual(first.destinations!.map(({ name }) => name));
    expect(namesOn(1)).toContain('Aunt Rosa');
    // The flat was set for the second night alone, and the new plan may neither lose it nor spread
    // it to other nights.
    expect(days.map(({ stay }) => stay?.name === flat.name)).toEqual([
      ...[false, true],
      ...[false, false, false],
    ]);
    // Times count minutes from midnight, so 1080 is 18:00. The own restaurant must be the only
    // visit from then on, with no planned dinner beside it.
    const evening = days[0].destinations!.filter(({ visit }) => visit && visit.from >= 1080);
    expect(evening.map(({ name }) => name)).toEqual(['Smørrebrød']);
  } finally {
    await server.close();
  }
});

// The hours count from midnight UTC of the first day. In Tokyo, nine hours ahead, 22 is already
// 07:00 of the second day, so days 2 and 3 are left. In Los Angeles, seven hours behind in August,
// 26 is still 19:00 of the first day, so all three are.
test.each([
  ['Tokyo', 22, [2, 3]],
  ['Los Angeles', 26, [1, 2, 3]],
])('a day is over by the clocks of %s', async (city, hoursInUtc, anew) => {
  const server = await startTestServer({ planSeconds: 0 });
  try {
    const phone = openPhone(server.origin);
    const { user } = await phone.beGuest();
    const dates = { from_date: `${nextYear}-08-07`, to_date: `${nextYear}-08-09` };
    const { user_trip_preference: trip } = await phone.plan(
      `${city}, ${dates.from_date} to ${dates.to_date}`,
    );
    const path = `/users/${user.id}/user_trip_preferences/${trip.id}`;
    const midnight = Date.parse(`${dates.from_date}T00:00Z`);
    await phone.post('/dev/clock', { now: midnight + hoursInUtc * 3_600_000 });
    await phone.call('PATCH', path, { user_trip_preference: dates, replan: true });
    const { post_plan: run } = await phone.get(path);
    // The last step of the run lists the days written anew, counted from 1.
    expect(run.steps.at(-1).days).toEqual(anew);
  } finally {
    await server.close();
  }
});
