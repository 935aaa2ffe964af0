/*
 * Gathers what the sheet needs: the active model, each model's state, what the phone can run, and
 * the actions to download and remove. States come from two stores, and the capability is loaded
 * anew when the active model or a status changes. Both actions deal with their own failures by a
 * notice, so callers needn't wait for them.
 */
import { useLoaded } from '@/core/client/useLoaded';
import { classifyDownloadError } from '@/core/downloads/downloadError';
import { describeDownloadError } from '@/core/downloads/downloadTexts';
import { useStore } from '@/core/tools/useStore';
import { dialog } from '@/core/ui/dialog';
import { isUnfinished } from '@/models/modelStates';

import { assistantName, MODEL_CONFIGS, type AssistantModel } from '../assistantModels';
import { analyzeDeviceCapability } from '../deviceCapability';
import { modelManager } from '../modelManager';
import { assistants } from '../modelState';
import { useAssistantModels } from '../useAssistantModels';
import { assistantSheetTexts } from './assistantSheetTexts';

const { t } = assistantSheetTexts;

/** Both models, and what the traveller can do with them. */
export function useAssistants() {
  // The two statuses serve only to load the capability again. Progress isn't among them, so a
  // running download doesn't set that off at each step.
  const { activeModel, nuviState, dessaState } = useAssistantModels();
  const { models } = useStore(assistants.store);
  // What is on the phone changes how much room there is.
  const { data: capability } = useLoaded(analyzeDeviceCapability, [
    activeModel,
    nuviState,
    dessaState,
  ]);

  async function download(model: AssistantModel): Promise<void> {
    try {
      await modelManager.downloadModel(model);
    } catch (error) {
      // The kind decides whether a notice appears, and is put in last below so that it replaces
      // one the error may bring along. A dropped connection that leaves a resumable download stays
      // quiet, while a lack of storage is told even then.
      const kind = classifyDownloadError(error);
      // What can be resumed says so on its card.
      if (
        !isUnfinished(assistants.state(model)) ||
        kind === 'storage' ||
        kind === 'offlineStore' ||
        kind === 'busy'
      )
        dialog.notice(
          t('assistant.download_error'),
          describeDownloadError({ ...(error as Error), kind }),
        );
    }
  }

  function remove(model: AssistantModel): void {
    const { downloadSizeDisplay: size } = MODEL_CONFIGS[model];
    // Names the dialog, its confirming button and the notice if deleting fails.
    const title = t('assistant.delete', { name: assistantName(model) });
    dialog.ask({
      title,
      message: t('assistant.delete_message', { size }),
      buttons: [
        { text: t('assistant.keep'), style: 'cancel' },
        {
          text: title,
          style: 'destructive',
          // Nothing is deleted before this press; remove() itself only opens the question.
          onPress: () =>
            void modelManager
              .deleteModel(model)
              .catch((error) =>
                dialog.notice(title, describeDownloadError({ ...(error as Error) })),
              ),
        },
      ],
    });
  }

  return { activeModel, models, capability, download, remove };
}
