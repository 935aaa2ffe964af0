import type { DayItem } from './schedule.types';

const bestTimes = {
  morning: [0, 720],
  midday: [630, 870],
  afternoon: [780, 1110],
  evening: [1020, 1620],
  any: [0, 1620],
} as const;

/** How far a meal lies from the time at which people usually have it. */
export const hungry = (usual: number, from: number) => Math.max(0, Math.abs(from - usual) - 30) / 6;

/** How far a visit lies from the time at which it is at its best. */
function mistimed({ best = 'any', usual }: DayItem, from: number): number {
  if (usual !== undefined) return hungry(usual, from);
  const [earliest, latest] = bestTimes[best];
  const off = Math.max(earliest - from, from - latest, 0);
  return off === 0 ? 0 : 8 + off / 12;
}

/** Idle time hurts most in the morning and hardly before the evening, when people rest a while. */
function waitingCost(waiting: number, from: number, isFirst: boolean): number {
  if (isFirst) return waiting / 3 + Math.max(0, waiting - 60) / 2;
  return from >= 1050
    ? waiting / 12 + Math.max(0, waiting - 120) / 4
    : waiting / 4 + Math.max(0, waiting - 60) / 2;
}

/** Nobody sits in the hotel until lunch while there is something to see. */
const IDLE_MORNING = 40;

/** On a new day ways are short, waits too, and each visit comes at its best time. */
export function costOnNewDay(
  item: DayItem,
  from: number,
  arrival: number,
  km: number,
  isFirst: boolean,
  longestWait = Infinity,
): number {
  const waiting = Math.max(0, from - arrival);
  // The way from the hotel counts less: it is a ride after breakfast, not a part of the walk.
  const wayCost = km * (isFirst ? 3 : 12);
  const tooLong = isFirst ? 0 : Math.max(0, waiting - longestWait);
  const idle = isFirst && !item.at && waiting > 0 ? IDLE_MORNING : 0;
  return wayCost + waitingCost(waiting, from, isFirst) + mistimed(item, from) + tooLong + idle;
}

/** Each minute that a visit loses, and each in the hotel after the hour at which the day began. */
const [CUT, IDLE] = [2, 3];
/** What is new to a day is over by then, if it can be. */
const EVENING = 1110;

/** A day that was there before stays as it was. Of its first visit `began` tells when it began so far. */
export function costOnKnownDay(
  { was, weight = 1, begins, minutes }: DayItem,
  from: number,
  to: number,
  began: number | null,
): number {
  const shift = was === undefined ? 0 : Math.abs(from - was) * weight;
  const late = was === undefined && !begins ? Math.max(0, to - EVENING) : 0;
  const idle = began === null ? 0 : IDLE * Math.max(0, from - began);
  return shift + late + CUT * (minutes - (to - from)) + idle;
}
