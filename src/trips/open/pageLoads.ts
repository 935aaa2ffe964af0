import { announcer } from '../edits/announcer';

/**
 * Hears when a page asks for its trip: at first, when it is refreshed, and when the network is back.
 * What could not be had beside the trip is then worth another try.
 */
export const pageLoads = announcer<void>('Trips');
