import type { OfflineMaps, Pack, PackOptions, PackStatus } from './offlineMaps.types';

interface TestPack extends Pack {
  options: PackOptions;
  /** Tells the app how far the pack is. */
  report(status: Partial<PackStatus>): void;
}

/** For tests: the packs that exist, and what happens to a new one. */
export const testPacks = {
  all: [] as TestPack[],
  onCreate: (pack: TestPack): unknown =>
    pack.report({ state: 'complete', completedResourceSize: 10, completedTileSize: 7 }),
};

let last = 0;

export const offlineMaps: OfflineMaps | null = {
  async createPack(options, onProgress) {
    let status: PackStatus = {
      state: 'active',
      percentage: 0,
      completedResourceCount: 0,
      requiredResourceCount: 1,
      completedResourceSize: 0,
      completedTileSize: 0,
    };
    const pack: TestPack = {
      id: `pack${++last}`,
      metadata: options.metadata,
      bounds: options.bounds,
      options,
      status: async () => status,
      report(change) {
        status = { ...status, ...change };
        onProgress(pack, status);
      },
    };
    testPacks.all.push(pack);
    await testPacks.onCreate(pack);
    return pack;
  },
  getPacks: async () => testPacks.all,
  async deletePack(id) {
    if (!testPacks.all.some((pack) => pack.id === id)) throw new Error(`${id} not found`);
    testPacks.all = testPacks.all.filter((pack) => pack.id !== id);
  },
  readable: async (style) => style,
};
