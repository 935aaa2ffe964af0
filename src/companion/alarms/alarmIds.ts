import type { AlarmKind } from './alarm.types';

const KINDS: AlarmKind[] = ['depart', 'closing', 'closed_today'];

/** "482" for a destination, "c9" for a traveller's own place, "cp-" and its key while that waits. */
export function alarmTokenOf(stopKey: string): string | null {
  const [, kind, id] = /^([dc]):(\d+|p-[\w-]+)$/.exec(stopKey) ?? [];
  return id ? (kind === 'c' ? `c${id}` : id) : null;
}

export function stopKeyOfAlarmToken(token: string): string | null {
  const [, own, id] = /^(c?)(\d+|p-[\w-]+)$/.exec(token) ?? [];
  return id ? `${own || 'd'}:${id}` : null;
}

/**
 * Names an alarm as long as its stop stays on that day. Stored and armed alarms carry it: its form
 * stays. `dayIndex` counts from 1.
 */
export function dayAlarmId(
  tripId: number,
  dayIndex: number,
  stopKey: string,
  kind: AlarmKind,
): string | null {
  const token = alarmTokenOf(stopKey);
  return token && `${tripId}:${dayIndex}:${token}:${kind}`;
}

export function parseDayAlarmId(id: unknown) {
  const parts = typeof id === 'string' ? id.split(':') : [];
  const [tripId, dayIndex] = parts.slice(0, 2).map(Number);
  const stopKey = stopKeyOfAlarmToken(parts[2] ?? '');
  const kind = KINDS.find((one) => one === parts[3]);
  const isWhole = Number.isInteger(tripId) && Number.isInteger(dayIndex);
  return parts.length === 4 && isWhole && stopKey && kind
    ? { tripId, dayIndex, stopKey, kind }
    : null;
}

/** Of an alarm, or of what a notification carries of one. */
export function alarmStopKeyOf(
  record: { stopKey?: unknown; destinationId?: unknown; alarmId?: unknown } | null | undefined,
): string | null {
  if (typeof record?.stopKey === 'string' && record.stopKey) return record.stopKey;
  if (Number.isInteger(record?.destinationId)) return `d:${record?.destinationId}`;
  return parseDayAlarmId(record?.alarmId)?.stopKey ?? null;
}
