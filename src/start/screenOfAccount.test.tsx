import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { Stack } from 'expo-router/stack';
import { renderRouter } from 'expo-router/testing-library';
import { useState } from 'react';
import { TextInput } from 'react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';

import { useRouteParams } from '@/core/ui/routeParams';

import { screenOfAccount } from './screenOfAccount';
import { TabLayout } from './TabLayout';

// Google's part of it needs a phone.
jest.mock('@/account/signIn/SignInPanel', () => ({ SignInPanel: () => null }));

function Form() {
  const { note = '' } = useRouteParams<'note'>();
  const [text, setText] = useState(note);
  return <TextInput accessibilityLabel="Note" value={text} onChangeText={setText} />;
}

const Layout = () => <Stack screenLayout={screenOfAccount} />;

test('whoever signs in next finds the same page, and nothing of what was typed there', async () => {
  scriptBackend();
  const app = renderRouter(
    {
      _layout: Layout,
      '(tabs)/_layout': TabLayout,
      '(tabs)/audio': () => null,
      '(tabs)/plan': Form,
      '(tabs)/my-trips': () => null,
    },
    { initialUrl: '/audio' },
  );
  const typed = () => screen.getByLabelText('Note', { includeHiddenElements: true }).props.value;
  await act(() => session.signIn('token of Ann', { id: 1 }));
  act(() => router.navigate('/plan?note=To my sister'));
  expect(typed()).toBe('To my sister');
  fireEvent.changeText(screen.getByLabelText('Note'), 'To my sister in Porto');
  act(() => router.navigate('/my-trips'));
  expect(typed()).toBe('To my sister in Porto');

  await act(() => session.signIn('token of Ben', { id: 2 }));
  expect(app.getPathname()).toBe('/my-trips');
  act(() => router.navigate('/plan'));
  expect(typed()).toBe('');
});

test('a page of an account is there for who signs in, and for who has to sign in again', async () => {
  scriptBackend();
  session.store.setState({ user: null });
  renderRouter(
    { _layout: Layout, 'agency-messages/[id]': Form },
    { initialUrl: '/agency-messages/7' },
  );
  expect(screen.queryByLabelText('Note')).toBeNull();
  await act(() => session.signIn('token of Ann', { id: 1 }));
  fireEvent.changeText(screen.getByLabelText('Note'), 'Is breakfast included?');
  act(() => session.store.setState({ user: null }));
  expect(screen.getByLabelText('Note').props.value).toBe('Is breakfast included?');
});
