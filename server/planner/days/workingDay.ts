import { kilometres } from '../guide/distance';
import type { Sight } from '../guide/places.types';
import type { Busy } from '../reading/wish.types';
import { say, type Said } from '../words/said';
import type { DayPlace, DayTask } from './dayTask.types';
import type { DayItem, TimedItem } from './schedule.types';
import { planCityDay } from './planCityDay';

/** What work takes of a day; null: an appointment, with time before and after it. */
export type WorkingTime = 'day' | 'morning' | null;

const [earlyStart, lateEnd] = [630, 900];
/** So long it takes a morning, in minutes. */
const longWork = 150;
/** Nobody knows where it is, so there is some time before and after it. */
const wayToWork = 30;
/** A show begins after this, and one is back at the hotel before. */
const [firstEvening, toChange, usualDoors] = [960, 90, 1050];
/** After a day of work nobody goes far. */
const nearHotel = 3;
const [shortVisit, eveningVisit] = [45, 90];

export function workingTime(busy: Busy | null | undefined): WorkingTime {
  if (!busy || busy.occasion || busy.from > earlyStart || busy.to - busy.from < longWork)
    return null;
  return busy.to >= lateEnd ? 'day' : 'morning';
}

/** What somebody comes for takes its whole day or the evening; a birthday only keeps them in town. */
export function takenBy(busy: Busy | null | undefined): 'day' | 'evening' | null {
  if (busy?.occasion === 'ceremony') return 'day';
  const isLate = !!busy?.isSaid && busy.from >= firstEvening;
  return busy?.occasion === 'show' || (busy?.occasion && isLate) ? 'evening' : null;
}

/** When the sights of such a day end. */
export const freeUntil = (busy: Busy | null | undefined) =>
  takenBy(busy) !== 'evening' ? Infinity : busy!.isSaid ? busy!.from - toChange : usualDoors;

/** What a day's text says of the work. */
export const workNote = (works: 'day' | 'morning', isLeaving = false): Said =>
  say(works === 'morning' ? 'work_morning' : isLeaving ? 'work_leaving' : 'work_day');

/** When a day begins for who works first. */
export const freeFrom = (busy: Busy | null | undefined) =>
  workingTime(busy) ? busy!.to + wayToWork : 0;

/** An appointment among the other things of a day, with the way there and back. */
export const appointment = ({ from, to }: Busy): DayItem<DayPlace> => ({
  what: { type: 'own', name: say('work_meeting') },
  at: null,
  minutes: to - from + 2 * wayToWork,
  windows: [[from - wayToWork, to + wayToWork]],
  best: 'any',
  isWritten: true,
});

/** The same at its own hour, once the day is made. */
export const atItsHour = (items: TimedItem<DayPlace>[]) =>
  items.map((item) =>
    item.what.type === 'own'
      ? { ...item, from: item.from + wayToWork, to: item.to - wayToWork }
      : item,
  );

/** Something to see when it is dark, and the day was long. */
const isForEvenings = ({ best, minutes }: Sight) =>
  best === 'evening' || (best === 'any' && minutes <= shortVisit);

/** Dinner, and something to see or a stroll near the hotel. */
export function eveningAfterWork(task: DayTask): TimedItem<DayPlace>[] {
  const { hotel } = task.bounds;
  const isNear = (place: { lat: number; lng: number }) => kilometres(place, hotel) < nearHotel;
  const sights = task.sights.filter((sight) => isNear(sight) && isForEvenings(sight));
  const areas = task.areas.filter(isNear);
  return planCityDay({ ...task, sights, areas, most: 1, longest: eveningVisit });
}
