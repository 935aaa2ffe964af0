import type { TrackingSetup, TripConciergeRun } from '@/records/conciergeRun';
import type { PriceTracking } from '@/records/priceTracking';
import type { Trip } from '@/records/trip';

const RUNNING = ['queued', 'planning', 'searching'];
const ENDED = ['completed', 'failed'];

/** How far a trip is with its trackings. Null: nothing is said of them. */
type SetupPhase = 'planning' | 'setting_up' | 'needs_input' | 'ready' | null;

type Run = Pick<TripConciergeRun, 'status' | 'needs_input'>;

export const isRunning = ({ status }: Run): boolean => RUNNING.includes(status ?? '');
export const isEnded = ({ status }: Run): boolean => ENDED.includes(status ?? '');

/** What is known last: the trip itself may have been read before the end of the run, or after it. */
export function newestSetup(
  { tracking_setup: told }: Pick<Trip, 'tracking_setup'>,
  run: TripConciergeRun | null,
): TrackingSetup | null {
  const isTold = !!run && !!told && told.run_id === run.id && isEnded(told);
  return run && !isTold ? { ...run, run_id: run.id } : (told ?? null);
}

export function setupPhase(
  trip: Pick<Trip, 'state' | 'price_trackings' | 'tracking_setup'>,
  run: TripConciergeRun | null,
): SetupPhase {
  if (trip.state === 'planning' || trip.state === 'created') return 'planning';
  if (!trip.price_trackings && !trip.tracking_setup) return null;
  const newest = newestSetup(trip, run) ?? {};
  if (isRunning(newest)) return 'setting_up';
  return newest.needs_input ? 'needs_input' : 'ready';
}

/** What the trackings of a trip were set up for. */
export interface SetupSummary {
  origin: string | null;
  destination: string | null;
  departDate: string | null;
  /** Null for one way. */
  returnDate: string | null;
  adults: number | null;
  children: number;
  stays: number;
  /** What could not be worked out. */
  missing: ('origin' | 'stays')[];
  pinnedStays: boolean;
}

export function setupSummary(
  source: Pick<TrackingSetup, 'search_criteria'> | null | undefined,
  trackings: Pick<PriceTracking, 'kind'>[],
): SetupSummary | null {
  const criteria = source?.search_criteria;
  const flight = criteria?.flight;
  const stays = (criteria?.stays ?? []).filter(({ city }) => city).length;
  if (!flight && !stays) return null;
  const countOf = (kind: PriceTracking['kind']) =>
    trackings.filter((tracking) => tracking.kind === kind).length;
  const pinnedStays = !stays && !!criteria?.pinned_stays;
  const party = flight ?? criteria?.hotel_party;
  const missing: SetupSummary['missing'] = [];
  if (!flight?.origin && !countOf('flight')) missing.push('origin');
  if (!stays && !pinnedStays && !countOf('hotel')) missing.push('stays');
  return {
    origin: flight?.origin ?? null,
    destination: flight?.destination ?? null,
    departDate: flight?.depart_date ?? null,
    returnDate: (!flight?.one_way && flight?.return_date) || null,
    adults: party?.adults ?? null,
    children: party?.children_ages?.length ?? 0,
    // Some may have been stopped since.
    stays: Math.min(stays, countOf('hotel')),
    missing,
    pinnedStays,
  };
}
