import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { clock } from '@/platform/clock/clock';

const AUTOSAVE_MS = 1500;
const SAVED_MS = 2000;

export interface Autosaved<T> {
  value: T;
  status: 'idle' | 'saving' | 'saved' | 'error';
  /** Why the last save has failed. */
  failure: unknown;
}

/** A form that saves itself a moment after the last change. `send` keeps the order of its calls. */
export function createAutosave<T extends object>(saved: T, send: (value: T) => Promise<unknown>) {
  const store = createStateStore<Autosaved<T>>(
    { value: saved, status: 'idle', failure: null },
    { name: 'Autosave' },
  );
  const sends = latest();
  /** What the backend knows or is being told. Null after a failure: then nobody can say. */
  let told: string | null = JSON.stringify(saved);
  let stopWaiting = () => {};
  let stopShowing = () => {};

  function show(status: Autosaved<T>['status'], failure: unknown = null): void {
    stopShowing();
    store.setState({ status, failure });
  }

  /** Sends what has not been sent yet, without waiting any longer. */
  function save(): void {
    stopWaiting();
    const { value } = store.state;
    const text = JSON.stringify(value);
    if (text === told) return;
    told = text;
    const isNewest = sends.begin();
    show('saving');
    send(value).then(
      () => {
        if (!isNewest()) return;
        show('saved');
        stopShowing = clock.after(SAVED_MS, () => show('idle'));
      },
      (failure: unknown) => {
        if (!isNewest()) return;
        told = null;
        console.warn('[Autosave] Could not save:', failure);
        show('error', failure);
      },
    );
  }

  return {
    store,
    save,
    /** Shows what was saved elsewhere, together with what is written here. */
    take(value: T): void {
      const isTold = JSON.stringify(store.state.value) === told;
      store.setState({ value });
      if (isTold) told = JSON.stringify(value);
    },
    change(fields: Partial<T>): void {
      store.setState({ value: { ...store.state.value, ...fields } });
      stopWaiting();
      stopWaiting = clock.after(AUTOSAVE_MS, save);
    },
  };
}
