import type { TurnType } from '@/wording/turnTypeOf';
import type { Position } from '@/trips/facts/position';

/** The streets around a trip, as the backend writes them: version 1. */
export interface StreetFile {
  v: number;
  /** Two numbers a node: millionths of a degree that it lies east and north of the one before. */
  nodes: ArrayLike<number>;
  /** Four numbers an edge: node A, node B, flags, and the place of its name from 1 (0: no name). */
  edges: ArrayLike<number>;
  /** Classes of roads. The flags name one of them. */
  classes: string[];
  names: StreetName[];
  /** Four numbers a rule: over which node, from which, to which, and 1 for "only there", else never. */
  turns?: ArrayLike<number>;
}

type StreetName = [name: string, alternate?: string | null];

export type RoadMode = 'car' | 'foot';

/** A rule for cars that arrive from a node: they may leave only to, or not to, another. */
export interface TurnRestriction {
  from: number;
  to: number;
  only: boolean;
}

/** The ways of one mode. Those that leave node n stand from `offsets[n]` to before `offsets[n + 1]`. */
export interface RoadAdjacency {
  offsets: Int32Array;
  targets: Int32Array;
  edgeIds: Int32Array;
}

/** What the router knows of one mode. */
export interface RoadWays extends RoadAdjacency {
  /** The same ways, sorted by where they end: their "targets" are the nodes that they come from. */
  back: RoadAdjacency;
  /** How long each edge takes. */
  seconds: Float64Array;
  /** Metres a second on the fastest road. */
  topSpeed: number;
}

/** The streets in memory. A node or an edge is known by its place in the arrays. */
export interface RoadGraph {
  lng: Float64Array;
  lat: Float64Array;
  edgeA: Int32Array;
  edgeB: Int32Array;
  flags: Int32Array;
  /** The place in `names`, -1 for a road without a name. */
  edgeName: Int32Array;
  /** Metres. */
  length: Float64Array;
  classes: string[];
  names: StreetName[];
  /** Filled by the first route of each mode. */
  adjacency: Partial<Record<RoadMode, RoadWays>>;
  /** The nodes of each small square of the map. */
  grid: Map<number, number[]>;
  /** By the node that the rule is about. */
  turns: Map<number, TurnRestriction[]>;
}

/** A stretch on one street, with the turn that begins it. */
export interface RoadRouteStep {
  street: string | null;
  turnType: TurnType | 'start';
  /** On the water. */
  isFerry?: boolean;
  location: Position;
  /** Metres. */
  distance: number;
  /** Seconds. */
  duration: number;
}

export interface RoadRoute {
  path: Position[];
  /** Metres. */
  distance: number;
  /** Seconds. */
  duration: number;
  steps: RoadRouteStep[];
}
