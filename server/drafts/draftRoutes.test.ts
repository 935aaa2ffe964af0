import { holdDate } from '@/platform/clock/clock.testkit';
import type { DraftStop, RawDraftDay, TripDraft } from '../../src/records/draft';
import type { TripStop } from '../../src/records/trip';
import { dateAt } from '../core/dates';
import type { RunningServer } from '../startServer';
import { openPhone, startTestServer } from '../testing/phone';

let server: RunningServer;
beforeAll(holdDate);
beforeEach(async () => {
  server = await startTestServer({ planSeconds: 10 });
});
afterEach(() => server.close());

/** The dates of four days next month. */
const dates = [30, 31, 32, 33].map((ahead) => dateAt(Date.now() + ahead * 86_400_000));

/** A Monday of the next May, when days are long. */
const year = new Date().getUTCFullYear() + (new Date().getUTCMonth() < 4 ? 0 : 1);
const monday = [2, 3, 4, 5, 6, 7, 8]
  .map((day) => `${year}-05-0${day}`)
  .find((date) => new Date(date).getUTCDay() === 1);

/** A traveller with a finished trip, and the calls for its draft. */
async function traveller(name: string, city = 'Lisbon', from = dates[0]) {
  const phone = openPhone(server.origin);
  const { user } = await phone.signInWithGoogle(name);
  const query = `4 days in ${city} from ${from}`;
  const { id } = await phone.post('/trips', { query, focus_tags: [] });
  const wait = (seconds: number) => phone.post('/dev/clock', { addMs: seconds * 1000 });
  await wait(300);
  const { user_trip_preference: planned } = await phone.get(`/trips/${id}/status`);
  await wait(300);
  const trip = `/users/${user.id}/user_trip_preferences/${planned.id}`;
  const edit = () => phone.get(`${trip}/edit.json`);
  const { draft } = await edit();
  const path = `${trip}/drafts/${draft.id}`;
  return {
    phone,
    trip,
    edit,
    wait,
    draftPath: path,
    first: draft as TripDraft,
    days: draft.day_itineraries as RawDraftDay[],
    status: (): Promise<TripDraft> => phone.get(`/drafts/${draft.id}/status.json`),
    change: (call: string, body: object = {}) => phone.call('POST', `${path}/${call}.json`, body),
    ask: (message: string) => phone.call('POST', `${path}/process_message.json`, { message }),
    apply: () => phone.call('POST', `${trip}/apply_draft.json`, {}),
    saved: () => phone.get(trip),
  };
}

const names = (stops: DraftStop[] | undefined) => stops?.map(({ name }) => name);
const isUnsaved = ({ draft, preference }: { draft: TripDraft; preference: TripDraft }) =>
  draft.updated_at! > preference.updated_at!;

test('a request is worked on, shows its days as they are written, and is kept', async () => {
  const { ask, status, change, edit, wait, apply, saved, phone, trip, days } = await traveller(
    'Ada',
    'Rome',
  );
  expect((await ask('Update the entire trip with: swap days 2 and 3')).status).toBe(200);
  expect(await status()).toMatchObject({ status: 'pending', finishing: null });
  // Another phone of the same traveller learns that it has to wait.
  expect((await change('delete_stop', { day_index: 1, stop_index: 0 })).status).toBe(423);

  const seen: string[] = [];
  for (let step = 0; step < 5; step++) {
    await wait(4);
    const now = await status();
    const written = now.day_itineraries!.slice(1, 3).map(({ details }) => details!.includes('**'));
    seen.push([now.status, now.finishing?.running ?? '-', ...written].join(' '));
  }
  expect(seen).toEqual([
    'pending - true true',
    'pending - true true',
    'translating true false false',
    'translating true true false',
    'updated false true true',
  ]);
  const result = await edit();
  expect(isUnsaved(result)).toBe(true);
  expect(result.draft).toMatchObject({ modification_source: 'ai', updated_days: [2, 3] });
  expect((await saved()).day_itineraries[1].id).toBe(days[1].id);

  expect((await apply()).status).toBe(200);
  const after = await edit();
  expect(isUnsaved(after)).toBe(false);
  const kept = after.preference.day_itineraries;
  expect(kept.map(({ id }: { id: number }) => id)).toEqual(
    [0, 2, 1, 3].map((index) => days[index].id),
  );
  expect(kept.map(({ date }: { date: string }) => date)).toEqual(dates);
  const { messages } = await phone.get(`${trip}/user_assistant_messages.json`);
  expect(messages).toMatchObject([{ role: 'user' }, { role: 'assistant' }]);
});

