import {
  ASSISTANT_MODELS,
  assistantName,
  MODEL_CONFIGS,
  type AssistantModel,
} from '@/assistant/assistantModels';
import { modelManager } from '@/assistant/modelManager';
import { TRANSLATION_LANGUAGES } from '@/core/languages/languageCatalog';
import { paddlePackFor } from '@/reading/photoEngines';
import { speechEnginesFor, speechModelForEngine } from '@/hearing/engines/speechEngines';
import { paddleOcrModels } from '@/reading/paddleOcrModels';
import { SPEECH_MODELS, type SpeechModelId } from '@/hearing/models/speechModelFiles';
import { speechModels } from '@/hearing/models/speechModels';
import { ownModels } from '@/hearing/recogniser/ownModels';
import { VOICE_CATALOG } from '@/speaking/voiceCatalog';
import { voiceModelManager } from '@/speaking/voiceModelManager';

import type { StorageShelf, StoredAssistant, StoredLanguages, StoredSpeech } from './storage.types';

const isReady = (model: AssistantModel) => modelManager.getState()[`${model}State`] === 'ready';

export const storedAssistants: StorageShelf<StoredAssistant> = {
  items: () =>
    ASSISTANT_MODELS.filter(isReady).map((model) => {
      const other = ASSISTANT_MODELS.find((one) => one !== model && isReady(one));
      return {
        id: `assistant:${model}`,
        kind: 'assistant',
        model,
        name: assistantName(model),
        ...(other && { otherName: assistantName(other) }),
        bytes: MODEL_CONFIGS[model].file.bytes,
      };
    }),
  isBusy: ({ model }) => modelManager.getState()[`${model}State`] === 'downloading',
  remove: ({ model }) => modelManager.deleteModel(model),
};

const codesWhere = (isServed: (code: string) => boolean): string[] =>
  TRANSLATION_LANGUAGES.map(({ code }) => code).filter(isServed);

/** The languages that a model can hear. */
const speechModelLanguages = (model: SpeechModelId): string[] =>
  codesWhere((code) => speechEnginesFor(code).map(speechModelForEngine).includes(model));

const readyParts = (model: SpeechModelId) =>
  speechModels.withGraphs(model).filter(speechModels.isReady);

const isSpeechBusy = (model: SpeechModelId): boolean =>
  speechModels.withGraphs(model).some((id) => speechModels.state(id).status === 'downloading');

export const storedSpeech: StorageShelf<StoredSpeech> = {
  items: () =>
    SPEECH_MODELS.filter((model) => readyParts(model).length).map((model) => ({
      id: `speech:${model}`,
      kind: 'speech',
      model,
      languages: speechModelLanguages(model),
      bytes: speechModels.bytes(readyParts(model)),
      ...(isSpeechBusy(model) && { busy: true }),
    })),
  isBusy: ({ model }) => isSpeechBusy(model),
  async remove({ model }) {
    // None is taken away while it hears.
    await ownModels.unloadSherpaStt().catch(() => undefined);
    await speechModels.remove([model]);
  },
};

export const storedPhotoPacks: StorageShelf<StoredLanguages> = {
  items() {
    const packs = paddleOcrModels.those('ready');
    const isRead = (code: string) => packs.some((pack) => pack === paddlePackFor(code));
    const bytes = paddleOcrModels.bytes(packs);
    return packs.length
      ? [{ id: 'photo', kind: 'photo', languages: codesWhere(isRead), bytes }]
      : [];
  },
  /** Another pack may be on its way: those that are here can go. */
  isBusy: () => false,
  remove: () => paddleOcrModels.remove(paddleOcrModels.those('ready')),
};

const areVoicesBusy = () => voiceModelManager.those('downloading').length > 0;

export const storedVoices: StorageShelf<StoredLanguages> = {
  async items() {
    await voiceModelManager.initialize();
    const voices = VOICE_CATALOG.filter(({ modelVersion }) =>
      voiceModelManager.isReady(modelVersion),
    );
    if (!voices.length) return [];
    return [
      {
        id: 'voices',
        kind: 'voices',
        languages: [...new Set(voices.map(({ language }) => language))],
        bytes: await voiceModelManager.getStorageUsed(),
        ...(areVoicesBusy() && { busy: true }),
      },
    ];
  },
  isBusy: areVoicesBusy,
  remove: voiceModelManager.deleteAll,
};
