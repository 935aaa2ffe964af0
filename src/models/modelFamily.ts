import { classifyDownloadError, type SpaceNeeded } from '@/core/downloads/downloadError';
import { DownloadPaused, stopButton, type StopButton } from '@/core/downloads/downloadPaused';
import { isOnCostlyNetwork } from '@/core/downloads/unmeteredWifi';
import { createStateStore } from '@/core/tools/createStateStore';
import { series } from '@/core/tools/series';
import { fetchModel } from './fetchModel';
import { filesOnPhone } from './filesOnPhone';
import type { DownloadOptions, Kept, Model, ModelError, ModelState } from './model.types';
import { together } from './modelStates';

interface FamilyOptions<Id extends string> {
  /** What its lines in the log begin with. */
  tag: string;
  models: readonly Model<Id>[];
  /** Those that the traveller has paused. */
  paused?: Kept<Id>;
  /** For others to read: what lies on the phone decides. */
  ready?: Pick<Kept<Id>, 'set'>;
  /** How long to wait before a source is asked again after the connection has dropped. */
  retryDelays?: readonly number[];
}

interface Run {
  stop: StopButton;
  /** What becomes of it when it is stopped. */
  after: 'missing' | 'paused';
  done: Promise<void>;
}

const MISSING: ModelState = { status: 'missing', progress: 0 };

function errorOf(error: unknown): ModelError {
  const { bytesNeeded, bytesFree } = Object(error) as SpaceNeeded;
  return {
    kind: classifyDownloadError(error),
    ...(bytesNeeded !== undefined && { bytesNeeded }),
    ...(bytesFree !== undefined && { bytesFree }),
  };
}

