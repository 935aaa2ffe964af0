import type { RoutePoint } from '@/records/trip';

type RouteRow =
  | (RoutePoint & { originalIndex: number; isExpandButton: false })
  | {
      id: 'expand-button' | 'collapse-button';
      name: '';
      isExpandButton: true;
      isCollapse: boolean;
      hiddenCount: number;
      originalIndex: -1;
    };

const startsWithNumber = (value: unknown) => !Number.isNaN(parseFloat(String(value)));

/** The first and the last of a long route always show; so do four points after the first. */
const SHOWN_WHOLE = 6;
const ALWAYS_SHOWN = 5;

/** The rows of the route list: a long route hides its middle behind a row that opens it. */
export function getRoutePointsForDisplay(
  route: RoutePoint[] | null | undefined,
  expanded: boolean,
  skipFilter = false,
): RouteRow[] {
  const rows: RouteRow[] = (route ?? [])
    .filter(
      (point) =>
        skipFilter ||
        (startsWithNumber(point.latitude || point.lat) &&
          startsWithNumber(point.longitude || point.lng)),
    )
    .map((point, originalIndex) => ({ ...point, originalIndex, isExpandButton: false }));
  if (rows.length <= SHOWN_WHOLE) return rows;
  const button: RouteRow = {
    id: expanded ? 'collapse-button' : 'expand-button',
    name: '',
    isExpandButton: true,
    isCollapse: expanded,
    hiddenCount: rows.length - SHOWN_WHOLE,
    originalIndex: -1,
  };
  return [...rows.slice(0, ALWAYS_SHOWN), button, ...rows.slice(expanded ? ALWAYS_SHOWN : -1)];
}
