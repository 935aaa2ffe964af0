/*
 * Tells when a named stop of one's own trip is open on a given date. Whatever must be awaited is
 * fetched first, and the returned function only puts the words together.
 */
import { isolated } from '@/core/texts/isolated';
import { weekdayKeyOf } from '@/trips/timing/calendarDate';
import { dayWindows, hoursForDate } from '@/trips/timing/openHours';
import { minutesToHHMM } from '@/trips/words/minutesToHHMM';

import { dateInWords } from './dateInWords';
import { ownQuestionTexts } from './ownQuestionTexts';
import { detailsOf, findOwnStop } from './ownStops';
import type { Teller } from './teller.types';

const { t } = ownQuestionTexts;

/** When a stop of the traveller's own is open on the day that is asked about. */
export const tellHours: Teller = async ({ name, date, context, isOnline }) => {
  const found = name ? await findOwnStop(name, context, isOnline) : null;
  if (!found) return null;
  const details = await detailsOf(found.stop, found.trip, isOnline);
  const hours = hoursForDate(details?.parsed_open_hours, date);
  // Unknown hours end in null and are not told as closed. Closed is said only where hours are
  // known but the day has no windows.
  if (!hours?.is_24_7 && !hours?.has_hours) return null;
  // A break at midday gives two windows, such as [540, 720] and [840, 1080], which are joined by a
  // comma below.
  const windows = dayWindows(hours, weekdayKeyOf(date)).map((window) =>
    isolated(window.map(minutesToHHMM).join('–')),
  );
  const place = found.stop.name;
  return () => {
    if (hours.is_24_7) return t('own_question.always_open', { place });
    const day = { place, date: dateInWords(date) };
    return windows.length
      ? t('own_question.open', { ...day, hours: windows.join(', ') })
      : t('own_question.closed', day);
  };
};
