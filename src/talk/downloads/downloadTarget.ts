import type { DownloadCenterItem } from '@/saving/center/downloadCenter';
import { tripKey, type TripRef } from '@/records/tripAddress';

import type { VoiceDownloadTarget } from '../commands/command.types';

type TripTarget = Extract<VoiceDownloadTarget, { kind: 'trip' }>;

export const tripOf = ({ tripId, tripType }: TripTarget): TripRef => ({
  id: Number(tripId),
  type: tripType,
});

/** The target as the download center takes it. */
export const savableOf = ({ tripId, tripType, userId, name }: TripTarget) => ({
  tripId: Number(tripId),
  tripType,
  userId: Number(userId) || undefined,
  name,
});

const isUnfinished = ({ status }: DownloadCenterItem) =>
  status === 'stopped' || status === 'paused' || status === 'failed';

/** Its row in the download center: a download that can be taken up again, or begun anew. */
export const unfinishedItemOf = (
  target: VoiceDownloadTarget,
  items: readonly DownloadCenterItem[],
): DownloadCenterItem | undefined =>
  items
    .filter(isUnfinished)
    .find((item) =>
      target.kind === 'assistant'
        ? item.kind === 'assistant' && item.model === target.model
        : item.id === `trip:${tripKey(tripOf(target))}`,
    );
