/*
 * Plays whole stories of the draft editor against a backend in memory and checks what is shown,
 * what was sent and which wishes remain. A test prepares the backend's world, opens one or more
 * editors on it, acts, and moves time by the clock, which also lets open promises settle. Changing
 * the world behind an open editor plays another phone or the assistant; answers queued by call
 * name play lost, refused or late replies. Wishes live in stores that the editors of trip 7 share,
 * so one screen sees what another left, and the hooks have to clean up between tests.
 */
import { ApiError } from '@/core/client/apiError';
import { clock } from '@/platform/clock/clock';
import { kv } from '@/platform/storage/kv';
import type { DraftChatMessage, DraftStop, TripDraft, TripDraftStatus } from '@/records/draft';
import type { UserTrip } from '@/records/trip';

import type { UserTripDraftsApi } from '../draft/userTripDraftsApi';
import {
  addTripNote,
  pendingList,
  readPendingModifications,
  restoreNotes,
} from '../notes/pendingNotes';
import { pendingNotes } from '../notes/pendingNotesStore';
import { keepTyped, loadTyped, typedNotes, typeWish } from '../notes/typedNotes';
import { draftView } from '../screen/draftView';
import { modifyTripTexts } from '../screen/modifyTripTexts';
import { problemText } from '../screen/problemText';
import { createDayCards } from './dayCards';
import { draftEditor } from './draftEditor';

/**
 * The untouched draft and the saved trip both carry the first time. An edit moves the draft to the
 * second one, and applying the draft brings the trip there too, so the two differ just while
 * something is unsaved.
 */
const SAVED_AT = '2027-05-01T10:00:00Z';
const CHANGED_AT = '2027-05-01T11:00:00Z';
/**
 * Has no status, unlike the ApiErrors with 409 or 423 below. Those are refusals, while this leaves
 * open whether the backend did the work.
 */
const lost = () => Object.assign(new Error('Network request failed'), { name: 'NetworkError' });
/**
 * These stops have neither row id nor place id, so they are told apart by name alone. Tests that
 * compare rows use `named` further down.
 */
const day = (number: number, names: string[]) => ({
  day: number,
  name: `Day ${number}`,
  stops: names.map((name) => ({ name })),
});

/** A backend that holds one draft, and does what a test tells it. */
function backend() {
  const world = {
    draft: {
      id: 5,
      status: null,
      updated_at: SAVED_AT,
      day_itineraries: [day(1, ['a', 'b', 'c']), day(2, ['d'])],
    } as TripDraft,
    preference: { id: 7, updated_at: SAVED_AT } as UserTrip,
    said: [] as DraftChatMessage[],
    sent: [] as string[],
    offline: false,
    /** What the next calls do in place of answering, by name. */
    next: {} as Partial<Record<keyof UserTripDraftsApi, (() => Promise<unknown>)[]>>,
  };
  // Being offline comes first and uses up none of the queued answers. A queued answer replaces the
  // work, so one that is to take effect and still fail must change the world itself before it
  // throws.
  const answer = async <T>(name: keyof UserTripDraftsApi, work: () => T): Promise<T> => {
    if (world.offline) throw lost();
    const special = world.next[name]?.shift();
    if (special) return (await special()) as T;
    return work();
  };
  const edited = (change: Partial<TripDraft>) => {
    // Builds a new object, because getEditData hands out the draft itself: changing it in place
    // would also change what an open editor holds. `change` comes last, so a caller can set
    // another time or source.
    world.draft = {
      ...world.draft,
      updated_at: CHANGED_AT,
      modification_source: 'manual',
      ...change,
    };
    return { draft: world.draft };
  };
  // Finds the day by its place in the list, from 1, and not by its own number. With day 2 listed
  // before day 1, number 2 changes the entry that calls itself day 1.
  const withStops = (number: number, change: (stops: DraftStop[]) => DraftStop[]) =>
    edited({
      day_itineraries: world.draft.day_itineraries!.map((one, i) =>
        i === number - 1 ? { ...one, stops: change(one.stops!) } : one,
      ),
    });
  // A request leaves its text in the chat as well as in `sent`. Tests also call this from a queued
  // answer, when the request arrives and its reply doesn't, or to play another phone.
  const process = (message: string) => {
    world.sent.push(message);
    world.said = [...world.said, { id: world.said.length, role: 'user', content: message }];
    world.draft = { ...world.draft, status: 'pending' };
  };
  const api = {
    getEditData: () =>
      answer('getEditData', () => ({ preference: world.preference, draft: world.draft })),
    // Tells the status alone. Reasons for a refusal and new days come with getEditData, unless a
    // test queues a fuller answer.
    getDraftStatus: () =>
      answer('getDraftStatus', (): TripDraftStatus => ({ status: world.draft.status })),
    getChatMessages: () => answer('getChatMessages', () => world.said),
    processMessage: (_trip, _draft, message) => answer('processMessage', () => process(message)),
    applyDraft: () =>
      answer('applyDraft', () => void (world.preference = { id: 7, updated_at: CHANGED_AT })),
    // Puts back the time but not the stops, which is enough for tests that look at whether
    // something is unsaved.
    discardChanges: () => answer('discardChanges', () => edited({ updated_at: SAVED_AT })),
    deleteStop: (_trip, _draft, { day_index, stop_index }) =>
      answer('deleteStop', () => withStops(day_index, (stops) => stops.toSpliced(stop_index, 1))),
    // The target counts in the list without the moved stop. From x, a, c, moving 2 to 1 first
    // leaves x, a and then gives x, c, a.
    reorderStops: (_trip, _draft, { day_index, from_index, to_index }) =>
      answer('reorderStops', () =>
        withStops(day_index, (stops) =>
          stops.toSpliced(from_index, 1).toSpliced(to_index, 0, stops[from_index]),
        ),
      ),
    addStop: (_trip, _draft, { day_index, stop, position = 0 }) =>
      answer('addStop', () => withStops(day_index, (stops) => stops.toSpliced(position, 0, stop))),
    setDayAtSea: (_trip, _draft, { day_index }) =>
      answer('setDayAtSea', () => withStops(day_index, () => [])),
  } as Partial<UserTripDraftsApi> as UserTripDraftsApi;
  // Leaves updated_at alone unless `more` has it. A run that ends without a new time therefore has
  // nothing to save, and the screen is idle afterwards.
  const end = (status: 'updated' | 'rejected', more: Partial<TripDraft> = {}) => {
    world.draft = { ...world.draft, status, modification_source: 'ai', ...more };
  };
  return { world, api, process, end };
}

