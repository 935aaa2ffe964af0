import type { AssistantModel } from '@/assistant/assistantModels';
import type { AssistantModelState } from '@/assistant/modelState';
import { isLanguageOfflineFor } from '@/core/languages/languageCapability';
import { isLanguageSupported } from '@/core/languages/languageCatalog';

/** The model on the phone: the one that answers, else the larger one. */
export function installedAssistant(state: AssistantModelState): AssistantModel | null {
  if (state.activeModel !== 'none') return state.activeModel;
  if (state.nuviState === 'ready') return 'nuvi';
  return state.dessaState === 'ready' ? 'dessa' : null;
}

/** The model that says which languages can be translated without a network. */
export const languageAssistant = (state: AssistantModelState): AssistantModel =>
  installedAssistant(state) ?? 'nuvi';

/** The smaller model leaves some languages to the larger one. */
export function languagesForAssistant(languages: readonly string[], model: AssistantModel) {
  const isLeft = (code: string) =>
    model === 'dessa' && isLanguageSupported(code) && !isLanguageOfflineFor(code, model);
  return {
    offline: languages.filter((code) => !isLeft(code)),
    needsNuvi: languages.filter(isLeft),
  };
}
