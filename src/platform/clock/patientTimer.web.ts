import { clock } from './clock';

export const waitAlsoAway = clock.wait;
