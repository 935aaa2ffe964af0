/*
 * Renders the list of days from small made-up drafts and checks what it shows, which buttons it
 * offers and which edits it asks for. In most tests the callbacks only write down what was asked,
 * so nothing changes until the test itself hands in new days or a new state. The test that adds a
 * place is different: it has its own screen, a scripted backend and an edit that can be refused.
 */
import { Told } from '@/core/client/failure';
import { act, fireEvent, render, screen, within } from '@testing-library/react-native';
import { useState } from 'react';

import { ApiError } from '@/core/client/apiError';
import { chinaStore } from '@/core/client/knownInChina';
import { scriptBackend } from '@/core/client/scriptedBackend';
import { DialogHost } from '@/core/ui/dialog';
import { clock } from '@/platform/clock/clock';
import * as reader from '@/platform/reader/announce';
import type { RawDraftDay } from '@/records/draft';

import type { DraftDay, DraftEdits } from '../draft/draftDay.types';
import { resolveDraftDays } from '../draft/draftDays';
import type { DayChangeSummary, DayFinishState } from '../draft/finishing';
import { ItineraryPreview } from './ItineraryPreview';
import type { ItineraryPreviewProps } from './itineraryPreview.types';

// The hook does nothing here, so these tests say nothing about leaving.
jest.mock('@/core/ui/useOnLeaving', () => ({ useOnLeaving: () => undefined }));

/**
 * One stop for each letter, with ids from 1: 'ABC' gives A 1, B 2 and C 3. Two days made this way
 * share ids.
 */
const stopsOf = (names: string) => [...names].map((name, i) => ({ id: i + 1, name }));
/**
 * The days are called D1, D2 and so on, unless a day brings its own name, which is spread last and
 * wins.
 */
const daysOf = (...days: RawDraftDay[]) =>
  resolveDraftDays({
    id: 1,
    day_itineraries: days.map((day, i) => ({ name: `D${i + 1}`, ...day })),
  }).days;

const button = (name: string | RegExp) => screen.getByRole('button', { name });
const press = (name: string | RegExp) => fireEvent.press(button(name));
/**
 * A button without an accessibility state counts as enabled.
 */
const isOff = (name: string | RegExp) => button(name).props.accessibilityState?.disabled === true;
/**
 * Wrapped in act so that state set by timers is rendered before the next check.
 */
const advance = (ms: number) => act(() => clock.advance(ms));

/** Shows the list with all days open, and notes what it asks for. */
function show(props: Partial<ItineraryPreviewProps> & Pick<ItineraryPreviewProps, 'days'>) {
  const asked: unknown[][] = [];
  const note =
    (what: string) =>
    (...rest: unknown[]) =>
      void asked.push([what, ...rest]);
  // Notes the day by its position instead of the whole object, which keeps the expected calls
  // short: ['move', 0, 2, 1] is the first day, from index 2 to 1.
  const noteEdit =
    (what: string) =>
    ({ position }: DraftDay, ...rest: unknown[]) =>
      note(what)(position, ...rest);
  const edits: DraftEdits = {
    editing: false,
    moveStop: noteEdit('move'),
    deleteStop: noteEdit('delete'),
    setDayAtSea: noteEdit('sea'),
    addStop: async (...rest) => noteEdit('add')(...rest),
  };
  // Later props win over earlier ones. Each update starts again from the props given to show, so
  // what one update changed is gone in the next unless it is passed again.
  const all = (more: Partial<ItineraryPreviewProps>) => (
    <>
      <ItineraryPreview
        expanded={new Set(props.days.keys())}
        onToggleDay={note('toggle')}
        edits={edits}
        hideDayMaps
        {...props}
        {...more}
      />
      <DialogHost />
    </>
  );
  const { rerender } = render(all({}));
  return {
    asked,
    edits,
    update: (more: Partial<ItineraryPreviewProps>) => rerender(all(more)),
  };
}

