import { answerChange, type Answer } from '../changes/answer';
import type { Backend } from '../core/backend';
import { stateOf } from '../core/stateOf';
import { addDays } from '../planner/guide/calendar';
import { minutesOf } from '../planner/guide/openHours';
import type { TripWords } from '../planner/words/tripWords';
import { ownRequest } from '../trips/ownWishes';
import { setDates } from '../trips/replan';
import { lastEditOf } from '../trips/stops/lastEdit';
import { stopChangesOf } from '../trips/stops/stopChanges';
import { todayOn, tripsOf, type StoredDay, type StoredTrip, zoneOf } from '../trips/trips';
import { changesTo, draftDays, newStart, type TripChanges } from './draftDays';
import { endOf, startRun, statusOf, type DraftRun } from './draftRun';
import type { Plan } from '../changes/plan';
import { tellingOf } from '../trips/day/dayTitle';
import { draftsOf, unchanged, type Draft } from './drafts';

interface Asker {
  words: TripWords;
  today: string;
  userName?: string;
}

/** What a run keeps of an answer: what it does to the days of the trip, and not the whole plan. */
function enteredIn(trip: StoredDay[], result: Answer['result']): DraftRun['result'] {
  if ('refused' in result) return result;
  const { plan, ...told } = result;
  return { ...told, changes: changesTo(trip, plan.days, plan.fromDate) };
}

export const draftDeskOf = stateOf(openDraftDesk);

/** Changes drafts, and makes them the trip. */
function openDraftDesk(backend: Backend) {
  const { database, now, planningTime } = backend;
  const trips = tripsOf(backend);
  const drafts = draftsOf(backend);

  const planOf = ({ postPlan }: StoredTrip) =>
    postPlan?.kind === 'replan' ? postPlan.runId : null;

  /** What was changed on a day's page since is the last change by now. */
  function withLastEdit(trip: StoredTrip, draft: Draft): Draft {
    const edit = lastEditOf(backend).take(trip.id);
    if (!edit) return draft;
    const now = tripDays(trip);
    const former = now.map((day) => edit.find(({ id }) => id === day.id) ?? day);
    const before = changesTo(now, daysOf(trip, draft, former), newStart(now, draft.changes));
    return drafts.put({ ...draft, before, said: undefined });
  }

  /** The draft of a trip, with the result of a request that has ended by now. */
  const current = (trip: StoredTrip): Draft => withLastEdit(trip, withResult(trip));

  function withResult(trip: StoredTrip): Draft {
    const draft = drafts.ofTrip(trip.id);
    const { run } = draft;
    if (draft.plan !== planOf(trip)) {
      lastEditOf(backend).take(trip.id);
      return drafts.put({ ...draft, ...unchanged, plan: planOf(trip) });
    }
    if (!run || run.entered || statusOf(run, now()) === 'pending') return draft;
    if ('refused' in run.result) return draft;
    return drafts.put({
      ...draft,
      changes: run.result.changes,
      before: run.isInstead ? draft.before : draft.changes,
      source: 'ai',
      updatedDays: run.days,
      run: { ...run, entered: true },
    });
  }

  const tripDays = (trip: StoredTrip) => trips.days(trip.id);

  /** The date and the time where the traveller is today. */
  function momentOf(trip: StoredTrip, days: StoredDay[]) {
    const today = days.find((day) => day.record.date === todayOn(trip, now(), day));
    const timeZone = zoneOf(trip, today) ?? 'UTC';
    const [date, clock] = new Date(now()).toLocaleString('sv-SE', { timeZone }).split(' ');
    return { date, minutes: minutesOf(clock) };
  }

  const daysOf = (trip: StoredTrip, { changes }: Pick<Draft, 'changes'>, days = tripDays(trip)) =>
    draftDays(days, changes, tellingOf(trip));

  const planIn = (trip: StoredTrip, changes: TripChanges | null): Plan => ({
    days: daysOf(trip, { changes }),
    fromDate: newStart(tripDays(trip), changes),
  });

  return {
    current,
    daysOf,

    /** Enters days as the traveller has put them by hand; `touched` are their numbers. */
    changeByHand(trip: StoredTrip, draft: Draft, days: StoredDay[], touched: number[]): Draft {
      const updatedDays = draft.source ? [...draft.updatedDays, ...touched] : touched;
      return drafts.put({
        ...draft,
        changes: changesTo(tripDays(trip), days, newStart(tripDays(trip), draft.changes)),
        before: draft.changes,
        said: undefined,
        source: 'manual',
        updatedDays: [...new Set(updatedDays)].sort((a, b) => a - b),
        run: null,
      });
    },

    /** Sets the assistant to work. What comes of it shows as the clock goes on. */
    request(trip: StoredTrip, draft: Draft, message: string, { userName, ...asker }: Asker): void {
      const own = tripDays(trip);
      const { days, reply, result, said, isInstead } = answerChange({
        ...asker,
        message,
        plan: planIn(trip, draft.changes),
        before: draft.before === undefined ? undefined : planIn(trip, draft.before),
        last: draft.said,
        telling: { ...tellingOf(trip), now: momentOf(trip, own) },
        now: now(),
        asked: ownRequest(trip),
        newRow: database.newId,
      });
      const run = { ...startRun(now(), planningTime, days, enteredIn(own, result)), isInstead };
      drafts.put({ ...draft, run, said });
      drafts.addMessage(trip.id, { role: 'user', content: message, user_name: userName });
      drafts.addMessage(trip.id, { role: 'assistant', content: reply }, endOf(run));
    },

    discard: (draft: Draft): Draft => drafts.put({ ...draft, ...unchanged }),

    /** The draft's days become the trip's. */
    apply(trip: StoredTrip, draft: Draft): void {
      const { changes } = draft;
      const before = tripDays(trip);
      const fromDate = newStart(before, changes);
      for (const [at, day] of daysOf(trip, draft).entries()) {
        const isMoved = before[at].id !== day.id;
        if (!changes?.days[day.id] && !isMoved) continue;
        // A text that was still being written belongs to the stops of before.
        if (changes?.days[day.id]) stopChangesOf(backend).putWritten(day);
        else trips.putDay(day);
      }
      const saved = trips.put(trip);
      if (fromDate) {
        setDates(backend, saved, fromDate, addDays(fromDate, before.length - 1));
      }
      const start = fromDate && before[0]?.record.date;
      const undone = changesTo(tripDays(trip), before, start ?? undefined);
      drafts.put({ ...draft, ...unchanged, before: undone });
    },
  };
}
