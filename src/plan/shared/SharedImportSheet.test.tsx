import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';

import { SharedImportSheet } from './SharedImportSheet';

test('who has refused the AI consent for a shared link can still make a trip of it', async () => {
  session.store.setState({ user: { id: 1 }, isLoading: false });
  const sheet = { visible: true, isShown: () => true, close: () => {} };
  render(<SharedImportSheet item={{ text: 'https://a.example/3-days-in-porto' }} sheet={sheet} />);
  await act(() => clock.advance(1000));
  const consent = 'I Agree & Continue';
  await screen.findByRole('button', { name: consent });
  fireEvent.press(screen.getAllByRole('button', { name: 'Cancel' }).at(-1)!);
  await act(() => clock.advance(1000));
  expect(screen.queryByRole('button', { name: consent })).toBeNull();
  fireEvent.press(await screen.findByRole('button', { name: 'Create Trip' }));
  await screen.findByRole('button', { name: consent });
});
