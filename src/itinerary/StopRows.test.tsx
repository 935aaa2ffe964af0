/*
 * Renders nine stops, starts a removal of one that is folded away, and checks that its row comes
 * into view and then tells of the result. The real `useStopEdit` runs with a stubbed source for
 * the day, so hook and rows are tested together.
 */
import { act, render, screen } from '@testing-library/react-native';

import { clock } from '@/platform/clock/clock';

import { StopRows } from './StopRows';
import { type StopEditHandle, useStopEdit } from './stopEdit/useStopEdit';

test('a long day shows what becomes of a stop, however far down it stands', async () => {
  const destinations = Array.from({ length: 9 }, (_, id) => ({ id, name: `Stop ${id}` }));
  const day = { id: 5, destinations };
  const [index, stop] = [6, destinations[6]];
  // Filled in on each render of `Day`, so that the test can start an edit from outside the
  // component.
  let stopEdit!: StopEditHandle;
  function Day() {
    stopEdit = useStopEdit(() => ({
      shownDay: () => day,
      fetchDay: async () => ({ ...day, description_status: 'regenerating' }),
      reload: async () => undefined,
    }));
    return (
      <StopRows stops={destinations} day={day} canEdit onPress={() => {}} stopEdit={stopEdit} />
    );
  }
  render(<Day />);
  expect(screen.queryByText('Stop 6')).toBeNull();

  const asked = { kind: 'remove', name: 'Stop 6', day: 1, dayId: 5, stop, index } as const;
  act(() => void stopEdit.start({ ...asked, rowKey: 'd:6', send: async () => true }));
  screen.getByText('Stop 6');
  // No time passes; the async `act` lets pending promises and the renders they cause finish before
  // the last check.
  await act(() => clock.advance(0));
  screen.getByText('Removed: Stop 6');
});
