import { usePathname } from 'expo-router';

import { useStore } from '../tools/useStore';
import { lateView } from '../ui/lateView';

import { tourState } from './tourState';

const TourOverlay = lateView(() => import('./TourOverlay').then((file) => file.TourOverlay));

/** Stands once in the root layout. */
export function TourHost() {
  const state = useStore(tourState);
  const path = usePathname();
  if (!state || ('answer' in state && state.on !== path)) return null;
  return <TourOverlay state={state} />;
}
