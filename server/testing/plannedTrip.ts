import { answerChange } from '../changes/answer';
import type { Read } from '../changes/read/read';
import { openDatabase } from '../core/database';
import type { Backend } from '../core/backend';
import { tellingOf } from '../trips/hours/dayTitle';
import { deskOf } from '../trips/tripDesk';
import { tripsOf } from '../trips/trips';
import { tripWords } from '../planner/words/tripWords';

const TODAY = '2027-03-01';
const now = () => Date.parse(`${TODAY}T12:00:00Z`);

/** Plans trips, and asks the assistant to change them. */
export function planner() {
  const database = openDatabase(':memory:', now);
  const backend: Backend = { now, database, planningTime: 0, moveClock: () => undefined };
  return {
    close: () => database.close(),
    planned: (query: string) => {
      const request = { query, focusTags: [], today: TODAY, locale: 'en' };
      const trip = deskOf(backend).start(request, null);
      const days = tripsOf(backend).days(trip.id);
      const telling = tellingOf(trip);
      const words = tripWords('en');
      return {
        days,
        telling,
        ask: (message: string, moment?: { date: string; minutes: number }, last?: Read) =>
          answerChange({
            message,
            last,
            plan: { days },
            telling: { ...telling, now: moment },
            words,
            today: moment?.date ?? TODAY,
            now: now(),
            newRow: database.newId,
          }),
      };
    },
  };
}
