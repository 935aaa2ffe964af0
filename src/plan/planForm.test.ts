/*
 * Drives the plan form against a scripted backend and a clock that the tests move by hand. `plan`
 * makes a form, submits a query and returns once the first answers are in. From there a test
 * advances the clock to have the status asked again, or calls `scriptBackend` anew to change what
 * the backend says. It then looks at the form's state, the trips the form opened and the calls the
 * backend saw.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import type { Trip } from '@/records/trip';

import { createPlanForm } from './planForm';
import { tripsInPlanning } from './run/tripsInPlanning';

const HERE = 'GET /ip/location';
const CREATE = 'POST /trips';
const STATUS = 'GET /trips/7/status';
const begun = (days: number) => ({ id: 7, type: 'trip', state: 'created', no_of_days: days });
/**
 * The finished trip has an id of its own, so an opened 9 is the result and an opened 7 the trip
 * still being written.
 */
const planned = { state: 'planned', user_trip_preference: { id: 9, type: 'user_trip' } };

/**
 * `answers` is spread last, so a test can replace the empty location. `state` is the getter
 * itself, so each call sees the present state.
 */
async function plan(answers: Parameters<typeof scriptBackend>[0], query = '5 days in Lisbon') {
  const backend = scriptBackend({ [HERE]: [200, {}], ...answers });
  const opened: Trip[] = [];
  const form = createPlanForm(({ trip }) => void opened.push(trip));
  form.setQuery(query);
  void form.submit();
  await clock.advance(0);
  return { backend, form, opened, state: form.store.getState };
}

test('blanks are no destination and are never sent', async () => {
  const { backend, form, state } = await plan({}, ' \n');
  expect(state()).toMatchObject({ planning: false, failure: { kind: 'no_destination' } });
  expect(backend.calls).toEqual([]);
  form.setQuery('Lisbon');
  expect(state().failure).toBeNull();
});

test('a trip is known as soon as the backend has taken it, also an imported one', async () => {
  const { form, opened } = await plan({
    [CREATE]: [201, begun(3)],
    [STATUS]: [200, { state: 'planning' }],
  });
  // This answer nests the id in `trip`; a bare `trip_id` is tried further down.
  await form.importTrip(async () => ({ trip: { trip_id: 8 } }));
  const known = [{ id: 8 }, { id: 7, name: '5 days in Lisbon' }];
  expect(tripsInPlanning.store.state.trips).toMatchObject(known);
  expect(opened).toEqual([]);
  // Lets both trips end, so that neither is still being planned after the test.
  scriptBackend({ [STATUS]: [200, planned], 'GET /trips/8/status': [200, planned] });
  await clock.advance(5000);
});

test('a short trip opens when it is planned, a long one also while it is written', async () => {
  const answers = (days: number) => ({
    [CREATE]: [201, begun(days)] as const,
    [STATUS]: [[200, { state: 'planning' }] as const, [200, planned] as const],
  });
  // Seven days still count as short, the eight below as long.
  const short = await plan(answers(7));
  expect(short.opened).toEqual([]);
  // Submitted again while the first request is being planned: the single `CREATE` in the calls
  // shows that no second trip was made.
  void short.form.submit();
  await clock.advance(5000);
  expect(short.opened.map(({ id }) => id)).toEqual([9]);
  expect(short.backend.names()).toEqual([HERE, CREATE, STATUS, STATUS]);
  expect(short.state()).toMatchObject({ planning: false, query: '5 days in Lisbon' });

  const long = await plan(answers(8));
  expect(long.opened.map(({ id }) => id)).toEqual([7]);
  await clock.advance(5000);
  expect(long.opened.map(({ id }) => id)).toEqual([7, 9]);
});

test("a new request doesn't go out with what the backend read out of the last one", async () => {
  const answer = { ...begun(3), state: 'planned', focus_tags: ['luxury', 'family_friendly'] };
  const { form, state } = await plan({ [CREATE]: [201, answer] }, 'Lisbon with kids');
  expect(state().focusTags).toEqual(['luxury', 'family_friendly']);
  form.setFocusTags(['luxury']);
  // The answer names both tags again, though just one was set by hand; that one alone outlives the
  // next change of the query.
  await form.submit();
  form.setQuery('Lisbon for two');
  expect(state().focusTags).toEqual(['luxury']);
  form.startOver('Paris for two');
  expect(state()).toMatchObject({ query: 'Paris for two', focusTags: ['luxury'] });
});

test('a request that is brought along replaces the last one, but nothing that is being written', async () => {
  const answer = { ...begun(3), state: 'planned' };
  const { form, state } = await plan({ [CREATE]: [201, answer] });
  // The old query has become a trip, so it may be replaced. Once `Rome with kids` is typed,
  // `Paris` is merely offered.
  form.bring('Rome');
  expect(state()).toMatchObject({ query: 'Rome', offered: null });
  form.setQuery('Rome with kids');
  form.bring('Paris');
  expect(state()).toMatchObject({ query: 'Rome with kids', offered: 'Paris' });
  form.startOver('Paris');
  expect(state()).toMatchObject({ query: 'Paris', offered: null });
  form.setQuery('');
  form.bring('Paris');
  expect(state()).toMatchObject({ query: 'Paris', offered: null });
});

