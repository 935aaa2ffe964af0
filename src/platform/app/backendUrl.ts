import { build } from './build';
import { localServer } from './localServer';

/** Where the app's backend is, without a "/" at its end. */
export const backendUrl = (build.value('apiUrl') ?? localServer).replace(/\/$/, '');
