/*
 * Finds which photo packs are whole on disk, downloads and deletes them, and hands out their
 * paths. A pack needs two files of its own and a detector that all packs share, which is deleted
 * only when no pack is ready and none is queued. Downloads report into the store, which answers
 * questions about readiness and size. Queueing and deleting take turns in one series, each after
 * the first load, while the transfers themselves run outside it.
 */
import { downloadQueue } from '@/core/downloads/downloadQueue';
import { discardArrived, missingFiles } from '@/core/downloads/largeFiles';
import type { LargeFile } from '@/core/downloads/largeFiles.types';
import { plainPath } from '@/core/downloads/plainPath';
import { series } from '@/core/tools/series';
import { files } from '@/platform/files/files';
import { paddleOcr } from '@/platform/reading/paddleOcr';
import type { PaddleModelPaths } from '@/platform/reading/paddleOcr.types';
import { PADDLE_PACKS, type PaddlePack } from '../languages/photoEngines';
import { detector, ownFiles } from './photoPackFiles';
import {
  NOT_DOWNLOADED,
  photoPackStore as store,
  storedPacks,
  type PaddleOcrModelsState,
  type PaddlePackState,
} from './photoPackStore';

const TAG = '[PaddleOcrModels]';

const downloads = downloadQueue(TAG);
/** Packs share a file: what removes one and what asks for another wait for each other. */
const change = series();

const isPackReady = (pack: PaddlePack) => store.state.packs[pack].status === 'ready';
const setPack = (pack: PaddlePack, state: PaddlePackState) =>
  store.setState({ packs: { ...store.state.packs, [pack]: state } });

const warn = (what: string) => (error: unknown) => console.warn(`${TAG} ${what}:`, error);
const save = () =>
  storedPacks.set({ ready: PADDLE_PACKS.filter(isPackReady) }).catch(warn('Could not save state'));

/**
 * Each removal catches its own failure, so one file that can't be deleted doesn't keep the others,
 * or the state update that follows, from going ahead.
 */
const remove = async (list: LargeFile[]) => {
  const all = [...list.map(({ to }) => files.remove(to)), discardArrived(list)];
  await Promise.all(all.map((one) => one.catch(warn('Could not delete a file'))));
};

/** Only packs that were finished count: half a pack may lie there too. */
async function load(): Promise<PaddleOcrModelsState> {
  // A record that can't be read counts as none: the packs then stay not downloaded, whatever lies
  // on disk.
  const record = await storedPacks.get().catch((error: unknown) => {
    warn('Could not read saved state')(error);
    return null;
  });
  const detReady = !(await missingFiles([detector])).length;
  const packs = { ...store.state.packs };
  for (const pack of record?.ready ?? []) {
    // Without the detector no pack is ready, even if its own files are whole. Whole files stay
    // where they are; only those reported as missing are removed.
    const missing = await missingFiles(ownFiles(pack));
    if (detReady && !missing.length) packs[pack] = { status: 'ready' };
    else console.log(`${TAG} ${pack} pack incomplete on disk, marking not downloaded`);
    await Promise.all(missing.map(({ to }) => files.remove(to).catch(() => undefined)));
  }
  if (!detReady) await files.remove(detector.to).catch(() => undefined);
  store.replaceState({ loaded: true, detReady, packs });
  // This has to follow replaceState, because isPackReady reads the store. If arabic and tamil were
  // recorded and arabic is damaged, tamil alone is saved.
  if (record?.ready.some((pack) => !isPackReady(pack))) await save();
  return store.state;
}

let loading: Promise<PaddleOcrModelsState> | null = null;
const initialize = () => (loading ??= load());

async function ensurePack(
  pack: PaddlePack,
  { reserveBytes }: { reserveBytes?: number } = {},
): Promise<void> {
  // The promise travels inside an object because an async function that returned it bare would
  // wait for it. The series would then be held until the download ended, and no other pack could
  // be queued or deleted meanwhile.
  const { result } = await change(async () => {
    await initialize();
    if (isPackReady(pack)) return { result: undefined };
    const result = downloads.add(`${pack} pack`, {
      files: [detector, ...ownFiles(pack)],
      reserveBytes,
      // The detector counts from the moment it arrives, even if the pack's own files fail
      // afterwards.
      onFile: (file) => file === detector && store.setState({ detReady: true }),
      follow(state) {
        const { status } = state;
        setPack(pack, { ...state, status: status === 'missing' ? 'not_downloaded' : status });
        if (status !== 'ready') return;
        store.setState({ detReady: true });
        void save();
      },
    });
    return { result };
  });
  await result;
}

const deletePack = (pack: PaddlePack) =>
  change(async () => {
    await initialize();
    if (downloads.has(`${pack} pack`)) return;
    await remove(ownFiles(pack));
    setPack(pack, NOT_DOWNLOADED);
    // The pack was marked as not downloaded just before; otherwise it would still count as ready
    // here and keep the detector. A queued download keeps it too, since that pack needs it.
    if (!PADDLE_PACKS.some(isPackReady) && !downloads.names().length) {
      await remove([detector]);
      store.setState({ detReady: false });
    }
    await paddleOcr.release().catch(warn('release failed'));
    await save();
  });

function packsDownloadBytes(packs: readonly PaddlePack[]): number {
  const missing = [...new Set(packs)].filter((pack) => !isPackReady(pack));
  // If the detector had 5 bytes, thai 8 and greek 7, asking for thai, greek and thai again would
  // give 20, or 15 once the detector is there. With nothing left to download the sum is 0, even
  // without a detector.
  const shared = missing.length && !store.state.detReady ? [detector] : [];
  return [...shared, ...missing.flatMap(ownFiles)].reduce((sum, { bytes }) => sum + bytes, 0);
}

/** The packs that read photos in scripts which the phone can't read by itself. */
export const paddleOcrModels = {
  initialize,
  getState: store.getState,
  subscribe: store.subscribeVoid,
  packState: (pack: PaddlePack) => store.state.packs[pack],
  isPackReady,
  packDownloadBytes: (pack: PaddlePack) => packsDownloadBytes([pack]),
  packsDownloadBytes,
  packsOnPhoneBytes(): number {
    const ready = PADDLE_PACKS.filter(isPackReady);
    const shared = ready.length && store.state.detReady ? [detector] : [];
    return [...shared, ...ready.flatMap(ownFiles)].reduce((sum, { bytes }) => sum + bytes, 0);
  },
  /** Where its files are; null when it isn't ready. */
  async readyModels(pack: PaddlePack): Promise<PaddleModelPaths | null> {
    await initialize();
    if (!isPackReady(pack)) return null;
    const [rec, dict] = ownFiles(pack);
    return {
      detModelPath: plainPath(detector.to),
      recModelPath: plainPath(rec.to),
      dictPath: plainPath(dict.to),
    };
  },
  /** Ends when the pack is ready. */
  ensurePack,
  async ensurePacks(packs: readonly PaddlePack[]): Promise<void> {
    // One pack follows the other, so the first failure ends the loop and later packs aren't asked
    // for.
    for (const pack of new Set(packs)) await ensurePack(pack);
  },
  /** Does nothing while the pack is on its way. */
  deletePack,
};
