import { hashText, randomFrom } from '../invented/random';
import { daysFromTo, weekdayOf } from '../planner/guide/calendar';

/** Something that is sold for a date. */
export interface ForSale {
  id: string;
  /** On an ordinary day, booked early. */
  dollars: number;
}

const WEEKDAYS = { mon: 0.98, tue: 0.92, wed: 0.93, thu: 1, fri: 1.1, sat: 1.04, sun: 1.12 };

/** Summer, and the days around the new year. */
function season(date: string): number {
  const day = date.slice(5);
  if (day >= '12-20' || day <= '01-04') return 1.3;
  return day >= '06-20' && day <= '08-31' ? 1.2 : 1;
}

const nearby = (seed: string, spread: number) => 1 + spread * (2 * randomFrom(seed)() - 1);

/**
 * What it costs in dollars to travel on one date when one asks on another. It rises towards the
 * departure, and moves a little from day to day, so that tracking a price is worth it. Nothing is
 * stored: the same question always has the same answer.
 */
export function price({ id, dollars }: ForSale, travelDate: string, dayAsked: string): number {
  const daysLeft = Math.max(0, daysFromTo(dayAsked, travelDate));
  const late = 1 + 0.8 * Math.exp(-daysLeft / 16);
  const phase = (hashText(`${id} ${travelDate}`) % 1000) / 1000;
  const wave = 1 + 0.05 * Math.sin((daysLeft / 9 + phase) * 2 * Math.PI);
  const ofDate = WEEKDAYS[weekdayOf(travelDate)] * season(travelDate);
  const ofDay =
    nearby(`${id} ${travelDate}`, 0.08) * nearby(`${id} ${travelDate} ${dayAsked}`, 0.01);
  return dollars * ofDate * late * wave * ofDay;
}
