import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Dimensions, StyleSheet } from 'react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { directionsCacheManager } from '@/maps/legs/directionsCacheManager';
import type { RouteSegment } from '@/maps/legs/route.types';
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';
import type { Position } from '@/platform/location/location.types';
import { setNetwork } from '@/platform/network/network.node';

import { BUTTON_SIZE } from '../panels/panelLook';
import { NavigationScreen } from './NavigationScreen';

const here = { latitude: 38.71, longitude: -9.14 };
const goal = { latitude: 38.72, longitude: -9.13 };
jest.mock('expo-router', () => ({
  ...jest.requireActual('@/core/ui/expoRouter.node'),
  useRoute: () => ({
    params: { destLat: 38.72, destLng: -9.13, tripId: 12, dayId: 7, travelMode: 'WALKING' },
  }),
}));
jest.mock('../map/NavigationMap', () => ({ NavigationMap: () => null }));
const ROUTE = 'GET /direction_segments/recalculate';

test('a position that is allowed late gets directions from there, not the way to a line drawn before', async () => {
  setNetwork({ connected: true, reachable: true });
  const drawn = [{ latitude: 38.716, longitude: -9.135 }, goal];
  const legs = [{ index: 0, coordinates: drawn }] as RouteSegment[];
  await directionsCacheManager.saveCachedSegments({ id: 12, type: 'user_trip' }, 7, legs);
  const way = { status: 'success', encoded_polyline: 'opgkF~cxv@?o}@o}@?' };
  scriptBackend({ [ROUTE]: [200, way] });

  render(<NavigationScreen />);
  await act(() => clock.advance(1000));
  screen.getByText('Allow your location to be guided');

  const fix = { ...here, accuracy: 10, timestamp: clock.now() };
  jest.spyOn(location, 'askPermission').mockResolvedValue(true);
  jest.spyOn(location, 'lastKnown').mockResolvedValue(fix);
  jest.spyOn(location, 'watch').mockImplementation(async (...given: unknown[]) => {
    (given[1] as (at: typeof fix) => void)(fix);
    return () => undefined;
  });
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  await act(() => clock.advance(1000));
  screen.getByText('Turn left');
});

test('whoever stands still beside the way is led on as soon as there is a network again', async () => {
  let told: (at: Position) => void = () => undefined;
  const fixAt = (latitude: number) => ({ ...here, latitude, accuracy: 10, timestamp: clock.now() });
  const lastKnown = jest.spyOn(location, 'lastKnown').mockResolvedValue(fixAt(here.latitude));
  jest.spyOn(location, 'askPermission').mockResolvedValue(true);
  jest.spyOn(location, 'watch').mockImplementation(async (_, listener) => {
    told = listener;
    return () => undefined;
  });
  render(<NavigationScreen />);
  await act(() => clock.advance(1000));

  setNetwork({ connected: false });
  const astray = fixAt(here.latitude - 0.003);
  lastKnown.mockResolvedValue(astray);
  for (let i = 0; i < 4; i++) {
    act(() => told(astray));
    await act(() => clock.advance(2000));
  }
  screen.getByText(/^Your phone knows no other way/);
  setNetwork({ connected: true, reachable: true });
  await act(() => clock.advance(1000));
  expect(screen.queryByText(/^Your phone knows no other way/)).toBeNull();
});

test('what there is to know stands beside the buttons on the map where it reaches down to them', async () => {
  const before = { window: Dimensions.get('window'), screen: Dimensions.get('screen') };
  Dimensions.set({ ...before, window: { ...before.window, width: 360, height: 740 } });
  const astray = { ...here, latitude: here.latitude - 0.003, accuracy: 10, timestamp: clock.now() };
  jest.spyOn(location, 'askPermission').mockResolvedValue(true);
  jest.spyOn(location, 'lastKnown').mockResolvedValue(astray);
  jest.spyOn(location, 'watch').mockImplementation(async (_, listener) => {
    listener(astray);
    return () => undefined;
  });
  render(<NavigationScreen />);
  await act(() => clock.advance(1000));
  const notice = screen.getByRole('alert');
  const takes = (part: typeof notice, height: number) =>
    fireEvent(part, 'layout', { nativeEvent: { layout: { height } } });
  takes(screen.getByRole('button', { name: 'Back to my position' }), 440);
  const roomBeside = (part: typeof notice | null): number =>
    part ? (StyleSheet.flatten(part.props.style)?.marginEnd ?? roomBeside(part.parent)) : 0;
  takes(notice, 299);
  expect(roomBeside(notice)).toBe(0);
  takes(notice, 301);
  expect(roomBeside(notice)).toBeGreaterThan(BUTTON_SIZE);
  act(() => Dimensions.set(before));
});
