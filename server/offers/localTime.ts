const formats = new Map<string, Intl.DateTimeFormat>();

function formatOf(timeZone: string): Intl.DateTimeFormat {
  const known = formats.get(timeZone);
  if (known) return known;
  // Swedes write dates as ISO 8601 does.
  const made = new Intl.DateTimeFormat('sv-SE', {
    timeZone,
    dateStyle: 'short',
    timeStyle: 'medium',
  });
  formats.set(timeZone, made);
  return made;
}

/** What the clocks of a place show, "2027-06-01T09:40:00". */
export const localTime = (instant: number, timeZone: string): string =>
  formatOf(timeZone).format(instant).replace(' ', 'T');

export const localDate = (instant: number, timeZone: string): string =>
  localTime(instant, timeZone).slice(0, 10);

/** When the clocks of a place show these minutes after midnight. */
export function instantAt(date: string, minutes: number, timeZone: string): number {
  const shown = Date.parse(`${date}T00:00:00Z`) + minutes * 60_000;
  const ahead = (instant: number) => Date.parse(`${localTime(instant, timeZone)}Z`) - instant;
  return shown - ahead(shown - ahead(shown));
}
