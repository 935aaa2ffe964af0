/*
 * Compares the app's offline routing and its decoding of lines with bare versions of the same
 * work, and times reading streets and thinning a path. `measure` loads the app's modules, makes
 * its input from seeded numbers so that runs can be compared, and returns the lines of a report.
 * The bare versions do only what the task demands, so the ratio to them shows what the app's
 * extras cost. Times are the shortest of several rounds, which keeps other load on the machine
 * out.
 */
import { openModules } from '../lib/appModules.mjs';
import { cityOf, randomNumbers } from './phone/samples.mjs';

const SIDE = 633;
const TRIPS = 40;
const ROUNDS = 5;
const LINE = 100_000;

const openRoutes = (folder) =>
  openModules(
    folder,
    'routes',
    `export * from '@/maps/streets/parseStreetFile';
     export * from '@/maps/streets/routeOnRoadGraph';
     export * from '@/maps/legs/encodedPolyline';
     export * from '@/maps/legs/simplifyPath';`,
  );

/** The least that finds a fastest way: A* from node to node, without turn rules, names or steps. */
function bareSearch({ lat, lng }, { offsets, targets, edgeIds, seconds, topSpeed }, start, end) {
  const cost = new Float64Array(lat.length).fill(Infinity);
  const ahead = new Float64Array(lat.length);
  const before = new Int32Array(lat.length);
  const settled = new Uint8Array(lat.length);
  const ids = [];
  const keys = [];
  // A binary heap in two parallel arrays, least key first. Larger parents move down until the new
  // entry fits; the parent of place 4 is (4 - 1) >> 1 = 1.
  const push = (id, key) => {
    let at = ids.length;
    for (let parent; at && keys[(parent = (at - 1) >> 1)] > key; at = parent) {
      ids[at] = ids[parent];
      keys[at] = keys[parent];
    }
    ids[at] = id;
    keys[at] = key;
  };
  // The last entry fills the gap at the top and sinks below smaller children. If it was the only
  // entry, it is the answer itself.
  const pop = () => {
    const first = ids[0];
    const id = ids.pop();
    const key = keys.pop();
    if (!ids.length) return first;
    let at = 0;
    for (let child = 1; child < ids.length; child = at * 2 + 1) {
      if (child + 1 < ids.length && keys[child + 1] < keys[child]) child++;
      if (keys[child] >= key) break;
      ids[at] = ids[child];
      keys[at] = keys[child];
      at = child;
    }
    ids[at] = id;
    keys[at] = key;
    return first;
  };
  const radians = Math.PI / 180;
  // Seconds along the great circle at top speed, with the earth's diameter in metres. As long as
  // no way is faster than `topSpeed`, this never exceeds the real time, so the search may stop
  // once `end` comes off the heap.
  const estimate = (node) => {
    const tall = Math.sin(((lat[node] - lat[end]) * radians) / 2);
    const wide = Math.sin(((lng[node] - lng[end]) * radians) / 2);
    const bend = Math.cos(lat[node] * radians) * Math.cos(lat[end] * radians);
    return (12_742_000 * Math.asin(Math.sqrt(tall * tall + bend * wide * wide))) / topSpeed;
  };
  cost[start] = 0;
  push(start, estimate(start));
  while (ids.length) {
    const node = pop();
    if (node === end) break;
    // A node is pushed again whenever a quicker way to it turns up; its older, slower entries are
    // skipped here.
    if (settled[node]) continue;
    settled[node] = 1;
    // The ways that leave a node lie side by side, from its offset up to that of the next node.
    for (let way = offsets[node]; way < offsets[node + 1]; way++) {
      const target = targets[way];
      const time = cost[node] + seconds[edgeIds[way]];
      if (time >= cost[target]) continue;
      if (!ahead[target]) ahead[target] = estimate(target);
      cost[target] = time;
      before[target] = way;
      push(target, time + ahead[target]);
    }
  }
  // Stays Infinity if no way leads to `end`.
  return cost[end];
}

/** A line's points by the letter of the format, as every reader of it does at least. */
function bareDecode(text) {
  const points = [];
  let at = 0;
  const read = () => {
    let value = 0;
    let shift = 0;
    let chunk;
    // Each letter holds five bits, lowest first, and 32 marks that more follow. "cB" gives 36 and
    // 3, so 4 + 3 * 32 = 100; the lowest bit is the sign, which makes it 50, or 0.0005 degrees.
    do {
      chunk = text.charCodeAt(at++) - 63;
      value |= (chunk & 31) << shift;
      shift += 5;
    } while (chunk >= 32);
    return value & 1 ? ~(value >> 1) : value >> 1;
  };
  // Each pair is the difference from the point before, so the sums run on.
  for (let lat = 0, lng = 0; at < text.length;) {
    lat += read();
    lng += read();
    points.push([lat / 1e5, lng / 1e5]);
  }
  return points;
}

