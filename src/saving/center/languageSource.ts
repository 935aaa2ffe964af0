/*
 * Turns the state of language support into at most one item of the download list, read afresh at
 * each call; `changed` is handed on as the subscriber that makes the center look again.
 */
import { languageSupport } from '@/languages/languageSupport';

import type {
  DownloadCenterItem,
  DownloadSource,
  LanguageSupportSummary,
} from './downloadCenter.types';

/**
 * The order decides: a running download hides an error, and an error hides packs already there.
 * Progress comes as a fraction, so 0.426 becomes 43.
 */
function factsOf(
  summary: LanguageSupportSummary,
): Omit<DownloadCenterItem, 'id' | 'kind' | 'name'> | null {
  const { downloading, progress = 0, bytesDone, bytesTotal, error, bytesOnPhone } = summary;
  if (downloading)
    return { status: 'running', progress: Math.round(progress * 100), bytesDone, bytesTotal };
  if (error) {
    const { kind: errorKind, bytesNeeded, bytesFree } = error;
    return { status: 'failed', errorKind, bytesNeeded, bytesFree };
  }
  const isThere = summary.packs.length > 0 || summary.voice;
  return isThere ? { status: 'ready', bytesTotal: bytesOnPhone } : null;
}

function items(): DownloadCenterItem[] {
  try {
    const summary = languageSupport.summary();
    const facts = factsOf(summary);
    return facts
      ? [{ id: 'language', kind: 'language', name: '', languageSupport: summary, ...facts }]
      : [];
  } catch (error) {
    // The center gathers its sources in one pass, so a throw here would cost it the trips and the
    // assistant too.
    console.warn('[DownloadCenter] Language support cannot be read:', error);
    return [];
  }
}

export const languageSource: DownloadSource = {
  start(changed) {
    // Subscribed first, so that changes during `initialize` are told as well.
    languageSupport.subscribe(changed);
    return languageSupport.initialize();
  },
  items,
  resume: languageSupport.retryFailed,
  /** It ends by itself, and is removed as a whole. */
  cancel: () => Promise.resolve(),
};
