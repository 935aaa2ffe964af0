import { type Month, monthOf, movedBy } from './monthGrid';

const FUTURE_MONTHS = 12;

const numberOf = (day: string | null | undefined): number | null => {
  if (!/^\d{4}-\d\d-\d\d$/.test(day ?? '')) return null;
  const { year, month } = monthOf(day!);
  return year * 12 + month;
};

type Days = { today: string; earliest?: string | null; selected?: string | null };

/** The months that a calendar offers, and the place of the one it opens on. */
export function calendarWindow({ today, earliest, selected }: Days) {
  const now = numberOf(today) ?? 0;
  const least = numberOf(earliest);
  const shown = Math.max(numberOf(selected) ?? least ?? now, least ?? 0);
  const first = Math.min(shown, least ?? now);
  const last = Math.max(shown, now + FUTURE_MONTHS);
  const months = Array.from({ length: last - first + 1 }, (_, i): Month =>
    movedBy({ year: 0, month: 0 }, first + i),
  );
  return { months, opensAt: shown - first };
}
