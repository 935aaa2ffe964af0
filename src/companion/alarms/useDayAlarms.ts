import { useEffect, useMemo } from 'react';

import { useStore } from '@/core/tools/useStore';

import { createDayAlarms } from './createDayAlarms';
import type { DayAlarms, DayAlarmsOf } from './dayAlarms.types';

/** The alarms of a day of a saved trip, as long as a view shows them. */
export function useDayAlarms({ tripId, date, isToday }: DayAlarmsOf): DayAlarms {
  const day = useMemo(() => createDayAlarms({ tripId, date, isToday }), [tripId, date, isToday]);
  useEffect(() => day.watch(), [day]);
  return { ...useStore(day.store), ...day.actions };
}
