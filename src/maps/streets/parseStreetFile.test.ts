/*
 * Feeds street files as JSON text through the whole parser and checks the finished graph: tricky
 * names, files longer than one piece, and files that must be refused.
 */
import { parseStreetFile } from './parseStreetFile';

/**
 * The names imitate fields to mislead the search for them. The 9 and the last 5 are leftovers that
 * make no whole node or edge.
 */
const file = {
  v: 1,
  names: [['Rua "nodes": [7]', ''], ['edges']],
  nodes: [1000, 2000, 500, -300, 9],
  classes: ['minor'],
  edges: [0, 1, 7, 1, 1, 0, 4, 0, 5],
};

test('reads nodes, edges and names, whatever the names hold', async () => {
  // Written with and without room between its parts.
  for (const room of [0, 2]) {
    const graph = await parseStreetFile(JSON.stringify(file, null, room));
    // Nodes are steps: 1000 + 500 gives 0.0015 degrees east, and 2000 - 300 gives 0.0017 north.
    expect([...graph.lng, ...graph.lat]).toEqual([0.001, 0.0015, 0.002, 0.0017]);
    expect([...graph.edgeName]).toEqual([0, -1]);
    expect(graph.length[0]).toBeCloseTo(64.84, 1);
    expect(graph.names).toEqual(file.names);
    expect(graph.turns.size).toBe(0);
  }
});

test('a long file, which is read in pieces, loses nothing', async () => {
  // Enough for several pieces of text and for five runs of 4,000 nodes.
  const count = 20_000;
  const nodes = Array.from({ length: count * 2 }, (_, i) => (i * 7919) % 1200);
  const edges = Array.from({ length: count - 1 }, (_, i) => [i, i + 1, 7, 0]).flat();
  const { lng, lat, edgeB, grid } = await parseStreetFile(
    JSON.stringify({ ...file, nodes, edges, turns: [1, 0, 2, 1] }),
  );
  // The last node lies at the sum of all steps, so a number lost or read twice at a seam would
  // move it.
  const sum = (first: number) =>
    nodes.reduce((total, delta, i) => (i % 2 === first ? total + delta : total), 0);
  expect([lng[count - 1], lat[count - 1]]).toEqual([sum(0) / 1e6, sum(1) / 1e6]);
  expect([edgeB.length, edgeB[count - 2]]).toEqual([count - 1, count - 1]);
  expect([...grid.values()].flat()).toHaveLength(count);
});

// The cut takes the closing bracket of the edges, so they stay in the text left for JSON.parse,
// which throws. The file has only nodes 0 and 1 and two names, so node 2 and name 3 don't exist.
test.each([
  ['of another version', JSON.stringify({ ...file, v: 2 }), 'Unsupported road file version 2'],
  ['cut off', JSON.stringify(file).slice(0, -9), /JSON/],
  ['with an edge to nowhere', JSON.stringify({ ...file, edges: [0, 2, 7, 0] }), 'broken edge'],
  ['with an unknown name', JSON.stringify({ ...file, edges: [0, 1, 7, 3] }), 'broken edge'],
])('refuses a file %s', async (_, text, message) => {
  await expect(parseStreetFile(text)).rejects.toThrow(message);
});