test('stops are moved and removed by hand, one edit at a time', async () => {
  const days = daysOf({ stops: stopsOf('ABC') });
  const { asked, edits, update } = show({ days });
  // The first stop has no way up and the last none down, which leaves four buttons for three
  // stops.
  const moves = screen.getAllByRole('button', { name: /^Move/ });
  expect(moves.map((one) => one.props.accessibilityLabel)).toEqual([
    'Move A down',
    'Move B up',
    'Move B down',
    'Move C up',
  ]);
  press('Move C up');
  // The move was only written down. This plays the part of a screen that is still saving it, and
  // every kind of edit must wait.
  update({ edits: { ...edits, editing: true } });
  expect(['Move B up', 'Remove A', 'Add Stop'].map(isOff)).toEqual([true, true, true]);
  const [a, b, c] = stopsOf('ABC');
  // Set before the new order comes in, because the announcement is made in an effect of that
  // update.
  const says = jest.spyOn(reader, 'announce');
  // C arrives at index 1, the target of its move, and editing is false again as the default edits
  // are back. Both are needed for the announcement.
  update({ days: daysOf({ stops: [a, c, b] }) });
  press('Remove B');
  press('Cancel');
  expect(says.mock.calls).toEqual([['C is now stop 2 of 3']]);
  await advance(1000);
  press('Remove B');
  press('Delete');
  // The cancelled removal left no trace. B is deleted at index 2, its place in the new order, not
  // at index 1 where it began.
  expect(asked).toEqual([
    ['move', 0, 2, 1],
    ['delete', 0, 2],
  ]);
  // The first days are back and no edit is under way, so this flag alone turns the buttons off.
  update({ manualEnabled: false });
  expect(isOff('Remove A')).toBe(true);
});

test('nothing is moved past a train or the night, and what has got between two stations gets out', () => {
  const [from, museum, to, square, café, hotel] = stopsOf('FMTSCH');
  const station = { types: ['train_station'] };
  const arrival = { ...station, visit: { from: 645, to: 645, way: 95 } };
  const journey = [
    { ...from, ...station },
    { ...to, ...arrival },
  ];
  const sights = [square, café, { ...hotel, type: 'sleep' }];
  const { update } = show({ days: daysOf({ stops: [...journey, ...sights] }) });
  const moves = () =>
    screen.getAllByRole('button', { name: /^Move/ }).map((one) => one.props.accessibilityLabel);
  // The stations and the night have no buttons. S comes right after the arrival and can only go
  // down, C right before the night and can only go up.
  expect(moves()).toEqual(['Move S down', 'Move C up']);
  // The buttons of M come first because the station before it has none. It may leave in both
  // directions, past either station.
  update({ days: daysOf({ stops: [journey[0], museum, journey[1], ...sights] }) });
  expect(moves().slice(0, 2)).toEqual(['Move M up', 'Move M down']);
});

test('a closed day says what the assistant has done with it, an open one which stops', () => {
  const change = (more: Partial<DayChangeSummary>): DayChangeSummary => ({
    added: [],
    removed: [],
    movedTo: {},
    names: {},
    hours: [],
    ...more,
  });
  const days = daysOf(
    { name: 'Day 1: Harbour', stops: stopsOf('AB') },
    {
      details: '# Rome\n- **Colosseum**\nA **slow** day',
      stops: [
        { name: 'Hotel', type: 'start' },
        { name: 'Colosseum', type: 'visit' },
        { name: 'Inn', type: 'sleep' },
      ],
    },
    { details: 'Old words' },
    { at_sea: true, stops: [] },
  );
  // Keyed by the number of the day, as finishing is, while expanded goes by position: day 1 is
  // position 0.
  const changes = new Map([
    [
      1,
      change({
        added: ['b'],
        removed: ['d:1', 'd:2'],
        movedTo: { 'd:2': 3 },
        names: { 'd:1': 'Quay', 'd:2': 'Fort' },
      }),
    ],
    [2, change({})],
    [3, change({})],
  ]);
  const finishing = new Map<number, DayFinishState>([
    [2, 'missing'],
    [3, 'writing'],
  ]);
  const marks = { updated: [1], changes, finishing };
  const { asked, update } = show({ days, marks, expanded: new Set() });
  button('Day 1, Harbour, 2 stops');
  button('Day 4, D4, At sea');
  // Two stops left the day, but d:2 is counted as moved because movedTo names its new day. Only
  // d:1 remains as removed.
  expect(screen.getByTestId('day-summary-1')).toHaveTextContent(
    'Updated · + 1 place · 1 removed · 1 moved to another dayShow',
  );
  // The summary has lost the heading and the markdown signs, and of the three stops it names the
  // visit but neither the start nor the night.
  expect(screen.getByTestId('day-summary-2')).toHaveTextContent(
    'Not written in timeA slow day ColosseumShow',
  );
  expect(screen.getByTestId('day-summary-3')).toHaveTextContent('Writing…');
  press('Show: Day 1');
  expect(asked).toEqual([['toggle', 0]]);

  // Positions 0 and 2 are days 1 and 3.
  update({ expanded: new Set([0, 2]) });
  expect(screen.getByTestId('day-removed-1')).toHaveTextContent('Removed: Quay · Fort → Day 3');
  // The id holds the day's number and the stop's index. B is marked although the change spells it
  // in lower case.
  screen.getByTestId('day-added-stop-1-1');
  expect(screen.queryByTestId('day-added-stop-1-0')).toBeNull();
  // Day 3 is open but still being written, so its former text stays hidden.
  expect(screen.queryByText('Old words')).toBeNull();
});

