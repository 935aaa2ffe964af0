import { createStateStore } from './createStateStore';

interface GrowingState<T, Next> {
  items: T[];
  /** With "stopped" the next part has failed, and with "failed" the first. */
  step: 'new' | 'loading' | 'found' | 'growing' | 'stopped' | 'failed';
  /** Why the first part didn't come. */
  error: unknown;
  /** Where the next part begins, or null at the end. */
  next: Next | null;
}

type Part<T, Next> = Pick<GrowingState<T, Next>, 'items' | 'next'>;

/**
 * `ask` gets a part of the list: the first without `next`. It is asked for one part at a time. A list
 * that is `whole` already is never asked for.
 */
export function growingList<T, Next>(
  ask: (next: Next | null, known: readonly T[]) => Promise<Part<T, Next>>,
  whole?: T[],
) {
  const store = createStateStore<GrowingState<T, Next>>(
    { items: whole ?? [], step: whole ? 'found' : 'new', error: null, next: null },
    { name: 'growingList' },
  );
  return {
    subscribe: store.subscribe,
    getState: store.getState,
    /** Gets the first part, unless it is there or on its way. A list that has stopped may go on. */
    async begin(): Promise<void> {
      const { step } = store.state;
      if (step === 'stopped') store.setState({ step: 'found' });
      if (step !== 'new' && step !== 'failed') return;
      store.setState({ step: 'loading', error: null });
      await ask(null, []).then(
        (part) => store.setState({ ...part, step: 'found' }),
        (error: unknown) => store.setState({ step: 'failed', error }),
      );
    },
    /** Gets the next part. A failure takes nothing away. */
    async grow(): Promise<void> {
      const { step, next, items: known } = store.state;
      if (step !== 'found' || next === null) return;
      store.setState({ step: 'growing' });
      await ask(next, known).then(
        ({ items, next }) =>
          store.setState({ items: [...store.state.items, ...items], next, step: 'found' }),
        (error: unknown) => {
          console.warn('[growingList] The next part could not be loaded:', error);
          store.setState({ step: 'stopped' });
        },
      );
    },
    /** Changes each item for itself. */
    change(each: (item: T) => T): void {
      store.setState({ items: store.state.items.map(each) });
    },
  };
}

export type GrowingList<T, Next = unknown> = ReturnType<typeof growingList<T, Next>>;
