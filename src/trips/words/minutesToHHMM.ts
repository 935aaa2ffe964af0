const two = (value: number) => String(value).padStart(2, '0');

/** "09:05" for 545 minutes after midnight. Minutes of the days around count within their own day. */
export function minutesToHHMM(minutes: number): string {
  const ofDay = ((Math.round(minutes) % 1440) + 1440) % 1440;
  return `${two(Math.floor(ofDay / 60))}:${two(ofDay % 60)}`;
}
