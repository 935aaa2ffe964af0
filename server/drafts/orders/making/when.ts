import type { Meal } from '../order';

export interface Hour {
  at: number;
  isExact: boolean;
}

/** Since when "eight" is in the morning, and before that in the evening. */
const usual = { lunch: 660, dinner: 1020, begin: 330, end: 720, visit: 480 };
export type Use = keyof typeof usual;
export const NOON = 720;

/** "Dim sum for lunch at ten" is no late dinner. */
const LATE_LUNCH = 300;

export const hourAt = (hour: Hour, use: Use) =>
  !hour.isExact &&
  hour.at < usual[use] &&
  hour.at < NOON &&
  !(use === 'lunch' && hour.at > LATE_LUNCH)
    ? hour.at + NOON
    : hour.at;

/** "Can we eat at eight?" */
export const mealAt = ({ at }: Hour): Meal =>
  at >= usual.dinner || (at >= 330 && at < usual.lunch) ? 'dinner' : 'lunch';
