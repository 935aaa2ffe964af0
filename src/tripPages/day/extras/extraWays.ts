import { webAddress } from '@/core/ui/links';
import type { AgencyDeparture, AgencyExtra } from '@/records/trip';

import type { ExtraTextKey } from './extraTexts';

/** A way to book an extra: an address that opens, or something to copy. */
export type ExtraWay = { title: ExtraTextKey } & ({ address: string } | { copies: string });

/** Opens a chat with a phone number, with the text ready to be sent. */
export function whatsappUrl(phone: string, text: string): string {
  return `https://wa.me/${phone.replace(/\D/g, '')}?text=${encodeURIComponent(text)}`;
}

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
  guide: AgencyDeparture['guide'],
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
