import { CRUISE_LINES } from '@/records/cruiseLines';
import type { CruiseSailing } from '@/records/cruiseSailing';

import { partnerPage } from '../partners/partnerSites';
import { sailingLine } from './cruiseLines';

const SECURE = /^https:\/\/([a-z\d.-]+)(?::\d+)?(?=[/?#]|$)/i;

/** Where a sailing is booked. Null for an address that leads anywhere but to the line's own site. */
export function sailingBookingUrl(
  sailing: Pick<CruiseSailing, 'booking_url' | 'product_url' | 'cruise_line' | 'sailing_id'>,
): string | null {
  const address = (sailing.booking_url || sailing.product_url || '').trim();
  const host = SECURE.exec(address)?.[1].toLowerCase();
  const line = sailingLine(sailing);
  const sites = line ? [CRUISE_LINES[line]] : Object.values(CRUISE_LINES);
  const isOwn = sites.some((site) => host === site.host || host?.endsWith(`.${site.host}`));
  return isOwn ? partnerPage(address) : null;
}
