import { createStateStore } from '@/core/tools/createStateStore';
import { clock } from '@/platform/clock/clock';
import type { Insets, MapHandle, MapProps } from '@/platform/map/map.types';
import { metresBetween, type Position } from '@/trips/facts/position';

import type { TravelMode } from '../route/travel';
import {
  autoFollowZoom,
  clampZoom,
  easeZoom,
  heightInMetres,
  NAV_DEFAULT_ZOOM,
  NAV_PITCH,
  NAV_PUCK_SCREEN_FRACTION,
  shouldHoldCamera,
  turnedTo,
} from './cameraRules';

export interface Traveller {
  at: Position;
  heading: number | null;
  speed: number | null;
  distanceToTurn?: number;
  mode: TravelMode;
}

const MOVE_MS = 500;
const ZOOM_MS = 200;
/** A map that was thrown goes on for a while. */
const SWING_MS = 1000;
/** A share of the map's height: whoever moves it less still looks at the way. */
const NEAR = 0.3;
/** Between the traveller and what lies over the foot of the map stands the name of the street. */
const PUCK_ROOM = 84;
/** A hand that pans changes the zoom a little, too. */
const ZOOMED = 0.3;

/** The map as a room: how high it is, and what lies over its foot and its sides. */
export interface MapRoom {
  height: number;
  bottom?: number;
  left: number;
  right: number;
}

/** Keeps a traveller in view, with the way ahead up, until they look elsewhere. */
export function createFollowCamera() {
  const store = createStateStore({ isFollowing: true, bearing: 0 }, { name: 'FollowCamera' });
  let map: MapHandle | null = null;
  let room: MapRoom = { height: 0, left: 0, right: 0 };
  let traveller: Traveller | null = null;
  let center: Position | null = null;
  let bearing: number | null = null;
  let zoom = NAV_DEFAULT_ZOOM;
  let isAutoZoom = true;
  let freeAt = 0;

  function insets(): Insets {
    const { height, bottom = 0, left, right } = room;
    const down = Math.min(height * NAV_PUCK_SCREEN_FRACTION, height - bottom - PUCK_ROOM);
    // The middle of what the insets leave is where the traveller stands.
    const below = Math.round(2 * down - height);
    return { top: Math.max(0, below), bottom: Math.max(0, -below), left, right };
  }

  function look(duration: number): void {
    if (!map || !center) return;
    map.look(
      {
        center: [center.longitude, center.latitude],
        zoom,
        bearing: bearing ?? 0,
        pitch: NAV_PITCH,
      },
      insets(),
      duration,
    );
  }

  function move(): void {
    if (!traveller || !map || !room.height || clock.now() < freeAt) return;
    const { at, heading, ...going } = traveller;
    center = at;
    bearing = turnedTo(bearing, heading);
    if (isAutoZoom) zoom = easeZoom(zoom, autoFollowZoom({ ...going, latitude: at.latitude }));
    store.setState({ bearing: Math.round(bearing ?? 0) });
    look(MOVE_MS);
  }

  return {
    getState: store.getState,
    subscribe: store.subscribe,

    show(on: MapHandle | null): void {
      map = on;
      if (!on) {
        // A sketch has north up.
        bearing = null;
        store.setState({ bearing: 0 });
      }
      if (store.state.isFollowing) move();
    },

    resize(next: MapRoom): void {
      room = next;
      if (store.state.isFollowing) move();
    },

    follow(next: Traveller): void {
      traveller = next;
      if (!store.state.isFollowing) return;
      const { at, speed, heading } = next;
      const metres = center ? metresBetween(center, at) : Infinity;
      if (!shouldHoldCamera({ speed, metres, bearing, heading })) move();
    },

    /** A map that follows would slip away under the finger. */
    touch(is: boolean): void {
      freeAt = is ? Infinity : clock.now() + SWING_MS;
    },

    rest: ((now, byHand, sight) => {
      if (!byHand) return;
      const [longitude, latitude] = sight.center;
      if (Math.abs(now - zoom) > ZOOMED) isAutoZoom = false;
      zoom = clampZoom(now);
      center = { latitude, longitude };
      bearing = sight.bearing;
      const span = heightInMetres(room.height, zoom, latitude);
      const isNear = !traveller || metresBetween(center, traveller.at) <= span * NEAR;
      store.setState({
        bearing: (sight.bearing + 360) % 360,
        isFollowing: store.state.isFollowing && isNear,
      });
    }) satisfies MapProps['onRest'],

    zoomBy(steps: number): void {
      isAutoZoom = false;
      zoom = clampZoom(zoom + steps);
      look(ZOOM_MS);
    },

    /** There is another way now: it is shown as the first one was, to whoever looks at the way. */
    showNewWay(): void {
      if (!store.state.isFollowing) return;
      zoom = NAV_DEFAULT_ZOOM;
      move();
    },

    recenter(): void {
      isAutoZoom = true;
      if (store.state.isFollowing) zoom = NAV_DEFAULT_ZOOM;
      freeAt = 0;
      store.setState({ isFollowing: true });
      move();
    },
  };
}

export type FollowCamera = ReturnType<typeof createFollowCamera>;
