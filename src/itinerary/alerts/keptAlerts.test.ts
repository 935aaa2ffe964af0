/*
 * Checks that keeping an alert twice adds it once to the list already in storage, and that another
 * trip's list stays empty.
 */
import { kv } from '@/platform/storage/kv';

import { keptAlerts } from './keptAlerts';

test('an alert that is kept joins those that were stored before', async () => {
  await kv.set('timing_alert_kept_5', '["2:15:closed_on_day"]');
  await keptAlerts.keep(5, '3:old town:date_fit');
  await keptAlerts.keep(5, '3:old town:date_fit');
  await keptAlerts.load(5);
  expect(keptAlerts.of(5)).toEqual(['2:15:closed_on_day', '3:old town:date_fit']);
  expect(keptAlerts.of(6)).toEqual([]);
});
