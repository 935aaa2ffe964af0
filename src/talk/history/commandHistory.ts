import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import { keepStored } from '@/core/tools/keepStored';
import { storedValue } from '@/core/tools/stored';
import { clock } from '@/platform/clock/clock';

import type { CommandHistoryEntry } from './commandHistory.types';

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
  /** What was asked for since the session has changed, and needs an account. */
  const waiting = new Set<string>();
  let loading: Promise<void> | undefined;

  const save = () =>
    void kept.save().catch((error) => console.error('Error saving to history:', error));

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
      if (turn.needsLogin) waiting.add(entry.id);
      save();
      return entry.id;
    },

    async change(rule: (entries: CommandHistory['entries']) => CommandHistory['entries']) {
      await kept.load();
      store.setState({ entries: rule(store.state.entries) });
      await kept.save();
    },

    /** The next traveller finds what they have asked for themselves, and signed in to get. */
    forget(): void {
      const { entries } = store.state;
      store.setState({ entries: entries.filter(({ id }) => waiting.has(id)) });
      if (waiting.size) save();
    },
    /** Whoever is there now has signed in for it. */
    endWait: (): void => waiting.clear(),
  };
}

/** What the traveller on this phone has asked for. */
export const commandHistory = createCommandHistory();

session.onLeaving('account', { forget: commandHistory.forget });
session.onUserChanged(commandHistory.endWait);
