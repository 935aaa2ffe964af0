import { createStateStore } from '@/core/tools/createStateStore';
import { keepStored } from '@/core/tools/keepStored';
import { storedValue } from '@/core/tools/stored';
import { clock } from '@/platform/clock/clock';

import type { CommandHistoryEntry } from './commandHistory.types';
import { tellsOfTrips } from './withoutTrips';

export const COMMAND_HISTORY_KEY = 'audio_command_history';
const MOST = 100;

const isEntry = (entry: Partial<CommandHistoryEntry> | null) =>
  typeof entry?.id === 'string' && typeof entry.text === 'string';

const stored = storedValue<readonly CommandHistoryEntry[]>({
  key: COMMAND_HISTORY_KEY,
  read: (value) => (Array.isArray(value) ? value.filter(isEntry) : null),
});

export interface CommandHistory {
  /** The newest first. */
  entries: readonly CommandHistoryEntry[];
  /** What was said before the app was started is among them, as far as it could be read. */
  loaded: boolean;
}

export function createCommandHistory() {
  const store = createStateStore<CommandHistory>(
    { entries: [], loaded: false },
    { name: 'commandHistory' },
  );
  const kept = keepStored(stored, {
    join: (before) =>
      store.setState({
        entries: [...store.state.entries, ...(before ?? [])].slice(0, MOST),
        loaded: true,
      }),
    current: () => store.state.entries,
  });
  let loading: Promise<void> | undefined;

  function newId(): string {
    const { entries } = store.state;
    let id = clock.now();
    while (entries.some((entry) => entry.id === String(id))) id++;
    return String(id);
  }

  return {
    store,

    load: (): Promise<void> =>
      (loading ??= kept.load().catch((error) => {
        console.error('Error loading command history:', error);
        store.setState({ loaded: true });
      })),

    /** Shows a turn at once and answers its id. */
    add(turn: Omit<CommandHistoryEntry, 'id' | 'timestamp'>): string {
      const entry = { ...turn, id: newId(), timestamp: clock.now() };
      store.setState({ entries: [entry, ...store.state.entries].slice(0, MOST) });
      void kept.save().catch((error) => console.error('Error saving to history:', error));
      return entry.id;
    },

    /** Takes out those of these turns that tell of somebody's trips. */
    async forgetTrips(isMeant: (entry: CommandHistoryEntry) => boolean = () => true) {
      await kept.load();
      const { entries } = store.state;
      store.setState({ entries: entries.filter((one) => !isMeant(one) || !tellsOfTrips(one)) });
      await kept.save();
    },
  };
}

/** The conversation of this phone, whoever is signed in. */
export const commandHistory = createCommandHistory();
