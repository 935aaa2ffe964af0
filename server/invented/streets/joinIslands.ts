/*
 * Groups streets into pieces that hang together by shared corners, then grows one net from the
 * largest piece. Each further piece is linked to the net across the shortest gap that the probes
 * find, or dropped with its streets when it is small and no place is near. Paths hold indexes into
 * `corners`, which is only read here.
 */
import { gap, type Spot } from '../land/plane';
import type { Street } from './streetNet.types';

/** Pieces of a net with fewer corners than this are forgotten, unless a place stands there. */
const SMALLEST_PIECE = 14;
const LONGEST_LINK = 420;

function piecesOf(streets: Street[]): number[][] {
  const parent = new Map<number, number>();
  const rootOf = (corner: number): number => {
    let root = corner;
    while (parent.get(root) !== root) root = parent.get(root)!;
    parent.set(corner, root);
    return root;
  };
  for (const { path } of streets) {
    for (const corner of path) if (!parent.has(corner)) parent.set(corner, corner);
    // Hangs every corner of a street under the root of its first corner, so streets that share a
    // corner end up in one piece.
    for (const corner of path) parent.set(rootOf(corner), rootOf(path[0]));
  }
  const pieces = new Map<number, number[]>();
  for (const corner of parent.keys()) {
    const root = rootOf(corner);
    const piece = pieces.get(root);
    if (piece) piece.push(corner);
    else pieces.set(root, [corner]);
  }
  // The largest piece must lead, as joinIslands starts its net from it.
  return [...pieces.values()].sort((a, b) => b.length - a.length);
}

/** Makes one net of all pieces that matter: short gaps get a bridge, wide ones a ferry. */
export function joinIslands(corners: Spot[], streets: Street[], places: Spot[]): Street[] {
  const pieces = piecesOf(streets);
  const joined = new Set(pieces[0]);
  const links: Street[] = [];
  for (const piece of pieces.slice(1)) {
    const matters =
      piece.length >= SMALLEST_PIECE ||
      places.some((place) => piece.some((corner) => gap(corners[corner], place) < 120));
    if (!matters) continue;
    // Probes at most 80 corners of a piece: 200 corners give ceil(2.5) = 3, so every third.
    const every = Math.ceil(piece.length / 80);
    let best: [number, number] = [0, 0];
    let shortest = Infinity;
    for (let i = 0; i < piece.length; i += every) {
      for (const other of joined) {
        const length = gap(corners[piece[i]], corners[other]);
        if (length < shortest) [best, shortest] = [[other, piece[i]], length];
      }
    }
    const rank = shortest <= LONGEST_LINK ? 'tertiary' : 'ferry';
    links.push({ rank, name: '', path: best, bridge: true });
    // Later pieces may link to this one too.
    for (const corner of piece) joined.add(corner);
  }
  return [...streets.filter((street) => joined.has(street.path[0])), ...links];
}
