import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { session } from '@/core/session/session';

import { QuotaLine } from './QuotaLine';

test('a guest who has used up the month is led to an account, others are only told', () => {
  const signIn = jest.fn();
  const spent = { monthly_limit: 3, remaining: 0, quota_exceeded: true };
  render(<QuotaLine quota={spent} signIn={signIn} />);
  fireEvent.press(screen.getByRole('button', { name: /used up · Sign in/ }));
  expect(signIn).toHaveBeenCalledTimes(1);

  act(() => session.store.setState({ user: { id: 1, email: 'ada@example.com' } }));
  expect(screen.queryByRole('button')).toBeNull();
  screen.getByText(/used up$/);
});
