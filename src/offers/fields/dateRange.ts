/** "YYYY-MM-DD", and empty while nobody has chosen. Such texts compare as their days do. */
export interface DateRange {
  start: string;
  end: string;
}

/** A press after a whole range begins a new one; a day before the first turns the two round. */
export function withDay({ start, end }: DateRange, day: string): DateRange {
  if (!start || end) return { start: day, end: '' };
  return day < start ? { start: day, end: start } : { start, end: day };
}

export const markedDays = ({ start, end }: DateRange) =>
  start && (!end || start <= end) ? { from: start, to: end || start } : null;
