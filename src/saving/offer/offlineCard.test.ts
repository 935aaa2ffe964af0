import type { AssistantModelState } from '@/assistant/modelState';
import { MODEL_CONFIGS } from '@/assistant/assistantModels';
import { setLocale } from '@/core/texts/texts';
import type { LanguageCoverage } from '@/languages/coverage';
import type { LanguageNeeds } from '@/languages/languageNeeds';

import type { DownloadCenterItem } from '../center/downloadCenter.types';
import type { OfflineRun, RunPart } from '../run/offlineRun.types';
import { buildOfflineCard } from './offlineCard';
import { offlineDownloadState } from './offlineDownloadState';

const MIB = 1_048_576;
const trip = { id: 4, type: 'user_trip', name: 'Rome', dayCount: 2 } as const;
const none: AssistantModelState = {
  activeModel: 'none',
  dessaState: 'missing',
  nuviState: 'missing',
  downloadProgress: 0,
};
const withDessa = { ...none, activeModel: 'dessa', dessaState: 'ready' } as const;
const withNuvi = { ...none, activeModel: 'nuvi', nuviState: 'ready' } as const;
const saved = { cached: true, sizeBytes: 45 * MIB };
const missing = { cached: false, sizeBytes: 0 };

/** All photos can be read; voices are as given. */
function needsOf(voices: Record<string, LanguageCoverage>): LanguageNeeds {
  const languages = Object.entries(voices).map(([language, voice]) => ({
    language,
    photo: { state: 'builtin' } as const,
    voice,
  }));
  const codes = Object.keys(voices);
  const isThere = (code: string) => ['ready', 'builtin'].includes(voices[code].state);
  const bytes = Object.values(voices).reduce(
    (sum, voice) => sum + (voice.state === 'needed' ? voice.bytes : 0),
    0,
  );
  return {
    languages,
    covered: { photo: codes, voice: codes.filter(isThere) },
    missing: { photo: [], voice: codes.filter((code) => !isThere(code)) },
    bytes: { photo: 0, voice: bytes, total: bytes },
    downloading: false,
  };
}
const heard = needsOf({ it: { state: 'ready' }, en: { state: 'builtin' } });
const unheard = needsOf({
  it: { state: 'needed', bytes: 90 * MIB },
  en: { state: 'needed', bytes: 0 },
});

type Facts = Parameters<typeof offlineDownloadState>[0];
function card(facts: Partial<Facts>, ...selected: RunPart[]) {
  const state = offlineDownloadState({
    trip,
    modelState: none,
    recommended: 'nuvi',
    languages: ['it', 'en'],
    userLanguage: 'en',
    needs: heard,
    tripCopy: missing,
    ...facts,
  });
  return buildOfflineCard(state, trip, new Set(selected));
}
const run = (fields: Partial<OfflineRun>): OfflineRun => ({
  key: 'user_trip:4',
  status: 'finished',
  parts: Object.keys(fields.state ?? {}) as RunPart[],
  state: {},
  errors: {},
  bytes: {},
  partLanguages: {},
  request: { trip },
  ...fields,
});

afterEach(() => setLocale('en'));

test('it offers the trip with what is missing, and says what one press fetches', () => {
  const offer = card({ needs: unheard });
  expect(offer).toMatchObject({
    phase: 'idle',
    primaryLabel: 'Download the trip · 60 MB',
    selection: { includeTrip: true, includeAssistant: false, languageParts: [] },
    extras: {
      label: expect.stringMatching(/^Also get Nuvi and voice for Italian · /),
      checked: false,
      allIds: ['assistant', 'voice'],
    },
  });
  expect(card({ needs: unheard }, 'voice')).toMatchObject({
    primaryLabel: 'Download the trip + voice · 150 MB',
    selection: { languageParts: ['voice'], languages: ['it', 'en'], totalBytes: 150 * MIB },
    extras: { hint: 'Skipping Nuvi for now', rows: [{ checked: false }, { checked: true }] },
  });
  const google = needsOf({ it: { state: 'system' } });
  expect(card({ needs: google, recommended: null }, 'voice')).toMatchObject({
    extras: { rows: [{ id: 'voice', size: 'from Google' }] },
  });
});

test('the larger assistant is offered over the smaller one, with the languages that it adds', () => {
  const facts = { modelState: withDessa, nuviNeeds: unheard };
  expect(card(facts)).toMatchObject({
    extras: { allIds: ['assistant', 'voice'], rows: [{ title: 'Upgrade to Nuvi' }] },
  });
  expect(card(facts, 'assistant')).toMatchObject({
    extras: { rows: [{ id: 'assistant' }, { id: 'voice' }] },
  });
  expect(card({ modelState: withNuvi, tripCopy: missing })).toMatchObject({
    coveredText: expect.stringContaining('Nuvi is already on this phone'),
  });
});

