import { webAddress, whatsappUrl } from '@/core/ui/links';
import type { AgencyDepartureInfo, AgencyExtra } from '@/records/trip';

import type { ExtraTextKey } from './extraTexts';

/** A way to book an extra: an address that opens, or something to copy. */
export type ExtraWay = { title: ExtraTextKey } & ({ address: string } | { copies: string });

function bookingWay({ booking, contact }: AgencyExtra, text: string): ExtraWay | null {
  if (!contact || booking === 'guide') return null;
  if (booking === 'whatsapp')
    return { title: 'agency_tools.extras.book_whatsapp', address: whatsappUrl(contact, text) };
  if (booking === 'wechat') return { title: 'agency_tools.extras.book_wechat', copies: contact };
  const address = webAddress(contact);
  return address ? { title: 'agency_tools.extras.book_link', address } : null;
}

/** As the agency asked to be reached, then by the guide of the group. `text` says what is wanted. */
export function extraWays(
  extra: AgencyExtra,
  guide: AgencyDepartureInfo['guide'],
  text: string,
): ExtraWay[] {
  const asked = bookingWay(extra, text);
  const phone = guide?.whatsapp;
  return [
    ...(asked ? [asked] : []),
    ...(phone
      ? [{ title: 'agency_tools.extras.ask_guide' as const, address: whatsappUrl(phone, text) }]
      : []),
  ];
}
