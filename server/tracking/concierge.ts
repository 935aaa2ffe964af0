import type { Backend } from '../core/backend';
import { addDays } from '../planner/guide/calendar';
import { setDates } from '../trips/replan';
import { type StoredTrip, tripsOf } from '../trips/trips';
import { matchTrip } from './matchTrip';
import { runsOf, type StoredRun } from './runs';
import { setupsOf } from './setups';

/** The trip that the words asked for, once it is planned: from where, when and for whom they said. */
function takeOver(backend: Backend, run: StoredRun, copy: StoredTrip): StoredRun {
  const { origin, startDate, adults } = run.asked;
  const record = {
    ...copy.record,
    ...(origin && { arrival_from: origin }),
    ...(adults && { no_of_adults: adults }),
  };
  const trip = tripsOf(backend).put({ ...copy, record });
  const days = tripsOf(backend).days(trip.id).length;
  if (startDate) setDates(backend, trip, startDate, addDays(startDate, days - 1));
  return runsOf(backend).put({ ...run, tripId: trip.id, searching: backend.now() });
}

function planned(backend: Backend, run: StoredRun): StoredRun {
  const trips = tripsOf(backend);
  const plan = trips.get(run.plannedTrip!);
  const failure = plan ? plan.making?.failure?.failure_reason : '';
  if (failure !== undefined) return runsOf(backend).put({ ...run, outcome: { error: failure } });
  const copy = trips.copiesOf(plan!.id).find(({ owner }) => owner === run.owner);
  return copy ? takeOver(backend, run, copy) : run;
}

function searched(backend: Backend, run: StoredRun): StoredRun {
  const trip = tripsOf(backend).get(run.tripId!)!;
  const needsInput = !trip.record.arrival_from;
  if (needsInput) return runsOf(backend).put({ ...run, outcome: { needsInput } });
  matchTrip(backend, trip);
  const { isLimited } = setupsOf(backend).get(trip.id);
  return runsOf(backend).put({ ...run, outcome: { isLimited } });
}

/** Does what is due by now, so that a run ends whether or not anybody follows it. */
export function finishRuns(backend: Backend): void {
  for (const open of runsOf(backend).open())
    backend.database.together(() => {
      const run = open.searching === null ? planned(backend, open) : open;
      const { searching, outcome } = run;
      if (!outcome && searching !== null && searching + backend.planningTime <= backend.now())
        searched(backend, run);
    });
}

/** Sets up the trackings of a trip that the traveller keeps. */
export function setUpTrackings(backend: Backend, { id, owner }: StoredTrip): StoredRun {
  const asked = { origin: '', startDate: '', adults: null };
  const run = { owner: owner!, tripId: id, plannedTrip: null, asked, searching: backend.now() };
  return runsOf(backend).add(run);
}
