import { storedValue } from '@/core/tools/stored';
import { build } from '@/platform/app/build';
import { daysBetween, localToday, parseLocalDate } from '@/trips/facts/tripDates';

const SHOW_INTERVAL_DAYS = 7;

const text = (value: unknown) => (typeof value === 'string' ? value : null);
const date = (value: unknown) => (/^\d{4}-\d\d-\d\d$/.test(text(value) ?? '') ? text(value) : null);

const lastShown = storedValue({ key: '@whatToDoLastShown', read: date });
const firstSeen = storedValue({ key: '@whatToDoFirstSeen', read: date });
const seenBuild = storedValue({ key: '@whatToDoAnchorBuild', read: text });
const disabled = storedValue({
  key: '@whatToDoDisabled',
  read: (value) => (value === true ? value : null),
});

const currentBuild = () => `${build.version}+${build.versionCode ?? '—'}`;

const begin = async (): Promise<void> =>
  void (await Promise.all([firstSeen.set(localToday()), seenBuild.set(currentBuild())]));

async function isDue(): Promise<boolean> {
  if (await disabled.get()) return false;
  const dates = await Promise.all([lastShown.get(), firstSeen.get()]);
  const last = parseLocalDate(
    dates
      .filter((one) => one !== null)
      .sort()
      .at(-1),
  );
  if (last && (await seenBuild.get()) === currentBuild())
    return daysBetween(last, parseLocalDate(localToday())!) >= SHOW_INTERVAL_DAYS;
  await begin();
  return false;
}

/**
 * When the app may ask "What to do today?": at most once a week, and not in the first week of a new
 * version. A phone that can't store stays quiet.
 */
export const whatToDoClock = {
  isDue: (): Promise<boolean> => isDue().catch(() => false),
  markShown: (): Promise<void> => lastShown.set(localToday()).catch(() => undefined),
  /** For good. */
  disable: (): Promise<void> => disabled.set(true).catch(() => undefined),
};
