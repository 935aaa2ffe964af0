/*
 * Starts the download of a selection once there is an account. If the assistant is included and
 * the phone isn't on unmetered Wi-Fi, a dialog offers to leave the assistant for Wi-Fi or to fetch
 * everything now. The caller can replace the function that carries the request out.
 */
import { useState } from 'react';

import { useEnsureAccount } from '@/account/signIn/useEnsureAccount';
import { formatDownloadBytes } from '@/core/downloads/downloadTexts';
import { isOnUnmeteredWifi } from '@/core/downloads/unmeteredWifi';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import { dialog } from '@/core/ui/dialog';

import { downloadCenterTexts } from '../center/downloadCenterTexts';
import { getAssistantOnWifi } from '../center/useDownloadActions';
import {
  downloadForOffline,
  type OfflineDownloadRequest,
  type OfflineTrip,
} from '../run/offlineRuns';
import type { OfflineSelection } from './offlineCard.types';
import type { OfferedAssistant } from './offlineDownloadState';
import { offerTexts } from './offerTexts';

/** What carries a request out. It ends when the download has begun. */
export type BeginDownload = (request: OfflineDownloadRequest) => void | Promise<void>;
/**
 * Doesn't wait for the download, so the starting state ends while it is still running.
 */
const beginHere: BeginDownload = (request) => void downloadForOffline(request);

/** Saves what was chosen, and asks first where that could cost the traveller a lot. */
export function useStartDownload(
  trip: OfflineTrip,
  assistant: OfferedAssistant | null | undefined,
  begin: BeginDownload = beginHere,
) {
  const ensureAccount = useEnsureAccount();
  const flight = useSingleFlight();
  const [isStarting, setStarting] = useState(false);

  // The total is taken out of the request because only the question needs it.
  async function start({ totalBytes, ...selection }: OfflineSelection): Promise<void> {
    if (!(await ensureAccount())) return;
    const request = { trip, assistantModel: assistant?.model, ...selection };
    if (!selection.includeAssistant || !assistant) return begin(request);
    if (isOnUnmeteredWifi()) return begin(request);
    const { model, name } = assistant;
    // The same request without the assistant, for the choice to wait for Wi-Fi. It is only begun
    // if a trip or a language part remains in it.
    const rest = { ...request, includeAssistant: false };
    const hasRest = rest.includeTrip || rest.languageParts.length > 0;
    // The answer isn't awaited: `start` returns once the question is put, and the buttons begin
    // the download later.
    dialog.ask({
      title: offerTexts.t('offlineDownload.cellular_title', {
        size: formatDownloadBytes(totalBytes),
      }),
      message: offerTexts.t('offlineDownload.cellular_message', { name }),
      cancelable: false,
      buttons: [
        {
          text: offerTexts.t('offlineDownload.cellular_wifi', { name }),
          onPress() {
            // The rest begins right away, and the assistant is requested separately.
            if (hasRest) void begin(rest);
            void getAssistantOnWifi(model);
          },
        },
        {
          text: downloadCenterTexts.t('downloadCenter.download_now'),
          onPress: () => void begin(request),
        },
      ],
    });
  }

  return {
    isStarting,
    start: (selection: OfflineSelection) =>
      void flight.run(async () => {
        setStarting(true);
        // Reset in `finally`, so a failed start doesn't leave the button busy.
        await start(selection).finally(() => setStarting(false));
      }),
  };
}
