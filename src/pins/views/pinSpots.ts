import { pixelOf } from '@/maps/view/mapPoints';
import { type Room, stepAside } from '@/maps/view/spreadMarkers';
import type { Point } from '@/platform/map/map.types';

/** Pins that are nearer to each other on the screen share a marker. */
const TOGETHER = 42;

interface Spot<Pin> {
  pins: Pin[];
  at: Point;
  /** How far its marker stands from where it belongs. */
  aside: [right: number, down: number];
}

interface PlacedPin {
  point: Point;
  /** Of its marker, whose middle stands so far above the place. */
  width: number;
  lift: number;
}

/** Where the markers of pins stand at a zoom, clear of each other and of the markers of stops. */
export function pinSpots<Pin extends PlacedPin>(
  pins: readonly Pin[],
  stops: Room[],
  zoom: number,
): Spot<Pin>[] {
  const groups: { pins: Pin[]; place: Room['place'] }[] = [];
  for (const pin of pins) {
    const [x, y] = pixelOf(pin.point, zoom);
    const near = groups.find(({ place }) => Math.hypot(place[0] - x, place[1] - y) < TOGETHER);
    if (near) near.pins.push(pin);
    else groups.push({ pins: [pin], place: [x, y] });
  }
  const home = groups.map(({ pins: [{ width, lift }], place: [x, y] }): Room => ({
    place: [x, y - lift],
    width,
  }));
  return stepAside(home, stops).map(([x, y], i) => ({
    pins: groups[i].pins,
    at: groups[i].pins[0].point,
    aside: [Math.round(x - home[i].place[0]), Math.round(y - home[i].place[1])],
  }));
}
