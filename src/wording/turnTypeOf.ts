/** What a way does where one street follows another. */
export type TurnType =
  | 'straight'
  | 'slight_left'
  | 'left'
  | 'sharp_left'
  | 'slight_right'
  | 'right'
  | 'sharp_right'
  | 'u_turn';

/** What the backend calls a turn. */
export const MANEUVERS = {
  straight: 'straight',
  slight_left: 'turn-slight-left',
  left: 'turn-left',
  sharp_left: 'turn-sharp-left',
  slight_right: 'turn-slight-right',
  right: 'turn-right',
  sharp_right: 'turn-sharp-right',
  u_turn: 'uturn-left',
} as const satisfies Record<TurnType, string>;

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
