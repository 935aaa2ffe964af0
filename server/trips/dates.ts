const DAY = 86_400_000;

/** The date at that time, by the backend's own clock. */
export const dateAt = (time: number) => new Date(time).toISOString().slice(0, 10);

/** The date that many days later, "YYYY-MM-DD". */
export const dateAfter = (date: string, days: number) => dateAt(Date.parse(date) + days * DAY);

export const isDate = (value: unknown): value is string =>
  typeof value === 'string' &&
  /^\d{4}-\d{2}-\d{2}$/.test(value) &&
  !Number.isNaN(Date.parse(value)) &&
  dateAfter(value, 0) === value;
