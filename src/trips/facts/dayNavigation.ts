import type { DayItinerary, Trip, TripSection } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';

import { tripQueryOf } from './tripQuery';

export interface DayNavigationContext {
  trip: Pick<Trip, 'day_itineraries'>;
  tripSections?: TripSection[] | null;
  isLongTrip: boolean;
  selectedSection?: TripSection | null;
}

type DayId = number | null | undefined;

/** The days of all chapters in the order in which they are travelled. */
export const getAllDaysFromSections = (
  sections: TripSection[] | null | undefined,
): DayItinerary[] =>
  (sections ?? [])
    .flatMap((section) => section.day_itineraries ?? [])
    .sort((a, b) => (a.day_index ?? 0) - (b.day_index ?? 0));

/** The days on screen: those of the open chapter, else of the trip. */
export const getVisibleDayItineraries = ({
  trip,
  isLongTrip,
  selectedSection,
}: DayNavigationContext): DayItinerary[] =>
  (isLongTrip && selectedSection ? selectedSection : trip).day_itineraries ?? [];

const hasChapters = ({ isLongTrip, tripSections }: DayNavigationContext) =>
  isLongTrip && !!tripSections?.length;

/** Steps go through the whole trip, also while one chapter is open. */
const stepsOf = (context: DayNavigationContext): DayItinerary[] =>
  hasChapters(context)
    ? getAllDaysFromSections(context.tripSections)
    : getVisibleDayItineraries(context);

const indexIn = (days: DayItinerary[], id: DayId) => days.findIndex((day) => day.id === id);

export function getPreviousDay(dayId: DayId, context: DayNavigationContext): DayItinerary | null {
  const days = stepsOf(context);
  return days[indexIn(days, dayId) - 1] ?? null;
}

export function getNextDay(dayId: DayId, context: DayNavigationContext): DayItinerary | null {
  const days = stepsOf(context);
  const index = indexIn(days, dayId);
  return index < 0 ? null : (days[index + 1] ?? null);
}

export const canNavigatePrevious = (dayId: DayId, context: DayNavigationContext): boolean =>
  getPreviousDay(dayId, context) !== null;

export const canNavigateNext = (dayId: DayId, context: DayNavigationContext): boolean =>
  getNextDay(dayId, context) !== null;

/** What the bar "day 2 of 5" shows. */
export function getNavigationProps(dayId: DayId, context: DayNavigationContext) {
  if (!dayId) return null;
  const days = stepsOf(context);
  return {
    currentDayIndex: indexIn(days, dayId),
    totalDays: days.length,
    canPrevious: canNavigatePrevious(dayId, context),
    canNext: canNavigateNext(dayId, context),
  };
}

/** The path that opens a day, at one of its stops when wished: by its place in the list or its key. */
export function buildDayNavigationUrl(
  trip: TripAddress,
  dayId: number,
  stop?: number | string | null,
): string {
  const query = tripQueryOf(trip);
  if (typeof stop === 'string' || (Number.isInteger(stop) && (stop as number) >= 0))
    query.append('stop', String(stop));
  return `/day/${encodeURIComponent(dayId)}?${query.toString()}`;
}
