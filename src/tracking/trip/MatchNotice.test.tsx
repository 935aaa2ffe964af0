import { render, screen } from '@testing-library/react-native';

import { MatchNotice } from './MatchNotice';

test('prices that matched a trip no longer do once it has changed again', () => {
  const match = { status: 'done', result: { summary: { updated: 1 } } };
  const notice = (isWanted: boolean) => (
    <MatchNotice match={match} isWanted={isWanted} onMatch={() => {}} />
  );
  render(notice(false));
  screen.getByText(/^Prices now match your trip/);
  screen.rerender(notice(true));
  screen.getByText(/^Track the prices for your trip/);
  expect(screen.queryByText(/match your trip/)).toBeNull();
});