test('progress is weighed by size', () => {
  const assistant = MODEL_CONFIGS.nuvi.file.bytes;
  const assistantItem = { kind: 'assistant', model: 'nuvi', status: 'running' };
  const running = {
    tripCopy: saved,
    assistantItem: assistantItem as DownloadCenterItem,
    modelState: { ...none, nuviState: 'downloading', downloadProgress: 0.5 } as const,
    run: run({
      status: 'running',
      state: { trip: 'done', assistant: 'running', voice: 'waiting' },
      bytes: { trip: assistant, assistant, voice: 0 },
    }),
    needs: unheard,
  };
  expect(card(running)).toMatchObject({
    phase: 'downloading',
    progress: { percent: 75, title: 'Downloading · 75%' },
    rows: [{ right: 'Saved' }, { right: '50%' }, { right: 'Waiting' }],
  });
});

const full = { kind: 'storage', bytesNeeded: 200 * MIB, bytesFree: 60 * MIB } as const;
const interrupted = { kind: 'trip', status: 'stopped', progress: 35, interrupted: true };
test.each<[string, Partial<Facts>, object]>([
  [
    'everything is there',
    { tripCopy: saved, modelState: withNuvi },
    {
      phase: 'done',
      savedLabel: 'Saved for offline · 45 MB',
      body: 'All set: typing, photos and voice translate without a signal.',
      rows: [{ id: 'trip', right: 'Saved' }],
    },
  ],
  [
    'photos and the map have not arrived',
    { tripCopy: { ...saved, lacks: ['photos', 'map'] }, modelState: withNuvi },
    {
      phase: 'done',
      lacks: 'Still missing: some photos and the map',
      body: expect.stringContaining('not all of it yet'),
      rows: [{ right: 'Didn’t finish' }],
      add: { label: 'Update', selection: { includeTrip: true, includeAssistant: false } },
    },
  ],
  [
    'a voice has failed',
    {
      tripCopy: saved,
      modelState: withNuvi,
      needs: unheard,
      run: run({
        state: { trip: 'done', voice: 'failed' },
        errors: { voice: { kind: 'network' } },
      }),
    },
    {
      phase: 'done',
      error: expect.stringContaining('connection'),
      rows: [{ right: 'Saved' }, { right: 'Didn’t finish' }],
      add: { label: 'Try again · 90 MB' },
    },
  ],
  [
    'a voice is on its way from elsewhere',
    {
      tripCopy: saved,
      modelState: withNuvi,
      needs: needsOf({ it: { state: 'system', pending: true } }),
      run: run({ state: { trip: 'done', voice: 'done' } }),
    },
    { phase: 'done', rows: [{ right: 'Saved' }, { right: 'On its way' }] },
  ],
  [
    'there was no room to begin',
    { run: run({ state: { trip: 'cancelled' }, error: full }) },
    { phase: 'idle', error: expect.stringContaining('60 MB is free') },
  ],
  [
    'there was no room to add more',
    { tripCopy: saved, run: run({ state: { voice: 'cancelled' }, error: full }), needs: unheard },
    { phase: 'done', error: expect.stringContaining('60 MB is free') },
  ],
  [
    'the app ended under the download',
    { tripItem: interrupted as DownloadCenterItem },
    { phase: 'idle', error: expect.stringContaining('interrupted at 35%') },
  ],
  [
    'an update was broken off',
    { tripItem: interrupted as DownloadCenterItem, tripCopy: saved },
    {
      phase: 'idle',
      body: expect.stringContaining('Your trip is saved'),
      primaryLabel: 'Update the copy',
    },
  ],
  [
    'the network has gone under the download',
    { run: run({ status: 'running', state: { trip: 'running' } }), online: false },
    { phase: 'downloading', progress: { title: 'Waiting for a network · 0%' } },
  ],
  [
    'another trip is being saved first',
    {
      tripItem: { kind: 'trip', status: 'running', queued: true } as DownloadCenterItem,
      run: run({ status: 'running', state: { trip: 'running' } }),
    },
    { phase: 'downloading', progress: { title: 'Waiting…' }, rows: [{ right: 'Waiting' }] },
  ],
  [
    'a new trip was paused before anything had come',
    { run: run({ status: 'paused', state: { trip: 'waiting' } }) },
    { phase: 'paused', body: 'Paused. Resume whenever you like.' },
  ],
])('the phone says the truth when %s', (_, facts, told) => {
  expect(card(facts)).toMatchObject(told);
});
