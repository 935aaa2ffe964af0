import type { SegmentDistanceTime } from '@/maps/legs/legDistanceTime';
import type { GeoPoint, RouteSegment } from '@/maps/legs/route.types';
import type { TransportMode } from '@/maps/legs/transportModes';
import type { DayItinerary, RoutePoint } from '@/records/trip';

export interface FilmStop {
  /** Empty for a stop without one. */
  name: string;
  position: GeoPoint;
  day: DayItinerary | null;
  /** As the route holds it: with photos, keys and `is_at_sea`. */
  point: RoutePoint;
}

/** The way from the stop of the same number to the next. */
export interface FilmLeg {
  /** Its ends in the `path` of the film; the next leg begins where this one ends. */
  first: number;
  last: number;
  /** Null where nobody knows how people went. */
  mode: TransportMode | null;
  icon: string | null;
  /** How a map draws it is in `segmentLine`. */
  segment: RouteSegment;
  /** How far it is and how long it takes, as people are told. */
  way: SegmentDistanceTime | null;
}

/** From one millisecond of the film to another the traveller is at a stop, or on a leg. */
export type FilmMoment = { from: number; to: number } & ({ stop: number } | { leg: number });

/** A trip or a day as it flies by. Nothing of it changes while it plays. */
export interface Film {
  stops: FilmStop[];
  /** One fewer than stops. */
  legs: FilmLeg[];
  /** All legs in one line. */
  path: GeoPoint[];
  /** For each point of the path the metres that lie behind it. */
  metres: number[];
  /** Without gaps, from 0 to `duration`. */
  moments: FilmMoment[];
  /** Milliseconds. */
  duration: number;
  /** False while its ways are still being looked for. Play waits for them a moment. */
  isWhole: boolean;
}

/** Where the traveller is at one moment. */
export interface FilmFrame extends GeoPoint {
  /** 0 is north, 90 east. At a stop it stays that of the way there. */
  heading: number;
  /** Metres, by `metres` of the film. */
  travelled: number;
  /** The last point of the path that lies behind. */
  passed: number;
  /** The share of the film that has been seen, from 0 to 1. */
  progress: number;
}

/** What changes a few times a minute. */
export interface FilmState {
  film: Film;
  /** "starting" until the map is drawn and the film whole. */
  status: 'ready' | 'starting' | 'playing' | 'paused' | 'ended';
  /**
   * The last stop that was reached, -1 before the film has begun. Stops are reached in order, so the
   * labels of all up to this one are shown.
   */
  stop: number;
  /** Between two stops, and neither paused nor held at one. */
  isMoving: boolean;
  /** Grows when the film begins anew: the map then shows the whole route again. */
  run: number;
}

export interface FilmPlayer {
  /** For `useStore`. */
  getState: () => FilmState;
  subscribe: (listener: () => void) => () => void;
  at: () => FilmFrame;
  /** Told of each frame while the film plays, and once of every jump. Answers what ends it. */
  onFrame: (listener: (frame: FilmFrame) => void) => () => void;
  /** Goes on where it was paused; after the end it begins anew. */
  play: () => void;
  pause: () => void;
  /** To a share of the film, from 0 to 1. */
  seek: (progress: number) => void;
  restart: () => void;
  /** The map is there: what was told to play need not wait for it any longer. */
  mapIsDrawn: () => void;
  /** Another film, such as one with the roads. Who has set off sees theirs to its end first. */
  show: (film: Film) => void;
}
