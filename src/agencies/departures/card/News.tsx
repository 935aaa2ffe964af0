import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { useNow } from '@/core/ui/useNow';
import { clock } from '@/platform/clock/clock';
import type { AgencyDepartureInfo } from '@/records/trip';

import { MessageNote } from '../MessageNote';
import { cardTexts } from './cardTexts';

const DAY_MS = 24 * 60 * 60 * 1000;
const RECENT_DAYS = 14;

/** What has changed lately, and what the guide wrote to everybody. */
export function News({ info, agency }: { info: AgencyDepartureInfo; agency: string }) {
  const t = useTexts(cardTexts);
  const today = useNow(() => Math.floor(clock.now() / DAY_MS));
  const isRecent = (time: string) => today - Date.parse(time) / DAY_MS < RECENT_DAYS;
  const update = info.last_update && isRecent(info.last_update.at) ? info.last_update : null;
  const message = info.messages?.find(({ sent_at }) => isRecent(sent_at));
  const days = daysOf(update?.days);
  const kept = daysOf(update?.kept_days);
  return (
    <>
      {update && (
        <Banner
          icon="refresh"
          title={t('agency_departure.updated_title', days)}
          text={[
            t('agency_departure.updated_body', { agency }),
            kept.count > 0 && t('agency_departure.updated_kept', kept),
          ]
            .filter(Boolean)
            .join(' ')}
        />
      )}
      {message && <MessageNote message={message} from={agency} />}
    </>
  );
}

const daysOf = (days?: number[] | null) => ({
  days: days?.join(', ') ?? '',
  count: days?.length ?? 0,
});
