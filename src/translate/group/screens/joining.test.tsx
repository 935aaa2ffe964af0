import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router, Stack } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import type { ReactElement } from 'react';

import { DialogHost } from '@/core/ui/dialog';
import { clock } from '@/platform/clock/clock';

import { encodeJoinPayload, type JoinPayload } from '../protocol/joinPayload';
import { groupState, INITIAL_GROUP_STATE } from '../service/groupState';
import { groupTranslationService } from '../service/groupTranslationService';
import { GroupTranslateJoinScreen } from './join/GroupTranslateJoinScreen';
import { GroupTranslateSessionScreen } from './session/GroupTranslateSessionScreen';

jest.mock('@/core/location/googlePlayServices', () => ({ googlePlayServices: async () => true }));

const payload: JoinPayload = {
  v: 1,
  ip: '10.0.0.9',
  port: 47365,
  secret: 'ABCD2345',
  hostLanguage: 'es',
};
const code = encodeJoinPayload(payload);
const data = code.split('?d=')[1];
const joinGroup = jest.spyOn(groupTranslationService, 'joinGroup').mockReturnValue(true);

/** Answers where one is. */
async function open(
  link?: string,
  Session: () => ReactElement | null = () => null,
): Promise<() => string> {
  const _layout = () => (
    <>
      <Stack />
      <DialogHost />
    </>
  );
  const app = renderRouter({
    _layout,
    index: () => <GroupTranslateJoinScreen data={link} />,
    'group-translate/join': () => <GroupTranslateJoinScreen />,
    'group-translate/session': Session,
    'group-translate/host': () => null,
  });
  jest.useRealTimers();
  await act(() => clock.advance(0));
  return () => app.getPathname();
}
const press = (name: string) =>
  fireEvent.press(screen.getByRole('button', { name }), { nativeEvent: {} });

beforeEach(() => {
  joinGroup.mockClear();
  groupState.setState(INITIAL_GROUP_STATE);
});

test('a code of something else is told once, and the right one joins once', async () => {
  const path = await open();
  const camera = screen.getByTestId('code-camera');
  const see = (text: string) => act(async () => void fireEvent(camera, 'code', text));
  await see('https://velmora.example/menu');
  expect(screen.getByText(/not valid/)).toBeVisible();
  await act(() => clock.advance(2500));
  expect(screen.queryByText(/not valid/)).toBeNull();
  await see(code);
  await see(code);
  expect(joinGroup.mock.calls).toEqual([[payload, 'en', null]]);
  expect(path()).toBe('/group-translate/session');
});

test('a link never ends a group that this phone hosts without a question', async () => {
  groupState.setState({ isActive: true, role: 'host' });
  const path = await open(data);
  await waitFor(() => expect(screen.getByText('End this group?')).toBeVisible());
  press('Cancel');
  expect(path()).toBe('/group-translate/host');
  expect(joinGroup).not.toHaveBeenCalled();
});

test.each([
  ['is left alone on its way back', payload, false],
  ['is joined anew with the guide’s hotspot', { ...payload, ssid: 'Bus 7' }, true],
])('the group that this phone is in %s', async (_, scanned, isJoined) => {
  groupState.setState({ role: 'traveler', connectionState: 'reconnecting', session: payload });
  const path = await open(encodeJoinPayload(scanned).split('?d=')[1]);
  expect(path()).toBe('/group-translate/session');
  expect(joinGroup).toHaveBeenCalledTimes(isJoined ? 1 : 0);
});

test('who can’t reach the guide any more scans where the guide’s phone is by now', async () => {
  const path = await open(undefined, GroupTranslateSessionScreen);
  groupState.setState({ isActive: true, role: 'traveler', session: payload });
  groupState.setState({ connectionState: 'reconnecting', isOutOfReach: true });
  await act(async () => router.replace('/group-translate/session'));
  await act(async () => press('Scan the guide’s code again'));
  expect(path()).toBe('/group-translate/join');
  const moved = { ...payload, ip: '10.0.0.77' };
  const camera = screen.getByTestId('code-camera');
  await act(async () => void fireEvent(camera, 'code', encodeJoinPayload(moved)));
  expect(joinGroup.mock.calls).toEqual([[moved, 'en', null]]);
  expect(path()).toBe('/group-translate/session');
});