/**
 * Every opened editor is stopped after its test, so that none goes on asking for a status in the
 * next one. Stopping one twice has to be harmless, since some tests stop theirs early.
 */
const opened: (() => void)[] = [];
async function open({ api }: Pick<ReturnType<typeof backend>, 'api'>, day?: number) {
  const cards = createDayCards(day);
  const onSaved = jest.fn();
  const editor = draftEditor({ trip: { id: 7, userId: 1 }, api, cards, onSaved });
  const stop = editor.start();
  opened.push(stop);
  // No time passes, but the first read of the draft gets its answer before the test goes on.
  await clock.advance(0);
  // A function and not a value: each call reads the state of that moment, also after later steps.
  const state = editor.store.getState;
  const tray = () => pendingList(pendingNotes.of(7)!).map(({ message }) => message);
  const view = () => draftView(state(), { queuedCount: tray().length, isPolished: false });
  return { editor, cards, onSaved, stop, state, tray, view, mode: () => view().mode.mode };
}
const wish = (message: string, dayNumber?: number) =>
  pendingNotes.change(7, (notes) =>
    restoreNotes(notes, [{ type: dayNumber ? 'day' : 'trip', message, dayNumber }]),
  );

// Pending wishes are emptied before a test, and the record of sent ones after it, once the editors
// are stopped. Typed notes are left as they are, so a test that needs them empty has to empty them
// itself.
beforeEach(() => pendingNotes.clear(7));
afterEach(async () => {
  opened.splice(0).forEach((stop) => stop());
  await kv.remove('sent_modifications_7');
});

test('wishes are sent once, their run is watched, and its result shown and saved', async () => {
  const server = backend();
  const { editor, cards, onSaved, mode, tray, state } = await open(server);
  await wish('more art');
  await wish('no hills', 2);
  expect(mode()).toBe('queued');
  editor.send();
  editor.send();
  await clock.advance(2000);
  // Two presses make one request. The wish for the trip comes first and the one for the day after
  // it, in a single message.
  expect(server.world.sent).toEqual([
    'Update the entire trip with: more art\nUpdate day 2 with: no hills',
  ]);
  expect([mode(), tray()]).toEqual(['running', []]);

  server.end('updated', { updated_at: CHANGED_AT, updated_days: [2] });
  await clock.advance(2000);
  expect([mode(), state().lastRun]).toEqual(['ai_result', 'done']);
  // updated_days holds the number 2, while open days are kept by position, hence 1. The route
  // opens too, because the run brought news and no day had been folded while it was written.
  expect(cards.store.state).toMatchObject({ routeOpen: true, expanded: new Set([1]) });

  editor.save();
  await clock.advance(0);
  expect(onSaved).toHaveBeenCalledTimes(1);
});

