import type { Position } from '@/trips/facts/position';

/** A stretch of a route's path, from one of its points to another. */
export interface NavigationSegment {
  startIndex: number;
  endIndex: number;
  /** Metres. */
  distance: number;
  /** Seconds. */
  duration: number;
  /**
   * No road leads here: a straight line to the goal after the last road, or all the way. Or the phone
   * knows no streets there.
   */
  offRoad?: 'last-leg' | 'no-road' | 'no-streets';
}

/** A part of a sentence. Streets are bold. */
export interface SentencePart {
  text: string;
  bold: boolean;
}

/** An instruction of a route, at the place where it is carried out. */
export interface NavigationStep {
  text: string;
  parts: SentencePart[];
  /** The street that one follows from here. */
  street: string | null;
  /** "turn-left" and the like. */
  maneuver: string | null;
  location: Position;
  /** Metres. */
  distance: number;
  /** Seconds. */
  duration: number;
}

export interface RoadWay {
  path: Position[];
  segments: NavigationSegment[];
  steps: NavigationStep[];
}

export interface NavigationRoute extends RoadWay {
  /** Made without the backend. */
  isOffline: boolean;
  source: 'server' | 'no-road-route' | 'offline-road-file' | 'offline-cache' | 'offline-direct';
}
