import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { partyOf } from '@/offers/fields/party';
import { mayHaveComparableRoutes } from '@/offers/trackings/groupTrackings';
import { trackingsOfTrip } from '@/offers/trackings/mergeTrackings';
import { priceTrackings } from '@/offers/trackings/priceTrackings';
import { fetchTrackingComparisons } from '@/offers/trackings/trackingCalls';
import type { TrackingMatch, TripConciergeRun } from '@/records/conciergeRun';
import type { TrackingComparisonGroup } from '@/records/priceTracking';
import type { Trip } from '@/records/trip';
import type { Party } from '@/records/flightOffer';
import type { Position } from '@/trips/facts/position';

import { followMatch, followRun, isMatching } from './follow';
import { hitLimit } from './matchOutcome';
import * as calls from './setupCalls';
import { isEnded } from './setupPhase';

interface TripTrackingsState {
  /** The latest run, where it is newer than what the trip tells. */
  run: TripConciergeRun | null;
  isStarting: boolean;
  /** Why no run has started. */
  problem: string | null;
  match: TrackingMatch | null;
  isLimited: boolean;
  groups: TrackingComparisonGroup[];
  /** All of them are known, so that an empty list is an empty list. */
  isLoaded: boolean;
}

export interface Departure extends Partial<Position> {
  origin: string;
  party: Party;
}

type TripParty = Pick<Trip, 'no_of_adults' | 'no_of_kids' | 'children_ages'>;

/** Ages that nobody has written are the usual ones: those that the form begins with. */
const isOther = ({ adults, children }: Party, trip: TripParty): boolean =>
  adults !== trip.no_of_adults ||
  String(children) !== String(partyOf(adults, trip.no_of_kids, trip.children_ages).children);

/** The trackings of one trip: how they are set up, kept in line with it, and loaded. */
export function createTripTrackings(
  tripId: number,
  userId: number,
  onChanged: () => Promise<void>,
) {
  const own = { id: tripId, userId };
  const store = createStateStore<TripTrackingsState>(
    {
      run: null,
      isStarting: false,
      problem: null,
      match: null,
      isLimited: false,
      groups: [],
      isLoaded: false,
    },
    { name: 'tripTrackings' },
  );
  const [loads, runs, matches] = [latest(), latest(), latest()];

  async function load(): Promise<void> {
    const isCurrent = loads.begin();
    try {
      await priceTrackings.loadTrip(tripId, { includeSeries: true });
      if (!isCurrent()) return;
      store.setState({ isLoaded: true });
      const trackings = trackingsOfTrip(priceTrackings.store.getState().trackings, tripId);
      const groups = mayHaveComparableRoutes(trackings)
        ? await fetchTrackingComparisons(tripId)
        : [];
      if (isCurrent()) store.setState({ groups });
    } catch (error) {
      console.warn('[tripTrackings] not loaded:', error);
    }
  }

  /** Their list and their trip are in before anything is said about them. */
  const refresh = () => Promise.all([load(), onChanged().catch(() => undefined)]);

  async function finish(run: TripConciergeRun, isCurrent: () => boolean): Promise<void> {
    if (!run.needs_input) await refresh();
    if (!isCurrent()) return;
    const { isLimited } = store.getState();
    store.setState({ run, isLimited: isLimited || !!run.tracking_limit_reached });
  }

  /** Goes on with a run that may have begun before the app was opened. Answers what ends that. */
  function follow(id: number): () => void {
    const isCurrent = runs.begin();
    const ask = () => calls.fetchRun(id);
    void followRun({ ask, isCurrent, onNews: (run) => store.setState({ run }) }).then((end) => {
      if (!isCurrent()) return;
      if (end) void finish(end, isCurrent);
      else store.setState({ run: { ...store.getState().run, id, status: 'failed' } });
    });
    return runs.cancel;
  }

  /** Answers whether prices are looked for now. */
  async function start(trip: TripParty, { party, ...from }: Departure): Promise<boolean> {
    store.setState({ isStarting: true, problem: null });
    try {
      if (isOther(party, trip)) await calls.saveTripParty(own, party);
      const run = await calls.setUpTrip({ tripId, adults: party.adults, ...from });
      if (isEnded(run)) await finish(run, runs.begin());
      else store.setState({ run });
      return true;
    } catch (error) {
      store.setState({ problem: getNetworkErrorMessage(error) });
      return false;
    } finally {
      store.setState({ isStarting: false });
    }
  }

  async function settle(match: TrackingMatch | null, isCurrent: () => boolean): Promise<void> {
    if (match?.status === 'done') await refresh();
    if (!match || !isCurrent()) return;
    store.setState({ match, isLimited: store.getState().isLimited || hitLimit(match) });
  }

  async function followOn(match: TrackingMatch | null, isCurrent: () => boolean): Promise<void> {
    if (match && !isMatching(match) && match.status !== 'idle') return settle(match, isCurrent);
    store.setState({ match: match && isMatching(match) ? match : { status: 'queued' } });
    const onNews = (news: TrackingMatch) => store.setState({ match: news });
    const ask = () => calls.fetchMatch(own);
    await settle(await followMatch({ ask, isCurrent, onNews }), isCurrent);
  }

  return {
    store,
    load,
    follow,
    start,

    /** Brings the trackings in line with the trip as it is now. */
    async match(): Promise<void> {
      if (isMatching(store.getState().match)) return;
      const isCurrent = matches.begin();
      store.setState({ match: { status: 'queued' } });
      const begun = await calls.startMatch(own).catch(() => ({ status: 'failed' }));
      if (isCurrent()) await followOn(begun, isCurrent);
    },

    /** Goes on with one that had begun when the app was closed. */
    async resumeMatch(): Promise<void> {
      if (isMatching(store.getState().match)) return;
      const isCurrent = matches.begin();
      const known = await calls.fetchMatch(own).catch(() => null);
      if (isCurrent() && isMatching(known)) await followOn(known, isCurrent);
    },

    /** Nobody looks at them any more. */
    leave(): void {
      for (const each of [loads, runs, matches]) each.cancel();
    },
  };
}
