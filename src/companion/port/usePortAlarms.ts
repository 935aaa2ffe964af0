/*
 * Keeps a trip's alarms in step with its data and with the permission for notices, and returns the
 * state of the switch with a function to flip it. The effect reads the stored choice and, if
 * notices are allowed, arms afresh. The toggle stores the new choice first and then cancels or
 * arms, because arming looks that choice up.
 */
import { useEffect, useEffectEvent, useState } from 'react';

import { whileCurrent } from '@/core/tools/latest';
import { clock } from '@/platform/clock/clock';
import type { AgencyDepartureInfo } from '@/records/trip';

import { useNoticePermission } from '../alarms/useNoticePermission';
import {
  armPortAlarms,
  cancelPortAlarms,
  portAlarmsEnabled,
  setPortAlarmsEnabled,
} from './portAlarms';
import { buildPortAlarms } from './portTimes';

const warn = (error: unknown) => console.warn('[PortAlarms] could not be changed:', error);

/** Arms a trip's calls back to the ship while one of its days is open. Without a trip it does nothing. */
export function usePortAlarms(
  tripId: number | null,
  startDate: string | null | undefined,
  info: AgencyDepartureInfo,
) {
  const permission = useNoticePermission();
  const [isWanted, setWanted] = useState<boolean | null>(null);
  // Reads the current `info` when called, so the effect needn't depend on an object that may be
  // new on each render.
  const arm = useEffectEvent(async () => {
    if (tripId === null) return;
    await armPortAlarms(tripId, buildPortAlarms(tripId, startDate, info, clock.now()));
  });
  const { port_times, ship_time_zone } = info;
  // Text with the same content compares equal, so the effect runs again when the data changes and
  // not merely when its object does.
  const about = JSON.stringify([tripId, startDate, port_times, ship_time_zone]);
  const { isAllowed } = permission;
  useEffect(() => {
    if (tripId === null) return;
    return whileCurrent((isCurrent) => {
      // An answer that arrives after the trip or its data has changed is dropped.
      void portAlarmsEnabled(tripId).then((on) => isCurrent() && setWanted(on));
      if (isAllowed) arm().catch(warn);
    });
  }, [tripId, about, isAllowed]);

  /** Null until it is known. Alarms that the phone keeps to itself don't count. */
  const enabled = isWanted === null || isAllowed === null ? null : isWanted && isAllowed;
  // With alarms wanted but not allowed, `enabled` is false, so a press switches on and asks for
  // permission. If that is refused, `armPortAlarms` finds notices not allowed and arms nothing.
  async function toggle(): Promise<void> {
    if (tripId === null) return;
    const on = !enabled;
    setWanted(on);
    await setPortAlarmsEnabled(tripId, on);
    if (!on) return cancelPortAlarms(tripId);
    if (!isAllowed) await permission.ask();
    await armPortAlarms(tripId, buildPortAlarms(tripId, startDate, info, clock.now()));
  }
  return { enabled, isExact: permission.isExact, toggle: () => void toggle().catch(warn) };
}
