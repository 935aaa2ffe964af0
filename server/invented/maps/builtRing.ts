import { projectX, projectY, type Line } from '../land/geometry';
import type { Town } from '../land/towns';
import { isLand } from '../land/world';
import { randomFrom } from '../random';

const STEPS = 12;

const rings = new Map<string, Line>();

/** The rough edge of a town's houses, kept out of the sea. */
export function builtRing(town: Town): Line {
  const known = rings.get(town.key);
  if (known) return known;
  const [x, y] = [projectX(town.middle.lng), projectY(town.middle.lat)];
  const reach = town.radius / 40_075_017 / Math.cos((town.middle.lat * Math.PI) / 180);
  const random = randomFrom(`${town.key} houses`);
  const ring: Line = [];
  for (let i = 0; i < 60; i++) {
    const angle = (i / 60) * 2 * Math.PI;
    const most = reach * (0.84 + random() * 0.16);
    const spot = (out: number) => [x + Math.cos(angle) * out, y + Math.sin(angle) * out];
    // Houses go no farther than the first water, whatever lies on the other shore.
    let out = most / STEPS;
    while (out < most && isLand(...(spot(out + most / STEPS) as [number, number])))
      out += most / STEPS;
    ring.push(...spot(out));
  }
  ring.push(ring[0], ring[1]);
  rings.set(town.key, ring);
  return ring;
}
