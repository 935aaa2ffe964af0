import { type ComponentType, createContext, useContext } from 'react';

import type { CoveredSpot, LineProps, MarkerProps } from '@/platform/map.types';

/** What layers draw on: a real map, or the sketch that stands in for it. */
export interface Surface {
  Marker: ComponentType<MarkerProps>;
  Line: ComponentType<LineProps>;
  /** Absent where the ground has no names that markers could hide. */
  Covered?: ComponentType<{ spots: CoveredSpot[] }>;
}

const SurfaceContext = createContext<Surface | null>(null);

export const SurfaceProvider = SurfaceContext.Provider;

export function useSurface(): Surface {
  const surface = useContext(SurfaceContext);
  if (!surface) throw new Error('A map layer stands outside a map');
  return surface;
}
