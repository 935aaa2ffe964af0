import { act, screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';

import { clock } from '@/platform/clock/clock';
import { emitPlaceEvent } from '@/trips/edits/editNews';
import { openPlaceSheet } from '@/trips/edits/placeSheet';

import type { DayPage } from '../day.types';
import { PlaceToast } from './PlaceToast';

const tell = (news: Parameters<typeof emitPlaceEvent>[0]) => act(async () => emitPlaceEvent(news));

test('each notice is shown for its full time, unless a sheet would hide it', async () => {
  renderRouter({ index: () => <PlaceToast page={{ day: { id: 5 } } as DayPage} /> });
  jest.useRealTimers();
  const wait = (ms: number) => act(() => clock.advance(ms));
  const shown = () => screen.queryByRole('alert');

  expect(await tell({ type: 'saved_offline', dayId: 6, action: 'stop' })).toBe(false);
  expect(await tell({ type: 'synced', dayId: 5 })).toBe(false);
  expect(shown()).toBeNull();

  expect(await tell({ type: 'saved_offline', dayId: 5, action: 'stop' })).toBe(true);
  expect(shown()).toHaveTextContent(/^Stop saved on this phone/);
  await wait(3000);
  expect(await tell({ type: 'conflict', dayId: 5, reason: 'stale' })).toBe(true);
  await wait(3000);
  expect(shown()).toHaveTextContent(/^This day was changed on another device/);
  await wait(1000);
  expect(shown()).toBeNull();

  await act(async () => openPlaceSheet(5, { kind: 'new' }));
  expect(await tell({ type: 'conflict', dayId: 5, reason: 'refused' })).toBe(false);
  expect(shown()).toBeNull();
});
