import { type ComponentType, createContext, useContext } from 'react';

import type { LineProps, MarkerProps } from '@/platform/map.types';

/** What layers draw on: a real map, or the sketch that stands in for it. */
export interface Surface {
  Marker: ComponentType<MarkerProps>;
  Line: ComponentType<LineProps>;
}

const SurfaceContext = createContext<Surface | null>(null);

export const SurfaceProvider = SurfaceContext.Provider;

export function useSurface(): Surface {
  const surface = useContext(SurfaceContext);
  if (!surface) throw new Error('A map layer stands outside a map');
  return surface;
}
