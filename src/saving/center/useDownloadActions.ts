/*
 * Carries out what a traveller asks of a download, with the questions and notices that belong to
 * it. The work itself lies in the download center; added here are the account needed for saving,
 * the choice of network for the assistant and the question before the languages are removed.
 * Handlers start their work without handing back its result, so errors have to be caught here:
 * those of resuming and of starting the assistant go to `reportFailure`.
 */
import { useEnsureAccount } from '@/account/signIn/useEnsureAccount';
import { assistantName, MODEL_CONFIGS, type AssistantModel } from '@/assistant/assistantModels';
import { queueAssistantForWifi } from '@/assistant/wifiQueue';
import { DownloadError } from '@/core/downloads/downloadError';
import { describeDownloadError } from '@/core/downloads/downloadTexts';
import { isOnUnmeteredWifi } from '@/core/downloads/unmeteredWifi';
import { dialog } from '@/core/ui/dialog';

import { namedTrip, namedTripFirst } from '../namedTrip';
import {
  cancelItem,
  getRecommendedAssistant,
  pauseAssistant,
  removeLanguageSupport,
  resumeItem,
  saveTrip,
  startAssistant,
  type DownloadCenterItem,
} from './downloadCenter';
import { downloadCenterTexts } from './downloadCenterTexts';

const { t } = downloadCenterTexts;

type NamedItem = Pick<DownloadCenterItem, 'kind' | 'name'>;

/**
 * The languages carry an empty name and get a fixed text. Anything else without a name is called
 * what an unnamed trip is called.
 */
export const nameOfItem = ({ kind, name }: NamedItem): string =>
  kind === 'language' ? t('downloadCenter.language_support') : name || namedTripFirst(null);

/** Of the notice that it has failed. */
export const failureTitle = (item: NamedItem): string =>
  item.kind === 'trip'
    ? t('downloadCenter.alert_trip_failed_title', { name: namedTrip(item.name) })
    : t('downloadCenter.alert_assistant_failed_title', { name: nameOfItem(item) });

/** Only of downloads that could not begin: of the others their rows tell. */
function reportFailure(item: NamedItem, error: unknown): void {
  if (!(error instanceof DownloadError)) return;
  // The error's own message is not passed on; the text is made from its kind and the space needed
  // and free.
  const { kind, bytesNeeded, bytesFree } = error;
  dialog.notice(failureTitle(item), describeDownloadError({ kind, bytesNeeded, bytesFree }));
}

function beginAssistant(model: AssistantModel): void {
  // `as const` keeps the kind a literal, as `NamedItem` demands.
  const about = { kind: 'assistant', name: assistantName(model) } as const;
  startAssistant(model).catch((error) => reportFailure(about, error));
}

/** Once the wish is stored: nobody is told of a download that would never come. */
export async function getAssistantOnWifi(model: AssistantModel): Promise<void> {
  try {
    await queueAssistantForWifi(model);
  } catch (error) {
    console.warn('[DownloadCenter] The assistant will not come on Wi-Fi:', error);
    return;
  }
  dialog.notice(
    t('downloadCenter.queued_wifi_title'),
    t('downloadCenter.queued_wifi_message', { name: assistantName(model) }),
  );
}

/**
 * The recommended model steps in only for undefined, which is what the hook passes on when called
 * without one. If there is no recommendation either, nothing happens.
 */
async function getAssistant(
  model: AssistantModel | null = getRecommendedAssistant(),
): Promise<void> {
  if (!model) return;
  // On unmetered Wi-Fi it begins unasked. Elsewhere nothing starts before a button is pressed.
  if (isOnUnmeteredWifi()) return beginAssistant(model);
  const name = assistantName(model);
  const size = MODEL_CONFIGS[model].downloadSizeDisplay;
  // Neither button declines: one queues the model for Wi-Fi, the other begins on the network at
  // hand.
  dialog.ask({
    title: t('downloadCenter.cellular_title', { name }),
    message: t('downloadCenter.cellular_message', { name, size }),
    cancelable: false,
    buttons: [
      { text: t('downloadCenter.on_wifi'), onPress: () => void getAssistantOnWifi(model) },
      { text: t('downloadCenter.download_now'), onPress: () => beginAssistant(model) },
    ],
  });
}

const askToRemoveLanguages = () =>
  dialog.ask({
    title: t('downloadCenter.language_support_remove_title'),
    message: t('downloadCenter.language_support_remove_message'),
    buttons: [
      { text: t('downloadCenter.cancel'), style: 'cancel' },
      {
        text: t('downloadCenter.remove'),
        style: 'destructive',
        // Only this button removes anything; the other has no handler.
        onPress: () => void removeLanguageSupport(),
      },
    ],
  });

/** What travellers can do with their downloads, wherever these are listed. */
export function useDownloadActions() {
  const ensureAccount = useEnsureAccount();
  return {
    async save(item: DownloadCenterItem): Promise<void> {
      // An item with an owner is saved without asking for an account. After a sign-in the item
      // still has no `userId`, but `saveTrip` takes the present user for a `user_trip`.
      if (item.userId || (await ensureAccount())) void saveTrip(item);
    },
    getAssistant: (model?: AssistantModel) => void getAssistant(model),
    // Resuming gives undefined for a trip without an address, hence the `?.` before `catch`.
    resume: (item: DownloadCenterItem) =>
      void resumeItem(item)?.catch((error) => reportFailure(item, error)),
    cancel: (item: DownloadCenterItem) => void cancelItem(item),
    pause: () => void pauseAssistant(),
    removeLanguageSupport: askToRemoveLanguages,
  };
}