test('who comes to change the second day finds it open and in view', async () => {
  const { cards } = await open(backend(), 2);
  // Number 2 becomes position 1, which is opened in place of the first day and also set as the
  // goal to scroll to.
  expect(cards.store.state).toMatchObject({ expanded: new Set([1]), goal: { position: 1 } });
});

test('a refused wish is back in its field, also on a screen that was opened meanwhile', async () => {
  const server = backend();
  const first = await open(server);
  await wish('go to the moon');
  await wish('no hills', 2);
  first.editor.send();
  await clock.advance(100);
  // The screen closes while the run is still pending, so the refusal has to be dealt with by the
  // next editor, from what was stored.
  first.stop();
  await wish('and be back for dinner');
  server.end('rejected', { rejection_reason: 'Too far' });

  const second = await open(server);
  // Also after the app's end.
  typedNotes.replaceState({});
  // The memory was emptied just before, so the text can come from storage alone.
  await loadTyped(7);
  expect(typedNotes.state[7].trip).toBe('go to the moon');
  // The refused wish for the trip goes to its text field, the one for the day back into the tray,
  // behind the wish that was added during the run.
  expect(second.tray()).toEqual(['and be back for dinner', 'no hills']);
  expect(second.state()).toMatchObject({
    lastRun: 'rejected',
    rejection: { reason: 'Too far', query: 'go to the moon\nno hills' },
  });
  const third = await open(server);
  // The refusal still stands in the draft when a third screen opens. Its wishes mustn't be given
  // back a second time.
  expect(third.tray()).toHaveLength(2);

  // It doesn't spoil the next one, and what was typed beside it stays.
  keepTyped(7, { ...typedNotes.state[7], trip: 'go to the moon\nno rain' });
  await typeWish(7, 'start later');
  await typeWish(7, 'more art');
  // Neither the refused line nor “start later”, which the second wish replaced, is left. “no rain”
  // was typed by hand and survives both calls.
  expect(typedNotes.state[7].trip).toBe('no rain\nmore art');
});

test('why a wish is refused may stand in the status of its run alone, which begins late', async () => {
  const server = backend();
  const { editor, state } = await open(server);
  await wish('go to the moon');
  editor.send();
  await clock.advance(100);
  server.end('rejected');
  // The first answer has no status yet and mustn't count as the end of the run. The second has the
  // reason, which the draft itself lacks here.
  server.world.next.getDraftStatus = [
    async () => ({ status: null }),
    async () => ({ status: 'rejected', rejection_reason: 'Too far' }),
  ];
  await clock.advance(4000);
  expect(state().rejection?.reason).toBe('Too far');
});

test('a run that breaks off is told of, and its wishes are back in the tray', async () => {
  const server = backend();
  const { editor, tray, state } = await open(server);
  await wish('more art');
  editor.send();
  await clock.advance(100);
  server.world.draft = { ...server.world.draft, status: 'failed' };
  await clock.advance(2000);
  // “failed” is neither done nor rejected. As the run was followed and had wishes of its own,
  // conclude() reports a problem of sending and the request gives the wishes back.
  expect([tray(), state().problem?.of]).toEqual([['more art'], 'send']);
});

test('a refusal that other travelers help ends with them, and with no other change', async () => {
  const server = backend();
  const { editor, state } = await open(server);
  await wish('we are three');
  editor.send();
  await clock.advance(100);
  server.end('rejected', { rejection_help: { kind: 'travelers' } });
  await clock.advance(2000);
  // A new name leaves the refusal standing; a new number of adults answers it and clears it.
  editor.takeBasics({ id: 7, name: 'Roma' });
  expect(state().lastRun).toBe('rejected');
  editor.takeBasics({ id: 7, no_of_adults: 3 });
  expect(state().lastRun).toBeNull();
});

