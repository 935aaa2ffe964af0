/*
 * Puts timing alerts into words: a line for a stop, a line for a whole day, and the label of the
 * button that deals with the alert. The day's line takes the first alert by `ranked` and words it
 * with `stopAlertLine`. Day indexes pass through `dayNumberAt` before anybody reads them.
 */
import type { TimingAlert } from '@/records/timingAlert';
import type { DayItinerary } from '@/records/trip';
import { dayNumberOf } from '@/trips/facts/tripDays';

import { ranked } from './timingAlerts';
import type { timingAlertTexts } from './timingAlertTexts';

type Translate = typeof timingAlertTexts.t;

/**
 * A time missing from its own field is looked for in the English `details`, whatever the case of
 * the letters. "Arrives at 18:40, closes at 18:00" gives 18:40 as arrival and 18:00 as closing.
 * What isn't found becomes an empty string.
 */
function timesOf({ arrival, opens, closes, details }: TimingAlert) {
  const after = (phrase: string) =>
    new RegExp(`${phrase} (\\d{1,2}:\\d\\d)`, 'i').exec(details ?? '')?.[1] ?? '';
  return {
    arrival: arrival || after('arrives at'),
    opening: opens || after('opens at'),
    closing: closes || after('closes at'),
  };
}

/** A time that nobody knows leaves no brackets behind. */
const withoutGaps = (text: string) => text.replace(/\s*[(（]\s*[)）]/g, '');

/** What is the matter with one stop. */
export function stopAlertLine(alert: TimingAlert, t: Translate): string {
  const { destination_name, reason, verified, issue, hour } = alert;
  const { arrival, opening, closing } = timesOf(alert);
  const all = { destination: destination_name ?? '', arrival, opening, closing };
  // An issue without a case of its own falls back to the name of the stop, or to an empty string.
  switch (issue) {
    case 'date_fit':
      return reason ?? '';
    case 'closed_on_day':
      return t(verified ? 'timing_alert.stop_closed' : 'timing_alert.stop_may_be_closed');
    case 'arrives_after_closing':
      // This wording needs both times. With either one missing, the other text is used and emptied
      // brackets are taken out: "Too late ()" becomes "Too late".
      if (closing && arrival) return t('timing_alert.stop_late', all);
      return withoutGaps(t('timing_alert.arrives_after_closing', all));
    case 'arrives_before_opening':
      if (opening && arrival) return t('timing_alert.stop_early', all);
      return withoutGaps(t('timing_alert.arrives_before_opening', all));
    case 'insufficient_time':
      return t(closing ? 'timing_alert.stop_short' : 'timing_alert.insufficient_time', all);
    case 'missed_hour':
      return t('timing_alert.stop_misses_hour', { hour });
    default:
      return destination_name ?? '';
  }
}

/** The gravest of a day's alerts, and how many there are beside it. */
export function dayAlertLine(alerts: readonly TimingAlert[], t: Translate): string {
  const [first, ...others] = ranked(alerts);
  if (!first) return '';
  const name = first.destination_name;
  const issue = stopAlertLine(first, t);
  // The reason of a `date_fit` alert is free text that may already name the place. Case and outer
  // spaces are ignored in the comparison, and on a match the name isn't put in front a second
  // time.
  const isNamed =
    first.issue === 'date_fit' &&
    !!name?.trim() &&
    issue.toLowerCase().includes(name.trim().toLowerCase());
  const line = name && !isNamed ? t('timing_alert.day_line', { destination: name, issue }) : issue;
  // Counts only the alerts beside the one told, so three alerts give one line and a count of 2.
  return others.length
    ? `${line} · ${t('timing_alert.show_more', { count: others.length })}`
    : line;
}

/** The number of the day that an alert or an answer of the backend names by its index. */
export const dayNumberAt = (index: number, days: readonly DayItinerary[]): number =>
  dayNumberOf({ id: NaN, day_index: index }, days) ?? index;

/**
 * Looks at the kind alone. `fixLabel` asks for a day as well before it names a move.
 */
export const fixCanMove = ({ fix }: TimingAlert): boolean => fix?.kind === 'move';

/** What can be done about it with one press. `days` are those of the trip. */
export function fixLabel(
  { fix, issue }: TimingAlert,
  t: Translate,
  days: readonly DayItinerary[],
): string | null {
  // Compared with null because 0 is a valid day index.
  if (fix?.kind === 'move' && fix.day != null)
    return t('timing_alert.fix_move', { day: dayNumberAt(fix.day, days) });
  if (fix?.kind === 'reorder')
    return t(
      issue === 'arrives_before_opening' ? 'timing_alert.fix_later' : 'timing_alert.fix_earlier',
    );
  // Reached also by a move without a day. Only these two issues offer removal; for others null
  // means that there is no label.
  return issue === 'closed_on_day' || issue === 'date_fit' ? t('timing_alert.fix_remove') : null;
}
