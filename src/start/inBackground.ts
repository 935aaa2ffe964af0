import { positionTask } from '@/platform/positionTask';

positionTask.define(async (position) => {
  const { departureAlerts } = await import('@/companion/departures/departureAlerts');
  await departureAlerts.check(position);
});
