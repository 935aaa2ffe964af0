import { useSyncExternalStore } from 'react';

import { getLandmassVersion, subscribeLandmassData } from './landmass';

/** Draws a view anew when the legs can be judged by what lies between their ends. */
export const useLandmassVersion = (): number =>
  useSyncExternalStore(subscribeLandmassData, getLandmassVersion, getLandmassVersion);
