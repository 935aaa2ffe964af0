import { DownloadPaused } from '@/core/downloads/downloadPaused';
import { downloadQueue } from '@/core/downloads/downloadQueue';
import { missingFiles } from '@/core/downloads/largeFiles';
import { series } from '@/core/tools/series';
import { files } from '@/platform/files/files';
import { speechEngine } from '@/platform/hearing/speechEngine';
import {
  GRAPH_FOLDER,
  graphItem,
  modelItem,
  OMNILINGUAL_GRAPHS,
  removeOldGraphs,
  SPEECH_MODELS,
  type SpeechItem,
} from './speechModelFiles';
import {
  asFraction,
  speechModelStore as store,
  storedPause,
  storedReady,
  type SpeechItemState,
  type SpeechModelState,
} from './speechModelStore';

const TAG = '[SpeechModels]';

export interface EnsureOptions {
  /** Room to leave for what is downloaded after this. */
  reserveBytes?: number;
}

export const downloads = downloadQueue(TAG);
/** What changes the state waits for the change before: resuming for the end of a pause. */
const change = series();

export const stateOf = ({ list, id }: SpeechItem): SpeechItemState =>
  (store.state[list] as Record<string, SpeechItemState>)[id] ?? { status: 'missing' };
export const isReady = (item: SpeechItem) => stateOf(item).status === 'ready';

function setState({ list, id }: SpeechItem, state: SpeechItemState): void {
  store.setState({ [list]: { ...store.state[list], [id]: state } });
}

/** Graphs are of no use to an engine that can't take them. */
export const graphLanguages = () =>
  speechEngine.takesGraphs ? Object.keys(OMNILINGUAL_GRAPHS) : [];
export const hasGraph = (language: string) => graphLanguages().includes(language);
export const models = () => SPEECH_MODELS.map(modelItem);
export const graphs = () => graphLanguages().map(graphItem);
export const idsOf = (items: SpeechItem[]) => items.map(({ id }) => id);

const warn = (what: string) => (error: unknown) => console.warn(`${TAG} ${what}:`, error);
const remove = (path: string) => files.remove(path).catch(warn(`Could not delete ${path}`));

const saveReady = () =>
  storedReady
    .set({ ready: idsOf(models().filter(isReady)), graphs: idsOf(graphs().filter(isReady)) })
    .catch(warn('Could not save state'));

/** Removes files of a wrong size, which nothing can use. */
async function look(item: SpeechItem): Promise<SpeechItemState> {
  const missing = await missingFiles(item.files());
  await Promise.all(missing.map(({ to }) => remove(to)));
  return { status: missing.length ? 'missing' : 'ready' };
}

async function load(): Promise<SpeechModelState> {
  const paused = await storedPause.get().catch(() => null);
  const items = [...models(), ...graphs()];
  const found = await Promise.all(items.map(look));
  await removeOldGraphs(graphLanguages().length > 0);
  const states = (list: SpeechItem['list']) =>
    Object.fromEntries(
      items.flatMap((item, i) => (item.list === list ? [[item.id, found[i]]] : [])),
    );
  store.setState({
    loaded: true,
    models: { ...store.state.models, ...states('models') },
    graphs: { ...store.state.graphs, ...states('graphs') },
    paused,
  });
  await saveReady();
  return store.state;
}

let loading: Promise<SpeechModelState> | null = null;
export const initialize = () => (loading ??= load());

export async function ensureItem(
  item: SpeechItem,
  { reserveBytes }: EnsureOptions = {},
): Promise<void> {
  // In an object, so that the next change doesn't wait for the download.
  const { result } = await change(async () => {
    await initialize();
    if (isReady(item)) return { result: undefined };
    if (store.state.paused) throw new DownloadPaused();
    const result = downloads.add(item.name, {
      files: item.files(),
      reserveBytes,
      follow(state) {
        setState(item, state);
        if (state.status === 'ready') void saveReady();
      },
    });
    return { result };
  });
  await result;
}

/** Does nothing while one of them is on its way. */
export const removeItem = (item: SpeechItem, more: SpeechItem[] = []) =>
  change(async () => {
    await initialize();
    if ([item, ...more].some(({ name }) => downloads.has(name))) return;
    await remove(item.folder);
    if (item.id === 'omnilingual') await remove(GRAPH_FOLDER);
    for (const gone of [item, ...more]) setState(gone, { status: 'missing' });
    await saveReady();
    console.log(`${TAG} ${item.name} removed${more.length ? ' with its language graphs' : ''}`);
  });

async function stopAll(progress: number): Promise<boolean> {
  if (!downloads.names().length) return false;
  store.setState({ paused: { progress } });
  await downloads.stop();
  return true;
}

async function forgetPause(): Promise<void> {
  if (store.state.paused) store.setState({ paused: null });
  await storedPause.remove().catch(warn('Could not save the pause'));
}

/** Stops everything that is queued or running and keeps what has arrived. */
export const pause = ({ progress }: { progress?: number } = {}) =>
  change(async () => {
    await initialize();
    const record = { progress: asFraction(progress) };
    if (!(await stopAll(record.progress))) return;
    await storedPause.set(record).catch(warn('Could not save the pause'));
    console.log(`${TAG} Download paused`);
  });

/** Lets downloads begin again. Who wants one asks for it: it goes on where it was. */
export const unpause = () =>
  change(async () => {
    await initialize();
    await forgetPause();
  });

/** Stops everything and removes what has arrived of unfinished models. */
export const cancel = () =>
  change(async () => {
    await initialize();
    await stopAll(0);
    const unfinished = [...models(), ...graphs()].filter((item) => !isReady(item));
    await Promise.all(unfinished.map(({ folder }) => remove(folder)));
    await forgetPause();
    console.log(`${TAG} Download cancelled`);
  });
