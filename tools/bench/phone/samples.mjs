/** Numbers that look random and are the same in every run. */
export function randomNumbers(seed) {
  return () => (seed = (seed * 16_807) % 2_147_483_647) / 2_147_483_647;
}

/**
 * The street file of a city: crooked blocks with gaps, one-way streets, main roads, and some crossings
 * with a rule for turns. It has so many crossings each way.
 */
export function cityOf(side) {
  const random = randomNumbers(5);
  const crossings = Array.from({ length: side * side }, (_, id) => [
    Math.round(((id % side) + random() / 3) * 900) - 9_200_000,
    Math.round((Math.floor(id / side) + random() / 3) * 700) + 38_600_000,
  ]);
  const near = crossings.map(() => []);
  const edges = [];
  const lay = (a, b, line) => {
    const roadClass = [16, 8, 4].findIndex((every) => line % every === 0);
    if (roadClass < 0 && random() < 0.2) return;
    const cars = random() < 0.2 ? 1 + (line % 2) : 3;
    edges.push(a, b, ((roadClass < 0 ? 3 : roadClass) << 3) | 4 | cars, (line % 900) + 1);
    near[a].push(b);
    near[b].push(a);
  };
  for (let id = 0; id < crossings.length; id++) {
    const [x, y] = [id % side, Math.floor(id / side)];
    if (x + 1 < side) lay(id, id + 1, y);
    if (y + 1 < side) lay(id, id + side, x);
  }
  const turns = near.flatMap((ends, via) =>
    ends.length > 2 && random() < 0.05 ? [via, ends[0], ends[1 + Math.floor(random() * 2)], 0] : [],
  );
  const nodes = crossings.flatMap(([east, north], id) => [
    east - (crossings[id - 1]?.[0] ?? 0),
    north - (crossings[id - 1]?.[1] ?? 0),
  ]);
  const names = Array.from({ length: 900 }, (_, i) => [`Rua ${i}`, `Street ${i}`]);
  const classes = ['primary', 'secondary', 'tertiary', 'minor'];
  return JSON.stringify({ v: 1, nodes, edges, classes, names, turns });
}

/** A winding road with a turn to announce every few hundred metres. */
export function longWay(points) {
  const path = Array.from({ length: points }, (_, i) => ({
    latitude: 38.7 + i * 0.0002,
    longitude: -9.1 + Math.sin(i / 30) / 100,
  }));
  const steps = path
    .filter((_, i) => i % 20 === 0)
    .map((location, i) => ({
      text: `Turn left onto ${i}`,
      parts: [],
      street: String(i),
      maneuver: 'turn-left',
      location,
      distance: 400,
      duration: 30,
    }));
  const whole = {
    startIndex: 0,
    endIndex: points - 1,
    distance: points * 22,
    duration: points * 1.6,
  };
  return { path, steps, segments: [whole], isOffline: false, source: 'server' };
}
