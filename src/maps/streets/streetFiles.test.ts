/*
 * Runs the street file store against a scripted backend and a clock that the tests move
 * themselves, then looks at what the phone holds. One helper saves a build under a given number
 * and another counts the nodes of the file in place, so the count tells an old file from a new
 * one. The store keeps its state in its modules, which the tests share; that is why everything is
 * cleared before each of them.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';

import { roadGraphStore } from './streetFiles';

jest.spyOn(console, 'warn').mockImplementation(() => {});

const mine = { id: 42, type: 'user_trip' } as const;
const ASK = 'POST /api/mobile/road_graphs';
const CHECK = 'GET /api/mobile/road_graphs/7';
/**
 * Two numbers make a node and four make an edge: [0, 0, 10, 0] is two nodes, joined by one edge
 * from node 0 to node 1 with the flags 7.
 */
const file = (nodes: number[]) => ({ v: 1, nodes, edges: [0, 1, 7, 0], classes: [], names: [] });
const ready = (id: number) => [200, { id, status: 'ready' }] as const;
const pending = [200, { id: 7, status: 'pending' }] as const;
const save = (id: number, nodes = [0, 0, 10, 0]) => {
  scriptBackend({
    [ASK]: ready(id),
    [`GET /api/mobile/road_graphs/${id}/download`]: [200, file(nodes)],
  });
  return roadGraphStore.downloadRoadGraph(mine);
};
/**
 * Gives 0 when there is no file, so 0 after a removal means that nothing was left.
 */
const nodesOf = async () => (await roadGraphStore.getRoadGraph(mine))?.lng.length ?? 0;

beforeEach(roadGraphStore.clearAllRoadGraphs);

test('a new file takes the place of the old one, and an old one is not fetched again', async () => {
  const { bytes } = await save(7);
  expect([await nodesOf(), await roadGraphStore.getRoadGraphBytes(mine)]).toEqual([2, bytes]);
  expect((await save(8, [0, 0, 10, 0, 10, 0])).status).toBe('saved');
  expect(await nodesOf()).toBe(3);

  const { names } = scriptBackend({ [ASK]: ready(8) });
  const fractions: number[] = [];
  const again = await roadGraphStore.downloadRoadGraph(mine, {
    onProgress: (fraction) => fractions.push(fraction),
  });
  // The backend was asked about the build but not for the file. The fractions jump from the
  // build's share straight to the end.
  expect([again.status, names(), fractions]).toEqual(['unchanged', [ASK], [0.85, 1]]);
});

test('the old file stays when the new one cannot be fetched, read or put in its place', async () => {
  await save(7);
  const download = 'GET /api/mobile/road_graphs/8/download';
  // The second answer comes with status 200, so only the look at the text itself turns it away.
  for (const answer of [[500], [200, 'Sign in to the Wi-Fi'], 'lost'] as const) {
    scriptBackend({ [ASK]: ready(8), [download]: answer });
    expect(await roadGraphStore.downloadRoadGraph(mine)).toEqual({ status: 'failed' });
  }
  const { move } = files;
  // Fails just the move of the arriving file. Setting the old file aside and bringing it back
  // still work, which leads through the disk's way back.
  const failing = jest
    .spyOn(files, 'move')
    .mockImplementation((from, to) =>
      from.endsWith('.download') ? Promise.reject(new Error('full')) : move(from, to),
    );
  expect((await save(8)).status).toBe('failed');
  failing.mockRestore();
  // The id is still 7 because the list is written only after the new file is in its place.
  expect([await nodesOf(), (await roadGraphStore.getRoadGraphMeta(mine))?.id]).toEqual([2, 7]);

  scriptBackend({ [ASK]: [200, { status: 'unavailable' }] });
  expect(await roadGraphStore.downloadRoadGraph(mine)).toEqual({ status: 'unavailable' });
  expect([await nodesOf(), await roadGraphStore.getRoadGraphBytes(mine)]).toEqual([0, 0]);
});

// Each row holds the answers to the checks, the seconds that pass, the outcome and the number of
// checks. In the third row one pending and three lost answers make 4 checks, so the third loss in
// a row ends it. The second row has four losses but never more than two together, and goes on to
// the full time.
test.each([
  ['is given up after four minutes', [pending], 240, 'timeout', 16],
  ['outlives two lost answers', [[500], [500], pending, [500], [500], pending], 240, 'timeout', 16],
  ['is given up when the backend is gone', [pending, [500]], 60, 'failed', 4],
  ['ends when the backend says so', [[200, { id: 7, status: 'failed' }]], 2, 'failed', 1],
] as const)('a build %s', async (_, answers, seconds, status, checks) => {
  // The last answer is repeated so that the script outlasts the 16 checks of the longest rows.
  const script = [...answers, ...Array(20).fill(answers.at(-1))];
  const { names } = scriptBackend({ [ASK]: pending, [CHECK]: script });
  const result = roadGraphStore.downloadRoadGraph(mine);
  // Moves no time, but lets the first request be answered, so that the waiting has begun before
  // the clock jumps.
  await clock.advance(0);
  await clock.advance(seconds * 1000);
  expect(await result).toEqual({ status });
  expect(names().filter((name) => name === CHECK)).toHaveLength(checks);
});

test('a file that arrives after its trip was removed is not kept', async () => {
  for (const remove of [
    () => roadGraphStore.deleteRoadGraph(mine),
    roadGraphStore.clearAllRoadGraphs,
  ]) {
    // A promise runs its function at once, so this is already the real resolve when the download
    // starts.
    let arrive = (_: readonly [number, unknown]) => {};
    scriptBackend({
      [ASK]: ready(7),
      'GET /api/mobile/road_graphs/7/download': new Promise((resolve) => (arrive = resolve)),
    });
    const result = roadGraphStore.downloadRoadGraph(mine);
    await clock.advance(0);
    // The removal is through before the file arrives. The save therefore comes after it and must
    // find its run stopped.
    await remove();
    arrive([200, file([0, 0, 10, 0])]);
    expect((await result).status).toBe('cancelled');
    expect(await nodesOf()).toBe(0);
  }
});

test('only a saved trip has streets, whatever a link says', async () => {
  // With a file in place, a null below cannot come from an empty disk.
  await save(7);
  const read = jest.spyOn(files, 'readText');
  for (const trip of [
    { type: 'user_trip', id: '../offline_road_graphs/user_trip_42' },
    { type: '../offline_road_graphs/user_trip', id: 42 },
    { type: 'public_trip', id: 42 },
    { type: 'user_trip', id: 4.2 },
    {},
  ])
    expect(await roadGraphStore.getRoadGraph(trip)).toBeNull();
  // Shows that these trips were refused by their key, before any file was opened. The id '42' as
  // text gives the same key as the number.
  expect(read).not.toHaveBeenCalled();
  expect(await roadGraphStore.getRoadGraph({ type: 'user_trip', id: '42' })).not.toBeNull();
  read.mockRestore();
});
