import { clock } from '@/platform/clock/clock';
import { localWifi } from '@/platform/network/localWifi';
import { groupState } from './groupState';
import { guidesWifi } from './guidesWifi';
import { leaveGroup, openGroup } from './openGroup';

const join = jest.spyOn(localWifi, 'join');
const prefer = jest.spyOn(localWifi, 'prefer');
const release = jest.spyOn(localWifi, 'release');
const shown = () => groupState.state.hotspotJoin;
const guide = { ssid: 'Guide', password: 'password' };

test('a phone that can’t join by itself says so until somebody has helped it', async () => {
  join.mockResolvedValueOnce('failed');
  const wifi = guidesWifi(openGroup(), guide);
  expect(shown()).toBe('joining');
  await clock.advance(0);
  expect(shown()).toBe('failed');
  wifi.follow(true);
  expect(shown()).toBeNull();
  // What was joined by hand is left to the traveller.
  wifi.follow(false);
  await clock.advance(60_000);
  expect(join).toHaveBeenCalledTimes(1);
});

test('a phone that has lost the guide’s Wi-Fi looks for it, and leaves it with the group', async () => {
  const wifi = guidesWifi(openGroup(), guide);
  await clock.advance(0);
  wifi.follow(true);
  expect([shown(), prefer.mock.lastCall]).toEqual(['joined', [false]]);
  join.mockClear();
  wifi.follow(false);
  await clock.advance(10_000);
  expect([join.mock.calls.length, prefer.mock.lastCall]).toEqual([0, [true]]);
  await clock.advance(20_000);
  expect(join).toHaveBeenCalledTimes(1);
  release.mockClear();
  leaveGroup();
  expect(release).toHaveBeenCalledTimes(1);
  prefer.mockClear();
  await clock.advance(60_000);
  expect(prefer).not.toHaveBeenCalled();
});

test('a phone joins the Wi-Fi of the code that was scanned last, with its password', async () => {
  let fail = (_: 'failed') => {};
  join.mockReturnValueOnce(new Promise((done) => (fail = done))).mockResolvedValueOnce('failed');
  const wifi = guidesWifi(openGroup(), guide);
  wifi.moveTo({ ssid: 'Bus 7', password: 'mistyped' });
  await clock.advance(0);
  expect(shown()).toBe('failed');
  wifi.moveTo({ ssid: 'Bus 7', password: 'password' });
  expect(join.mock.lastCall).toEqual(['Bus 7', 'password']);
  await clock.advance(0);
  fail('failed');
  await clock.advance(0);
  expect([shown(), groupState.state.hotspotSsid]).toEqual(['joined', 'Bus 7']);
});
