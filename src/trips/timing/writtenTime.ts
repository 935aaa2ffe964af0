import type { TripStop } from '@/records/trip';
import { clocksIn } from '@/wording/clocks';

import { isLodging } from '../facts/sleepPlace';

const USUAL_MINUTES = 60;
/** A note of so long a time says when a place is open. */
const OPEN_MINUTES = 360;
/** Others may be a length or a price: "3h", "at 7". */
const TO_THE_MINUTE = /\d:\d\d/;

function timesIn(written: string | null | undefined) {
  const text = (written ?? '').trim().replaceAll('：', ':');
  return clocksIn(text).filter(({ index, length }) =>
    TO_THE_MINUTE.test(text.slice(index, index + length)),
  );
}

function timesInNote({ note }: TripStop) {
  const times = timesIn(note);
  const [begins, ends] = times;
  const isOfStop = begins?.index === 0 && !(ends?.minutes - begins.minutes >= OPEN_MINUTES);
  return isOfStop ? times : [];
}

/**
 * A time that stands in the name of a stop, or begins its note: "Train to Porto, 09:25". Not every
 * backend says apart from these when one has to be there. At a hotel it is when the room is ready.
 */
export function withWrittenTime(stop: TripStop): TripStop {
  if (stop.visit || isLodging(stop)) return stop;
  const inName = timesIn(stop.name);
  const [begins, ends] = inName.length ? inName : timesInNote(stop);
  if (!begins) return stop;
  const from = begins.minutes;
  const to = ends?.minutes > from ? ends.minutes : from + USUAL_MINUTES;
  return { ...stop, visit: { from, to, is_written: true } };
}
