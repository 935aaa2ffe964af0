import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';
import { kv } from '@/platform/storage/kv';

import { affiliateConfig } from './affiliateConfig';

const KEY = 'affiliate_config_v2';
const [before, now] = [{ enabled: true }, { enabled: true, expedia: { camref: 'new' } }];

test('the partners of last time serve until the backend answers, and when it doesn’t', async () => {
  await kv.set(KEY, JSON.stringify(before));
  let answer = (_: [number, unknown]) => {};
  const late = new Promise<[number, unknown]>((done) => (answer = done));
  const { calls } = scriptBackend({ 'GET /api/affiliate_config': [late, 'lost'] });
  const seen: unknown[] = [];
  affiliateConfig.subscribe(() => seen.push(affiliateConfig.get()));

  const first = affiliateConfig.refresh(30_000);
  const second = affiliateConfig.refresh(30_000);
  await clock.advance(0);
  expect(affiliateConfig.get()).toEqual(before);
  answer([200, now]);
  await Promise.all([first, second]);
  expect(seen).toEqual([before, now]);
  expect(await kv.get(KEY)).toBe(JSON.stringify(now));

  await clock.advance(29_000);
  await affiliateConfig.refresh(30_000);
  expect(calls).toHaveLength(1);
  await clock.advance(2000);
  const error = jest.spyOn(console, 'warn').mockImplementation();
  await affiliateConfig.refresh(30_000);
  expect(error).toHaveBeenCalledTimes(1);
  expect(calls).toHaveLength(2);
  expect(affiliateConfig.get()).toEqual(now);
});
