import { useEffect, useEffectEvent, useState } from 'react';

import { useAIConsent } from '@/core/session/useAIConsent';
import { useAuth } from '@/core/session/useAuth';
import { commonTexts } from '@/core/texts/commonTexts';
import { getCurrentLocale } from '@/core/texts/texts';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import { dialog } from '@/core/ui/dialog';
import { router } from '@/core/ui/router';
import type { SharedItem } from '@/platform/app/launchLinks.types';
import { clock } from '@/platform/clock/clock';

import { importFailureText } from '../import/importFailure';
import { importFiles, importLink, importText } from '../import/imports';
import { useSocialPages } from '../import/pages/useSocialPages';
import { openPlannedTrip } from '../run/openPlannedTrip';
import { type PlanListener, planTrip } from '../run/planTrip';
import { importTrip } from '../run/requests';
import { importLinkOf, processShareIntent } from './processShareIntent';
import { sheetAtItsEnd } from './sheetAtItsEnd';
import { useSharedCopies } from './useSharedCopies';

/** Time to see what is about to be imported. */
const BEFORE_IMPORT_MS = 500;
/** While a page was still being read: nothing is imported then. */
const CLOSED = new Error('The sheet was closed');

/** Makes a trip of what another app has shared: of a link by itself, of all else when asked to. */
export function useSharedImport(item: SharedItem, isShown: () => boolean) {
  const [content] = useState(() => processShareIntent(item));
  const link = importLinkOf(content);
  const { user, isLoading } = useAuth();
  const consent = useAIConsent();
  const flight = useSingleFlight();
  const copies = useSharedCopies(content.files);
  const [state, setState] = useState<{ working: boolean; failure?: unknown }>({ working: false });
  const pages = useSocialPages();

  async function begin() {
    if (link) {
      const page = await pages.read(link);
      if (!pages.isWanted()) throw CLOSED;
      return importLink(link, page);
    }
    const { files } = copies;
    return files?.length ? importFiles(files) : importText(content.text ?? '');
  }

  const listener: PlanListener = {
    onReady(ready) {
      // The trip takes the place of the sheet.
      if (!ready.from && isShown()) router.replace(ready.path);
      else openPlannedTrip(ready, false);
    },
    onFailed(failure) {
      if (failure === CLOSED) return;
      setState({ working: false, failure });
      if (!isShown())
        dialog.notice(
          commonTexts.t('common.error'),
          importFailureText(failure, getCurrentLocale()),
        );
    },
  };

  const run = () =>
    void flight.run(async () => {
      setState({ working: true });
      const taken = planTrip(() => importTrip(begin), listener);
      copies.keepUntil(taken);
      await taken.catch(listener.onFailed);
    });
  const start = () => {
    if (consent.requireConsent(run)) run();
  };

  const failure = state.failure ?? copies.failure;
  const isAtItsEnd = !!failure || !content.isSupported;
  useEffect(() => {
    sheetAtItsEnd.set(isAtItsEnd);
    return () => sheetAtItsEnd.set(false);
  }, [isAtItsEnd]);

  const isKnown = !isLoading && !consent.isLoading;
  const begins = !!link && !!user && isKnown;
  const startByItself = useEffectEvent(start);
  useEffect(() => {
    if (begins) return clock.after(BEFORE_IMPORT_MS, startByItself);
  }, [begins]);

  return {
    content,
    link,
    consent,
    ...state,
    failure,
    files: copies.files,
    needsSignIn: !isLoading && !user,
    /** Then a link waits for a press too. */
    lacksConsent: isKnown && !consent.hasConsented,
    canStart: isKnown && !!copies.files && !copies.failure && !state.working,
    start,
  };
}
