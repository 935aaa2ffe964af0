import type { StyledMap } from '@/records/styledMap';

import { chosenMaps } from './chosenMaps';

const map = (id: number, rest: Partial<StyledMap> = {}): StyledMap => ({
  id,
  style: 'anime',
  status: 'completed',
  image_url: `/${id}`,
  ...rest,
});
const stage = { width: 390, height: 844 };

test('a style that is painted again takes the place of its old picture, also offline', async () => {
  const trip = { kind: 'utp', id: 5 } as const;
  const shown = () => chosenMaps.store.state['utp 5']?.id;
  await chosenMaps.choose(trip, map(1));
  await chosenMaps.renew(trip, [map(2, { status: 'processing', image_url: null })], stage);
  expect(shown()).toBe(1);
  await chosenMaps.renew(trip, [map(3, { style: 'vintage' }), map(2)], stage);
  expect(shown()).toBe(2);

  // As the phone finds it without a network.
  chosenMaps.store.replaceState({});
  await chosenMaps.restore(trip);
  expect(shown()).toBe(2);
});
