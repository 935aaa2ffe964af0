import type { TripStop } from '@/records/trip';

import { rowIdsOf } from '../facts/dayStay';
import type { StopOrder } from './placeEdit.types';

function namesOf(stop: TripStop): StopOrder {
  const rows = rowIdsOf(stop);
  return rows.length || !stop.client_key ? rows : [stop.client_key];
}

/** The backend may have made a row since for a place that waited. */
const isCalled = (stop: TripStop, name: StopOrder[number]): boolean =>
  stop.client_key === name || rowIdsOf(stop).includes(name as number);

export const orderOf = (stops: readonly TripStop[]): StopOrder => stops.flatMap(namesOf);

/** The backend has made a row for the place of this key. Until it is shown with that, both names count. */
export const withRow = (order: StopOrder, key: string, row: number): StopOrder =>
  order.flatMap((name) => (name === key ? [key, row] : name));

/** Where among the stops the place after those of the order is. Some may have gone or moved since. */
export function positionAfter(order: StopOrder, stops: readonly TripStop[]): number {
  const places = order.map((name) => stops.findIndex((stop) => isCalled(stop, name)));
  return (places.findLast((place) => place >= 0) ?? -1) + 1;
}

/**
 * Puts the stops that a day has by now in an order that was made for it before. One that has joined
 * stays behind the stop that it followed; at the end of the day, where the bed is, it stays last.
 */
export function inOrder(stops: readonly TripStop[], order: StopOrder): TripStop[] {
  const isKnown = (place: number) => place >= 0;
  const places = stops.map((stop) => order.findIndex((name) => isCalled(stop, name)));
  const lastKnown = places.findLastIndex(isKnown);
  return stops
    .map((stop, i) => ({
      stop,
      place: i > lastKnown ? order.length : (places.slice(0, i + 1).findLast(isKnown) ?? -1),
    }))
    .sort((a, b) => a.place - b.place)
    .map(({ stop }) => stop);
}