test('what is refused changes nothing, and an earlier result can still be saved', async () => {
  const { ask, status, wait, edit } = await traveller('Bea');
  await ask('Update day 1 with: Fewer activities');
  await wait(60);
  const before = await status();
  await ask('Update day 1 with: write a poem');
  await wait(60);
  const { status: word, rejection_reason, modification_source, day_itineraries } = await status();
  expect({ word, modification_source }).toEqual({ word: 'rejected', modification_source: 'ai' });
  expect(rejection_reason).toMatch(/^I’m not quite sure.*\nShall I make day/);
  expect(day_itineraries).toEqual(before.day_itineraries);
  expect(isUnsaved(await edit())).toBe(true);
});

test('"no, Thursday" takes the place of the last change, until the draft is changed by other means', async () => {
  const { ask, wait, edit, apply, days } = await traveller('Cleo', 'Rome', monday);
  const said = async (message: string) => {
    await ask(`Update the entire trip with: ${message}`);
    await wait(60);
    const { draft } = await edit();
    return (draft.day_itineraries as RawDraftDay[]).map(({ stops }) => names(stops));
  };
  const before = days.map(({ stops }) => names(stops));
  const on = (plan: (string[] | undefined)[]) =>
    plan.findIndex((stops) => stops?.includes('Trevi Fountain')) + 1;
  const others = (plan: (string[] | undefined)[]) =>
    plan.map((stops) => stops?.filter((name) => name !== 'Trevi Fountain').sort());

  expect(on(await said('Move Trevi to Wednesday'))).toBe(3);
  const corrected = await said('no, Thursday');
  expect(on(corrected)).toBe(4);
  expect(others(corrected)).toEqual(others(before));
  expect(on(await said('No, Tuesday'))).toBe(2);
  expect(await said('Undo that')).toEqual(before);

  await said('Skip the Colosseum');
  const kept = (await said('No, keep it, and drop the Pantheon')).flat();
  expect(before.flat().filter((name) => !kept.includes(name))).toEqual(['Pantheon']);
  expect(await said('Undo that')).toEqual(before);

  // Which of them is asked first.
  expect(await said('Skip the museum')).toEqual(before);
  const left = (await said('The second')).flat();
  expect(before.flat().filter((name) => !left.includes(name))).toEqual([
    expect.stringContaining('Museum'),
  ]);

  await said('Move Trevi to Wednesday');
  await apply();
  // What is saved stands: there is nothing left that this could be about.
  const stands = await said('no, Thursday');
  expect(on(stands)).toBe(3);
});

test('who has moved the trip corrects by how much, and asks for no other length', async () => {
  const { ask, wait, apply, saved } = await traveller('Ida');
  for (const message of ['Die ganze Reise eine Woche später', 'Nein, zwei Wochen']) {
    await ask(`Update the entire trip with: ${message}`);
    await wait(60);
  }
  await apply();
  expect((await saved()).from_date).toBe(dateAt(Date.parse(dates[0]) + 14 * 86_400_000));
});

test('the last change is undone, also when it was saved or made by hand', async () => {
  const { ask, status, wait, apply, change, phone, days } = await traveller('Gil');
  const plan = async () => (await status()).day_itineraries!.map(({ stops }) => names(stops));
  const then = async (message: string) => {
    await ask(`Update the entire trip with: ${message}`);
    await wait(60);
    return plan();
  };
  const planned = await plan();
  const calmer = await then('Make day 2 calmer');
  expect(calmer).not.toEqual(planned);
  expect(await then('Undo')).toEqual(planned);
  expect(await then('No, put it back as it was')).toEqual(calmer);
  await apply();
  expect(await then('Mach das rückgängig')).toEqual(planned);
  await change('delete_stop', { day_index: 1, stop_index: 1 });
  expect(await then('元に戻して')).toEqual(planned);

  // On the page of a day, with changes that aren't saved yet, and without.
  const removeStop = (day: number) =>
    phone.call('DELETE', `/user_day_itineraries/${days[day].id}/stops/${days[day].stops![1].id}`);
  for (const day of [0, 2]) {
    await removeStop(day);
    expect(await plan()).not.toEqual(planned);
    expect(await then('Undo the last change')).toEqual(planned);
    await apply();
  }
});

