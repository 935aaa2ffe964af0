import { positionTask } from '@/platform/location/positionTask';

positionTask.define(async (position) => {
  const [{ departureAlerts }, { liveLeg }] = await Promise.all([
    import('@/companion/departures/departureAlerts'),
    import('@/companion/leg/liveLeg'),
  ]);
  const work = [departureAlerts.check(position), liveLeg.refresh(position)];
  for (const { status, ...result } of await Promise.allSettled(work))
    if (status === 'rejected') console.warn('[inBackground]', result);
});
