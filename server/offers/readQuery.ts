import type { Position } from '../planner/guide/distance';

export function positionOf(lat = '', lng = ''): Position | null {
  const position = { lat: parseFloat(lat), lng: parseFloat(lng) };
  return Number.isFinite(position.lat) && Number.isFinite(position.lng) ? position : null;
}

/** "5,13" */
export const wholeNumbers = (list = ''): number[] =>
  list.split(',').filter(Boolean).map(Number).filter(Number.isInteger);