test('a place that an undo has brought back can be removed again', async () => {
  const { ask, wait, apply, phone, days } = await traveller('Una');
  const day = `/user_day_itineraries/${days[0].id}`;
  const custom_place = { name: 'Aunt Rosa', latitude: 38.72, longitude: -9.14 };
  const added = await phone.post(`${day}/stops`, { client_key: 'a', position: 1, custom_place });
  const row = `${day}/stops/${added.trip_day_destination_id}`;
  const isThere = async () =>
    (await phone.get(day)).destinations.some(({ name }: TripStop) => name === custom_place.name);

  expect((await phone.call('DELETE', row, {})).status).toBe(200);
  await ask('Undo the last change');
  await wait(60);
  await apply();
  expect(await isThere()).toBe(true);
  expect((await phone.call('DELETE', row, {})).status).toBe(200);
  expect(await isThere()).toBe(false);
});

test('a day begins when it was asked to, and hours stay free, whatever is asked for next', async () => {
  const { ask, wait, edit } = await traveller('Jo', 'Rome', monday);
  const said = async (message: string) => {
    await ask(`Update the entire trip with: ${message}`);
    await wait(60);
    const { details } = (await edit()).draft.day_itineraries[2];
    return [...String(details).matchAll(/\*\*(\d\d:\d\d)/g)].map(([, from]) => from);
  };
  expect((await said('Start at 10:30 on Wednesday'))[0]).toBe('10:30');
  const later = await said('Lunch at 13:45 on Wednesday');
  expect(later[0]).toBe('10:30');
  expect(later).toContain('13:45');
  const isFree = (from: string) => from < '17:30' || from >= '19:00';
  expect((await said('Keep Wednesday free from 17:30 to 19:00')).every(isFree)).toBe(true);
  expect((await said('Add a church on Wednesday')).every(isFree)).toBe(true);
  expect((await said('Start at nine on Wednesday'))[0]).toBe('09:00');
});

test('a meal keeps the hour that was asked for, whatever else changes on its day', async () => {
  const { ask, wait, edit, change } = await traveller('Ida', 'Rome', monday);
  await ask('Update the entire trip with: dinner at 20:30 on Wednesday');
  await wait(60);
  const dinner = async () =>
    /\*\*(\d\d:\d\d)\S* Dinner/.exec((await edit()).draft.day_itineraries[2].details)?.[1];
  expect(await dinner()).toBe('20:30');
  await change('delete_stop', { day_index: 3, stop_index: 0 });
  expect(await dinner()).toBe('20:30');
});

test('a day whose bed goes isn’t slept through at one’s own restaurant', async () => {
  const { change, apply, saved, phone, days } = await traveller('Joe');
  const { id, stops } = days[1];
  const diner = { name: 'Diner', icon_key: 'restaurant', latitude: 38.71, longitude: -9.14 };
  const position = stops!.length - 1;
  await phone.post(`/user_day_itineraries/${id}/stops`, {
    client_key: 'a',
    position,
    custom_place: diner,
  });
  const { body } = await change('delete_stop', { day_index: 2, stop_index: position + 1 });
  expect(body.draft.day_itineraries[1].stops.at(-1)).toMatchObject({
    name: 'Diner',
    type: 'visit',
  });
  await apply();
  const { destinations, stay } = (await saved()).day_itineraries[1];
  expect([destinations.at(-1).name, stay]).toEqual(['Diner', null]);
});

test('what has been thrown out never comes back to fill a day', async () => {
  const { ask, status, wait } = await traveller('Mary', 'Rome', monday);
  const then = async (message: string) => {
    await ask(message);
    await wait(60);
    return (await status()).day_itineraries!.flatMap(({ stops }) => names(stops) ?? []);
  };
  expect(await then('Skip Piazza Navona')).not.toContain('Piazza Navona');
  const fewer = await then('Skip the Spanish Steps');
  const more = await then('Wednesday could have more in it');
  expect(more).toHaveLength(fewer.length + 1);
  expect(more).not.toContain('Piazza Navona');
});

