import type { PlaceDay } from '@/trips/timing/timing.types';
import { instantOn } from '@/trips/timing/moments';

import { differsFromDevice, zoneLabel } from './timeZones';

const NOON = 720;

/** By which clock an alarm rings. It is asked for at noon, since clocks change at night. */
export function clockOfAlarm(alarm: PlaceDay) {
  const noon = instantOn(alarm, NOON);
  const { timezone } = alarm;
  return { label: zoneLabel(timezone, noon), isOther: differsFromDevice(timezone, noon) };
}
