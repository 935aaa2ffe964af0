import { network, setNetwork } from './network.node';

const online = () => network.state().online;

test('the newer word counts: that of the phone, or that of the app’s own calls', () => {
  const told: boolean[] = [];
  const forget = network.onChange((now, before) => told.push(now.online && !before.online));
  expect(online()).toBe(true);
  network.learn(false);
  expect(network.state()).toMatchObject({ hasNetwork: true, online: false });
  // Not every word of the phone is about this.
  setNetwork({ wifiName: 'Hotel' });
  expect(online()).toBe(false);
  setNetwork({ wifi: false, metered: true });
  expect(online()).toBe(true);
  setNetwork({ reachable: false });
  expect(online()).toBe(false);
  network.learn(true);
  network.learn(true);
  expect(online()).toBe(true);
  expect(told).toEqual([false, false, true, false, true]);
  setNetwork({ connected: false });
  network.learn(true);
  expect(network.state()).toMatchObject({ hasNetwork: false, online: false });
  forget();
});
