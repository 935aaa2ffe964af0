import { entriesOf, type DayEntry } from '../../trips/hours/dayEntries';
import { nightIndex } from '../../trips/stops/dayEnds';
import type { StoredDay } from '../../trips/trips';
import { atPlaceOf, stopsOf } from '../draftDays';
import { withEntries } from '../hours/fitting';
import type { Work } from '../plan';

const bedOf = (day: StoredDay) => stopsOf(day)[nightIndex(day.record)];

/** What is done on `day` at the place of `there` in the trip: where one sleeps stays as it is. */
export function putAt(day: StoredDay, there: StoredDay): StoredDay {
  const [bed, newBed] = [bedOf(day), bedOf(there)];
  const visits = stopsOf(day).filter((stop) => stop !== bed);
  const { location_to_start, location_for_sleep, stay } = there.record;
  const placed = atPlaceOf(day, there);
  return {
    ...placed,
    // Who sleeps in on Tuesday does so whatever is done then.
    content: { ...placed.content, asked: there.content.asked },
    record: {
      ...placed.record,
      location_to_start,
      location_for_sleep,
      stay,
      destinations: newBed ? [...visits, newBed] : visits,
    },
  };
}

/** What is done on `day` in the place of `there`, which is the way to their town: only that stays. */
export function visitsAt(day: StoredDay, there: StoredDay, { telling }: Work): StoredDay {
  const isVisit = ({ is }: DayEntry) => is === 'stop' || is === 'meal';
  const notes = entriesOf(there).filter((entry) => !isVisit(entry));
  return withEntries(there, [...notes, ...entriesOf(day).filter(isVisit)], telling);
}
