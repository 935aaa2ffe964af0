import type { Spot } from '../land/plane';

const PAVEMENT = 11;
const DEPTH = 17;
const SMALLEST_YARD = 0.22;

function shrink(block: Spot[], middle: Spot, share: number): Spot[] {
  return block.map(({ x, y }) => ({
    x: middle.x + (x - middle.x) * share,
    y: middle.y + (y - middle.y) * share,
  }));
}

/** Houses all round a block, with a yard in the middle where there is room. */
export function housesAround(block: Spot[]): Spot[][] {
  const middle = { x: 0, y: 0 };
  for (const { x, y } of block) {
    middle.x += x / block.length;
    middle.y += y / block.length;
  }
  // The nearest side sets the measure, so that long narrow blocks keep their pavements.
  let room = Infinity;
  block.forEach((a, i) => {
    const b = block[(i + 1) % block.length];
    const length = Math.hypot(b.x - a.x, b.y - a.y);
    if (length < 1) return;
    const off = Math.abs((b.x - a.x) * (a.y - middle.y) - (b.y - a.y) * (a.x - middle.x)) / length;
    if (off < room) room = off;
  });
  if (room < PAVEMENT * 1.6) return [];
  const front = 1 - PAVEMENT / room;
  const yard = front - DEPTH / room;
  const houses = shrink(block, middle, front);
  return yard > SMALLEST_YARD ? [houses, shrink(block, middle, yard)] : [houses];
}
