import type { TripListItem } from '@/records/trip';

import { groupTripsIntoSections, type TripSectionKey } from './tripSections';

export type FoldedSections = Partial<Record<TripSectionKey, boolean>>;

export type ListRow =
  | { kind: 'section'; key: TripSectionKey; count: number; folded: boolean }
  | { kind: 'trips'; key: string; trips: TripListItem[] };

export function columnsOf(width: number): number {
  if (width >= 1280) return 3;
  return width >= 768 ? 2 : 1;
}

/** Each section's title, and below it its trips in rows, unless it is folded. */
export const listRows = (
  trips: readonly TripListItem[],
  now: Date,
  folded: FoldedSections,
  columns: number,
): ListRow[] =>
  groupTripsIntoSections(trips, now).flatMap((section): ListRow[] => {
    const { key } = section;
    const title = { kind: 'section', key, count: section.trips.length, folded: !!folded[key] };
    const rows = Array.from({ length: Math.ceil(title.count / columns) }, (_, i): ListRow => {
      const own = section.trips.slice(i * columns, (i + 1) * columns);
      return { kind: 'trips', key: own.map(({ id }) => id).join('-'), trips: own };
    });
    return [title as ListRow, ...(title.folded ? [] : rows)];
  });
