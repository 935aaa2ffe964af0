/*
 * Makes the status rows of a card, with the trip first. Each text and tone is chosen from the part
 * as it stands, the run's record of it and whether the run is over. The checks run in order and
 * the first match wins.
 */
import { formatPercent } from '@/core/texts/format';
import { getCurrentLocale } from '@/core/texts/texts';

import type { OfflineRun, RunPart } from '../run/offlineRun.types';
import type { CardParts } from './cardParts';
import type { StatusRow } from './offlineCard.types';
import { offerTexts } from './offerTexts';

type Key = keyof typeof offerTexts.rows;
type Status = Pick<StatusRow, 'right' | 'rightTone'>;

/** How each part of a run stands. `isOver` when nothing is under way any more. */
export function statusRows(
  ids: readonly RunPart[],
  { partOf, picture, titleOf }: CardParts,
  run: OfflineRun | undefined,
  isOver: boolean,
): StatusRow[] {
  function statusOf(id: RunPart): Status {
    const say = (key: Key, rightTone: Status['rightTone']) => ({
      right: offerTexts.t(key),
      rightTone,
    });
    const part = partOf(id);
    const state = run?.state[id];
    // Voice can lack a part while some of its languages are still on their way; without this check
    // it would fall through to 'saved'.
    const isComing = id === 'voice' && !part && picture.voiceComingFromGoogle.length > 0;
    if (isComing && state !== 'failed') return say('offlineDownload.status_coming', 'muted');
    if (part && 'lacks' in part && part.lacks) return say('offlineDownload.status_failed', 'error');
    // During a run its 'done' is enough, even if the part isn't 'ready' yet. Once it is over, only
    // the part itself counts.
    if (!part || part.status === 'ready' || (state === 'done' && !isOver))
      return say('offlineDownload.status_saved', 'ok');
    if (state === 'failed' || (isOver && part.status === 'failed'))
      return say('offlineDownload.status_failed', 'error');
    if (isOver || state === 'cancelled') return say('offlineDownload.status_not_saved', 'muted');
    // When the run says 'running' but the part doesn't yet, the row goes on and shows 0 percent.
    if ((part.status !== 'running' && state !== 'running') || ('queued' in part && part.queued))
      return say('offlineDownload.status_waiting', 'muted');
    const progress = part.status === 'running' ? part.progress : 0;
    return { right: formatPercent(getCurrentLocale(), progress * 100), rightTone: 'active' };
  }
  // The trip gets a row even if the run leaves it out: voice and trip become trip, voice.
  const all: RunPart[] = ['trip', ...ids.filter((id) => id !== 'trip')];
  return all.map((id) => ({ id, title: titleOf(id), ...statusOf(id) }));
}
