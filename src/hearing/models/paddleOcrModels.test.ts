/*
 * Runs the photo packs against a local test server, with files and storage that outlive a
 * simulated restart. One test takes two packs with a common detector through a failed download, a
 * successful one and a deletion. The other damages a file between two starts and checks what the
 * second start still accepts.
 */
import { files } from '@/platform/files/files';
import { kv } from '@/platform/storage/kv';

import { openPhone, startTestServer } from '../../../server/testing/phone';

const FOLDER = `${files.documents}ocr_models/`;
const KEY = 'paddle_ocr_models_v1';

let server: Awaited<ReturnType<typeof startTestServer>>;
beforeAll(async () => (server = await startTestServer()));
afterAll(() => server.close());
beforeEach(() => {
  jest.spyOn(console, 'log').mockImplementation();
  jest.spyOn(console, 'warn').mockImplementation();
});

/**
 * Resetting the modules gives each start fresh state in memory, while the mocks hand over the same
 * files and kv, so the disk and the saved record carry on.
 */
function startApp() {
  jest.resetModules();
  jest.doMock('@/platform/files/files', () => ({ files }));
  jest.doMock('@/platform/storage/kv', () => ({ kv }));
  require('@/platform/app/build').setBuildValue('apiUrl', server.origin);
  const { paddleOcrModels } = require('./paddleOcrModels') as typeof import('./paddleOcrModels');
  const { photoReadingStatus } =
    require('./photoReadingStatus') as typeof import('./photoReadingStatus');
  return { packs: paddleOcrModels, status: photoReadingStatus };
}

test('packs share their detector, which comes with the first and goes with the last', async () => {
  const { packs, status } = startApp();
  const both = packs.packsDownloadBytes(['thai', 'greek', 'thai']);
  const [thai, greek] = [packs.packDownloadBytes('thai'), packs.packDownloadBytes('greek')];
  await openPhone(server.origin).post('/dev/misbehave', {
    match: '/models/r2/ocr/paddle/v1/rec_thai.onnx',
    status: 403,
  });
  const failing = packs.ensurePack('thai');
  const [next, same] = [packs.ensurePack('greek'), packs.ensurePack('greek')];
  await expect(failing).rejects.toThrow('HTTP 403');
  expect(packs.packState('thai')).toMatchObject({ status: 'error', errorKind: 'auth' });
  // With sizes d for the detector, t for thai and g for greek, the first sums were d+t, d+g and
  // d+t+g, so the right side is d. The failed pack left the detector behind, so thai now costs
  // only t and the left side is d as well.
  expect(thai - packs.packDownloadBytes('thai')).toBe(thai + greek - both);
  await Promise.all([next, same]);
  expect(status('el')).toBe('ready');
  expect(['en', 'he'].map(status)).toEqual(['ready', 'unsupported']);
  expect(status('th')).toBe('needs_download');
  expect(await packs.readyModels('thai')).toBeNull();
  const models = await packs.readyModels('greek');
  expect(Object.values(models!).every((path) => path.startsWith('/'))).toBe(true);
  expect((await files.list(FOLDER)).sort()).toEqual(
    Object.values(models!)
      .map((path) => path.slice(path.lastIndexOf('/') + 1))
      .sort(),
  );

  // The thai pack ended in an error, so greek is the last ready one and takes the detector along.
  await packs.deletePack('greek');
  expect(packs.getState().detReady).toBe(false);
  expect(await files.list(FOLDER)).toEqual([]);
});

test('a pack with a damaged file is no pack at the next start', async () => {
  const before = startApp().packs;
  await before.ensurePacks(['arabic', 'tamil']);
  await files.write(`${FOLDER}rec_arabic.onnx`, 'short');
  const { packs } = startApp();
  await packs.initialize();
  expect([packs.isPackReady('arabic'), packs.isPackReady('tamil')]).toEqual([false, true]);
  expect(JSON.parse((await kv.get(KEY))!)).toEqual({ ready: ['tamil'] });
  expect(await files.list(FOLDER)).not.toContain('rec_arabic.onnx');
});