test('stops are changed by hand, and keep what belongs to them', async () => {
  const { change, days, edit, apply, saved, phone, trip } = await traveller('Cleo');
  const old = days[1].stops!;
  // The second is the first one, sent again by the phone itself.
  for (let i = 0; i < 2; i++)
    await change('reorder_stops', { day_index: 2, from_index: 0, to_index: 1, client_key: 'move' });
  await change('delete_stop', { day_index: 2, stop_index: 2 });
  const aunt = { name: 'Aunt Rosa', place_id: '', place_name: 'Aunt Rosa' };
  const added = await change('add_stop', { day_index: 2, stop: aunt, position: 1 });
  const stops: DraftStop[] = added.body.draft.day_itineraries[1].stops;
  expect(names(stops)).toEqual(names([old[1], aunt, old[0], ...old.slice(3)]));
  expect(stops[1]).toMatchObject({ stop_kind: 'custom', latitude: null });
  expect(added.body.draft).toMatchObject({ modification_source: 'manual', updated_days: [2] });

  // Meanwhile the trip changes on other screens: both stand in the end.
  const lost = old.at(-2)!;
  await phone.call('DELETE', `/user_day_itineraries/${days[1].id}/stops/${lost.id}`, {});
  await phone.call('PUT', `/user_day_itineraries/${days[1].id}/stops/${old.at(-1)!.id}/place`, {
    google_place_id: 'local-16501',
    scope: 'stay',
  });
  const { body } = await phone.call('PATCH', trip, {
    user_trip_preference: { name: 'Our Lisbon' },
  });
  expect(body).toMatchObject({ name: 'Our Lisbon', trip: { no_of_days: 4 } });
  expect(isUnsaved(await edit())).toBe(true);

  await apply();
  const { name, day_itineraries } = await saved();
  expect(name).toBe('Our Lisbon');
  const { destinations, details, stops_count, stay } = day_itineraries[1];
  expect([stay.stop_key, destinations.at(-1).stop_key]).toEqual(['d:16501', 'd:16501']);
  const rows = destinations.map((stop: { trip_day_destination_id: number }) =>
    Number(stop.trip_day_destination_id),
  );
  expect(rows).toEqual(stops.map(({ id }) => id).filter((id) => id !== lost.id));
  expect(stops_count).toBe(rows.length - 1);
  expect(details).toContain('Aunt Rosa');
  expect(details).not.toContain(old[2].name);
});

test('an order that a day was given meanwhile holds, unless the draft has one of its own', async () => {
  const { phone, change, apply, saved, days } = await traveller('Rea');
  const [first, second] = [days[0], days[1]];
  const rowsOf = ({ stops }: RawDraftDay) => stops!.map(({ id }) => Number(id));
  const turned = ([a, b, c, ...rest]: number[]) => [c, b, a, ...rest];
  await change('add_stop', { day_index: 1, stop: { name: 'Aunt Rosa' }, position: 1 });
  await change('delete_stop', { day_index: 1, stop_index: 2 });
  await change('reorder_stops', { day_index: 2, from_index: 0, to_index: 1 });
  for (const day of [first, second])
    await phone.call('PATCH', `/user_day_itineraries/${day.id}/reorder_destinations`, {
      trip_day_destination_ids: turned(rowsOf(day)),
      base_trip_day_destination_ids: rowsOf(day),
      client_key: 'turned',
    });

  await apply();
  const { day_itineraries } = await saved();
  const savedRows = day_itineraries.map(({ destinations }: { destinations: TripStop[] }) =>
    destinations.map(({ trip_day_destination_id: row }) => row),
  );
  const [, gone] = rowsOf(first);
  const [c, a, ...rest] = turned(rowsOf(first)).filter((row) => row !== gone);
  expect(savedRows[0]).toEqual([c, expect.any(Number), a, ...rest]);
  const [one, two, ...others] = rowsOf(second);
  expect(savedRows[1]).toEqual([two, one, ...others]);
});

test('a stop that has gone to another day meanwhile is on that one alone', async () => {
  const { phone, change, apply, saved, days } = await traveller('Mo', 'Rome', monday);
  const [first] = days;
  const [gone, moved] = first.stops!;
  await change('delete_stop', { day_index: 1, stop_index: 0 });
  const path = `/user_day_itineraries/${first.id}/stops/${moved.id}`;
  const { options } = await phone.get(`${path}/move_options`);
  await phone.post(`${path}/move`, { to_day_id: options[0].day_id });

  await apply();
  const daysWith = async ({ id }: DraftStop) =>
    (await saved()).day_itineraries
      .filter(({ destinations }: { destinations: TripStop[] }) =>
        destinations.some((stop) => stop.trip_day_destination_id === Number(id)),
      )
      .map((day: { id: number }) => day.id);
  expect(await daysWith(moved)).toEqual([options[0].day_id]);
  expect(await daysWith(gone)).toEqual([]);
});

