/*
 * Follows trips from their owner to a stranger's copy through a running server, and reads the
 * texts of their days on the way. The first test looks for traces of the owner's money and health,
 * the second compares one trip before and after signing in, and the third compares the stops of a
 * copy before and after new dates. Each test starts a server of its own and closes it in finally,
 * so a failed check leaves none running.
 */
import type { DayItinerary, Trip } from '@/records/trip';
import { openPhone, startTestServer } from '../testing/phone';

/**
 * Plans are dated next year, so that their days lie ahead whenever the tests run.
 */
const nextYear = new Date().getFullYear() + 1;

/** What is said of their purse, their health, and what follows from that. */
const personal = /budget|€|step-free|allerg|have to climb/i;
/**
 * Joins the texts of all days, so that one match covers the whole trip.
 */
const told = ({ day_itineraries: days }: Trip) => days!.map(({ details }) => details).join('\n');

test('nobody else reads of a traveller’s money and health, nor has a copy planned for them', async () => {
  const server = await startTestServer({ planSeconds: 0 });
  try {
    const [owner, stranger] = [openPhone(server.origin), openPhone(server.origin)];
    const { user } = await owner.signInWithGoogle('Cleo');
    const { user: dan } = await stranger.signInWithGoogle('Dan');
    const { user_trip_preference: trip } = await owner.plan(
      `Rome and Florence, ${nextYear}-05-03 to ${nextYear}-05-08, budget 2000 euros, my wife is in a wheelchair and allergic to nuts`,
    );
    const own = `/users/${user.id}/user_trip_preferences/${trip.id}`;
    const { body: links } = await owner.call('PATCH', `${own}/make_public.json`, {});
    const page = `/public_trips/${links.share_token}`;
    const { id } = await stranger.post(`${page}/clone.json`);
    const copy = `/users/${dan.id}/user_trip_preferences/${id}`;
    const [day] = trip.day_itineraries as DayItinerary[];

    // The owner's own text must match first. Otherwise the checks below would pass even if the
    // pattern fitted nothing the planner writes.
    expect(told(await owner.get(own))).toMatch(personal);
    // The stranger has three ways to read: the shared page, a single day by its id, and a copy of
    // their own. Each is checked, as each has its own route.
    expect(told((await stranger.get(`${page}.json`)).trip)).not.toMatch(personal);
    expect((await stranger.get(`/user_day_itineraries/${day.id}`)).details).not.toMatch(personal);
    expect(told(await stranger.get(copy))).not.toMatch(personal);

    // 26 to 31 December are six days, as many as 3 to 8 May, so the season changes and the length
    // doesn't.
    const winter = { from_date: `${nextYear}-12-26`, to_date: `${nextYear}-12-31` };
    // With replan the texts are written again from what the copy holds. A wish that was merely
    // hidden in the old text, but still stored with the copy, would show up here.
    await stranger.call('PATCH', copy, { user_trip_preference: winter, replan: true });
    const anew = told(await stranger.get(copy));
    expect(anew).not.toMatch(personal);
    // The first traveller couldn't climb there.
    expect(anew).toContain('Roman Forum');
  } finally {
    await server.close();
  }
});

test('who has planned without an account reads the same of their trip after signing in', async () => {
  const server = await startTestServer({ planSeconds: 0 });
  try {
    const phone = openPhone(server.origin);
    const { asked } = await phone.plan('3 days in Rome, budget 2000 euros, allergic to nuts');
    const read = async () => told(await phone.get(`/trips/${asked}`));
    const before = await read();
    // Makes sure that there is something personal to lose before the two readings are compared.
    expect(before).toMatch(personal);
    await phone.signInWithGoogle('Bea');
    expect(await read()).toBe(before);
  } finally {
    await server.close();
  }
});

test('who copies a plan that somebody has written keeps its days in another season, too', async () => {
  const server = await startTestServer({ planSeconds: 0 });
  try {
    const [owner, stranger] = [openPhone(server.origin), openPhone(server.origin)];
    const { user } = await owner.signInWithGoogle('Cleo');
    const { user: dan } = await stranger.signInWithGoogle('Dan');
    const { user_trip_preference: trip } = await owner.plan(
      `Rome, ${nextYear}-05-03 to ${nextYear}-05-04\nDay 1\n10:00 Colosseum\n13:00 Lunch at Luzzi\nDay 2\n09:30 Vatican Museums`,
    );
    const own = `/users/${user.id}/user_trip_preferences/${trip.id}`;
    const { body: links } = await owner.call('PATCH', `${own}/make_public.json`, {});
    const { id } = await stranger.post(`/public_trips/${links.share_token}/clone.json`);
    const copy = `/users/${dan.id}/user_trip_preferences/${id}`;
    // Reads the names of the stops day by day, so the comparison also notices a stop that moved to
    // another day or place in the order.
    const stops = async () =>
      ((await stranger.get(copy)) as Trip).day_itineraries!.map(({ destinations }) =>
        destinations!.map(({ name }) => name),
      );
    const before = await stops();
    // The plan said "Lunch at Luzzi", and the stop is called by the place alone. This also shows
    // that the written text was really used.
    expect(before[0]).toContain('Luzzi');
    // Two days again, as in May, so that each written day has a date to go to.
    const winter = { from_date: `${nextYear}-12-26`, to_date: `${nextYear}-12-27` };
    await stranger.call('PATCH', copy, { user_trip_preference: winter, replan: true });
    expect(await stops()).toEqual(before);
  } finally {
    await server.close();
  }
});
