import { clock } from '@/platform/clock/clock';
import type { OfflineDayPlan } from '@/trips/timing/timing.types';
import { zonedTimeToEpoch } from '@/trips/timing/tripClock';

import { differsFromDevice, zoneLabel } from './timeZones';

/** The zone of a day as it is at noon, since clocks change at night. */
export function zoneOfDay({ date, timezone }: Pick<OfflineDayPlan, 'date' | 'timezone'>) {
  if (!timezone) return null;
  const noon = zonedTimeToEpoch(date, 720, timezone) ?? clock.now();
  return { label: zoneLabel(timezone, noon), isOther: differsFromDevice(timezone, noon) };
}
