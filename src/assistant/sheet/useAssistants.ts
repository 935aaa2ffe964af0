import { useEffect, useState } from 'react';

import { classifyDownloadError } from '@/core/downloads/downloadError';
import { describeDownloadError } from '@/core/downloads/downloadTexts';
import { latest } from '@/core/tools/latest';
import { dialog } from '@/core/ui/dialog';

import { assistantName, MODEL_CONFIGS, type AssistantModel } from '../assistantModels';
import { analyzeDeviceCapability, type DeviceCapability } from '../deviceCapability';
import { modelManager, type PausedAssistantDownload } from '../modelManager';
import { useAssistantModels } from '../useAssistantModels';
import { assistantSheetTexts } from './assistantSheetTexts';

const { t } = assistantSheetTexts;

interface Known {
  capability: DeviceCapability | null;
  paused: PausedAssistantDownload | null;
}

/** Both models, and what the traveller can do with them. */
export function useAssistants() {
  const state = useAssistantModels();
  const [{ capability, paused }, setKnown] = useState<Known>({ capability: null, paused: null });
  const { activeModel, nuviState, dessaState } = state;
  const [cancelled, setCancelled] = useState(0);

  // What is on the phone changes how much room there is, and what can be resumed.
  useEffect(() => {
    const looks = latest();
    const isCurrent = looks.begin();
    void Promise.all([analyzeDeviceCapability(), modelManager.hasPausedDownload()]).then(
      ([found, stopped]) => isCurrent() && setKnown({ capability: found, paused: stopped }),
    );
    return looks.cancel;
  }, [activeModel, nuviState, dessaState, cancelled]);

  /** Also of a download that had stopped, which no state tells. */
  async function cancel(): Promise<void> {
    await modelManager.cancelDownload();
    setCancelled((times) => times + 1);
  }

  async function download(model: AssistantModel): Promise<void> {
    try {
      await modelManager.downloadModel(model);
    } catch (error) {
      const stopped = await modelManager.hasPausedDownload();
      const kind = classifyDownloadError(error);
      // What can be resumed says so on its card.
      if (!stopped || kind === 'storage' || kind === 'offlineStore' || kind === 'busy')
        dialog.notice(
          t('assistant.download_error'),
          describeDownloadError({ ...(error as Error), kind }),
        );
    }
  }

  function remove(model: AssistantModel): void {
    const { downloadSizeDisplay: size } = MODEL_CONFIGS[model];
    const title = t('assistant.delete', { name: assistantName(model) });
    dialog.ask({
      title,
      message: t('assistant.delete_message', { size }),
      buttons: [
        { text: t('assistant.keep'), style: 'cancel' },
        {
          text: title,
          style: 'destructive',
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

  return { state, capability, paused, download, cancel, remove };
}
