import { lazy, Suspense, useSyncExternalStore } from 'react';

import { tourState } from './tourState';

const TourOverlay = lazy(() =>
  import('./TourOverlay').then((file) => ({ default: file.TourOverlay })),
);

/** Stands once in the root layout. */
export function TourHost() {
  const state = useSyncExternalStore(tourState.subscribe, tourState.getState);
  return (
    state && (
      <Suspense fallback={null}>
        <TourOverlay state={state} />
      </Suspense>
    )
  );
}
