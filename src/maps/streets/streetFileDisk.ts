import { series } from '@/core/tools/series';
import { storedValue } from '@/core/tools/stored';
import { folder } from '@/core/tools/folder';
import { files } from '@/platform/files/files';

/** What is known of a saved street file. */
export interface RoadGraphIndexEntry {
  /** The backend's number of the build. */
  id: number;
  bytes: number;
  savedAt: number;
}
type Index = Record<string, RoadGraphIndexEntry>;

const stored = storedValue<Index>({
  key: 'offline_road_graphs_index',
  read: (value) =>
    value && typeof value === 'object' && !Array.isArray(value) ? (value as Index) : null,
});

const directory = `${folder('documents/offline_road_graphs')}/`;
const fileOf = (key: string) => `${directory}${key.replace(':', '_')}.json`;
const exists = async (path: string) => (await files.info(path)).exists;

async function writeFile(path: string, text: string): Promise<number> {
  const [arriving, previous] = [`${path}.download`, `${path}.previous`];
  await files.makeDirectory(directory);
  await files.write(arriving, text);
  const hadFile = await exists(path);
  if (hadFile) {
    await files.remove(previous);
    await files.move(path, previous);
  }
  try {
    await files.move(arriving, path);
  } catch (error) {
    if (hadFile) await files.move(previous, path).catch(() => undefined);
    throw error;
  }
  if (hadFile) await files.remove(previous).catch(() => undefined);
  const { size } = await files.info(path).catch(() => ({ size: 0 }));
  return size || text.length;
}

const inOrder = series();
const index = async (): Promise<Index> => (await stored.get()) ?? {};

/** The saved files and the list of them. */
export const streetFileDisk = {
  index,
  entry: async (key: string): Promise<RoadGraphIndexEntry | null> => (await index())[key] ?? null,
  hasFile: (key: string) => exists(fileOf(key)),
  /** Waits for a change under way: a file is out of its place for a moment then. */
  read: (key: string): Promise<string | null> =>
    inOrder(async () => ((await exists(fileOf(key))) ? files.readText(fileOf(key)) : null)),

  /** Answers the size of the file, or null when it is no longer wanted. */
  save: (
    key: string,
    text: string,
    about: Omit<RoadGraphIndexEntry, 'bytes'>,
    isWanted: () => boolean,
  ): Promise<number | null> =>
    inOrder(async () => {
      if (!isWanted()) return null;
      const bytes = await writeFile(fileOf(key), text);
      await stored.set({ ...(await index()), [key]: { ...about, bytes } });
      return bytes;
    }),

  remove: (key: string): Promise<void> =>
    inOrder(async () => {
      await files.remove(fileOf(key)).catch(() => undefined);
      const { [key]: entry, ...others } = await index();
      if (entry) await stored.set(others);
    }),

  clear: (): Promise<void> =>
    inOrder(async () => {
      await files.remove(directory).catch(() => undefined);
      await stored.remove();
    }),
};
