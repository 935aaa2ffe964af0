import { files } from '@/platform/files/files';
import { kv } from '@/platform/storage/kv';

import { openPhone, startTestServer } from '../../server/testing/phone';

const FOLDER = `${files.documents}ocr_models/`;
const KEY = 'paddle_ocr_models_v1';

let server: Awaited<ReturnType<typeof startTestServer>>;
beforeAll(async () => (server = await startTestServer()));
afterAll(() => server.close());
beforeEach(() => {
  jest.spyOn(console, 'log').mockImplementation();
  jest.spyOn(console, 'warn').mockImplementation();
});

function startApp() {
  jest.resetModules();
  jest.doMock('@/platform/files/files', () => ({ files }));
  jest.doMock('@/platform/storage/kv', () => ({ kv }));
  require('@/platform/app/build').setBuildValue('apiUrl', server.origin);
  const { paddleOcrModels } = require('./paddleOcrModels') as typeof import('./paddleOcrModels');
  return paddleOcrModels;
}

test('packs share their detector, which comes with the first and goes with the last', async () => {
  const packs = startApp();
  const both = packs.missingBytes(['thai', 'greek', 'thai']);
  const [thai, greek] = [packs.missingBytes(['thai']), packs.missingBytes(['greek'])];
  await openPhone(server.origin).post('/dev/misbehave', {
    match: '/models/r2/ocr/paddle/v1/rec_thai.onnx',
    status: 403,
  });
  const failing = packs.ensure('thai');
  const [next, same] = [packs.ensure('greek'), packs.ensure('greek')];
  await expect(failing).rejects.toThrow('HTTP 403');
  expect(packs.state('thai')).toMatchObject({ status: 'error', error: { kind: 'auth' } });
  expect(thai - packs.missingBytes(['thai'])).toBe(thai + greek - both);
  await Promise.all([next, same]);
  expect([packs.isPackReady('greek'), packs.isPackReady('thai')]).toEqual([true, false]);
  expect(await packs.readyModels('thai')).toBeNull();
  const models = await packs.readyModels('greek');
  expect(Object.values(models!).every((path) => path.startsWith('/'))).toBe(true);
  expect((await files.list(FOLDER)).sort()).toEqual(
    Object.values(models!)
      .map((path) => path.slice(path.lastIndexOf('/') + 1))
      .sort(),
  );

  await packs.remove(['greek']);
  expect(packs.missingBytes(['thai'])).toBe(thai);
  expect(await files.list(FOLDER)).toEqual([]);
});

test('a pack with a damaged file is no pack at the next start', async () => {
  const before = startApp();
  await Promise.all([before.ensure('arabic'), before.ensure('tamil')]);
  await files.write(`${FOLDER}rec_arabic.onnx`, 'short');
  const packs = startApp();
  await packs.initialize();
  expect([packs.isPackReady('arabic'), packs.isPackReady('tamil')]).toEqual([false, true]);
  expect(JSON.parse(await kv.get(KEY))).toEqual({ ready: ['tamil'] });
  expect(await files.list(FOLDER)).not.toContain('rec_arabic.onnx');
});
