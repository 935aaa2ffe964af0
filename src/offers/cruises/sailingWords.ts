/*
 * Words a sailing for the screen: its ports, its date, a one-line summary and the count of
 * results. Each function takes what it needs, the locale included, and keeps nothing. Parts that
 * are unknown are left out together with their separator.
 */
import type { LocaleCode } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';
import type { CruiseSailing } from '@/records/cruiseSailing';
import { formatDate, getLocaleForDateFormatting } from '@/trips/words/formatDate';
import { SUBTITLE_SEPARATOR } from '@/trips/words/tripPeople';

import { joinNames } from './cruiseLines';

import './sailingTexts';

/** More are counted. */
const MOST_LINES_NAMED = 2;
/**
 * The last port is included, the ellipsis isn't.
 */
const MOST_PORTS = 6;

/** "Miami" for "Miami, Florida". */
export const shortPortName = (name: string | null | undefined): string =>
  (name ?? '').split(',')[0].trim();

/**
 * A missing or blank name counts as a day at sea, so it never becomes a gap between two arrows.
 */
export const isSeaDay = (name: string | null | undefined): boolean =>
  ['', 'cruising', 'at sea'].includes((name ?? '').trim().toLowerCase());

/** "Miami → Nassau → Miami". Of a long way the first ports and the last. */
export function portsLine(ports: CruiseSailing['ports'], most = MOST_PORTS): string {
  // Sea days go first, so two days in one port with a day at sea between them also become one
  // name. Only neighbours are compared: a round trip still ends with the port it began with.
  const names = (ports ?? [])
    .filter(({ name }) => !isSeaDay(name))
    .map(({ name }) => shortPortName(name))
    .filter((name, i, all) => name && name !== all[i - 1]);
  // Eight ports A to H with `most` 6 give the first five, the ellipsis and H.
  const shown = names.length > most ? [...names.slice(0, most - 1), '…', names.at(-1)] : names;
  return shown.join(' → ');
}

export const formatSailDate = (locale: LocaleCode, date: string | null | undefined): string =>
  formatDate(date, { weekday: 'short' }, getLocaleForDateFormatting(locale));

/** "Sat, Jul 3 · 7 nights · from Seattle" */
export function sailingSummary(
  locale: LocaleCode,
  { sail_date, nights, departure_port_name }: Partial<CruiseSailing>,
): string {
  // Empty when the port is unknown, and then the filter below drops that part.
  const port = shortPortName(departure_port_name);
  return [
    formatSailDate(locale, sail_date),
    nights == null ? '' : textIn(locale, 'cruise.nights', { count: nights }),
    port && textIn(locale, 'cruise.from_port', { port }),
  ]
    .filter(Boolean)
    .join(SUBTITLE_SEPARATOR);
}

/** "12 cruises · Carnival, Princess", or how many lines there are. */
export const resultsCountText = (locale: LocaleCode, count: number, lines: string[]): string =>
  lines.length > MOST_LINES_NAMED
    ? textIn(locale, 'cruise.results_count_lines', { count, lineCount: lines.length })
    : textIn(locale, 'cruise.results_count', { count, lines: joinNames(lines) });
