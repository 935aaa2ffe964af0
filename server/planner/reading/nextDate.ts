import { addDays } from '../guide/calendar';
import { dateOfMark } from './spokenDays';

const pad = (value: number | string) => String(value).padStart(2, '0');

function isDate(year: number, month: number, day: number): boolean {
  const date = new Date(Date.UTC(year, month - 1, day));
  return date.getUTCMonth() === month - 1 && date.getUTCDate() === day;
}

/** The next time that this day comes, unless the year is given. */
export function dateOf(since: string, month: number, day: number, year?: string): string | null {
  const thisYear = Number(year ?? since.slice(0, 4));
  if (!isDate(thisYear, month, day)) return null;
  const date = `${thisYear}-${pad(month)}-${pad(day)}`;
  return year || date >= since ? date : `${thisYear + 1}${date.slice(4)}`;
}

/** The next day with this number, on a weekday that is perhaps named too. */
export function dayOfMonth(since: string, number: number, weekday?: string): string | null {
  const isIt = (date: string) =>
    Number(date.slice(8)) === number &&
    (!weekday || dateOfMark(`w${weekday}`, addDays(date, -1)) === date);
  for (let ahead = 0; ahead < 366; ahead += 1) {
    if (isIt(addDays(since, ahead))) return addDays(since, ahead);
  }
  return null;
}
