import type { AffiliateConfig } from '@/records/affiliateConfig';
import type { CruiseSearchForm } from '@/records/cruiseSailing';

import { type AffiliateLink, generateAffiliateLinks } from '../partners/partnerLinks';

/** The search of a partner, for where nobody gathers prices. None until both dates are known. */
export function cruiseLinks(
  form: CruiseSearchForm,
  config: AffiliateConfig | null | undefined,
): AffiliateLink[] {
  const { start_date: startDate, end_date: endDate, selected_destinations: destinations } = form;
  if (!startDate || !endDate) return [];
  const [minDuration, maxDuration] = [form.min_duration, form.max_duration].map(
    (nights) => parseInt(nights, 10) || undefined,
  );
  const wish = { startDate, endDate, minDuration, maxDuration, destinations };
  return generateAffiliateLinks('cruise', wish, config);
}
