import { createStateStore } from '@/core/tools/createStateStore';
import { storedValue } from '@/core/tools/stored';
import { useStore } from '@/core/tools/useStore';

const stored = storedValue<boolean>({
  key: 'voice_command_reply_muted',
  read: (value) => (typeof value === 'boolean' ? value : null),
});

/** Muted until the traveller wants to hear replies: nobody expects a phone to talk. */
const store = createStateStore({ muted: true, isLoading: true }, { name: 'VoiceReplyMute' });
let loading: Promise<void> | null = null;

async function load(): Promise<void> {
  const saved = await stored.get().catch((error) => {
    console.warn('Error loading voice reply mute preference:', error);
    return null;
  });
  // The traveller may have chosen meanwhile.
  if (store.state.isLoading) store.setState({ muted: saved ?? true, isLoading: false });
}

const subscribe = (listener: () => void) => {
  loading ??= load();
  return store.subscribe(listener);
};

function setMuted(muted: boolean): void {
  store.setState({ muted, isLoading: false });
  stored
    .set(muted)
    .catch((error) => console.warn('Error saving voice reply mute preference:', error));
}

/** Whether answers to spoken requests are only shown. */
export const useVoiceReplyMute = () => ({
  ...useStore({ subscribe, getState: store.getState }),
  setMuted,
});
