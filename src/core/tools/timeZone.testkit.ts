import { runInThisContext } from 'node:vm';

/** A test's `process.env` is a copy, and Node reads the time zone from the real one. */
const { env } = runInThisContext('process') as typeof process;
const home = env.TZ;
afterAll(() => setTimeZone(home));

/** Where the phone is, until the end of the test file. */
export function setTimeZone(zone: string | undefined): void {
  if (zone) env.TZ = zone;
  else delete env.TZ;
}
