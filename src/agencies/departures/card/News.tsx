import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { useNow } from '@/core/ui/useNow';
import { clock } from '@/platform/clock/clock';
import type { AgencyDepartureInfo } from '@/records/trip';
import { joinSentences } from '@/wording/joinSentences';

import { MessageNote } from '../MessageNote';
import { cardTexts } from './cardTexts';

const RECENT_MS = 14 * 24 * 60 * 60 * 1000;
const isRecent = (time: string) => clock.now() - Date.parse(time) < RECENT_MS;

/** What has changed lately, and what the guide wrote to everybody. */
export function News({ info, agency }: { info: AgencyDepartureInfo; agency: string }) {
  const t = useTexts(cardTexts);
  const { last_update } = info;
  const messages = info.messages ?? [];
  const isUpdated = useNow(() => !!last_update && isRecent(last_update.at));
  const update = isUpdated ? last_update : null;
  const message = messages[useNow(() => messages.findIndex(({ sent_at }) => isRecent(sent_at)))];
  const days = daysOf(update?.days);
  const kept = daysOf(update?.kept_days);
  return (
    <>
      {update && (
        <Banner
          icon="refresh"
          title={t('agency_departure.updated_title', days)}
          text={joinSentences([
            t('agency_departure.updated_body', { agency }),
            kept.count > 0 && t('agency_departure.updated_kept', kept),
          ])}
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