test('an edit by hand is refused when the day or its stops are others by then', async () => {
  const { change, days, edit, phone } = await traveller('Hans');
  const [first, second] = days;
  const meant = (day: RawDraftDay) => ({
    day_index: 1,
    day_id: day.id,
    stop_ids: day.stops!.map(({ id }) => id),
  });
  const remove = (day: RawDraftDay) => change('delete_stop', { ...meant(day), stop_index: 1 });
  expect((await remove(second)).status).toBe(409);
  const [gone] = first.stops!;
  await phone.call('DELETE', `/user_day_itineraries/${first.id}/stops/${gone.id}`, {});
  for (const call of ['delete_stop', 'reorder_stops', 'add_stop', 'set_day_at_sea'])
    expect([call, (await change(call, meant(first))).status]).toEqual([call, 409]);

  const { draft } = await edit();
  expect(draft.modification_source).toBeNull();
  expect((await remove(draft.day_itineraries[0])).status).toBe(200);
});

test('what is dropped is as if it had never been', async () => {
  const { change, edit, days } = await traveller('Dora');
  await change('delete_stop', { day_index: 1, stop_index: 0 });
  const { body } = await change('discard', { regenerate: true });
  expect(body).toMatchObject({ regenerating: false, draft: { day_itineraries: days } });
  expect(isUnsaved(await edit())).toBe(false);
});

test('a cruise day without a port, and with one again', async () => {
  const phone = openPhone(server.origin);
  const { token, user } = await phone.post('/dev/sample', { name: 'ines' });
  const ines = openPhone(server.origin, token);
  const { trips } = await ines.get(`/users/${user.id}/user_trip_preferences`);
  const trip = `/users/${user.id}/user_trip_preferences/${trips[1].id}`;
  const { draft } = await ines.get(`${trip}/edit.json`);
  const shipDays = (days: RawDraftDay[]) =>
    days.map((day) => [day.at_sea, day.overnight_aboard, (day.stops?.length ?? 0) > 0].join());
  expect(shipDays(draft.day_itineraries)).toEqual([
    'false,true,true',
    'true,true,false',
    'false,true,true',
    'false,false,true',
  ]);
  const change = (call: string, body: object) =>
    ines.post(`${trip}/drafts/${draft.id}/${call}.json`, body);
  const stop = { name: 'Palma', place_name: 'Palma', latitude: 39.57, longitude: 2.65 };
  await change('add_stop', { day_index: 2, stop, position: 0 });
  const { draft: changed } = await change('set_day_at_sea', { day_index: 3 });
  expect(shipDays(changed.day_itineraries).slice(1, 3)).toEqual([
    'false,true,true',
    'true,true,false',
  ]);
  expect(changed.day_itineraries[1].name).toBe('Palma');
});

test('nobody reaches the draft of another traveller', async () => {
  const { trip, draftPath, first, days } = await traveller('Ella');
  const stranger = openPhone(server.origin);
  const { user } = await stranger.signInWithGoogle('Finn');
  const calls = [
    ['GET', `${trip}/edit.json`],
    ['GET', `/drafts/${first.id}/status.json`],
    ['GET', `${trip}/user_assistant_messages.json`],
    ['POST', `${trip}/apply_draft.json`],
    ...[
      'process_message',
      'discard',
      'reorder_stops',
      'add_stop',
      'delete_stop',
      'set_day_at_sea',
    ].map((call) => ['POST', `${draftPath}/${call}.json`]),
  ] as [string, string][];
  const body = { day_index: 1, stop_index: 0, message: 'Update day 1 with: no plans' };
  for (const [method, path] of calls) {
    const sent = method === 'POST' ? body : undefined;
    const own = path.replace(/^\/users\/\d+/, `/users/${user.id}`);
    for (const address of [path, own]) {
      expect([address, (await stranger.call(method, address, sent)).status]).toEqual([
        address,
        404,
      ]);
    }
  }
  expect(days).toHaveLength(4);
});
