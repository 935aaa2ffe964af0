import { clock } from './clock';

/** Sixteen milliseconds apart by the clock of the tests. */
export const everyFrame = (run: () => void): (() => void) => clock.every(16, run);
