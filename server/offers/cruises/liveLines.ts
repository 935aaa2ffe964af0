import { CRUISE_LINES } from '../../../src/records/cruiseLines';

/** The lines whose prices are gathered. */
export const liveLines = Object.entries(CRUISE_LINES).map(([line, { name }]) => ({ line, name }));
