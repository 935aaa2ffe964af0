import { LOCALE_CODES } from '@/core/texts/locales';
import { dayAskedAbout } from '@/sentences/matchRequest';
import { parseSpokenDay } from '@/sentences/parseSpokenDay';
import { plainRequest } from '@/sentences/plainRequest';
import { markDates } from '@/sentences/spokenDates';
import { says } from '@/sentences/understand';
import { dateAfter } from '@/trips/facts/tripDates';
import { formatDate } from '@/trips/words/formatDate';

import { dateOfReference } from './ownDay';
import type { datesOf } from './ownTrips';
import type { PlanCues } from './planCues';

/** Those of "12月22日" without the month, which is no day. */
const numbersIn = (text: string): string[] => text.match(/\d+(?! ?[\d月월年년])/g) ?? [];

/** "The 12th" has no month to be marked by. "The 2nd stop" is no date. */
const ORDINAL =
  /(?<!\d)\d{1,2}(?=(?:st|nd|rd|th)(?! \p{L}{4})|[号號]|日(?![目間])|일(?! ?[차간]))/gu;

const DAYS_AHEAD = 366;

/** The next date from a day on that a question names: "June 14", "am 14.", "the 14th". */
export function dateNamed(said: string, from: string): string | undefined {
  const left = numbersIn(markDates(said));
  const days = [
    ...numbersIn(said).filter((number) => !left.includes(number)),
    ...(said.match(ORDINAL) ?? []),
  ].map(Number);
  if (!days.length) return undefined;
  const dates = Array.from({ length: DAYS_AHEAD }, (_, i) => dateAfter(from, i) ?? '').filter(
    (date) => days.includes(Number(date.slice(8))),
  );
  const plain = said.toLowerCase();
  const isMonthNamed = (date: string) =>
    LOCALE_CODES.some((code) =>
      plain.includes(
        formatDate(
          date,
          { month: 'long', day: undefined, year: undefined },
          () => code,
        ).toLowerCase(),
      ),
    );
  return dates.find(isMonthNamed) ?? dates[0];
}

/** The day that a question about a trip names, if any: "Thursday" is the one of the trip. */
export function dayNamed(
  said: string,
  today: string,
  { from, to }: ReturnType<typeof datesOf>,
  { yesterday, nextDay, lastDay }: PlanCues,
): string | undefined {
  const start = from > today ? from : today;
  if (yesterday) return dateAfter(today, -1) ?? undefined;
  if (nextDay) return dateAfter(today, 1) ?? undefined;
  if (lastDay) return to;
  const number = parseSpokenDay(said)?.day;
  if (number) return dateAfter(from, number - 1) ?? undefined;
  const date = dateNamed(said, from < today ? from : today);
  if (date) return date;
  const reference = dayAskedAbout(said);
  if (reference === 'today') return says('today', plainRequest(said).text) ? today : undefined;
  if (/tomorrow/.test(reference)) return dateOfReference(reference, today);
  const next = dateOfReference(reference, start);
  const before = dateAfter(next, -7) ?? next;
  return next > to && before >= from ? before : next;
}
