/*
 * Unpacks a street file as its reader must, then walks it to prove that the stops are connected.
 * The first test rebuilds nodes and ways from flat lists of numbers and spreads out from the first
 * stop, by car and on foot. The second expects null for a point in the ocean.
 */
import { allCities } from '../planner/places';
import { metersBetween, type LatLng } from './geometry';
import { streetFileOf } from './streetFile';

test('a phone finds its way by car and on foot between all stops of a trip', () => {
  const lisbon = allCities().find((city) => city.city === 'Lisbon')!;
  const sintra = lisbon.day_trips.find((trip) => trip.name.includes('Sintra'))!;
  const stops: LatLng[] = [...lisbon.sights, sintra];
  const file = streetFileOf(stops)!;

  const nodes: LatLng[] = [];
  let [lng, lat] = [0, 0];
  for (let i = 0; i < file.nodes.length; i += 2) {
    // Each pair is the difference from the node before, longitude first, in millionths of a
    // degree.
    [lng, lat] = [lng + file.nodes[i], lat + file.nodes[i + 1]];
    nodes.push({ lng: lng / 1e6, lat: lat / 1e6 });
  }
  const ways = { car: nodes.map((): number[] => []), foot: nodes.map((): number[] => []) };
  for (let i = 0; i < file.edges.length; i += 4) {
    const [a, b, flags, name] = file.edges.slice(i, i + 4);
    // The low three bits are directions and the rest is the class: 15 means class 1, open to cars
    // both ways and to walkers.
    expect(file.classes[flags >> 3]).toBeDefined();
    expect(name).toBeLessThanOrEqual(file.names.length);
    if (flags & 1) ways.car[a].push(b);
    if (flags & 2) ways.car[b].push(a);
    if (flags & 4) {
      ways.foot[a].push(b);
      ways.foot[b].push(a);
    }
  }

  for (const mode of ['car', 'foot'] as const) {
    const near = stops.map((stop) =>
      nodes.findIndex((node, i) => ways[mode][i].length > 0 && metersBetween(node, stop) < 150),
    );
    expect(near).not.toContain(-1);
    const reached = new Set([near[0]]);
    // A Set also visits what is added during the loop, so this reaches everything connected.
    for (const node of reached) ways[mode][node].forEach((next) => reached.add(next));
    // The day trip is the last stop and must be reached by car only.
    const inTown = mode === 'car' ? near : near.slice(0, -1);
    expect(inTown.filter((node) => !reached.has(node))).toEqual([]);
  }
  expect(file.turns).toHaveLength(4 * Math.floor(file.turns.length / 4));
  expect(JSON.stringify(file).length).toBeLessThan(1_500_000);
});

test('open water has no street file', () => {
  expect(streetFileOf([{ lat: 30, lng: -40 }])).toBeNull();
});
