import { act, render, screen } from '@testing-library/react-native';
import type { ComponentProps } from 'react';
import { Text } from 'react-native';

import { setLocale } from '@/core/texts/texts';
import { clock } from '@/platform/clock/clock';
import * as reader from '@/platform/reader/announce';

import type { VoicePlannedTrip } from '../plans/voicePlan.types';
import { CommandHistoryList } from './CommandHistoryList';

const MINUTE = 60_000;
const noon = new Date().setHours(12, 0, 0, 0);
const turn = (text: string, timestamp: number) => ({
  id: String(timestamp),
  timestamp,
  text,
  command: 'ShowDownloads',
  success: true,
  reply: { text: 'Done' },
});
const deed = () => undefined;
const deeds = {
  onContextChange: deed,
  onRerun: deed,
  onRunCommand: deed,
  onPlayAgain: deed,
  onOpenPlannedTrip: deed,
  onSignInForPlannedTrip: deed,
  onSignInForPlanLimit: deed,
};
type Shown = Partial<ComponentProps<typeof CommandHistoryList>> &
  Pick<ComponentProps<typeof CommandHistoryList>, 'history'>;
async function show(props: Shown) {
  render(
    <CommandHistoryList
      plannedTrips={{}}
      isSignedIn
      hasAccount
      contextChangeItemId={null}
      {...deeds}
      {...props}
    />,
  );
  // The downloads are read.
  await act(async () => {});
}

test('all stands in the order of its time, which is told once a minute', async () => {
  await show({
    history: [turn('Third', noon + 5 * MINUTE), turn('Second', noon + 10_000), turn('First', noon)],
    notice: { at: noon + MINUTE, view: <Text>Notice</Text> },
    writing: { request: 'Fourth', text: 'So far' },
  });
  const shown = screen.getAllByText(/^(First|Second|Third|Fourth|Notice|So far …|12:0\d)$/);
  expect(shown.map(({ props }) => props.children).flat()).toEqual([
    '12:00',
    'First',
    'Second',
    'Notice',
    '12:05',
    'Third',
    'Fourth',
    'So far …',
  ]);
});

test('a conversation that stays open follows the day and the language', async () => {
  const said = turn('Plan 3 days in Rome', clock.now());
  const plan = {
    ...said,
    historyId: said.id,
    phase: 'planned',
    name: 'Roman days',
    href: '/trip/7',
  };
  await show({ history: [said], plannedTrips: { [said.id]: plan as unknown as VoicePlannedTrip } });
  screen.getByText(/^\d\d:\d\d$/);
  screen.getByText(/^Planned .*Roman days/);
  await act(() => clock.advance(24 * 60 * MINUTE));
  screen.getByText(/^[A-Z].*, \d\d:\d\d$/);
  act(() => setLocale('de'));
  expect(screen.queryByText(/^Planned/)).toBeNull();
  screen.getByText(/Roman days/);
});

test('a request can be tried again only where it stands last', async () => {
  const ask = (minute: number, more = {}) => ({
    ...turn('Plan 3 days in Rome', noon + minute * MINUTE),
    ...more,
  });
  const failed = { success: false, errorKind: 'network' };
  const twice = [ask(1, failed), ask(0, failed)];
  const last = [`history-rerun-${twice[0].id}`];
  const offered = async (props: Shown) => {
    await show(props);
    return screen.queryAllByTestId(/^history-rerun-/).map((chip) => chip.props.testID);
  };
  expect(await offered({ history: twice })).toEqual(last);
  // It had to wait for another trip.
  expect(await offered({ history: [ask(2, { success: false }), ...twice] })).toEqual(last);
  const writing = { request: 'Plan 3 days in Rome', text: 'So far' };
  expect(await offered({ history: twice, writing })).toEqual([]);
  expect(await offered({ history: [ask(2), ...twice] })).toEqual([]);
});

test('whoever listens hears an answer as it comes, and no older one', async () => {
  const announce = jest.spyOn(reader, 'announce').mockImplementation();
  const now = clock.now();
  const old = { ...turn('Second', now - 60 * MINUTE), reply: { text: 'Long ago' } };
  await show({ history: [turn('First', now), old] });
  expect(announce.mock.calls).toEqual([['Done']]);
});
