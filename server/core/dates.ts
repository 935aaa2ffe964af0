/** The date at that time, by the backend's own clock. */
export const dateAt = (time: number): string => new Date(time).toISOString().slice(0, 10);

/** The date in a time zone: in that of this computer where none is named, in UTC where nobody knows it. */
export function dateIn(timeZone: string | undefined, time: number): string {
  try {
    return new Date(time).toLocaleDateString('sv-SE', { timeZone });
  } catch {
    return dateAt(time);
  }
}

export const isDate = (value: unknown): value is string =>
  typeof value === 'string' &&
  /^\d{4}-\d{2}-\d{2}$/.test(value) &&
  !Number.isNaN(Date.parse(value)) &&
  dateAt(Date.parse(value)) === value;
