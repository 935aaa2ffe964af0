import type { Plane, Spot } from '../land/plane';
import type { StreetClass } from './blocks';

export type StreetRank = StreetClass | 'service' | 'ferry';

export interface Street {
  rank: StreetRank;
  name: string;
  /** Corners along the street, as indexes into the net's. */
  path: number[];
  bridge?: boolean;
  /** Cars may only go the way that the path runs. */
  oneWay?: boolean;
}

export interface StreetNet {
  plane: Plane;
  corners: Spot[];
  streets: Street[];
  parks: Spot[][];
  /** Built grounds between the streets. */
  blocks: Spot[][];
}
