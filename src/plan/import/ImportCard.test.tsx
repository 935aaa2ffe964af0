import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { signInSheet } from '@/account/signIn/openSignIn';
import { session } from '@/core/session/session';
import type { useAIConsent } from '@/core/session/useAIConsent';
import { clock } from '@/platform/clock/clock';

import { ImportCard } from './ImportCard';

jest.mock('expo-router', () => jest.requireActual('@/core/ui/expoRouter.node'));

test.each([
  ['somebody is signed in, who goes on', { id: 1 }, 1],
  ['nobody is, who is asked to sign in', null, 0],
])('a press right after the start waits until it is known that %s', async (_, user, consents) => {
  session.store.setState({ user: null, isLoading: true });
  signInSheet.replaceState(null);
  const requireConsent = jest.fn(() => false);
  const consent = { requireConsent } as unknown as ReturnType<typeof useAIConsent>;
  render(<ImportCard consent={consent} disabled={false} failed={false} onImport={jest.fn()} />);
  fireEvent.press(screen.getByRole('button'));
  await act(() => clock.advance(100));
  expect([requireConsent.mock.calls.length, signInSheet.state]).toEqual([0, null]);

  act(() => session.store.setState({ user, isLoading: false }));
  await act(() => clock.advance(100));
  expect([requireConsent.mock.calls.length, !signInSheet.state]).toEqual([consents, !!user]);
});
