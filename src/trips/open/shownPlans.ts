import type { TripAddress } from '@/records/tripAddress';

import { announcer } from '../edits/announcer';
import type { Shown } from './recentTrips';

export interface ShownPlan extends Shown {
  address: TripAddress;
}

/**
 * Hears what a page shows of a trip as the backend has it: whoever has seen a plan goes by it, also
 * without a network.
 */
export const shownPlans = announcer<ShownPlan>('Trips');
