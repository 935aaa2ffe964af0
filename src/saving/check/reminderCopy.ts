/*
 * Words a reminder from the gaps of its trip: the title follows the milestone, the body what is
 * missing. `bodyOf` picks the sentence by the trip's own state and puts languages and assistant
 * into it as a list. The sync passes `reminderCopy` to `reminders.arm` inside a callback that
 * takes the milestone.
 */
import { assistantName } from '@/assistant/assistantModels';

import { downloadCenterTexts } from '../center/downloadCenterTexts';
import { describeLacks } from '../lacks';
import { namedTripFirst } from '../namedTrip';
import { joinList, languageList } from '../nameLists';
import type { ReminderMilestone } from '../reminders/planReminders';
import type { ReadinessGaps } from './readinessGaps';

const { t } = downloadCenterTexts;

function bodyOf(gaps: ReadinessGaps): string {
  const { tripMissing, tripStale, assistantModel, languagesMissing } = gaps;
  // What isn't missing gives `false` or `null` here, and the filter drops it.
  const items = [
    languagesMissing.length > 0 &&
      t('downloadCenter.reminder_item_languages', { languages: languageList(languagesMissing) }),
    assistantModel &&
      t('downloadCenter.reminder_item_assistant', { name: assistantName(assistantModel) }),
  ].filter((item) => typeof item === 'string');
  const list = joinList(items);
  // Lacks that the trip itself carries go before all that was worked out above.
  if (gaps.trip?.lacks) return describeLacks(gaps.trip.lacks);
  if (tripStale)
    return list
      ? t('downloadCenter.reminder_body_trip_stale_recommended', { list })
      : t('downloadCenter.reminder_body_trip_stale');
  if (tripMissing)
    return list
      ? t('downloadCenter.reminder_body_trip_recommended', { list })
      : t('downloadCenter.reminder_body_trip');
  // The trip itself is fine here, so the list must hold something: the sync arms no trip without
  // gaps.
  return t('downloadCenter.reminder_body_recommended', { list });
}

/** What a reminder says of the next trip. */
export function reminderCopy(milestone: ReminderMilestone, gaps: ReadinessGaps) {
  const name = namedTripFirst(gaps.trip?.name);
  return {
    title:
      milestone === '3d'
        ? t('downloadCenter.reminder_title_days', { name, count: 3 })
        : t('downloadCenter.reminder_title_tomorrow', { name }),
    body: bodyOf(gaps),
  };
}
