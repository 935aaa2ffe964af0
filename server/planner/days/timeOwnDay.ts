import { minutesBetween } from '../guide/distance';
import { windowsOn, type DayFrame } from '../guide/openHours';
import type { OwnStop } from '../reading/ownPlan/ownPlan.types';
import { has } from '../words/lexicon';
import { plainText } from '../words/plainText';
import type { DayPlace } from './dayTask.types';
import type { DayBounds, TimedItem } from './schedule.types';

const shortestVisit = 30;
const longestWait = 90;
const dinnerTime = 1140;
const evening = 1080;
/** What is written for an hour before it belongs to the night. */
const dawn = 300;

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

/** Stops with a time in the order of their hours, each followed by those that stand below it without one. */
export function byHour(stops: OwnStop[]): OwnStop[] {
  const endsLate = stops.some(({ from }) => (from ?? 0) >= evening);
  const later = (time: number | null) => (time !== null && time < dawn ? time + 1440 : time);
  const groups: OwnStop[][] = [];
  for (const stop of stops) {
    const timed = endsLate ? { ...stop, from: later(stop.from), to: later(stop.to) } : stop;
    if (stop.from !== null || groups.length === 0) groups.push([timed]);
    else groups.at(-1)!.push(timed);
  }
  return groups.sort(([a], [b]) => (a.from ?? 0) - (b.from ?? 0)).flat();
}

/** The latest time for a stop that leaves some for those before the next hour that was written. */
function latestFor(stops: OwnStop[], index: number, before: number): number {
  const next = stops.findIndex(({ from }, at) => at > index && from !== null);
  if (next < 0) return Infinity;
  const until = stops[next].from!;
  const share = Math.floor((until - before) / (next - index + 1) / 5) * 5;
  return until - (next - index) * Math.max(0, Math.min(shortestVisit, share));
}

/** The traveller's own stops at the times that they wrote, or else one after another. */
export function timeOwnDay(
  written: OwnStop[],
  day: DayFrame,
  bounds: DayBounds,
): TimedItem<DayPlace>[] {
  const stops = byHour(written);
  const wanted = stops.reduce((sum, stop) => sum + minutesFor(stop) + 20, 0);
  const pace = Math.min(1, (bounds.end - bounds.start) / wanted);
  let time = bounds.start;
  let before = 0;
  let spot = bounds.hotel;
  const timed = stops.map((stop, index): TimedItem<DayPlace> => {
    const at = stop.place.type === 'own' ? null : stop.place.place;
    const way = at ? minutesBetween(spot, at) : 0;
    const arrival = Math.ceil((time + way) / 5) * 5;
    const waitsForDinner =
      isDinner(stop) &&
      stops.slice(index).every((later) => (later.from ?? dinnerTime) >= dinnerTime);
    const fitting = Math.max(opening(stop, day, arrival), waitsForDinner ? dinnerTime : 0);
    const from = stop.from ?? Math.min(fitting, latestFor(stops, index, before));
    before = from;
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
      isWritten: stop.from !== null,
      from,
      to: time,
    };
  });
  // The time of the next stop ends a visit.
  return timed.map((item, index) => {
    const next = timed[index + 1]?.from ?? Infinity;
    return next > item.from && next < item.to ? { ...item, to: next } : item;
  });
}
