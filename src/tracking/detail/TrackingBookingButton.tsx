import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { cruiseLineName, sailingLine } from '@/offers/cruises/cruiseLines';
import { sailingTexts } from '@/offers/cruises/sailingTexts';
import { PartnerBookingButton } from '@/offers/partners/PartnerBookingButton';
import type { AffiliateLink } from '@/offers/partners/partnerLinks';
import type { PriceTracking } from '@/records/priceTracking';

import { bookingTexts } from './bookingTexts';
import { useTrackingBooking } from './useTrackingBooking';

type Props = {
  tracking: PriceTracking;
  /** Partners that sell it too. */
  links?: AffiliateLink[];
};

/** The way to what a tracked thing costs right now. A cruise is booked with its line. */
export function TrackingBookingButton({ tracking, links = [] }: Props) {
  const t = useTexts(bookingTexts, sailingTexts);
  const { isBusy, book } = useTrackingBooking(tracking);
  if (tracking.kind === 'cruise') {
    const line = cruiseLineName(sailingLine(tracking));
    const title = line ? t('cruise.book_on_line', { line }) : t('cruise.book');
    return <Button wide icon="open" title={title} onPress={book} />;
  }
  const isHotel = tracking.kind === 'hotel';
  const label = t(isHotel ? 'price_tracking.book_now_full' : 'flight_tracking.buy_now_full');
  if (links.length && !isBusy)
    return <PartnerBookingButton links={links} own={{ label, onPress: book }} />;
  return <Button wide title={label} busy={isBusy} onPress={book} />;
}
