import type { DraftStop, RawDraftDay, TripDraft } from '@/records/draft';
import type { UserTrip } from '@/records/trip';

import type { DraftDay, DraftSection, DraftSectionHead } from './draftDay.types';

type Maybe<T> = T | null | undefined;
/** What is read of the saved trip: its days stand in for those of an empty draft. */
type SavedDays = Maybe<Pick<UserTrip, 'day_itineraries'>>;

const listOf = <T>(value: Maybe<readonly T[]>): readonly T[] => (Array.isArray(value) ? value : []);

/** The first line of a Markdown text without its signs. */
const headingOf = (details: unknown): string =>
  typeof details === 'string'
    ? details
        .split('\n', 1)[0]
        .trim()
        .replace(/^#+\s*/, '')
        .replace(/\s+#+$/, '')
        .replaceAll('**', '')
        .trim()
    : '';

export const extractDayName = (day: Maybe<RawDraftDay>, number: number): string =>
  day?.name || headingOf(day?.details) || `Day ${day?.day ?? number}`;

function resolveDay(
  raw: RawDraftDay,
  position: number,
  section: DraftSectionHead | null,
): DraftDay {
  const day = raw.day || position + 1;
  return {
    id: raw.id ?? `draft-day-${day}`,
    day,
    position,
    name: extractDayName(raw, day),
    details: typeof raw.details === 'string' ? raw.details : '',
    stops: [...listOf(raw.stops)],
    description_status: raw.description_status,
    at_sea: raw.at_sea === true,
    overnight_aboard: raw.overnight_aboard === true,
    section,
    raw,
  };
}

/** A saved day knows its stops as destinations. */
const asDraftDay = ({ destinations, ...day }: NonNullable<UserTrip['day_itineraries']>[number]) =>
  ({ stops: destinations, ...day, day: day.day_number }) as unknown as RawDraftDay;

/** All days of a draft in order, wherever it keeps them. */
export function resolveDraftDays(
  draft: Maybe<TripDraft>,
  preference?: SavedDays,
): { days: DraftDay[]; sections: DraftSection[] | null } {
  const chapters = listOf(draft?.trip_sections);
  if (chapters.length) {
    let position = 0;
    const sections = chapters.map(({ trip_section = {} }, index) => {
      const { title, no_of_days, region } = trip_section;
      const head = { index, title, no_of_days, region };
      return {
        ...head,
        days: listOf(trip_section.days).map((day) => resolveDay(day, position++, head)),
      };
    });
    return { days: sections.flatMap(({ days }) => days), sections };
  }
  const own = listOf(draft?.day_itineraries);
  const days = own.length ? own : listOf(preference?.day_itineraries).map(asDraftDay);
  return { days: days.map((day, position) => resolveDay(day, position, null)), sections: null };
}

/** A day's text without the title that stands above it anyway. */
export function stripDayTitle(details: unknown, name: string): string {
  if (typeof details !== 'string') return '';
  const [first, ...rest] = details.split('\n');
  const title = first.trim();
  return title.startsWith('#') || title === name ? rest.join('\n').trim() : details;
}

/** Without it a stop is looked for in its own region alone. */
export const stripRegionContext = (stops: Maybe<readonly DraftStop[]>): DraftStop[] =>
  listOf(stops).map(({ region_context: _wider, ...stop }) => stop);

/** The trip is a cruise, at least in part. */
export const hasNightAboard = (days: readonly DraftDay[]): boolean =>
  days.some((day) => day.overnight_aboard || day.at_sea);

const DAY_NUMBERS = [
  /^(day|día|jour|tag|يوم|اليوم)\s*\d+\s*[:：.\-–—·]?\s*/i,
  /^第\s*\d+\s*[天日]\s*[:：]?\s*/,
  /^\d+\s*(日目|일차)\s*[:：]?\s*/,
];

/** A day's name without "Day 3:" before it. */
export const dayTitle = ({ name }: Pick<DraftDay, 'name'>): string =>
  DAY_NUMBERS.reduce((title, number) => title.replace(number, ''), (name ?? '').trim()).trim();

/** Where the bed of the night is among the stops, or -1. */
export const draftNight = (stops: DraftDay['stops']): number =>
  stops.findLastIndex(({ type }) => type === 'sleep');
