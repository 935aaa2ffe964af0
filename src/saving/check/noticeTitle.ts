import { downloadCenterTexts } from '../center/downloadCenterTexts';
import { namedTripFirst } from '../namedTrip';
import type { Milestone } from '../ready/readinessNotices';

const { t } = downloadCenterTexts;

/** As long as the trip's days aren't known, those of the time when it was told. */
const DAYS: Record<Milestone, number> = { window: 7, '3d': 3, '1d': 1, day0: 0 };

export function noticeTitle(tripName: string, when: number | Milestone): string {
  const name = namedTripFirst(tripName);
  const count = typeof when === 'number' ? when : DAYS[when];
  if (count <= 0) return t('downloadCenter.notice_title_under_way', { name });
  if (count === 1) return t('downloadCenter.notice_title_tomorrow', { name });
  return t('downloadCenter.notice_title_days', { name, count });
}
