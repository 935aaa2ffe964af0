/*
 * Checks how timing alerts are put into words and how they are ranked, filtered and matched to
 * days and stops. The first table feeds single alerts to the functions that word them. The later
 * tests share one trip, whose opening-hour alerts and date alerts pass through `tripRowAlerts`
 * before they are picked by day or by stop.
 */
import type { TimingAlert } from '@/records/timingAlert';
import type { Trip } from '@/records/trip';

import { dayAlertLine, fixLabel, stopAlertLine } from './alertLines';
import { alertsForDay, alertsForStop, dayRowAlerts, keptKey, tripRowAlerts } from './timingAlerts';
import { timingAlertTexts } from './timingAlertTexts';

const { t } = timingAlertTexts;
/** A trip that counts its days from 0. */
const days = [0, 1, 2, 3].map((day_index) => ({ id: 10 + day_index, day_index }));
/**
 * Without a day the move has no target, and the label expected below is 'Remove it'. Day index 2
 * is told as 'Day 3', since these days count from 0.
 */
const move = (day?: number) => ({ kind: 'move', day });

// Each row holds an alert, its line and the label of its fix, or null for no fix. An arrival that
// is given only inside `details` still reaches the line, as 17:40 does. A `date_fit` alert is
// offered removal even without a `fix`.
test.each<[TimingAlert, string, string | null]>([
  [{ issue: 'closed_on_day', verified: true, fix: move(2) }, 'Closed that day', 'Move to Day 3'],
  [{ issue: 'closed_on_day', fix: move() }, 'May be closed that day', 'Remove it'],
  [
    { issue: 'arrives_after_closing', closes: '17:00', details: 'Arrives at 17:40.' },
    'Closes at 17:00 · you arrive about 17:40',
    null,
  ],
  [
    { issue: 'arrives_after_closing', destination_name: 'Louvre', arrival: '17:40' },
    'Arrival at Louvre (17:40) is after closing',
    null,
  ],
  [
    { issue: 'arrives_before_opening', arrival: '8:10', opens: '9:30', fix: { kind: 'reorder' } },
    'Opens at 9:30 · you arrive about 8:10',
    'Visit it later',
  ],
  [
    { issue: 'insufficient_time', closes: '18:00', fix: { kind: 'reorder' } },
    'Closes at 18:00 · not enough time for the visit',
    'Visit it earlier',
  ],
  [{ issue: 'date_fit', reason: 'It gets dark at 15:30.' }, 'It gets dark at 15:30.', 'Remove it'],
  [{ issue: 'news', destination_name: 'Louvre' }, 'Louvre', null],
])('%j reads', (alert, line, fix) => {
  expect([stopAlertLine(alert, t), fixLabel(alert, t, days)]).toEqual([line, fix]);
});

/**
 * The last one has no day, so it belongs to no day's list, though it stays in the list of the
 * whole trip.
 */
const hours: TimingAlert[] = [
  { day: 0, destination_id: 87, destination_name: 'Tower', issue: 'arrives_before_opening' },
  { day: 0, destination_id: 88, destination_name: 'Louvre Museum', issue: 'closed_on_day' },
  { destination_id: 89, issue: 'closed_on_day' },
];
const trip: Trip = {
  id: 5,
  type: 'user_trip',
  timing_alert: { alerts: hours },
  date_fit_alerts: [
    { day: '0', place: 'Louvre', reason: 'The Louvre is on strike', severity: 'blocker' },
    { day: 0, place: 'Lou', reason: 'Rain' },
    { day: 0, kind: 'closed_weekday', reason: 'Closed on Tuesday' },
    { day: null, reason: 'Of no day' },
    { day: 1, place: 'Old Town ', reason: 'Snow' },
  ],
};

test('a trip’s alerts are ranked, and found by day and by stop', () => {
  const all = tripRowAlerts(trip);
  // Day '0' counts as 0, while a null day matches nothing. 'Closed on Tuesday' is left out as a
  // matter of opening hours. The priorities of the rest are 0, 0.5, 3 and 4.
  const ofDay = alertsForDay(all, 0);
  expect(ofDay.map(({ reason, issue }) => reason ?? issue)).toEqual([
    'closed_on_day',
    'The Louvre is on strike',
    'arrives_before_opening',
    'Rain',
  ]);
  expect(dayAlertLine(ofDay, t)).toBe('Louvre Museum: May be closed that day · +3 more');
  expect(dayAlertLine(ofDay.slice(1, 2), t)).toBe('The Louvre is on strike');
  // 'louvre' has at least five letters and is part of 'louvre museum', so it matches without an
  // id. 'lou' is too short to count.
  expect(alertsForStop(all, 88, 'Louvre Museum').map(keptKey)).toEqual([
    '0:88:closed_on_day',
    '0:louvre:date_fit',
  ]);
  expect(dayRowAlerts({ id: 11, day_index: 1 }, trip).map(keptKey)).toEqual([
    '1:old town:date_fit',
  ]);
});

test('a booking that the plan misses stands before a closed place', () => {
  // A booking has priority -1, ahead of 0 for a closed place. The trip's own date alerts are
  // replaced here, which leaves two alerts of hours behind it.
  const reason = 'This plan misses FCO → MUC';
  const date_fit_alerts = [{ day: 0, kind: 'booking', severity: 'blocker', reason }];
  const ofDay = alertsForDay(tripRowAlerts({ ...trip, date_fit_alerts }), 0);
  expect(dayAlertLine(ofDay, t)).toBe(`${reason} · +2 more`);
});

test('dates that nobody chose, and trips of others, have no alerts of dates', () => {
  // `tripRowAlerts` doesn't rank, so the hours come back in the order given.
  expect(tripRowAlerts({ ...trip, dates_assumed: true })).toEqual(hours);
  expect(tripRowAlerts({ ...trip, type: 'public_trip' })).toEqual(hours);
});