test('a wish that is so already has an answer, and is asked for no more', async () => {
  const server = backend();
  const { editor, tray, state } = await open(server);
  keepTyped(7, { ...typedNotes.state[7], trip: '' });
  await wish('no flights');
  await wish('a free day', 2);
  editor.send();
  await clock.advance(100);
  server.end('rejected', {
    rejection_reason: 'None is planned',
    rejection_help: { kind: 'is_so' },
  });
  // conclude() ends the request as done for this kind of refusal, so no wish returns to the tray
  // or the field. The run still counts as rejected, so that its reason is shown.
  await clock.advance(2000);
  expect([state().rejection?.reason, tray(), typedNotes.state[7].trip]).toEqual([
    'None is planned',
    [],
    '',
  ]);
});

test.each([
  ['got through', true],
  ['got lost', false],
])('a request whose answer is lost is not sent twice when it %s', async (_, isThere) => {
  const server = backend();
  const { editor, tray, mode, state } = await open(server);
  await wish('more art');
  server.world.next.processMessage = [
    async () => {
      if (isThere) server.process('Update the entire trip with: more art');
      // Going offline makes the read after the lost answer fail as well. That is what leaves the
      // editor behind, with nothing to tell whether the wish arrived.
      server.world.offline = true;
      throw lost();
    },
  ];
  editor.send();
  await clock.advance(0);
  expect(tray()).toEqual(['more art']);
  // Nobody knows what has become of it, so nothing is sent before the draft is read.
  expect(state()).toMatchObject({ behind: true, problem: { of: 'send' } });
  editor.send();
  await pendingNotes.change(7, (notes) => addTripNote(notes, 'no hills'));

  server.world.offline = false;
  await editor.refresh();
  // If the request arrived, its run is followed and just the later wish waits. If not, both wishes
  // for the trip stand joined in one note, and the traveller has to press send again.
  expect([mode(), tray()]).toEqual(
    isThere ? ['running', ['no hills']] : ['queued', ['more art\nno hills']],
  );
  expect(state().problem).toBeNull();
  expect(server.world.sent).toHaveLength(isThere ? 1 : 0);
});

test.each([
  ['got through', true],
  ['got lost', false],
])('what is saved as the network goes is saved once it is back: it %s', async (_, isMade) => {
  const server = backend();
  Object.assign(server.world.draft, { updated_at: CHANGED_AT, modification_source: 'manual' });
  const { editor, onSaved, state } = await open(server);
  const saves = jest.spyOn(server.api, 'applyDraft');
  server.world.next.applyDraft = [
    async () => {
      if (isMade) server.world.preference = { id: 7, updated_at: CHANGED_AT };
      server.world.offline = true;
      throw lost();
    },
  ];
  editor.save();
  await clock.advance(0);
  expect(onSaved).not.toHaveBeenCalled();
  // Still offline, so the save can be neither confirmed nor repeated and its problem stays.
  await editor.refresh();
  expect(state().problem).not.toBeNull();
  server.world.offline = false;
  await editor.refresh();
  await clock.advance(0);
  expect(onSaved).toHaveBeenCalledTimes(1);
  // After the network is back, the trip's time shows a save that got through, and one call was
  // enough. Otherwise the editor saves again by itself, which makes two.
  expect(saves).toHaveBeenCalledTimes(isMade ? 1 : 2);
  expect(state().problem).toBeNull();
});

test('a reset whose answer is lost has not failed', async () => {
  const server = backend();
  Object.assign(server.world.draft, { updated_at: CHANGED_AT, modification_source: 'manual' });
  const { editor, mode, state } = await open(server);
  server.world.next.discardChanges = [
    async () => {
      // The reset takes effect before its answer is lost. The draft can be read right after, and
      // it shows the change as made, so change() returns without a problem.
      server.world.draft = { ...server.world.draft, updated_at: SAVED_AT };
      throw lost();
    },
  ];
  editor.reset();
  await clock.advance(0);
  expect([mode(), state().problem]).toEqual(['idle', null]);
});

test('what another phone has changed before the network is back is not saved unseen', async () => {
  const server = backend();
  Object.assign(server.world.draft, { updated_at: CHANGED_AT, modification_source: 'manual' });
  const { editor, onSaved, state } = await open(server);
  server.world.offline = true;
  editor.save();
  await clock.advance(0);
  server.world.offline = false;
  // The time stays the same, so the stops alone show that this is another plan than the one the
  // traveller wanted to save.
  server.world.draft = { ...server.world.draft, day_itineraries: [day(1, ['x'])] };
  await editor.refresh();
  await clock.advance(0);
  expect(onSaved).not.toHaveBeenCalled();
  expect(state().problem?.of).toBe('save');
});