function encodedLine() {
  const random = randomNumbers(3);
  let text = '';
  for (let i = 0; i < LINE * 2; i++) {
    // Already holds the sign in its lowest bit: 0 to 799 stand for steps from -400 to 399.
    let value = Math.floor(random() * 800);
    for (; value >= 32; value >>>= 5) text += String.fromCharCode((value & 31) + 95);
    text += String.fromCharCode(value + 63);
  }
  // In one piece, as it comes from the network.
  return Buffer.from(text).toString();
}

/** The shortest of several turns each: the others met a busy machine. */
async function shortest(rounds, ...works) {
  const times = works.map(() => Infinity);
  for (let round = 0; round < rounds; round++)
    for (const [i, work] of works.entries()) {
      const start = performance.now();
      await work();
      times[i] = Math.min(times[i], performance.now() - start);
    }
  return times;
}

/** Trips through the whole city, and through a part of it. */
async function compareRouters(graph, routeOnRoadGraph) {
  const position = (node) => ({ latitude: graph.lat[node], longitude: graph.lng[node] });
  const random = randomNumbers(9);
  const node = (x, y) => Math.floor(y) * SIDE + Math.floor(x);
  // Comes before `graph.adjacency.car` is read for the bare search, and keeps the extra work of a
  // first call out of the compared times.
  await routeOnRoadGraph(graph, position(0), position(1), 'car');
  const ways = graph.adjacency.car;
  const sums = [0, 0];
  for (let trip = 0; trip < TRIPS; trip++) {
    // Odd trips span the whole city, even ones a square of about 105 crossings each way, placed at
    // random within it.
    const span = trip % 2 ? SIDE : SIDE / 6;
    const [x, y] = [random() * (SIDE - span), random() * (SIDE - span)];
    const [start, end] = [0, 1].map(() => node(x + random() * span, y + random() * span));
    const times = await shortest(
      ROUNDS,
      () => bareSearch(graph, ways, start, end),
      () => routeOnRoadGraph(graph, position(start), position(end), 'car'),
    );
    times.forEach((time, i) => (sums[i] += time));
  }
  // An average of times, not of ratios, so long trips weigh more in the comparison.
  return sums.map((sum) => sum / TRIPS);
}

/** The longest time in which the screen would stand still. */
async function longestRest(work) {
  let last = performance.now();
  let longest = 0;
  // The timer can fire only when the work lets go of the thread, so the gap between two looks is a
  // stretch without a rest. The look after the work catches the last stretch.
  const look = () => {
    longest = Math.max(longest, performance.now() - last);
    last = performance.now();
  };
  const timer = setInterval(look, 1);
  await work();
  look();
  clearInterval(timer);
  return longest;
}

/** Ways without a network, and the lines of those that come from one. */
export async function measure(folder) {
  const { parseStreetFile, routeOnRoadGraph, decodePolyline, simplifyPathForAnimation } =
    await openRoutes(folder);
  const text = cityOf(SIDE);
  const [reading] = await shortest(7, () => parseStreetFile(text));
  const standstill = await longestRest(() => parseStreetFile(text));
  const graph = await parseStreetFile(text);
  const [bare, own] = await compareRouters(graph, routeOnRoadGraph);

  const line = encodedLine();
  const [bareLine, ownLine] = await shortest(
    60,
    () => bareDecode(line),
    () => decodePolyline(line),
  );
  // Latitude jumps between 0 and 0.01 at every point, so no point lies on the line between its
  // neighbours.
  const zigzag = Array.from({ length: LINE }, (_, i) => ({
    latitude: (i % 2) / 100,
    longitude: i / 1e5,
  }));
  const [thinning] = await shortest(3, () => simplifyPathForAnimation(zigzag, LINE / 2));

  const ms = (time) => `${time.toFixed(time < 10 ? 1 : 0)} ms`;
  const times = (time, least) => `${(time / least).toFixed(2)} times`;
  return [
    `Streets of a city with ${graph.lat.length} nodes (${(text.length / 1e6).toFixed(1)} MB, in Node):`,
    `  reading them: ${ms(reading)} (wanted: 500 ms), at most ${ms(standstill)} without a rest`,
    `  a way by car: ${ms(own)}, ${times(own, bare)} a bare A* (wanted: at most 2)`,
    `Decoding a line of ${LINE} points: ${ms(ownLine)}, ${times(ownLine, bareLine)} the bare format (wanted: 1)`,
    `Thinning a zigzag of ${LINE} points: ${ms(thinning)}`,
  ];
}
