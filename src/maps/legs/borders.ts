import { decodeNumbers } from './encodedPolyline';
import { contains, nearestEdge, type Outline, readOutline, type Spot, unitSizes } from './outline';

/** So far off the borders may be drawn: within it, either country may be the right one. */
const DOUBT_METRES = 5000;
/** From the shore. Farther out, one is in no country. */
const REACH_METRES = 50_000;

interface World {
  perDegree: number;
  countries: { code: string; outlines: Outline[] }[];
}

let world: World | null = null;

/** As `tools/landmasses.mjs` writes them. */
async function load(): Promise<World> {
  const { q, c, g, b } = (await import('./data/borders.json')).default;
  const boxes = decodeNumbers(b);
  const outlines = g.map((text, i) => readOutline(text, boxes.slice(i * 4, i * 4 + 4)));
  const countries = Array.from(c.matchAll(/(\w+) (\d+)/g), ([, code, count]) => ({
    code,
    outlines: outlines.splice(0, Number(count)),
  }));
  return { perDegree: q, countries };
}

/** How far a country is from a spot. A hole in it is an outline too, so two of them mean outside. */
function metresTo(outlines: Outline[], spot: Spot, perDegree: number): number {
  const [lat, lng] = spot;
  const [tall, wide] = unitSizes(lat, perDegree);
  const near = outlines.filter(
    ({ minLat, maxLat, minLng, maxLng }) =>
      Math.max(minLat - lat, lat - maxLat) * tall <= REACH_METRES &&
      Math.max(minLng - lng, lng - maxLng) * wide <= REACH_METRES,
  );
  if (near.filter((outline) => contains(outline, spot)).length % 2) return 0;
  const edges = near.map((outline) => nearestEdge(outline, spot, REACH_METRES, perDegree).meters);
  return Math.min(...edges, Infinity);
}

/**
 * The country ("PT") of a position, which needs no network. Near a border there are several, the
 * likeliest first; far from any land there is none.
 */
export async function countriesAt(at: { latitude: number; longitude: number }): Promise<string[]> {
  const { perDegree, countries } = (world ??= await load());
  const spot: Spot = [Math.round(at.latitude * perDegree), Math.round(at.longitude * perDegree)];
  const near = countries
    .map(({ code, outlines }) => ({ code, metres: metresTo(outlines, spot, perDegree) }))
    .filter(({ metres }) => metres <= REACH_METRES)
    .sort((a, b) => a.metres - b.metres);
  return near
    .filter(({ metres }) => metres <= near[0].metres + DOUBT_METRES)
    .map(({ code }) => code);
}
