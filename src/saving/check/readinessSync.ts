import { createReadinessSync } from './createReadinessSync';
import { syncPorts } from './syncPorts';

/** The check of the next trip, for as long as the app runs. */
export const readinessSync = createReadinessSync(syncPorts);
