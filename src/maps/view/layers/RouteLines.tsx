import { useColors } from '@/core/ui/useColors';
import type { Point } from '@/platform/map/map.types';
import type { Position } from '@/trips/facts/position';

import type { RouteSegment } from '@/maps/legs/route.types';
import { segmentLine, type SegmentLine } from '@/maps/legs/segmentLine';
import { lineAlong, type ToPoint } from '../mapPoints';
import { Line } from '../surface';

interface Props {
  stops: Position[];
  segments: RouteSegment[];
  toPoint: ToPoint;
}

/** Lines that look alike travel together: a map pays for each source that it holds. */
function byLook(segments: RouteSegment[], scheme: 'light' | 'dark', toPoint: ToPoint) {
  const looks = new Map<string, { look: SegmentLine; lines: Point[][] }>();
  for (const segment of segments) {
    if (segment.coordinates.length < 2) continue;
    const look = segmentLine(segment, scheme);
    const key = Object.values(look).join('-');
    const group = looks.get(key) ?? { look, lines: [] };
    group.lines.push(lineAlong(segment.coordinates, toPoint));
    looks.set(key, group);
  }
  return [...looks.values()];
}

/** The ways between the stops: along their roads, or straight while nobody knows better. */
export function RouteLines({ stops, segments, toPoint }: Props) {
  const { colorScheme } = useColors();
  const isDark = colorScheme === 'dark';
  if (stops.length < 2) return null;

  const found = byLook(segments, colorScheme, toPoint);
  const straight: SegmentLine = { color: isDark ? '#4da3ff' : '#4285F4', width: 2.5 };
  const groups = found.length ? found : [{ look: straight, lines: [lineAlong(stops, toPoint)] }];
  return (
    <>
      {/* An edge keeps the line apart from the streets under it. */}
      <Line
        id="edge"
        lines={groups.flatMap(({ look, lines }) => (look.dash ? [] : lines))}
        color={isDark ? '#18181b' : '#ffffff'}
        width={6}
        opacity={0.85}
      />
      {groups.map(({ look, lines }, i) => (
        <Line key={i} id={`${i}`} lines={lines} {...look} />
      ))}
    </>
  );
}