test('tags of a request that is brought along are there as long as it is', async () => {
  const { form, state } = await plan({ [CREATE]: [201, begun(3)] });
  form.setFocusTags(['luxury']);
  form.bring('Rome', 'relaxed_pace');
  // While the typed request stays, the brought tag waits with the offer.
  expect(state()).toMatchObject({ focusTags: ['luxury'], offered: 'Rome' });
  form.startOver('Rome');
  form.setQuery('Rome in May');
  expect(state().focusTags).toEqual(['relaxed_pace']);
  form.startOver('');
  // The brought tag goes with its request, and the one set by hand returns.
  expect(state().focusTags).toEqual(['luxury']);
  form.bring('Paris', '');
  expect(state()).toMatchObject({ query: 'Paris', focusTags: [] });
});

test('what is written is kept until a trip is planned from it, and comes back beside a request that was brought', async () => {
  const kept: unknown[] = [];
  const form = createPlanForm(
    () => undefined,
    (written) => kept.push(written),
  );
  scriptBackend({
    [CREATE]: [201, begun(3)],
    [HERE]: [200, {}],
    [STATUS]: [200, { state: 'planning' }],
  });
  const rome = { query: 'Rome', focusTags: ['luxury'] };
  form.setFocusTags(rome.focusTags);
  form.setQuery('Rome');
  // An import isn't made from what is written, so it must not clear what is kept; the single entry
  // below shows that.
  await form.importTrip(async () => ({ trip_id: 7 }));
  await clock.advance(5000);
  form.abandon();
  expect(kept).toEqual([rome]);
  // An app that is closed now finds the trip, and offers nothing to plan.
  await form.submit();
  expect(kept).toEqual([rome, null]);
  expect(form.store.getState().query).toBe('Rome');
  // A failed plan gives the request back: after the null of the submit, `rome` is kept once more.
  scriptBackend({ [STATUS]: [200, { state: 'plan_failed', error_code: 'not_travel_content' }] });
  await clock.advance(5000);
  expect(kept).toEqual([rome, null, rome]);

  // Whichever comes first holds the form and the other becomes the offer; `next` and `last` try
  // both orders.
  const next = createPlanForm(() => undefined);
  next.bring('Paris');
  next.goOnWriting(rome);
  expect(next.store.getState()).toMatchObject({ query: 'Paris', offered: 'Rome' });
  const last = createPlanForm(() => undefined);
  last.goOnWriting(rome);
  last.bring('Paris');
  expect(last.store.getState()).toMatchObject({ ...rome, offered: 'Paris' });
});

test('nobody is shown what was planned for somebody who has left', async () => {
  const { form, opened, state } = await plan({
    [CREATE]: [201, { ...begun(8), focus_tags: ['luxury'] }],
    [STATUS]: [[200, { state: 'planning' }] as const, [200, planned] as const],
  });
  expect(opened).toHaveLength(1);
  await session.signOut();
  form.forget();
  // Long enough for several status calls and for the slow mark, so anything left running would
  // show.
  await clock.advance(60_000);
  expect(opened).toHaveLength(1);
  expect(state()).toMatchObject({ query: '', planning: false, slow: false, failure: null });
});

test('three lost answers in a row are survived, four are not', async () => {
  const going = [200, { state: 'planning' }] as const;
  // The backend may also be asked too often.
  const lost = ['lost', [429, {}], 'lost'] as const;
  const { state } = await plan({
    [CREATE]: [201, begun(3)],
    [STATUS]: [...lost, going, ...lost, 'lost'],
  });
  // The first status is asked at once and six more follow: three lost, one good, three lost. The
  // good one starts the count again, and the eighth answer below is the fourth lost in a row.
  await clock.advance(6 * 5000);
  expect(state().planning).toBe(true);
  await clock.advance(6000);
  expect(state()).toMatchObject({ planning: false, failure: { kind: 'network' } });
});

test('another try finds the trip that was planned while the phone was out of reach', async () => {
  const lost = ['lost', 'lost', 'lost', 'lost'] as const;
  const { form, opened, state } = await plan({ [CREATE]: [201, begun(3)], [STATUS]: [...lost] });
  await clock.advance(20_000);
  expect(state().failure).toEqual({ kind: 'network' });
  // `CREATE` has an answer ready, so its absence from the calls proves that the new try asks about
  // trip 7 instead of making another.
  const back = scriptBackend({ [HERE]: [200, {}], [CREATE]: [201, begun(3)], [STATUS]: 'lost' });
  await form.submit();
  // The clock hasn't moved, so one lost answer is enough to end this try.
  expect(state()).toMatchObject({ planning: false, failure: { kind: 'network' } });
  expect(back.names()).not.toContain(CREATE);

  const again = scriptBackend({ [CREATE]: [201, begun(3)], [STATUS]: [200, planned] });
  await form.submit();
  expect(opened.map(({ id }) => id)).toEqual([9]);
  expect(again.names()).not.toContain(CREATE);
});

test('planning that takes long says so, until it ends', async () => {
  const { state } = await plan({
    [CREATE]: [201, begun(3)],
    [STATUS]: [200, { state: 'planning' }],
  });
  // 44 and 46 seconds lie on either side of the limit.
  await clock.advance(44_000);
  expect(state().slow).toBe(false);
  await clock.advance(2000);
  expect(state()).toMatchObject({ planning: true, slow: true });
  // The wording of `failure_reason` doesn't decide the kind: `No network` stays `unknown`.
  scriptBackend({ [STATUS]: [200, { state: 'plan_failed', failure_reason: 'No network' }] });
  await clock.advance(5000);
  expect(state()).toMatchObject({ planning: false, slow: false, failure: { kind: 'unknown' } });
});