test('a day of a cruise becomes a day at sea, and a port day only with a stop', async () => {
  const cruise = { overnight_aboard: true };
  const days = daysOf(
    { ...cruise, stops: stopsOf('Q') },
    { ...cruise, stops: stopsOf('ABCDE') },
    { ...cruise, stops: [] },
    { ...cruise, at_sea: true },
    { stops: stopsOf('Z') },
  );
  const { asked, edits, update } = show({ days });
  const switches = screen.getAllByRole('switch');
  const isOn = (at: number) => screen.getAllByRole('switch')[at].props.accessibilityState?.checked;
  // Five days give three switches, for positions 1 to 3. The first day and the one not spent on
  // board have none.
  expect(switches).toHaveLength(3);
  // Day 3 has no stops and is passed over: the ship comes from the last stop of day 2 and goes to
  // the first of day 5.
  screen.getByText('No port today. The ship sails from E to Z.');

  fireEvent.press(switches[0]);
  screen.getByText('This removes its 5 stops: A, B, C and 2 more.');
  press('Remove stops');
  expect(asked).toEqual([['sea', 1]]);
  // A day without stops has nothing to lose, so the edit goes out without a question.
  fireEvent.press(switches[1]);
  expect(asked).toEqual([
    ['sea', 1],
    ['sea', 2],
  ]);
  // The days are still the old ones. The switch is on only because the change was asked for and an
  // edit is under way.
  update({ edits: { ...edits, editing: true } });
  expect(isOn(1)).toBe(true);
  // It was refused.
  update({});
  expect([isOn(0), isOn(1), isOn(2)]).toEqual([false, false, true]);

  // Day 4 is already at sea, so its switch opens the sheet for a stop. It shows as off while the
  // sheet is open, goes back on cancel, and no edit is sent.
  fireEvent.press(screen.getAllByRole('switch')[2]);
  await screen.findByText('Day 4 stays a day at sea until you add a stop.');
  expect(isOn(2)).toBe(false);
  press('Cancel');
  expect(isOn(2)).toBe(true);
  expect(asked).toHaveLength(2);
});

test('one note is written at a time, and a queued one can be changed or dropped', () => {
  const days = daysOf({}, {}, {});
  const asked: unknown[][] = [];
  const notes = {
    enabled: true,
    queued: { 2: `${'x'.repeat(58)} and more` },
    add: (...note: unknown[]) => void asked.push(note),
    remove: (day: number) => void asked.push([day]),
  };
  const { update } = show({ days, notes, expanded: new Set() });
  const field = () => screen.getByLabelText('e.g. Start later, add a food stop…');
  // The 67 characters are cut to 58 and an ellipsis here, but the field opens with the whole text.
  screen.getByText(`${'x'.repeat(58)}…`);
  const openers = () => screen.getAllByRole('button', { name: 'Add a note for this day' });
  fireEvent.press(openers()[0]);
  fireEvent.changeText(field(), 'Unsent');
  press(/^Queued/);
  expect(field().props.value).toBe(notes.queued[2]);
  fireEvent.press(openers()[2]);
  expect(field().props.value).toBe('');
  fireEvent.changeText(field(), ' Later ');
  press('Add to request');
  expect(screen.queryByText('Note for this day')).toBeNull();
  fireEvent.press(openers()[0]);
  // What was typed for day 1 outlived the notes opened for two other days.
  expect(field().props.value).toBe('Unsent');
  press('Dismiss');

  update({ notes: { ...notes, enabled: false } });
  // A queued note can no longer be opened for change, but it can still be taken back.
  expect([/^Queued/, 'Remove note'].map(isOff)).toEqual([true, false]);
  press('Remove note');
  // The spaces around 'Later' are gone, and the dismissed text was never sent.
  expect(asked).toEqual([[3, 'Later'], [2]]);
});

