import { formatDownloadBytes } from '@/core/downloads/downloadTexts';

import { describeLacks, lackTexts } from '../lacks';
import { joinList } from '../nameLists';
import { offlineTexts } from '../offlineTexts';
import { type CardParts, selectionOf, sizeOf } from './cardParts';
import { failureText } from './failureText';
import { offerTexts } from './offerTexts';
import type { DoneCard } from './offlineCard.types';
import type { OfflineDownloadState } from './offlineDownloadState';
import { statusRows } from './statusRows';

const { t } = offerTexts;

function bodyOf(
  { assistant, trip }: OfflineDownloadState,
  { extras, missingAssistant }: CardParts,
): string {
  if (trip.lacks) return lackTexts.t('offline.lacks_body');
  if (missingAssistant) {
    const { name, upgradeFrom } = missingAssistant;
    return upgradeFrom
      ? t('offlineDownload.body_done_upgrade', { from: upgradeFrom.name, name })
      : t('offlineDownload.body_done_no_assistant', { name });
  }
  if (!assistant) return t('offlineDownload.body_done_trip');
  if (!extras.length) return t('offlineDownload.body_done_all');
  if (extras.length > 1) return t('offlineDownload.body_done_limited_both');
  return t(
    extras[0].id === 'photo'
      ? 'offlineDownload.body_done_limited_photo'
      : 'offlineDownload.body_done_limited_voice',
  );
}

/** What the last run has brought, with everything that belongs to the trip. */
function savedBytes({ run, trip }: OfflineDownloadState): number {
  const own = trip.savedBytes ?? 0;
  if (run?.status !== 'finished') return own;
  return run.parts
    .filter((id) => run.state[id] === 'done' && id !== 'trip')
    .reduce((sum, id) => sum + (run.bytes[id] ?? 0), own);
}

/** The trip comes first: it may be small, and all else builds on it. */
function additionOf({ run, trip }: OfflineDownloadState, parts: CardParts): DoneCard['add'] {
  const { extras: missing, picture, shortName } = parts;
  if (trip.lacks)
    return {
      selection: selectionOf([trip], picture),
      label: offlineTexts.t('offline.update_short'),
    };
  if (!missing.length) return undefined;
  const hasFailed = missing.some(
    ({ id, status }) => run?.state[id] === 'failed' || status === 'failed',
  );
  return {
    selection: selectionOf(missing, picture),
    label: hasFailed
      ? t('offlineDownload.try_again', { size: sizeOf(missing) })
      : t('offlineDownload.add_part', {
          part: joinList(missing.map(shortName)),
          size: sizeOf(missing),
        }),
  };
}

export function doneCard(state: OfflineDownloadState, parts: CardParts): DoneCard {
  const { run, trip } = state;
  const size = savedBytes(state);
  const add = additionOf(state, parts);
  const errors = parts.extras.map(({ id, error }) =>
    run?.state[id] === 'failed' ? run.errors[id] : error,
  );
  const error = failureText(run?.error ?? errors.find((one) => !!one));
  return {
    phase: 'done',
    body: bodyOf(state, parts),
    ...(error && { error }),
    savedLabel: size
      ? t('offlineDownload.saved_size', { size: formatDownloadBytes(size) })
      : t('offlineDownload.saved_title'),
    rows: statusRows(run?.parts ?? [], parts, run, true),
    ...(trip.lacks && { lacks: describeLacks(trip.lacks) }),
    ...(add && { add }),
  };
}
