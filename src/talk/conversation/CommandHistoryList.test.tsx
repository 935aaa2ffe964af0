import { act, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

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

test('all stands in the order of its time, which is told once a minute', async () => {
  render(
    <CommandHistoryList
      history={[
        turn('Third', noon + 5 * MINUTE),
        turn('Second', noon + 10_000),
        turn('First', noon),
      ]}
      notice={{ at: noon + MINUTE, view: <Text>Notice</Text> }}
      writing={{ request: 'Fourth', text: 'So far' }}
      plannedTrips={{}}
      isSignedIn
      hasAccount
      contextChangeItemId={null}
      onContextChange={deed}
      onRerun={deed}
      onRunCommand={deed}
      onPlayAgain={deed}
      onOpenPlannedTrip={deed}
      onSignInForPlannedTrip={deed}
      onSignInForPlanLimit={deed}
    />,
  );
  // The downloads are read.
  await act(async () => {});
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