/** Models of one kind on this phone, and the downloads that bring them, one after another. */
export function modelFamily<Id extends string>(family: FamilyOptions<Id>) {
  const { tag, models, paused, ready, retryDelays } = family;
  const all = models.map(({ id }) => id);
  const place = filesOnPhone(models);
  const store = createStateStore(
    () => ({
      /** False until the phone was looked through. */
      loaded: false,
      models: Object.fromEntries(all.map((id) => [id, MISSING])) as Record<Id, ModelState>,
    }),
    { name: tag },
  );
  const runs = new Map<Id, Run>();
  let last: Promise<unknown> = Promise.resolve();
  /** What changes the models waits for the change before, though not for a download to end. */
  const change = series();

  const modelsOf = (ids: readonly Id[]) => models.filter(({ id }) => ids.includes(id));
  const state = (id: Id): ModelState => store.state.models[id] ?? MISSING;
  const set = (id: Id, next: ModelState) =>
    store.setState({ models: { ...store.state.models, [id]: next } });
  const those = (...wanted: ModelState['status'][]) =>
    all.filter((id) => wanted.includes(state(id).status));
  const isReady = (id: Id) => state(id).status === 'ready';
  const warn = (what: string) => (error: unknown) => console.warn(`${tag} ${what}:`, error);
  const keeping = series();
  const keep = () =>
    keeping(() => Promise.all([paused?.set(those('paused')), ready?.set(those('ready'))])).catch(
      warn('Could not save the state'),
    );

  async function look(model: Model<Id>, otherwise: ModelState['status'] = 'missing') {
    const { isWhole, progress } = await place.look(model);
    return { status: isWhole ? 'ready' : otherwise, progress } satisfies ModelState;
  }

  async function load() {
    const stopped = await paused?.get().catch(warn('Could not read what was paused'));
    await place.removeDamaged().catch(warn('Could not delete a damaged file'));
    const found = await Promise.all(
      models.map((model) => look(model, stopped?.includes(model.id) ? 'paused' : 'missing')),
    );
    const known = Object.fromEntries(all.map((id, i) => [id, found[i]]));
    store.setState({ loaded: true, models: known as Record<Id, ModelState> });
    await ready?.set(those('ready')).catch(warn('Could not save the state'));
    return store.state;
  }

  let loading: ReturnType<typeof load> | null = null;
  /** Looks at the files, once. */
  const initialize = () => (loading ??= load());

  async function follow(model: Model<Id>, run: Run, done: Promise<void>): Promise<void> {
    const { id, name } = model;
    try {
      await done;
      set(id, { status: 'ready', progress: 1 });
      console.log(`${tag} ${name} ready`);
    } catch (error) {
      const found = await look(model, run.after);
      const isStopped = error instanceof DownloadPaused;
      if (!isStopped) warn(`${name} did not arrive`)(error);
      set(id, isStopped ? found : { ...found, status: 'error', error: errorOf(error) });
      throw error;
    } finally {
      runs.delete(id);
      // The next run of the app looks at the files: nobody has to wait for this.
      void keep();
    }
  }

  function begin(
    id: Id,
    { reserveBytes = 0, overMobile = isOnCostlyNetwork() }: DownloadOptions,
  ): Run {
    const run: Run = { stop: stopButton(), after: 'missing', done: Promise.resolve() };
    runs.set(id, run);
    set(id, { status: 'downloading', progress: state(id).progress });
    const [model] = modelsOf([id]);
    const done = fetchModel(model, {
      tag,
      place,
      retryDelays,
      stop: run.stop,
      before: last,
      reserveBytes: Math.max(0, reserveBytes),
      // What was asked for on Wi-Fi may begin only after the phone has left it.
      overMobile,
      follow: (now) => set(id, { status: 'downloading', ...now }),
    });
    run.done = follow(model, run, done);
    last = Promise.allSettled([last, run.done]);
    return run;
  }

  /** Ends when the model is ready. Fails with `DownloadPaused` when it was stopped, or is paused. */
  async function ensure(id: Id, options: DownloadOptions = {}): Promise<void> {
    // In an object, so that the next change doesn't wait for the download.
    const { run } = await change(async () => {
      await initialize();
      if (isReady(id)) return { run: null };
      if (state(id).status === 'paused' && !options.resume) throw new DownloadPaused();
      return { run: runs.get(id) ?? begin(id, options) };
    });
    await run?.done;
  }

  /** Ends when nothing of them is written any more. What has arrived stays. */
  const stop = (ids: readonly Id[] = all, after: Run['after'] = 'missing') =>
    change(async () => {
      await initialize();
      const stopped = ids.flatMap((id) => runs.get(id) ?? []);
      for (const run of stopped) {
        run.after = after;
        run.stop.press();
      }
      await Promise.allSettled(stopped.map(({ done }) => done));
      if (stopped.length) await keep();
    });

  /** Does nothing while one of them is on its way. */
  const remove = (ids: readonly Id[]) =>
    change(async () => {
      await initialize();
      if (ids.some((id) => runs.has(id))) return;
      const others = those('ready', 'downloading', 'paused').filter((id) => !ids.includes(id));
      try {
        await place.remove(modelsOf(ids), modelsOf(others));
      } finally {
        for (const model of modelsOf(ids)) set(model.id, await look(model));
        await keep();
      }
    });

  return {
    ids: all,
    initialize,
    getState: store.getState,
    subscribe: store.subscribeVoid,
    store,
    state,
    isReady,
    those,
    /** Several as one. */
    together: (states = store.state.models, ids: readonly Id[] = all): ModelState =>
      together(
        ids.map((id) => states[id]),
        ids.map((id) => place.bytes(modelsOf([id]))),
      ),
    bytes: (ids: readonly Id[]) => place.bytes(modelsOf(ids)),
    /** What is still to be fetched. */
    missingBytes: (ids: readonly Id[]) =>
      place.missingBytes(modelsOf(ids.filter((id) => !isReady(id)))),

    ensure,
    stop,
    /** They go on when the traveller wants it, also in the next run of the app. */
    pause: (ids?: readonly Id[]) => stop(ids, 'paused'),
    /** Nothing stays of those that aren't ready. */
    async cancel(ids: readonly Id[] = all): Promise<void> {
      await stop(ids);
      await remove(ids.filter((id) => !isReady(id))).catch(warn('Could not delete what arrived'));
    },
    remove,
  };
}

export type ModelFamily<Id extends string> = ReturnType<typeof modelFamily<Id>>;
