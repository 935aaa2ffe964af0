import { answerChange } from '../changes/answer';
import { openDatabase } from '../core/database';
import type { Backend } from '../core/backend';
import { tellingOf } from '../trips/day/dayTitle';
import { sampleAccount } from '../dev/sampleAccount';
import { deskOf } from '../trips/tripDesk';
import { tripsOf, type StoredTrip } from '../trips/trips';
import { tripWords } from '../planner/words/tripWords';

const TODAY = '2027-03-01';
const now = () => Date.parse(`${TODAY}T12:00:00Z`);

/** Plans trips, and asks the assistant to change them. */
export function planner() {
  const database = openDatabase(':memory:', now);
  const backend: Backend = { now, database, planningTime: 0, moveClock: () => undefined };
  const planned = (trip: StoredTrip) => {
    const days = tripsOf(backend).days(trip.id);
    const telling = tellingOf(trip);
    return {
      days,
      telling,
      ask: (message: string, language = 'en') =>
        answerChange({
          message,
          plan: { days },
          telling,
          words: tripWords(language),
          today: TODAY,
          now: now(),
          asked: trip.request,
          newRow: database.newId,
        }),
    };
  };
  return {
    close: () => database.close(),
    planned: (query: string) =>
      planned(deskOf(backend).start({ query, focusTags: [], today: TODAY, locale: 'en' }, null)),
    /** The cruise of the sample account that has one. */
    cruise() {
      const { id } = sampleAccount(backend, 'ines', TODAY);
      return planned(tripsOf(backend).ofOwner(id, 'user_trip').at(-1)!);
    },
  };
}