test.each([
  ['made', 'updated', null],
  ['refused', 'rejected', null],
  ['refused like the one before', 'rejected', 'rejected'],
] as const)(
  'a wish that is %s is there once, whenever the app is closed',
  async (_, end, before) => {
    // Records the storage after each write of a run, as if the app were closed at that moment, and
    // then opens the app anew from every record. The wish must turn up exactly once, or not at all
    // after it was fulfilled.
    const server = backend();
    const { world } = server;
    world.draft = { ...world.draft, status: before };
    const unsent = world.draft;
    await kv.remove('typed_modifications_7');
    typedNotes.replaceState({});
    const { editor, stop } = await open(server);
    await wish('more art');

    const keys = ['pending', 'sent', 'typed'].map((kind) => `${kind}_modifications_7`);
    const moments: { stored: (string | null)[]; isSent: boolean }[] = [];
    const look = async () =>
      void moments.push({ stored: await kv.getMany(keys), isSent: world.sent.length > 0 });
    // The real methods are taken before they are spied on, since the spies call them and then
    // record.
    const { set, remove } = kv;
    const spies = [
      jest.spyOn(kv, 'set').mockImplementation((...entry) => set(...entry).then(look)),
      jest.spyOn(kv, 'remove').mockImplementation((key) => remove(key).then(look)),
    ];
    editor.send();
    await clock.advance(100);
    server.end(end);
    await clock.advance(2000);
    stop();
    // Has to happen before the replay. The replay writes to storage too, and with the spies in
    // place each write would add a moment to the list being looped over, which would never end.
    spies.forEach((spy) => spy.mockRestore());
    const done = world.draft;

    const held: string[][] = [];
    for (const { stored, isSent } of moments) {
      // Once the request was sent, the run is taken to be over by the time the app is opened
      // again. Before that, the backend has the draft from before the request.
      world.draft = isSent ? done : unsent;
      await pendingNotes.change(7, () => readPendingModifications(JSON.parse(stored[0] ?? 'null')));
      for (const [at, key] of keys.entries()) await kv.set(key, stored[at] ?? 'null');
      typedNotes.replaceState({});
      const again = await open(server);
      await loadTyped(7);
      again.stop();
      held.push([...again.tray(), typedNotes.state[7].trip].filter(Boolean));
    }
    const expected = moments.map(({ isSent }) => (isSent && end === 'updated' ? [] : ['more art']));
    expect(held).toEqual(expected);
  },
);

test('what may have arrived is not sent again before that is known', async () => {
  const server = backend();
  const { editor, tray } = await open(server);
  await wish('more art');
  server.world.next.processMessage = [
    async () => {
      server.process('Update the entire trip with: more art');
      server.end('updated', { updated_at: CHANGED_AT });
      server.world.offline = true;
      throw lost();
    },
  ];
  editor.send();
  await clock.advance(0);
  server.world.offline = false;
  const fail = () => Promise.reject(lost());
  // The draft can be read again and looks finished, but the chat fails twice. Pressing send in
  // between mustn't send the wish again, and once the chat answers the wish leaves the tray.
  server.world.next.getChatMessages = [fail, fail];
  await editor.refresh();
  editor.send();
  await editor.refresh();
  await editor.refresh();
  expect([server.world.sent.length, tray()]).toEqual([1, []]);
});

test('a request whose answer comes later than its result has not failed', async () => {
  const server = backend();
  const { editor, state, tray } = await open(server);
  await wish('more art');
  server.world.next.processMessage = [
    async () => {
      server.process('Update the entire trip with: more art');
      server.end('updated', { updated_at: CHANGED_AT });
      throw lost();
    },
  ];
  editor.send();
  await clock.advance(0);
  // Same as before, but online: the draft read after the lost answer already has the result, so
  // the error is dropped.
  expect(state()).toMatchObject({ lastRun: 'done', problem: null });
  expect(tray()).toEqual([]);
});

test('a result that cannot be read at the end is read later, and nothing is edited before', async () => {
  const server = backend();
  server.world.draft.status = 'pending';
  const { editor, mode, view, state } = await open(server);
  expect(mode()).toBe('running');
  server.end('updated', { updated_at: CHANGED_AT });
  // The status says that the run is over, and the one read that should fetch its result fails.
  // Being behind then blocks changes until a refresh succeeds.
  server.world.next.getEditData = [() => Promise.reject(lost())];
  await clock.advance(2000);
  expect(state()).toMatchObject({ following: false, behind: true, problem: { of: 'refresh' } });
  expect(view().isManualEnabled).toBe(false);
  await editor.refresh();
  expect([mode(), state().problem]).toEqual(['ai_result', null]);
});

