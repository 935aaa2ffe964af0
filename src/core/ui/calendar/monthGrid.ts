import type { LocaleCode } from '@/core/texts/locales';

export interface Month {
  year: number;
  /** From 0. */
  month: number;
}

export const monthOf = (day: string): Month => ({
  year: Number(day.slice(0, 4)),
  month: Number(day.slice(5, 7)) - 1,
});

export const movedBy = ({ year, month }: Month, months: number): Month => ({
  year: year + Math.floor((month + months) / 12),
  month: (((month + months) % 12) + 12) % 12,
});

/** Sunday is 0. The others begin their week on Monday. */
const FIRST_WEEKDAY: Partial<Record<LocaleCode, number>> = { en: 0, ja: 0, ko: 0, ar: 6 };

export const weekdaysOf = (locale: LocaleCode): number[] =>
  Array.from({ length: 7 }, (_, i) => ((FIRST_WEEKDAY[locale] ?? 1) + i) % 7);

/** The weeks of a month as "YYYY-MM-DD", empty where a week begins or ends in another month. */
export function monthGrid({ year, month }: Month, locale: LocaleCode): (string | null)[][] {
  const first = new Date(Date.UTC(year, month, 1));
  const before = weekdaysOf(locale).indexOf(first.getUTCDay());
  const length = new Date(Date.UTC(year, month + 1, 0)).getUTCDate();
  return Array.from({ length: Math.ceil((before + length) / 7) }, (_, week) =>
    Array.from({ length: 7 }, (_, i) => {
      const day = week * 7 + i - before + 1;
      if (day < 1 || day > length) return null;
      return new Date(Date.UTC(year, month, day)).toISOString().slice(0, 10);
    }),
  );
}
