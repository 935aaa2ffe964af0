import { useLocale, useTexts } from '@/core/texts/useTexts';
import { usePhotoViewer } from '@/core/ui/photos/usePhotoViewer';
import { FlightOfferCard } from '@/offers/flights/FlightOfferCard';
import { HotelRoomCard } from '@/offers/hotels/HotelRoomCard';
import { roomFromSummary } from '@/offers/watches/offerPhotos';
import { trackingTravelers } from '@/offers/watches/priceUnits';
import { trackingPin } from '@/offers/watches/trackingPin';
import { offerPrice } from '@/offers/watches/watchPrices';
import { watchTexts } from '@/offers/watches/watchTexts';
import type { FlightTracking, HotelTracking } from '@/records/priceTracking';

import { flightFromSummary } from './flightFromSummary';
import { OfferFrame } from './OfferFrame';
import { offerTexts } from './offerTexts';

/** The flight or the room whose price is watched, and the offer that was found last. */
export function TrackedOfferSection({ watch }: { watch: FlightTracking | HotelTracking }) {
  const t = useTexts(offerTexts, watchTexts);
  const pin = trackingPin(useLocale(), watch);
  const isHotel = watch.kind === 'hotel';
  const offer = isHotel ? <LatestRoom watch={watch} /> : <LatestFlight watch={watch} />;
  return (
    <OfferFrame
      pin={pin || t(isHotel ? 'trip_trackings.any_room' : 'trip_trackings.any_fare')}
      hint={t(`trip_trackings.watching_hint_${pin ? '' : 'any_'}${watch.kind}`)}
    >
      {offer}
    </OfferFrame>
  );
}

function LatestFlight({ watch }: { watch: FlightTracking }) {
  const offer = flightFromSummary(watch);
  if (!offer) return null;
  const shown = { ...offer, price: offerPrice(offer.price, watch) };
  return <FlightOfferCard offer={shown} travellers={trackingTravelers(watch) ?? 1} />;
}

function LatestRoom({ watch }: { watch: HotelTracking }) {
  const { viewer, viewPhotos } = usePhotoViewer();
  const room = roomFromSummary(watch.last_offer_summary ?? {});
  if (!room) return null;
  const { price, currency = watch.currency } = room;
  const { total, ...money } = offerPrice({ total: price ?? NaN, currency }, watch);
  const shown = price === undefined ? room : { ...room, ...money, price: total };
  return (
    <>
      <HotelRoomCard room={shown} onPhotoPress={viewPhotos} />
      {viewer}
    </>
  );
}
