/*
 * Renders the card for a trip's owner with a readable boarding time, then with an unreadable one.
 */
import { render, screen } from '@testing-library/react-native';

import { PortTimesCard } from './PortTimesCard';

test('alarms are promised only for a time that can be read', async () => {
  const card = (all_aboard: string) => (
    <PortTimesCard
      info={{ port_times: { 1: { all_aboard } } }}
      dayNumber={1}
      tripId={42}
      fromDate="2099-06-01"
      owner
    />
  );
  const { rerender } = render(card('17:30'));
  // Waits, because the banner appears only after the hook knows the stored choice and the
  // permission.
  await screen.findByText('Turn off alarms');
  rerender(card('5:30 PM'));
  // The unreadable time is still shown as it was written.
  screen.getByText('5:30 PM');
  expect(screen.queryByText('Turn off alarms')).toBeNull();
});
