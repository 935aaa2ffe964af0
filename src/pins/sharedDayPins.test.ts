/*
 * Checks, without a network, that two views of one day share their pins.
 */
import { setNetwork } from '@/platform/network/network.node';

import { sharedDayPins } from './sharedDayPins';

test('views of a day that appear together show what is entered in one of them', async () => {
  setNetwork({ connected: false });
  // Neither is open yet: the second call finds what the first has stored.
  const [map, form] = [1, 2].map(() => sharedDayPins(7, { offlineFirst: true }));
  const closings = [map.open(), form.open()];
  await form.addPin('cafe', { latitude: 38.7, longitude: -9.1 });
  expect(map.shown()).toMatchObject([{ icon_key: 'cafe', pending: true }]);
  closings.forEach((close) => close());
});