test('a place is found and added where it fits, and what was chosen stays when that fails', async () => {
  const answer = { isInChina: false, location: null, detectionMethod: 'default' } as const;
  chinaStore.state = { answer: { ...answer, timestamp: clock.now() } };
  const suggestion = {
    placePrediction: { placeId: 'p1', structuredFormat: { mainText: { text: 'Lello' } } },
  };
  const { calls } = scriptBackend({
    'POST /v1/places:autocomplete': [200, { suggestions: [suggestion] }],
    'GET /maps/api/geocode/json': [
      200,
      { results: [{ geometry: { location: { lat: 41.1, lng: -8.2 } } }] },
    ],
  });
  const at = (lng: number, name: string) => ({ name, latitude: 41.1, longitude: lng });
  // The stops lie on one latitude, going west. The place found at -8.2 fits between B at -8.1 and
  // C at -8.3, which is index 2 and shown as stop #3.
  const days = daysOf({ stops: [at(-8, 'A'), at(-8.1, 'B'), at(-8.3, 'C'), at(-8.4, 'D')] });
  const sent: unknown[][] = [];
  // Read at the moment of each call, so the test can change the outcome without rendering again.
  let refusal: Error | null = new Told('Day 1 is full');
  function Screen() {
    const [edits] = useState<DraftEdits>(() => ({
      editing: false,
      moveStop: () => {},
      deleteStop: () => {},
      setDayAtSea: () => {},
      addStop: async (...stop) => {
        sent.push(stop);
        if (refusal) throw refusal;
      },
    }));
    return (
      <ItineraryPreview
        days={days}
        region="Porto"
        expanded={new Set([0])}
        onToggleDay={() => {}}
        edits={edits}
        hideDayMaps
      />
    );
  }
  render(<Screen />);
  press('Add Stop');
  await screen.findByText('Will be added as stop #4');
  // The day has an 'Add Stop' button too, so the one that submits is looked for inside the sheet.
  const sheet = () => within(screen.getByTestId('add-stop-modal-sheet'));
  const submit = () => sheet().getByRole('button', { name: 'Add Stop' });
  expect(submit().props.accessibilityState?.disabled).toBe(true);
  fireEvent.changeText(screen.getByLabelText('Search for a place'), 'Lel');
  await advance(300);
  press('Lello');
  // Sights as well as towns.
  expect(calls[0].body).not.toHaveProperty('includedPrimaryTypes');
  await advance(0);
  screen.getByText('Will be added as stop #3');
  // The chosen place stays while the traveller looks on.
  fireEvent.changeText(screen.getByLabelText('Search for a place'), 'L');
  fireEvent.press(submit());
  await screen.findByText('Day 1 is full');
  // The message in the body is what the traveller reads, not the 'Locked' of the error itself.
  refusal = new ApiError('Locked', 423, { message: 'Your plan is being polished' });
  fireEvent.press(submit());
  await advance(0);
  screen.getByText('Your plan is being polished');
  refusal = null;
  fireEvent.press(submit());
  await advance(0);
  await advance(1000);
  expect(screen.queryByTestId('add-stop-modal-sheet')).toBeNull();
  const lello = { name: 'Lello', place_name: 'Lello', place_id: 'p1', region: 'Porto' };
  const stop = [days[0], { ...lello, latitude: 41.1, longitude: -8.2 }, 2];
  // Three equal calls: neither refusal lost the place or its position. The suggestion has no
  // region, so the trip's is used.
  expect(sent).toEqual([stop, stop, stop]);
});
