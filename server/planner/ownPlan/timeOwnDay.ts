/*
 * Puts stops that a traveller wrote down on the clock, in minutes since midnight. A first pass
 * carries time and place from stop to stop, so each start depends on how the one before ended; a
 * second cuts a visit that runs into the next. Written times win over travel, opening hours and
 * pace.
 */
import { minutesBetween } from '../distance';
import { has } from '../lexicon';
import { windowsOn, type DayFrame } from '../openHours';
import type { DayBounds, TimedItem } from '../orderDay';
import { plainText } from '../plainText';
import type { DayPlace } from '../planCityDay';
import type { OwnStop } from './ownPlan.types';

const shortestVisit = 30;
const longestWait = 90;
const dinnerTime = 1140;

const minutesFor = (stop: OwnStop): number => {
  if (stop.from !== null && stop.to !== null && stop.to > stop.from) return stop.to - stop.from;
  const { place } = stop;
  if (place.type === 'sight' || place.type === 'day_trip') return place.place.minutes;
  return place.type === 'restaurant' ? 75 : 60;
};

const dayPlace = ({ place }: OwnStop, from: number): DayPlace =>
  place.type === 'restaurant' ? { ...place, meal: from < 960 ? 'lunch' : 'dinner' } : place;

const isDinner = ({ place, remark }: OwnStop) =>
  has(plainText(place.type === 'own' ? place.name : remark), 'dinner');

/** The next opening, when it is worth waiting for. */
function opening({ place }: OwnStop, day: DayFrame, arrival: number): number {
  if (place.type === 'own' || !('hours' in place.place)) return arrival;
  const next = windowsOn(place.place, day).find(([, close]) => close > arrival + shortestVisit);
  return next && next[0] - arrival <= longestWait ? Math.max(next[0], arrival) : arrival;
}

/** The traveller's own stops in their order, at the times that they wrote or else one after another. */
export function timeOwnDay(
  stops: OwnStop[],
  day: DayFrame,
  bounds: DayBounds,
): TimedItem<DayPlace>[] {
  const wanted = stops.reduce((sum, stop) => sum + minutesFor(stop) + 20, 0);
  // 600 minutes for a wanted 750 give 0.8, which turns a meal of 75 minutes into 60; a roomy day
  // stays at 1, so nothing is stretched.
  const pace = Math.min(1, (bounds.end - bounds.start) / wanted);
  let time = bounds.start;
  let spot = bounds.hotel;
  const timed = stops.map((stop, index): TimedItem<DayPlace> => {
    const at = stop.place.type === 'own' ? null : stop.place.place;
    const way = at ? minutesBetween(spot, at) : 0;
    const arrival = Math.ceil((time + way) / 5) * 5;
    // A dinner is held until 19:00 only when no stop from here on is written for an earlier hour.
    const waitsForDinner =
      isDinner(stop) &&
      stops.slice(index).every((later) => (later.from ?? dinnerTime) >= dinnerTime);
    const from =
      stop.from ?? Math.max(opening(stop, day, arrival), waitsForDinner ? dinnerTime : 0);
    const isTold = stop.to !== null;
    const minutes = isTold
      ? minutesFor(stop)
      : Math.max(shortestVisit, Math.round((minutesFor(stop) * pace) / 5) * 5);
    time = from + minutes;
    spot = at ?? spot;
    const { remark } = stop;
    return {
      what: dayPlace(stop, from),
      at,
      minutes,
      windows: [],
      best: 'any',
      remark,
      from,
      to: time,
    };
  });
  // The time of the next stop ends a visit.
  return timed.map((item, index) => {
    // The last item has no successor, hence Infinity. A next stop that starts at the same time or
    // earlier leaves this one whole, since a cut would give it no length.
    const next = timed[index + 1]?.from ?? Infinity;
    return next > item.from && next < item.to ? { ...item, to: next } : item;
  });
}
