import type { Room } from '@/trips/facts/roomToMove';

/** Where a row begins in a list of rows of these heights, by the place that it takes among the others. */
export function slotsOf(heights: readonly number[], at: number): number[] {
  const others = heights.filter((_, i) => i !== at);
  const slots = [0];
  others.forEach((height) => slots.push(slots[slots.length - 1] + height));
  return slots;
}

/** The place whose slot is nearest to a row that is held at `top`. */
export function placeNear(top: number, slots: readonly number[], { from, to }: Room): number {
  'worklet';
  let nearest = from;
  for (let place = from + 1; place <= to; place++)
    if (Math.abs(slots[place] - top) < Math.abs(slots[nearest] - top)) nearest = place;
  return nearest;
}
