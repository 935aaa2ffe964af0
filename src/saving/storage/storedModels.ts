import { ASSISTANT_MODELS, assistantName } from '@/assistant/assistantModels';
import { modelManager } from '@/assistant/modelManager';
import { assistants } from '@/assistant/modelState';
import { TRANSLATION_LANGUAGES } from '@/core/languages/languageCatalog';
import type { ModelState } from '@/models/model.types';
import type { ModelFamily } from '@/models/modelFamily';
import { paddlePackFor } from '@/reading/photoEngines';
import { speechEnginesFor, speechModelForEngine } from '@/hearing/engines/speechEngines';
import { paddleOcrModels } from '@/reading/paddleOcrModels';
import { SPEECH_MODELS, type SpeechModelId } from '@/hearing/models/speechModelFiles';
import { speechModels } from '@/hearing/models/speechModels';
import { ownModels } from '@/hearing/recogniser/ownModels';
import { VOICE_CATALOG } from '@/speaking/voiceCatalog';
import { voiceModelManager } from '@/speaking/voiceModelManager';

import type { StorageShelf, StoredAssistant, StoredLanguages, StoredSpeech } from './storage.types';

type Family<Id extends string> = Pick<ModelFamily<Id>, 'state' | 'bytes' | 'together'>;

/** What lies on the phone of some models, also of those whose download has ended half-way. */
function onPhone<Id extends string>({ state, bytes, together }: Family<Id>, ids: readonly Id[]) {
  const those = (status: ModelState['status']) => ids.filter((id) => state(id).status === status);
  const ready = those('ready');
  const begun = ids.filter((id) => !ready.includes(id) && state(id).progress > 0);
  const { progress } = together(undefined, begun);
  const isBusy = those('downloading').length > 0;
  return {
    bytes: bytes(ready) + Math.round(progress * bytes(begun)),
    ...(isBusy && { busy: true }),
    ...(!isBusy && !ready.length && { stoppedAt: Math.round(100 * progress) }),
  };
}

export const storedAssistants: StorageShelf<StoredAssistant> = {
  items: () =>
    ASSISTANT_MODELS.map((model) => {
      const other = ASSISTANT_MODELS.find((one) => one !== model && assistants.isReady(one));
      return {
        id: `assistant:${model}`,
        kind: 'assistant' as const,
        model,
        name: assistantName(model),
        ...(other && { otherName: assistantName(other) }),
        ...onPhone(assistants, [model]),
      };
    }).filter(({ bytes }) => bytes),
  isBusy: ({ model }) => assistants.state(model).status === 'downloading',
  remove: ({ model }) =>
    // One that waits for Wi-Fi must not come back there.
    assistants.isReady(model) ? modelManager.deleteModel(model) : modelManager.cancelDownload(),
};

const codesWhere = (isServed: (code: string) => boolean): string[] =>
  TRANSLATION_LANGUAGES.map(({ code }) => code).filter(isServed);

/** The languages that a model can hear. */
const speechModelLanguages = (model: SpeechModelId): string[] =>
  codesWhere((code) => speechEnginesFor(code).map(speechModelForEngine).includes(model));

export const storedSpeech: StorageShelf<StoredSpeech> = {
  items: () =>
    SPEECH_MODELS.map((model) => ({
      id: `speech:${model}`,
      kind: 'speech' as const,
      model,
      languages: speechModelLanguages(model),
      ...onPhone(speechModels, speechModels.withGraphs(model)),
    })).filter(({ bytes }) => bytes),
  isBusy: ({ model }) => !!onPhone(speechModels, speechModels.withGraphs(model)).busy,
  async remove({ model }) {
    // None is taken away while it hears.
    await ownModels.unloadSherpaStt().catch(() => undefined);
    await speechModels.remove([model]);
  },
};

/** Another pack may be on its way: those that are here can go. */
const photoPacks = () => paddleOcrModels.those('ready', 'paused', 'error', 'missing');

export const storedPhotoPacks: StorageShelf<StoredLanguages> = {
  items() {
    const ready = paddleOcrModels.those('ready');
    const isRead = (code: string) => ready.some((pack) => pack === paddlePackFor(code));
    const found = onPhone(paddleOcrModels, photoPacks());
    return found.bytes
      ? [{ id: 'photo', kind: 'photo', languages: codesWhere(isRead), ...found }]
      : [];
  },
  isBusy: () => false,
  remove: () => paddleOcrModels.remove(photoPacks()),
};

export const storedVoices: StorageShelf<StoredLanguages> = {
  async items() {
    await voiceModelManager.initialize();
    const voices = VOICE_CATALOG.filter(({ modelVersion }) =>
      voiceModelManager.isReady(modelVersion),
    );
    const languages = [...new Set(voices.map(({ language }) => language))];
    const found = onPhone(voiceModelManager, voiceModelManager.ids);
    // What was unpacked takes more than what was downloaded.
    const bytes = await voiceModelManager.getStorageUsed();
    return bytes ? [{ id: 'voices', kind: 'voices', languages, ...found, bytes }] : [];
  },
  isBusy: () => voiceModelManager.those('downloading').length > 0,
  remove: voiceModelManager.deleteAll,
};
