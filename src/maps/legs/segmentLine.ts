import type { RouteSegment } from './route.types';

export interface SegmentLine {
  color: string;
  width: number;
  dash?: number[];
}

/** A straight line stands for a way that nobody knows; it never looks like a road. */
const isStraight = ({ isFallback, status }: RouteSegment): boolean =>
  isFallback || status === 'fallback' || status === 'error';

/** How a map draws a segment. */
export function segmentLine(segment: RouteSegment, scheme: 'light' | 'dark'): SegmentLine {
  const isDark = scheme === 'dark';
  if (isStraight(segment))
    return { color: isDark ? '#999999' : '#666666', width: 2.5, dash: [2, 2] };
  const isWalk = segment.travelMode?.toUpperCase() === 'WALKING';
  return { color: isDark ? '#4da3ff' : '#0066cc', width: isWalk ? 2 : 2.5 };
}
