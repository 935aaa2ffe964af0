import type { ComponentType, ReactElement } from 'react';

import type { LineProps, MarkerProps, Point } from './map.types';

/** How far somebody has come. */
export interface Flown {
  at: Point;
  /** The last point of the path that lies behind. */
  passed: number;
}

/** A part of the path that is drawn in one way. The next one begins where it ends. */
export interface Stretch extends Pick<LineProps, 'color' | 'width' | 'dash'> {
  first: number;
  last: number;
}

export interface Way {
  path: Point[];
  stretches: Stretch[];
}

export interface FlightProps extends Way {
  /** What draws on the ground round it. */
  on: { Marker: ComponentType<MarkerProps>; Line: ComponentType<LineProps> };
  /** Tells where the traveller is: at once, and then with every frame. Answers what ends it. */
  follow: (tell: (now: Flown) => void) => () => void;
  /** Of the traveller among the markers. */
  level: number;
  /** The traveller, whose foot stands on the way. */
  children: ReactElement;
}
