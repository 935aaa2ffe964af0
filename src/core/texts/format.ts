import { DEFAULT_LOCALE, type LocaleCode } from './locales';
import { regionalTag } from './regionalTag';
import { textIn } from './texts';

import './commonTexts';
import './timeTexts';

// The language is never guessed here, so that views draw anew when it changes: they have it from
// `useLocale`, and all others from `getCurrentLocale`.

const numberFormats = new Map<string, Intl.NumberFormat>();

/** Formatters are kept, since they are slow to make and a list needs the same few again and again. */
function write(locale: LocaleCode, value: number, options: Intl.NumberFormatOptions): string {
  const key = `${locale} ${JSON.stringify(options)}`;
  let format = numberFormats.get(key);
  if (!format) {
    // The numbers inside texts have Latin digits, while some phones would write Arabic ones here.
    const tag = locale === 'ar' ? `${regionalTag(locale)}-u-nu-latn` : regionalTag(locale);
    format = new Intl.NumberFormat([tag, DEFAULT_LOCALE], options);
    numberFormats.set(key, format);
  }
  return format.format(value);
}

export const formatNumber = (locale: LocaleCode, value: number, decimals = 0): string =>
  write(locale, value, { minimumFractionDigits: decimals, maximumFractionDigits: decimals });

/** "12%" for 12, and "12 %" where a language leaves a blank. */
export const formatPercent = (locale: LocaleCode, percent: number): string =>
  // Arabic would bring marks along that its texts do without.
  write(locale, percent / 100, { style: 'percent', maximumFractionDigits: 0 }).replace(
    /\u200e/g,
    '',
  );

/** Whole units, unless the currency's own decimals are asked for. */
export function formatMoney(
  locale: LocaleCode,
  amount: number,
  currency: string,
  decimals: 'none' | 'auto' = 'none',
): string {
  const whole = decimals === 'none';
  const digits = whole && { minimumFractionDigits: 0, maximumFractionDigits: 0 };
  try {
    return write(locale, amount, { style: 'currency', currency, ...digits });
  } catch {
    // Currencies come from partners, and the phone refuses what is no currency code.
    return `${currency} ${whole ? Math.round(amount) : amount}`;
  }
}

/** "₩1.44M", where "₩1,442,075" has no room. Phones shorten bare numbers only, and no money. */
export const formatShortMoney = (locale: LocaleCode, amount: number, currency: string): string =>
  formatMoney(locale, amount, currency).replace(
    /\d(.*\d)?/,
    write(locale, amount, { notation: 'compact', maximumSignificantDigits: 3 }),
  );

/**
 * What somebody pays: "EUR 103.30" in English, which tells one dollar from another, and as every
 * other price elsewhere.
 */
export function formatPaid(
  locale: LocaleCode,
  amount: number,
  currency: string,
  decimals = 2,
): string {
  if (locale !== 'en') return formatMoney(locale, amount, currency, 'auto');
  return `${currency} ${amount.toFixed(decimals)}`;
}

/** "350 m", "2.5 km", "12 km", never broken between number and unit. */
export function formatDistance(locale: LocaleCode, metres: number): string {
  const whole = Math.max(0, Math.round(metres));
  const text =
    whole < 1000
      ? textIn(locale, 'common.metres', { value: whole })
      : textIn(locale, 'common.kilometres', {
          value: formatNumber(locale, whole / 1000, whole < 10_000 ? 1 : 0),
        });
  return text.replace(' ', '\u00a0');
}

/** "12 min", never less than one; from ten hours on only "12 h", where that is exact enough. */
export function formatDuration(
  locale: LocaleCode,
  seconds: number,
  detail: 'rough' | 'exact' = 'rough',
): string {
  const all = Math.max(1, Math.round(seconds / 60));
  const [hours, minutes] = [Math.floor(all / 60), all % 60];
  if (!hours) return textIn(locale, 'time.minutes', { minutes });
  const isWhole = !minutes || (hours >= 10 && detail === 'rough');
  return textIn(locale, isWhole ? 'time.whole_hours' : 'time.hours', { hours, minutes });
}

export type DateFields = Pick<Intl.DateTimeFormatOptions, 'weekday' | 'year' | 'month' | 'day'>;

/** The French say "1er avril", and no phone writes it so. */
function sayFirst(format: Intl.DateTimeFormat): void {
  const told = (text: string) => text.replace(/(?<!\d)1 (?=\p{L})/gu, '1er ');
  const { format: write, formatRange } = format;
  Object.defineProperties(format, {
    format: { value: (date?: number) => told(write(date)) },
    ...(formatRange && {
      formatRange: {
        value: (from: number, to: number) => told(formatRange.call(format, from, to)),
      },
    }),
  });
}

const dateFormats = new Map<string, Intl.DateTimeFormat>();

/**
 * Writes days, given as their midnight in UTC, so that none moves with the phone's time zone. Kept,
 * since formatters are slow to make and a list needs the same few again and again.
 */
export function dateFormat(locale: string | undefined, fields: DateFields): Intl.DateTimeFormat {
  const key = `${locale} ${JSON.stringify(fields)}`;
  const known = dateFormats.get(key);
  if (known) return known;
  // Latin digits, as in numbers.
  const options = { ...fields, timeZone: 'UTC', numberingSystem: 'latn' };
  let made: Intl.DateTimeFormat;
  try {
    made = new Intl.DateTimeFormat(locale, options);
  } catch {
    made = new Intl.DateTimeFormat(DEFAULT_LOCALE, options);
  }
  if (locale?.startsWith('fr') && fields.month) sayFirst(made);
  dateFormats.set(key, made);
  return made;
}

const AGES = [
  ['time.years_ago', 365 * 86_400],
  ['time.months_ago', 30 * 86_400],
  ['time.days_ago', 86_400],
  ['time.hours_ago', 3600],
  ['time.minutes_ago', 60],
] as const;

/** "5 minutes ago", from two times in milliseconds. */
export function timeAgo(locale: LocaleCode, then: number, now: number): string {
  const seconds = (now - then) / 1000;
  const age = AGES.find(([, length]) => seconds >= length);
  if (!age) return textIn(locale, 'time.just_now');
  return textIn(locale, age[0], { count: Math.floor(seconds / age[1]) });
}
