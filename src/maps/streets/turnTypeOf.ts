import type { TurnType } from './street.types';

/** The turn from one direction to another, both in degrees from north. */
export function turnTypeOf(before: number, after: number): TurnType {
  const change = ((after - before + 540) % 360) - 180;
  const size = Math.abs(change);
  const side = change > 0 ? 'right' : 'left';
  if (size < 20) return 'straight';
  if (size < 45) return `slight_${side}`;
  if (size < 120) return side;
  return size < 160 ? `sharp_${side}` : 'u_turn';
}
