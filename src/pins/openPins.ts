import { createStateStore } from '@/core/tools/createStateStore';

import type { DayMapPin } from './pin.types';

/** What is open over the map of a day. */
interface OpenPins {
  /** Pins that stand in one place, by their keys. */
  among?: string[] | null;
  pinKey?: string | null;
  /** The photo of that pin that fills the screen. */
  photo?: number | null;
}

/**
 * By the day's id. It stands outside the map, which a turn of the phone may build anew, so that the
 * photo that was open comes back.
 */
export const openPins = createStateStore<Record<number, OpenPins>>({}, { name: 'openPins' });

export const showPins = (dayId: number, change: OpenPins): void =>
  openPins.setState({ [dayId]: { ...openPins.state[dayId], ...change } });

/** Stays the same when a pin that has waited gets its id. */
export const pinKeyOf = ({ client_key, id }: DayMapPin): string => client_key || `id:${id}`;
