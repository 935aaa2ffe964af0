import type { ReactNode } from 'react';

import type { Insets } from '@/platform/map/map.types';
import type { DayItinerary, RoutePoint, Photo, Trip } from '@/records/trip';

import type { FilmPlayer } from '../engine/film.types';

/** What the screen of a film shows and does, however it is laid out. */
export interface ShownFilm {
  trip: Trip;
  /** All of the trip. */
  days: DayItinerary[];
  /** Each of them plays by itself too. */
  playsDays: boolean;
  /** The day that plays, or null for the whole trip. */
  dayId: number | null;
  player: FilmPlayer;
  photosOf: (stop: RoutePoint) => Photo[];
  /** Plays another day, or with null the whole trip. */
  choose: (dayId: number | null) => void;
  close: () => void;
  /** Changes how it looks, or null where there is nothing to choose. */
  changeLook: { isOn?: boolean; press: () => void } | null;
  /** Null where there is nothing to share. */
  share: (() => void) | null;
  /** Records it from its beginning. Null for whoever can't. */
  record: (() => void) | null;
  /** Nothing lies over the film that isn't part of it. */
  isRecorded: boolean;
}

/** What a layout of the screen is given. */
export interface FilmLayout {
  film: ShownFilm;
  stage: (covered: Insets) => ReactNode;
  help: ReactNode;
}
