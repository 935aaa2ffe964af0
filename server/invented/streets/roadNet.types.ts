import type { LatLng } from '../land/geometry';
import type { Street } from './streetNet.types';

/** A piece of a street between two nodes. */
export interface Piece {
  from: number;
  to: number;
  street: Pick<Street, 'rank' | 'name' | 'oneWay'>;
  meters: number;
}

/** For a car that comes to `at` from `from`: it may not go on to `to`, or nowhere else. */
export interface TurnRule {
  at: number;
  from: number;
  to: number;
  only: boolean;
}

/** A town's streets as ways are found on them: here, and on a phone that has their file. */
export interface RoadNet {
  nodes: LatLng[];
  pieces: Piece[];
  turns: TurnRule[];
}