test('a slow answer from before the end changes nothing', async () => {
  const server = backend();
  server.world.draft.status = 'pending';
  let answerLate = (_: TripDraftStatus) => {};
  // The first question hangs while a later one finds the end. When it answers at last with
  // “pending”, the editor mustn't go back to a running state.
  server.world.next.getDraftStatus = [() => new Promise((resolve) => (answerLate = resolve))];
  const { mode } = await open(server);
  await clock.advance(2000);
  server.end('updated', { updated_at: CHANGED_AT });
  await clock.advance(2000);
  answerLate({ status: 'pending' });
  await clock.advance(0);
  expect(mode()).toBe('ai_result');
});

test('who waits in vain can look again', async () => {
  const server = backend();
  server.world.draft.status = 'pending';
  const { editor, mode, state } = await open(server);
  // Long enough for following to be given up. That leaves the editor behind, and the refresh finds
  // the draft still pending and follows it anew.
  await clock.advance(310_000);
  expect(state()).toMatchObject({ following: false, behind: true });
  await editor.refresh();
  expect([mode(), state().following]).toEqual(['running', true]);
  server.end('updated');
  await clock.advance(2000);
  expect(mode()).toBe('idle');
});

test('two quick removals take away one stop', async () => {
  const { editor, view } = await open(backend());
  const [shown] = view().days;
  editor.deleteStop(shown, 0);
  editor.deleteStop(shown, 0);
  await clock.advance(0);
  // Both calls mean index 0. Had the second one got through, b would be gone as well.
  expect(view().days[0].stops).toEqual([{ name: 'b' }, { name: 'c' }]);
  expect(view().mode.mode).toBe('manual_result');
});

