/*
 * Checks that a speech which ends late doesn't clear the row that took over from it.
 */
import { ttsProvider } from '@/speaking/ttsProvider';

import { createRowSpeaker } from './rowSpeaker';

test('a row that is cut off by the next one leaves it its button', async () => {
  const ends: (() => void)[] = [];
  jest.spyOn(ttsProvider, 'speak').mockImplementation(() => new Promise((end) => ends.push(end)));
  const stop = jest.spyOn(ttsProvider, 'stop').mockResolvedValue();
  const speaker = createRowSpeaker();
  const first = speaker.toggle(0, 'rice', 'en');
  const second = speaker.toggle(1, 'tea', 'en');
  // Nothing is awaited before this, so toggle must reach ttsProvider.speak at once for ends[0] to
  // exist.
  ends[0]();
  await first;
  expect(speaker.store.state.row).toBe(1);
  // Row 1 is still being read, so this second tap silences it.
  await speaker.toggle(1, 'tea', 'en');
  expect(stop).toHaveBeenCalledTimes(1);
  ends[1]();
  await second;
  expect(speaker.store.state.row).toBeNull();
});
