import { act, renderHook, waitFor } from '@testing-library/react-native';

import { scriptBackend } from '../client/scriptedBackend';

import { session } from './session';
import { useAIConsent } from './useAIConsent';

test('consent is asked for once a user', async () => {
  const agreed = { id: 1, ai_consent_accepted_at: '2026-01-01' };
  const backend = scriptBackend({
    'POST /api/mobile/auth/ai_consent': [204],
    'GET /api/mobile/auth/me': [200, { success: true, user: agreed }],
  });
  await session.signIn('a', { id: 1, anonymous: true });
  const { result } = renderHook(() => useAIConsent());
  await waitFor(() => expect(result.current.isLoading).toBe(false));

  const done: string[] = [];
  const ask = (name: string) =>
    act(() => void (result.current.requireConsent(() => done.push(name)) && done.push('at once')));
  ask('cancelled');
  act(() => result.current.handleCancel());
  ask('first');
  ask('second');
  act(() => result.current.handleAgree());
  expect(done).toEqual(['first']);
  ask('third');
  expect(done).toEqual(['first', 'at once']);
  await waitFor(() => expect(session.store.getState().user).toEqual(agreed));
  expect(backend.names()).toHaveLength(2);

  await act(() => session.signIn('b', { id: 2, anonymous: true }));
  expect(result.current.hasConsented).toBe(false);
});