describe('what another phone has changed since', () => {
  // Each letter is a stop, and its row id comes from the letter, so the same letter in another
  // list is the same row. The day's id comes from its number.
  const named = (number: number, names: string) => ({
    ...day(number, []),
    id: `day ${number}`,
    stops: [...names].map((name) => ({ id: `row ${name}`, name })),
  });
  // Opens the editor on abc and d, then swaps the backend's plan unnoticed. `shown` and `other`
  // stay the days as the traveller sees them, and edits are given in their indexes.
  async function openBoth(...now: ReturnType<typeof named>[]) {
    const server = backend();
    const { draft } = server.world;
    draft.day_itineraries = [named(1, 'abc'), named(2, 'd')];
    const one = await open(server);
    const [shown, other] = one.view().days;
    server.world.draft = { ...draft, day_itineraries: now, updated_at: CHANGED_AT };
    const plan = () => one.view().days.map(({ stops }) => stops.map(({ name }) => name).join(''));
    return { ...one, server, shown, other, plan };
  }

  test('neither days nor stops are mixed up', async () => {
    const { editor, shown, plan } = await openBoth(named(2, 'd'), named(1, 'xabc'));
    editor.deleteStop(shown, 1);
    await clock.advance(0);
    // Index 1 of the shown abc is b. In xabc its row is at 2, and that one goes.
    expect(plan()).toEqual(['d', 'xac']);
    // Past the stop that stood there, wherever it is now.
    editor.moveStop(shown, 2, 0);
    await clock.advance(0);
    expect(plan()).toEqual(['d', 'xca']);
    // Place 1 of the shown abc is the gap after a. In xca that stop is at 2, so the new one goes
    // in at 3.
    await editor.addStop(shown, { name: 'n', place_name: 'n' }, 1);
    expect(plan()).toEqual(['d', 'xcan']);
  });

  test.each([
    ['a removed stop', named(1, 'xac'), '“b” is no longer on this day.'],
    ['a removed day', named(3, 'abc'), 'This day has changed in the meantime.'],
  ])('%s is told, and nothing else is removed', async (_, now, words) => {
    const { editor, shown, plan, state } = await openBoth(now);
    editor.deleteStop(shown, 1);
    await clock.advance(0);
    expect(problemText(state().problem!, modifyTripTexts.t as never)).toMatch(words);
    expect(plan()).toEqual([now.stops.map(({ name }) => name).join('')]);
  });

  test('a day at sea loses no stop that the traveller has not seen', async () => {
    const { editor, other, server, state } = await openBoth(named(1, 'abc'), named(2, 'dx'));
    const setDayAtSea = jest.spyOn(server.api, 'setDayAtSea');
    editor.setDayAtSea(other);
    await clock.advance(0);
    expect(state().problem?.of).toBe('sea');
    expect(setDayAtSea).not.toHaveBeenCalled();
  });

  // Same row and same place as the shown d, but with a written hour. planOf compares the start of
  // written visits, so this counts as a changed plan.
  const atEight = { id: 'row d', name: 'd', visit: { from: 1200, to: 1260, is_written: true } };
  test.each<['save' | 'reset', 'applyDraft' | 'discardChanges', string, ReturnType<typeof named>]>([
    ['save', 'applyDraft', 'a removed stop', named(2, '')],
    ['save', 'applyDraft', 'another hour', { ...named(2, ''), stops: [atEight] }],
    ['reset', 'discardChanges', 'an added stop', named(2, 'dx')],
  ])('lets nobody %s (%s) before they have seen it: %s', async (press, call, _, now) => {
    const { editor, server, state } = await openBoth(named(1, 'abc'), now);
    const asked = jest.spyOn(server.api, call);
    // The first press finds a plan that nobody here has seen, shows it and sends nothing. The
    // second press is made with that plan on screen and goes through.
    editor[press]();
    await clock.advance(0);
    expect(asked).not.toHaveBeenCalled();
    expect(problemText(state().problem!, modifyTripTexts.t as never)).toMatch('Take a look');
    expect(state().draft?.day_itineraries?.[1]).toEqual(now);
    editor[press]();
    await clock.advance(0);
    expect(asked).toHaveBeenCalledTimes(1);
  });

  test('a wish for a day goes with it', async () => {
    const { editor, shown, server } = await openBoth(
      { ...named(2, 'd'), day: 1 },
      { ...named(1, 'abc'), day: 2 },
    );
    // The wish carries the id of its day. That day is now number 2, and the message has to say so,
    // though the wish was made for number 1.
    await pendingNotes.change(7, (notes) =>
      restoreNotes(notes, [{ type: 'day', dayNumber: 1, dayId: shown.id, message: 'no hills' }]),
    );
    editor.send();
    await clock.advance(0);
    expect(server.world.sent).toEqual(['Update day 2 with: no hills']);
  });

  test('what moves at the last moment is looked up again', async () => {
    const { editor, shown, server, plan } = await openBoth(named(1, 'abc'));
    server.world.next.deleteStop = [
      async () => {
        // The plan changes between the lookup and the call. After the 409, b is looked up again
        // and found at 3 in xyabc, where index 1 would have removed y.
        server.world.draft = { ...server.world.draft, day_itineraries: [named(1, 'xyabc')] };
        throw new ApiError('This day was changed', 409);
      },
    ];
    editor.deleteStop(shown, 1);
    await clock.advance(0);
    expect(plan()).toEqual(['xyac']);
  });

  test('is not taken for a change that was refused, though the network fails right then', async () => {
    const { editor, shown, server, plan, state } = await openBoth(named(1, 'abc'));
    server.world.next.deleteStop = [
      async () => {
        server.world.draft = { ...server.world.draft, updated_at: '2027-05-01T12:00:00Z' };
        // Queued here so that it hits the read that follows the refusal. A 409 is a clear no, so
        // the problem must be told even though the editor can't see the newer draft.
        server.world.next.getEditData = [() => Promise.reject(lost())];
        throw new ApiError('This day was changed', 409);
      },
    ];
    editor.deleteStop(shown, 1);
    await clock.advance(0);
    expect([plan(), state().problem?.of]).toEqual([['abc'], 'delete']);
  });
});

test('an edit that is refused while nothing has moved is sent once, and the reason is told', async () => {
  const server = backend();
  const { editor, view, state } = await open(server);
  const error = 'This place is on that day already';
  const refuse = jest.fn(() => Promise.reject(new ApiError(error, 409, { error })));
  // More refusals than needed, so that a repeated call would be refused and counted too. The plan
  // is unchanged after the first, so looking the place up again would bring nothing new.
  server.world.next.addStop = [refuse, refuse, refuse];
  await editor.addStop(view().days[0], { name: 'a', place_name: 'a' }, 0).catch(() => undefined);
  expect(problemText(state().problem!, modifyTripTexts.t as never)).toBe(error);
  expect(refuse).toHaveBeenCalledTimes(1);
});

