import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { useStore } from '@/core/tools/useStore';
import { appState } from '@/platform/app/appState';
import { mediaVolume } from '@/platform/sound/mediaVolume';

const store = createStateStore({ isSilent: false }, { name: 'SilentMode' });
const reads = latest();

async function read(): Promise<void> {
  const isCurrent = reads.begin();
  const rings = await mediaVolume.ringsNormally().catch(() => null);
  if (rings === null || !isCurrent() || rings !== store.state.isSilent) return;
  store.setState({ isSilent: !rings });
}

let endWatch: (() => void) | null = null;

function watch(): () => void {
  const ends = [
    mediaVolume.onRinger(() => void read()),
    appState.onChange((isInFront) => void (isInFront && read())),
  ];
  void read();
  return () => ends.forEach((end) => end());
}

/** All screens share one watch on the phone. */
function subscribe(listener: () => void): () => void {
  const forget = store.subscribe(listener);
  endWatch ??= watch();
  return () => {
    forget();
    if (store.listenerCount()) return;
    endWatch?.();
    endWatch = null;
  };
}

/** Whether the phone is silent or on vibrate: then it's no place to speak aloud unasked. Known while somebody subscribes. */
export const silentMode = { subscribe, getState: store.getState };

export const useSilentMode = () => useStore(silentMode);
