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

/** The first and the last of a long route always show; so do four points after the first. */
const ALWAYS_SHOWN = 5;

/**
 * The rows of the route list: a long route hides its middle behind a row that opens it, but for what
 * has to be seen, and what leads there.
 */
export function getRoutePointsForDisplay(
  route: RoutePoint[] | null | undefined,
  expanded: boolean,
  mustShow: (point: RoutePoint, index: number) => boolean = () => false,
): RouteRow[] {
  const rows: RouteRow[] = (route ?? []).map((point, originalIndex) => ({
    ...point,
    originalIndex,
    isExpandButton: false,
  }));
  const last = rows.findLastIndex(
    (row, i) => i < rows.length - 1 && !row.isExpandButton && mustShow(row, i),
  );
  const head = Math.max(ALWAYS_SHOWN, last + 1);
  const hiddenCount = rows.length - head - 1;
  // The row that opens them takes as much room as one of them.
  if (hiddenCount <= 1) return rows;
  const button: RouteRow = {
    id: expanded ? 'collapse-button' : 'expand-button',
    name: '',
    isExpandButton: true,
    isCollapse: expanded,
    hiddenCount,
    originalIndex: -1,
  };
  return [...rows.slice(0, head), button, ...rows.slice(expanded ? head : -1)];
}
