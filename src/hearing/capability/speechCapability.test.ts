/*
 * Runs the capability code against a simulated phone recogniser and a simulated set of own models,
 * and checks which of the two is named as the source, and in what state. `packs` and `model` each
 * set up one side and refresh before a status is asked. Requests and pack lists live in module
 * state that outlasts a test, so each test asks about languages of its own.
 */
import { clock } from '@/platform/clock/clock';
import { device } from '@/platform/app/deviceFacts.node';
import { systemRecogniser } from '@/platform/hearing/systemRecogniser';
import type { ModelState } from '@/models/model.types';
import { recogniserPhone } from '@/platform/hearing/systemRecogniser.node';

import type { SpeechModelId } from '../models/speechModelFiles';
import { speechModels } from '../models/speechModels';
import { ownModels } from '../recogniser/ownModels';
import { offlineSpeechStatus, refreshSpeechCapability } from './speechCapability';
import { pollPendingSystemSpeechPacks, requestSystemSpeechPack } from './speechPacks';

const HOUR = 3_600_000;

/** What the phone's recogniser has and could have. */
async function packs(installed: string[], offered: string[] = []): Promise<void> {
  Object.assign(recogniserPhone, { installed, offered: [...installed, ...offered] });
  // Without force the lists are read again only when marked stale, and assigning to
  // `recogniserPhone` doesn't mark them.
  await refreshSpeechCapability({ force: true });
}

async function model(id: SpeechModelId, state: Partial<ModelState>): Promise<void> {
  const here =
    state.status === 'ready' ? [{ id, engine: 'whisper', source: 'file', path: '' }] : [];
  // Set before the store changes, because a change in the ready models makes the subscribed
  // capability code call `availableModels` by itself.
  jest.spyOn(ownModels, 'availableModels').mockResolvedValue(here as never);
  const { store } = speechModels;
  store.setState({ models: { ...store.state.models, [id]: { progress: 0, ...state } } });
  await refreshSpeechCapability();
}

beforeAll(async () => {
  recogniserPhone.offered = ['en-US'];
  await speechModels.initialize();
});
beforeEach(() => model('whisper-small', { status: 'missing' }));
afterEach(() => jest.restoreAllMocks());

test('the phone’s own pack hears a language, or one that is near to it', async () => {
  await packs(['fr-FR', 'pt-BR']);
  const french = await offlineSpeechStatus('fr');
  expect(french).toEqual({ source: 'platform', state: 'ready', platformLocale: 'fr-FR' });
  // Both tags share the key "fr", and an unchanged result is handed out as the same object, hence
  // `toBe`.
  expect(await offlineSpeechStatus('fr-FR')).toBe(french);
  expect(await offlineSpeechStatus('pt')).toMatchObject({ state: 'ready', lowerQuality: true });
});

test('a pack that the phone was asked for is on its way for a day, or until it is there', async () => {
  await packs([], ['de-DE', 'it-IT']);
  expect(await offlineSpeechStatus('de')).toMatchObject({
    source: 'platform',
    state: 'downloadable',
  });
  const install = jest.spyOn(systemRecogniser, 'installPack').mockResolvedValue('opened_dialog');
  await Promise.all(['de', 'de-DE', 'it'].map(requestSystemSpeechPack));
  // Three requests make two installs: "de" and "de-DE" share a key, so the second joins the answer
  // still running for the first.
  expect(install).toHaveBeenCalledTimes(2);
  await clock.advance(23 * HOUR);
  expect(await offlineSpeechStatus('de')).toMatchObject({ source: 'platform', state: 'pending' });

  // Set directly, not through `packs`, so that it is the poll that has to read the lists again.
  recogniserPhone.installed = ['it-IT'];
  expect(await pollPendingSystemSpeechPacks()).toEqual(['it']);
  await clock.advance(HOUR);
  const states = await Promise.all(['de', 'it'].map(offlineSpeechStatus));
  // 23 + 1 hours use up the day that a request counts as pending, so German falls back to being
  // merely offered, while Italian is installed.
  expect(states.map(({ state }) => state)).toEqual(['downloadable', 'ready']);
});

test('an own model counts as soon as it is there, and tells how it gets there', async () => {
  await packs([], ['es-ES']);
  await model('whisper-small', { status: 'ready' });
  expect(await offlineSpeechStatus('es')).toEqual({
    source: 'model',
    state: 'ready',
    engine: 'whisper',
    platformState: 'downloadable',
  });

  // Polish has no pack here.
  await model('whisper-small', { status: 'downloading', progress: 0.4 });
  expect(await offlineSpeechStatus('pl')).toMatchObject({ state: 'pending', progress: 0.4 });
  await model('whisper-small', {
    status: 'error',
    error: { kind: 'storage', bytesNeeded: 9 },
  });
  expect(await offlineSpeechStatus('pl')).toMatchObject({
    state: 'downloadable',
    bytes: speechModels.bytes(['whisper-small']),
    error: { kind: 'storage', bytesNeeded: 9 },
  });

  // Too little memory rules out the own model, and with no Polish pack either, `compose` has
  // nothing left to choose. Restoring mocks doesn't undo a plain assignment, so the last line puts
  // the value back.
  device.memoryGiB = 2;
  expect(await offlineSpeechStatus('pl')).toEqual({ state: 'unavailable' });
  device.memoryGiB = 6;
});
