/*
 * Renders the assistant's components and checks them by what is seen, read out and called back.
 * Parents are played by small helpers that render again with other props, since much of the
 * behaviour shows only between two renders. Visible text is compared through `textOf`, which drops
 * the invisible direction marks.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { setLocale } from '@/core/texts/texts';
import * as reader from '@/platform/reader/announce';

import type { DayFinishState } from '../draft/finishing';
import type { NuviRow } from '../draft/nuviReport';
import { assistantTexts } from './assistantTexts';
import { hoursText } from './entryWords';
import { ModifyNoteInput } from './ModifyNoteInput';
import { ModifyStatusCard } from './ModifyStatusCard';
import { CRUISE_NOTE_CHIPS, TRIP_NOTE_CHIPS } from './noteChips';
import { NuviCard } from './NuviCard';
import { RequestTray } from './RequestTray';

// The hook does nothing here, so leaving plays no part in these tests.
jest.mock('@/core/ui/useOnLeaving', () => ({ useOnLeaving: () => undefined }));

test('a note is made of own words and suggestions, and is handed on without blanks around it', async () => {
  const sent = jest.fn();
  function Page({ disabled = false, folded = false }) {
    // Blank but not empty, so the first press on the button shows that blanks alone are not sent.
    const [note, setNote] = useState('  ');
    return (
      <ModifyNoteInput
        value={note}
        onChangeText={setNote}
        onSubmit={sent}
        variant="hero"
        placeholder="Your wish"
        chips={TRIP_NOTE_CHIPS}
        extraChips={CRUISE_NOTE_CHIPS}
        disabled={disabled}
        folded={folded}
      />
    );
  }
  const { rerender } = render(<Page />);
  // Lets pending asynchronous updates finish inside `act` before anything is pressed.
  await act(async () => {});
  const press = (name: string) => fireEvent.press(screen.getByLabelText(name));
  press('Add to request');
  expect(sent).not.toHaveBeenCalled();

  fireEvent.changeText(screen.getByLabelText('Your wish'), 'No hills! ');
  press('Less walking');
  press('Add a day at sea');
  // The 2 counts the chosen suggestions from both groups; the traveller's own sentence is not
  // counted.
  press('Add to request · 2');
  // After "No hills!" a blank is enough, while "Less walking" has no closing sign and gets ". "
  // before the next sentence.
  expect(sent).toHaveBeenLastCalledWith('No hills! Less walking. Add a day at sea');

  // While disabled, neither chips nor sending respond, but the note can still be cleared.
  rerender(<Page disabled />);
  press('Less walking');
  press('Add to request · 2');
  expect(sent).toHaveBeenCalledTimes(1);
  press('Clear');
  expect(screen.getByLabelText('Your wish').props.value).toBe('');

  // Folded, the suggestions stay away until the field has the focus.
  rerender(<Page folded />);
  expect(screen.queryByLabelText('Less walking')).toBeNull();
  fireEvent(screen.getByLabelText('Your wish'), 'focus');
  press('Less walking');
  press('Add to request');
  expect(sent).toHaveBeenLastCalledWith('Less walking');
});

test('queued notes lead to their days, also while none can be removed', () => {
  const opened = jest.fn();
  const removed = jest.fn();
  // The message is longer than 48, so its first 47 characters are taken: 46 letters and a blank,
  // which is trimmed before the ellipsis.
  const trip = { type: 'trip' as const, message: `${'x'.repeat(46)} 😀 and so on`, timestamp: 1 };
  const day = { type: 'day' as const, dayNumber: 3, message: 'Later', timestamp: 1 };
  const tray = (disabled: boolean) => (
    <RequestTray items={[trip, day]} onRemove={removed} onPressDay={opened} disabled={disabled} />
  );
  const { rerender } = render(tray(true));
  screen.getByText('Your request · 2');
  screen.getByText(`${'x'.repeat(46)}…`);
  // The pattern finds the notes as well as their remove buttons, since both labels have a colon
  // before the scope or message.
  const pressAll = () =>
    screen.getAllByLabelText(/: /).forEach((element) => fireEvent.press(element));
  pressAll();
  // The note for the whole trip was pressed too, but has no day to open.
  expect(opened.mock.calls).toEqual([[3]]);
  expect(removed).not.toHaveBeenCalled();
  rerender(tray(false));
  pressAll();
  expect(removed.mock.calls).toEqual([[trip], [day]]);
});

test('days are ticked off in their places, and each is read out once', () => {
  const announce = jest.spyOn(reader, 'announce').mockImplementation();
  const opened = jest.fn();
  const day = (number: number, more = {}): NuviRow => ({
    kind: 'day',
    day: number,
    title: '',
    added: 0,
    removed: 0,
    movedIn: [],
    hours: [],
    ...more,
  });
  const card = (rows: NuviRow[], states: [number, DayFinishState][], done = false) => (
    <NuviCard
      phase={done ? 'done' : 'finishing'}
      line="Working…"
      rows={rows}
      dayStates={new Map(states)}
      onOpenDay={opened}
    />
  );
  const lines = () => screen.getAllByText(/^(Day|Whole trip)/).map(textOf);

  // The states come as 4, 2, 3 and the lines still stand in the order of the days. What is there
  // at first is not announced.
  const { rerender } = render(
    card(
      [day(4)],
      [
        [4, 'ready'],
        [2, 'writing'],
        [3, 'writing'],
      ],
    ),
  );
  expect(lines()).toEqual(['Day 2', 'Day 3', 'Day 4']);
  expect(announce).not.toHaveBeenCalled();

  const second = day(2, {
    title: 'Old town',
    added: 2,
    removed: 1,
    movedIn: [{ name: 'Tower', from: 4 }],
  });
  const warning: NuviRow = { kind: 'warning', code: 'new', day: null, detail: null };
  rerender(card([second, day(4)], [[3, 'writing']]));
  // Day 2 drops out for one render and comes back in the next. It must not be announced a second
  // time.
  rerender(card([day(4)], [[3, 'writing']]));
  // The same warning twice is one line.
  const later = day(4, { title: 'Hills', hours: ['20:00 Dinner'] });
  const moved = day(5, { title: 'River', movedIn: [{ name: 'Bridge', from: 4 }] });
  rerender(card([second, later, moved, warning, warning], [[3, 'missing']], true));
  expect(lines()).toEqual([
    'Day 2',
    'Day 3’s description couldn’t be finished — you can ask Nuvi again.',
    'Day 4',
    'Day 5',
    'Whole trip: still needs a look',
  ]);
  // With counts to tell, the spoken words leave out where stops came from, while the visible line
  // still shows it.
  const told = 'Day 2 updated: Old town, 2 added, 1 removed';
  expect(textOf(screen.getByLabelText(told))).toBe('Day 2 · Old town · +2 −1 (Tower, from Day 4)');
  expect(textOf(screen.getByLabelText(/^Day 4: Now/))).toBe('Day 4 · Now: 20:00 Dinner');
  screen.getByLabelText('Day 5, River, Bridge, from Day 4');
  // Lines that arrive in the same render are joined into one announcement. Day 4 is missing from
  // it although its words changed, because its line was there from the start.
  expect(announce.mock.calls.flat()).toEqual([
    told,
    `${lines()[1]}. Day 5, River, Bridge, from Day 4. ${lines()[4]}`,
  ]);
  // The warning for the whole trip is pressed as well, but it has no day and calls nothing.
  screen.getAllByText(/^(Day|Whole trip)/).forEach((line) => fireEvent.press(line));
  expect(opened.mock.calls).toEqual([[2], [3], [4], [5]]);
});

test('in Arabic each hour stands before its own stop, whatever letters that is written in', () => {
  setLocale('ar');
  // The last entry doesn't begin with an hour, so it is isolated as one piece, its number
  // included.
  const hours = ['10:30 فلورنسا بالقطار', '11:35–12:20 Museo Galileo', 'Uffizi: −20'];
  // Whatever is between two marks keeps its direction; around them, all goes from right to left.
  expect(
    hoursText(hours, assistantTexts.t)
      .replace(/\u2068/g, '<')
      .replace(/\u2069/g, '>'),
  ).toBe('الآن: <10:30>\u00a0<فلورنسا بالقطار>، <11:35–12:20>\u00a0<Museo Galileo>، <Uffizi: −20>');
  // The locale is shared state, and the tests below look for English words.
  setLocale('en');
});

/** What stands there, without the marks that keep numbers in order. */
function textOf(element: { children: unknown[] }): string {
  // Nested texts are joined in order, and hard blanks become plain ones so that the expected
  // strings can be typed normally.
  return element.children
    .map((child) => (typeof child === 'string' ? child : textOf(child as typeof element)))
    .join('')
    .replace(/[\u2066-\u2069]/g, '')
    .replace(/\u00a0/g, ' ');
}

test('the answer to a question is no failed change', () => {
  const failure = 'Nuvi couldn’t make that change';
  const { rerender } = render(<ModifyStatusCard detail="MAAT is open on Mondays." />);
  screen.getByText('MAAT is open on Mondays.');
  expect(screen.queryByText(failure)).toBeNull();
  rerender(<ModifyStatusCard />);
  screen.getByText(failure);
});

test('a refusal leads to where the wish comes true, if anywhere', () => {
  const onHelp = jest.fn();
  const { rerender } = render(<ModifyStatusCard help="is_so" onHelp={onHelp} />);
  // This kind has no way out in the card's table, so there is no button even though a handler is
  // given.
  expect(screen.queryByRole('button')).toBeNull();
  rerender(<ModifyStatusCard help="stay" onHelp={onHelp} />);
  fireEvent.press(screen.getByRole('button', { name: 'Choose another hotel' }));
  expect(onHelp).toHaveBeenCalled();
});
