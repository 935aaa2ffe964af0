/*
 * Takes languageSupport through downloads whose progress and end the tests control, and checks
 * what needsFor reports on the way. server replaces speechModels.ensure, set writes model states
 * straight into the store, and clock.advance moves time on so that waiting work gets its turn. The
 * store is shared between the tests, so the two models they use and the packs the phone offers are
 * set again before each.
 */
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import { systemRecogniser } from '@/platform/hearing/systemRecogniser';
import { recogniserPhone } from '@/platform/hearing/systemRecogniser.node';

import { refreshSpeechCapability } from '@/hearing/capability/speechCapability';
import { speechModels, type SpeechPartId } from '@/hearing/models/speechModels';
import type { ModelState } from '@/models/model.types';
import { languageSupport } from './languageSupport';
import { voicePackage } from './voicePackage';

const { store } = speechModels;
/**
 * Replaces the whole state of one model: a field left out, such as an old error, is gone, and
 * progress falls back to 0.
 */
const set = (id: SpeechPartId, state: Partial<ModelState>) =>
  store.setState({ models: { ...store.state.models, [id]: { progress: 0, ...state } } });

/** Downloads that end when the test says so. */
function server() {
  const running = new Map<SpeechPartId, (error?: Error) => void>();
  jest.spyOn(speechModels, 'ensure').mockImplementation((id) => {
    set(id, { status: 'downloading', progress: 0 });
    return new Promise((done, fail) => {
      running.set(id, (error) => {
        set(id, error ? { status: 'error', error: { kind: 'network' } } : { status: 'ready' });
        if (error) fail(error);
        else done();
      });
    });
  });
  return running;
}

const voiceOf = (language: string) => languageSupport.needsFor([language]).languages[0].voice;

beforeAll(async () => {
  recogniserPhone.offered = ['en-US'];
  await languageSupport.initialize();
});
beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  set('omnilingual', { status: 'missing' });
  set('whisper-small', { status: 'missing' });
  recogniserPhone.offered = ['en-US', 'de-DE'];
  // initialize looks through the phone just once, so a changed offer needs this forced refresh to
  // be seen.
  await refreshSpeechCapability({ force: true });
});
afterEach(() => jest.restoreAllMocks());

test('languages that share a model share its download, and a failed part holds nothing up', async () => {
  const running = server();
  // pl and cs share whisper-small, is uses omnilingual, and he counts as unsupported, so three
  // missing languages need the bytes of two models.
  const languages = ['pl', 'cs', 'is', 'he'];
  const before = languageSupport.needsFor(languages);
  const [icelandic, polish] = (['omnilingual', 'whisper-small'] as const).map((id) =>
    speechModels.bytes([id]),
  );
  expect(before).toMatchObject({
    missing: { voice: ['pl', 'cs', 'is'] },
    bytes: { voice: icelandic + polish },
    downloading: false,
  });

  const download = languageSupport.download(languages, ['voice']);
  // No model has begun yet: the request itself, noted before download first waits, already counts
  // as progress 0.
  expect(languageSupport.needsFor(languages)).toMatchObject({ downloading: true, progress: 0 });
  await clock.advance(10);
  running.get('omnilingual')!(new Error('no answer'));
  set('whisper-small', { status: 'downloading', progress: 0.5 });
  // A failed part counts with its full size. With sizes of 300 and 100 this would be (300 + 50) /
  // 400 = 0.875.
  expect(languageSupport.needsFor(languages).progress).toBeCloseTo(
    (icelandic + polish / 2) / (icelandic + polish),
  );
  running.get('whisper-small')!();
  await download;
  expect(languageSupport.needsFor(languages)).toMatchObject({
    covered: { voice: ['pl', 'cs'] },
    downloading: false,
    error: { kind: 'network' },
  });
});

test('where the phone has no pack after all, the app’s model comes at once', async () => {
  const running = server();
  // A rejected install counts as a refusal, so the app's model follows without the wait of
  // PACK_PATIENCE that a timeout would bring.
  jest.spyOn(systemRecogniser, 'installPack').mockRejectedValue(new Error('refused'));
  const download = languageSupport.download(['de'], ['voice']);
  await clock.advance(10);
  expect([...running.keys()]).toEqual(['whisper-small']);
  running.get('whisper-small')!();
  await download;
});

test('where the phone takes too long for its own pack, the app’s model comes', async () => {
  const running = server();
  jest.spyOn(systemRecogniser, 'installPack').mockResolvedValue('opened_dialog');
  expect(voiceOf('de')).toEqual({ state: 'system' });
  const download = languageSupport.download(['de'], ['voice']);
  await clock.advance(10);
  await clock.advance(500_000);
  expect([voiceOf('de'), running.size]).toEqual([{ state: 'system', pending: true }, 0]);
  setNetwork({ wifi: false });
  // The 500 seconds before stay within the 600 of PACK_PATIENCE; these 120 go past it, so
  // waitForPacks gives up and voiceFor no longer answers with the pending pack.
  await clock.advance(120_000);
  expect(voiceOf('de')).toMatchObject({ state: 'downloading' });
  // It was asked for on Wi-Fi.
  const [, options] = jest.mocked(speechModels.ensure).mock.calls[0];
  expect(options).toMatchObject({ overMobile: false });
  setNetwork({ wifi: true });
  running.get('whisper-small')!();
  await download;
  expect(voiceOf('de')).toEqual({ state: 'ready' });
});

test('all models together are under way only when somebody wants them all', () => {
  // One paused model among missing ones leaves the package missing; with all of them paused it is
  // paused too.
  set('whisper-small', { status: 'paused', progress: 0.5 });
  expect(voicePackage.status().status).toBe('missing');
  for (const id of speechModels.ids) set(id, { status: 'paused', progress: 0.5 });
  expect(voicePackage.status()).toMatchObject({ status: 'paused', progress: 0.5 });
  for (const id of speechModels.ids) set(id, { status: 'missing' });
});
