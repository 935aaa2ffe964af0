import type { DateFitAlert, TimingAlert } from '@/records/timingAlert';
import type { DayItinerary, Trip, TripStop } from '@/records/trip';
import { missedHours } from '@/trips/timing/missedHours';
import { minutesToHHMM } from '@/trips/words/minutesToHHMM';

type Alerts = readonly (TimingAlert | null)[] | null | undefined;

const PRIORITY = {
  closed_on_day: 0,
  arrives_after_closing: 1,
  missed_hour: 1,
  insufficient_time: 2,
  arrives_before_opening: 3,
};
const LAST = 9;

const listed = <T>(alerts: readonly (T | null)[] | null | undefined): T[] =>
  (alerts ?? []).filter((alert): alert is T => !!alert);

/** A missing number is none, and not 0. */
const numberOf = (value: unknown): number =>
  value === null || value === undefined || value === '' ? NaN : Number(value);

const plain = (name: string | null | undefined): string => name?.trim().toLowerCase() ?? '';

const isBlocker = ({ issue, severity }: TimingAlert): boolean =>
  issue === 'date_fit' && severity === 'blocker';

function priorityOf(alert: TimingAlert): number {
  const { issue = '', kind } = alert;
  // A flight that is missed costs more than a closed door.
  if (kind === 'booking') return -1;
  if (issue === 'date_fit') return isBlocker(alert) ? 0.5 : 4;
  return Object.hasOwn(PRIORITY, issue) ? PRIORITY[issue as keyof typeof PRIORITY] : LAST;
}

/** The gravest first. */
export const ranked = (alerts: Alerts): TimingAlert[] =>
  listed(alerts).sort((a, b) => priorityOf(a) - priorityOf(b));

export function alertsForDay(alerts: Alerts, dayIndex: number | null | undefined): TimingAlert[] {
  return ranked(alerts).filter(({ day }) => numberOf(day) === numberOf(dayIndex));
}

/** What is found for a date names a place in words, and not always as the stop is called. */
function isSamePlace(one: string, other: string): boolean {
  const [short, long] = one.length < other.length ? [one, other] : [other, one];
  return !!short && (short === long || (short.length >= 5 && long.includes(short)));
}

export function alertsForStop(
  alerts: Alerts,
  destinationId: number | string | null | undefined,
  name: string | null | undefined,
): TimingAlert[] {
  const id = numberOf(destinationId);
  if (Number.isNaN(id)) return [];
  return ranked(alerts).filter((alert) =>
    alert.destination_id != null
      ? Number(alert.destination_id) === id
      : alert.issue === 'date_fit' && isSamePlace(plain(alert.destination_name), plain(name)),
  );
}

export function alertTone(alerts: readonly TimingAlert[]): 'danger' | 'warning' | null {
  if (!alerts.length) return null;
  const isGrave = alerts.some((alert) => alert.issue === 'closed_on_day' || isBlocker(alert));
  return isGrave ? 'danger' : 'warning';
}

function visibleDateFitAlerts(trip: Trip): (DateFitAlert & { day: number })[] {
  // Dates that the planner has assumed are nobody's mistake.
  if (trip.dates_assumed) return [];
  const rank = ({ severity }: DateFitAlert) => (severity === 'blocker' ? 0 : 1);
  return listed(trip.date_fit_alerts)
    .map((alert) => ({ ...alert, day: numberOf(alert.day) }))
    .filter(({ day, reason }) => Number.isFinite(day) && !!reason)
    .sort((a, b) => a.day - b.day || rank(a) - rank(b));
}

/** The same closure comes with the opening hours of its stop. */
const isOfHours = ({ kind, source, reason }: DateFitAlert): boolean =>
  kind === 'closed_weekday' && (source === 'hours' || /^Closed on \w+$/.test(reason ?? ''));

/** Everything that is to be told of a trip's days: their opening hours, and on own trips the dates. */
export function tripRowAlerts(trip: Trip | null | undefined): TimingAlert[] {
  const alerts = listed(trip?.timing_alert?.alerts);
  if (trip?.type !== 'user_trip') return alerts;
  const ofDates = visibleDateFitAlerts(trip)
    .filter((alert) => !isOfHours(alert))
    .map(({ day, place = null, severity, kind, reason }) => ({
      day,
      destination_id: null,
      destination_name: place,
      issue: 'date_fit',
      severity,
      kind,
      reason,
    }));
  return [...alerts, ...ofDates];
}

/** The same for the stops of one day. */
export const dayRowAlerts = (day: DayItinerary, trip: Trip | null): TimingAlert[] => [
  ...listed(day.timing_alerts),
  ...alertsForDay(tripRowAlerts(trip), day.day_index).filter(({ issue }) => issue === 'date_fit'),
];

/** For each stop, whether this order leaves no time for its hour. */
export const missedHourAlerts = (day: DayItinerary, stops: readonly TripStop[]): TimingAlert[][] =>
  missedHours(day, stops).map((minutes) =>
    minutes === null ? [] : [{ issue: 'missed_hour', hour: minutesToHHMM(minutes) }],
  );

/** Names an alert apart from its words. */
export const keptKey = ({ day, destination_id, destination_name, issue }: TimingAlert): string =>
  `${day}:${destination_id ?? plain(destination_name)}:${issue}`;

export const withoutKept = (alerts: Alerts, kept: readonly string[]): TimingAlert[] =>
  listed(alerts).filter((alert) => !kept.includes(keptKey(alert)));
