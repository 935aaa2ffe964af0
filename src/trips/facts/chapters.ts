import type { Trip, TripSection } from '@/records/trip';

export type ChapterState = 'done' | 'writing' | 'pending';

/** Only a chapter that is done opens to its days. */
export function chapterStateOf(chapter: TripSection): ChapterState {
  if (chapter.completed_at) return 'done';
  return chapter.started_at ? 'writing' : 'pending';
}

/**
 * The chapters that a long trip shows, with a placeholder for each that is not begun.
 * `planningTitle` names it by its number.
 */
export function chapterList(
  trip: Pick<Trip, 'trip_sections' | 'total_sections'>,
  planningTitle: (number: number) => string,
): TripSection[] {
  const written = trip.trip_sections ?? [];
  if (!trip.total_sections) return written;
  return Array.from({ length: trip.total_sections }, (_, i) => {
    const number = i + 1;
    const title = planningTitle(number);
    return (
      written.find((chapter) => chapter.section_number === number) ?? {
        id: `placeholder-${number}`,
        section_number: number,
        title,
        name: title,
        days: '...',
        started_at: null,
        completed_at: null,
        day_itineraries: [],
        isPlaceholder: true,
      }
    );
  });
}
