import type { TripStop } from '@/records/trip';
import { clocksIn } from '@/sentences/clocks';

const USUAL_MINUTES = 60;
/** Others may be a length or a price: "3h", "at 7". */
const TO_THE_MINUTE = /\d:\d\d/;

function timesIn(written: string | null | undefined) {
  const text = (written ?? '').trim().replaceAll('：', ':');
  return clocksIn(text).filter(({ index, length }) =>
    TO_THE_MINUTE.test(text.slice(index, index + length)),
  );
}

/**
 * A time that stands in the name of a stop, or begins its note: "Train to Porto, 09:25". Not every
 * backend says apart from these when one has to be there.
 */
export function withWrittenTime(stop: TripStop): TripStop {
  if (stop.visit) return stop;
  const inName = timesIn(stop.name);
  const inNote = timesIn(stop.note);
  const [begins, ends] = inName.length || inNote[0]?.index !== 0 ? inName : inNote;
  if (!begins) return stop;
  const from = begins.minutes;
  const to = ends?.minutes > from ? ends.minutes : from + USUAL_MINUTES;
  return { ...stop, visit: { from, to, is_written: true } };
}
