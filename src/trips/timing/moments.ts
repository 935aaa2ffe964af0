import { minutesToHHMM } from '../words/minutesToHHMM';
import type { Moment, PlaceDay } from './timing.types';
import { tripClock, zonedTimeToEpoch } from './tripClock';

const MINUTE = 60_000;
const NOON = 720;

/** After midnight, on the clock that people read then. */
export const minutesOf = ({ at, timezone }: Moment): number =>
  tripClock(new Date(at), timezone).minutes;

/** "09:25" */
export const clockText = (moment: Moment): string => minutesToHHMM(minutesOf(moment));

/** Clocks change at night, so that the minutes of a day are counted from its noon. */
const noonOf = ({ date, timezone }: PlaceDay): number =>
  zonedTimeToEpoch(date, NOON, timezone) ?? NaN;

/** When it is so many minutes after midnight at a place. */
export const instantOn = (day: PlaceDay, minutes: number): number =>
  noonOf(day) + (minutes - NOON) * MINUTE;

/** How many minutes after midnight it is then at a place. Days around lie below 0 and above 1440. */
export const minutesOn = (day: PlaceDay, at: number): number => NOON + (at - noonOf(day)) / MINUTE;
