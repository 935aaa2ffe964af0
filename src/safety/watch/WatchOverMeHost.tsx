import { useStore } from '@/core/tools/useStore';
import { lateView } from '@/core/ui/lateView';

import { watchSheet } from './openWatchOverMe';

const WatchOverMeSheet = lateView(() =>
  import('./WatchOverMeSheet').then((file) => file.WatchOverMeSheet),
);

/** Stands once in the root layout. The sheet loads when it is first asked for. */
export function WatchOverMeHost() {
  const state = useStore(watchSheet);
  if (!state) return null;
  const close = () => watchSheet.replaceState({ ...state, open: false });
  return <WatchOverMeSheet trip={state.trip} visible={state.open} onClose={close} />;
}
