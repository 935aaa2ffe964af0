import { kv } from '@/platform/storage/kv';
import { volumeKeys } from '@/platform/sound/mediaVolume.node';
import { ensureAudibleVolume } from './audibleVolume';

test('a volume that is too low is raised, and left alone when it is turned down again', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  // What has another type takes its default.
  await kv.set('volume_boost_settings', '{"minThreshold":"0.9","boostVolume":0.6}');
  const after = async (volume: number | null) => {
    volumeKeys.media = volume;
    return ensureAudibleVolume();
  };
  expect(await after(0.3)).toBe(0.3);
  expect(await after(0.2)).toBe(0.6);
  expect(volumeKeys.media).toBe(0.6);
  expect(await after(0.1)).toBe(0.1);
  expect(await after(null)).toBeNull();
});
