/*
 * Renders the overlay, through a dynamic import, while the tutorial store holds a state. An offer
 * shows only on the path it names, whereas a running tutorial stays from path to path.
 */
import { usePathname } from 'expo-router';

import { useStore } from '../tools/useStore';
import { lateView } from '../ui/lateView';

import { tutorialState } from './tutorialState';

const TutorialOverlay = lateView(() =>
  import('./TutorialOverlay').then((file) => file.TutorialOverlay),
);

/** Stands once in the root layout. */
export function TutorialHost() {
  const state = useStore(tutorialState);
  const path = usePathname();
  if (!state || ('answer' in state && state.on !== path)) return null;
  return <TutorialOverlay state={state} />;
}