test.each([
  ['was made', [{ name: 'c' }], null],
  ['was not', [{ name: 'a' }, { name: 'b' }, { name: 'c' }], { of: 'delete' }],
])('an edit whose answer is lost is shown when it %s', async (_, stops, problem) => {
  const server = backend();
  const { editor, view, state } = await open(server);
  server.world.next.deleteStop = [
    async () => {
      if (!problem)
        Object.assign(server.world.draft, {
          day_itineraries: [{ day: 1, stops }],
          updated_at: CHANGED_AT,
        });
      throw lost();
    },
  ];
  editor.deleteStop(view().days[0], 0);
  await clock.advance(0);
  expect(view().days[0].stops).toEqual(stops);
  expect(state()).toMatchObject({ doing: null, behind: false });
  expect(state().problem?.of).toBe(problem?.of);
});

test('a draft that is busy because of another phone is followed, and the wishes wait', async () => {
  const server = backend();
  const { editor, mode, tray, state } = await open(server);
  await wish('more art');
  server.process('From the other phone');
  server.world.next.processMessage = [() => Promise.reject(new ApiError('Busy', 423))];
  editor.send();
  await clock.advance(0);
  // The draft that is read after the 423 is pending, so it is followed as a run and no lock is
  // held. The wish wasn't part of that run and stays in the tray.
  expect([mode(), tray(), state().lockHeld]).toEqual(['running', ['more art'], false]);
  server.end('updated', { updated_at: CHANGED_AT });
  await clock.advance(2000);
  expect([mode(), tray()]).toEqual(['queued', ['more art']]);
});

test('a trip that is being polished is locked until a little after', async () => {
  const server = backend();
  server.world.draft.updated_at = CHANGED_AT;
  server.world.draft.modification_source = 'ai';
  const { editor, state, onSaved } = await open(server);
  server.world.next.applyDraft = [() => Promise.reject(new ApiError('Polishing', 423))];
  editor.save();
  await clock.advance(0);
  expect(state()).toMatchObject({ lockHeld: true, doing: null });
  // The refusal has started a hold of 15 seconds. Polishing stops that timer, so the lock outlasts
  // the 20 seconds, and its end starts a new hold: still locked after 14 seconds, free after 15.
  editor.setPolishing(true);
  await clock.advance(20_000);
  editor.setPolishing(false);
  await clock.advance(14_000);
  expect(state().lockHeld).toBe(true);
  await clock.advance(1000);
  expect(state().lockHeld).toBe(false);
  editor.save();
  await clock.advance(0);
  expect(onSaved).toHaveBeenCalled();
});

test('days that are written close once, and are followed while one of them is rewritten', async () => {
  const server = backend();
  const { draft } = server.world;
  const inWork = (texts: string) => ({
    ...draft,
    status: 'translating',
    day_itineraries: [{ ...day(1, ['a']), details: texts }, day(2, ['d'])],
    finishing: {
      draft_ready: true,
      running: true,
      deadline_at: new Date(clock.now() + 60_000).toISOString(),
      tasks: [{ kind: 'describe_day', day: 1 }],
    },
  });
  draft.status = 'pending';
  const { cards, mode, view } = await open(server);
  // Both answers name day 1 as a task, but with other texts, and its mark goes from writing to
  // ready.
  server.world.next.getDraftStatus = [async () => inWork('- a'), async () => inWork('**a**')];
  expect(cards.store.state.expanded).toEqual(new Set([0]));
  await clock.advance(2000);
  expect([mode(), view().marks.finishing.get(1)]).toEqual(['finishing', 'writing']);
  expect(cards.store.state.expanded).toEqual(new Set());
  // The traveller opens the day again by hand. The next progress mustn't close it, as days are
  // folded once in a run.
  cards.toggle(0);
  await clock.advance(2000);
  expect([view().marks.finishing.get(1), cards.store.state.expanded]).toEqual([
    'ready',
    new Set([0]),
  ]);

  server.end('updated', {
    day_itineraries: [{ ...day(1, ['a']), description_status: 'regenerating' }],
  });
  await clock.advance(2000);
  server.world.draft = { ...server.world.draft, day_itineraries: [day(1, ['new'])] };
  // The run is over, but the day's description is still being made, so the draft is read again
  // without anyone asking and the new stops appear.
  await clock.advance(3000);
  // Position 0 has the stops of the later draft, which shows that the whole plan was taken over
  // and not just its texts.
  expect(view().days[0].stops).toEqual([{ name: 'new' }]);
});
