import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { cruiseLineName, sailingLine } from '@/offers/cruises/cruiseLines';
import { sailingTexts } from '@/offers/cruises/sailingTexts';
import type { PriceTracking } from '@/records/priceTracking';

import { bookingTexts } from './bookingTexts';
import { useTrackingBooking } from './useTrackingBooking';

/**
 * The way to what a tracked thing costs right now, and there to the partners that sell it. A cruise is
 * booked with its line.
 */
export function TrackingBookingButton({ tracking }: { tracking: PriceTracking }) {
  const t = useTexts(bookingTexts, sailingTexts);
  const { isBusy, book } = useTrackingBooking(tracking);
  if (tracking.kind === 'cruise') {
    const line = cruiseLineName(sailingLine(tracking));
    const title = line ? t('cruise.book_on_line', { line }) : t('cruise.book');
    return <Button wide icon="open" title={title} onPress={book} />;
  }
  const isHotel = tracking.kind === 'hotel';
  const label = t(isHotel ? 'price_tracking.book_now_full' : 'flight_tracking.buy_now_full');
  return <Button wide title={label} busy={isBusy} onPress={book} />;
}
