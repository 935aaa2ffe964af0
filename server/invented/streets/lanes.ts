import type { Piece, TurnRule } from './roadNet.types';

/** A piece of a street in the one direction that somebody goes. */
export interface Lane {
  id: number;
  from: number;
  to: number;
  piece: Piece;
}

export interface Lanes {
  all: Lane[];
  /** By the node that they leave. */
  leaving: Lane[][];
  /** The lanes that may follow a lane. */
  after: (lane: Lane) => Lane[];
}

const allows = (rules: TurnRule[] | undefined, from: number, to: number): boolean =>
  !rules?.some((rule) => rule.from === from && rule.only !== (rule.to === to));

const lanesOf = (
  nodes: number,
  pieces: Piece[],
  isOneWay: (piece: Piece) => boolean,
): Pick<Lanes, 'all' | 'leaving'> => {
  const all: Lane[] = [];
  const leaving: Lane[][] = Array.from({ length: nodes }, () => []);
  const add = (from: number, to: number, piece: Piece) => {
    const lane = { id: all.length, from, to, piece };
    all.push(lane);
    leaving[from].push(lane);
  };
  for (const piece of pieces) {
    add(piece.from, piece.to, piece);
    if (!isOneWay(piece)) add(piece.to, piece.from, piece);
  }
  return { all, leaving };
};

/** People on foot go everywhere, both ways. */
export function footLanes(nodes: number, pieces: Piece[]): Lanes {
  const lanes = lanesOf(nodes, pieces, () => false);
  return { ...lanes, after: (lane) => lanes.leaving[lane.to] };
}

/** Cars keep to one-way streets and turn rules, and turn back only where the street ends. */
export function carLanes(nodes: number, pieces: Piece[], turns: TurnRule[]): Lanes {
  const open = pieces.filter(({ street }) => street.rank !== 'path');
  const lanes = lanesOf(nodes, open, ({ street }) => !!street.oneWay);
  const rules = new Map<number, TurnRule[]>();
  for (const rule of turns) rules.set(rule.at, [...(rules.get(rule.at) ?? []), rule]);
  return {
    ...lanes,
    after({ from, to }) {
      const ways = lanes.leaving[to];
      return ways.filter(
        (way) => (way.to !== from || ways.length === 1) && allows(rules.get(to), from, way.to),
      );
    },
  };
}
