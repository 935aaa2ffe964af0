import type { Box } from '@/platform/map/map.types';
import type { Position } from '@/trips/facts/position';

const LEAST_SPAN = 0.02;
/** Room around the two places. */
const SPREAD = 2.2;

const wrapped = (longitude: number): number => ((((longitude + 180) % 360) + 360) % 360) - 180;

/** What the map shows of the traveller and the nearest stop, the shorter way round the globe. */
export function miniMapBox(here: Position, stop: Position | null): Box {
  const across = stop ? wrapped(stop.longitude - here.longitude) : 0;
  const up = stop ? stop.latitude - here.latitude : 0;
  const [x, y] = [wrapped(here.longitude + across / 2), here.latitude + up / 2];
  const half = (span: number, most: number) =>
    Math.min(Math.max(Math.abs(span) * SPREAD, LEAST_SPAN), most) / 2;
  const [wide, tall] = [half(across, 360), half(up, 180)];
  return [x - wide, Math.max(-90, y - tall), x + wide, Math.min(90, y + tall)];
}
