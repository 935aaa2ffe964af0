import { useLocale, useTexts } from '@/core/texts/useTexts';
import { usePhotoViewer } from '@/core/ui/photos/usePhotoViewer';
import { FlightOfferCard } from '@/offers/flights/FlightOfferCard';
import { HotelRoomCard } from '@/offers/hotels/HotelRoomCard';
import { roomFromSummary } from '@/offers/trackings/offerPhotos';
import { trackingTravelers } from '@/offers/trackings/priceUnits';
import { trackingPin } from '@/offers/trackings/trackingPin';
import { offerPrice } from '@/offers/trackings/trackingPrices';
import { trackedOfferTexts } from '@/offers/trackings/trackedOfferTexts';
import type { FlightTracking, HotelTracking } from '@/records/priceTracking';

import { flightFromSummary } from './flightFromSummary';
import { OfferFrame } from './OfferFrame';
import { offerTexts } from './offerTexts';

/** The flight or the room whose price is tracked, and the offer that was found last. */
export function TrackedOfferSection({ tracking }: { tracking: FlightTracking | HotelTracking }) {
  const t = useTexts(offerTexts, trackedOfferTexts);
  const pin = trackingPin(useLocale(), tracking);
  const isHotel = tracking.kind === 'hotel';
  const offer = isHotel ? <LatestRoom tracking={tracking} /> : <LatestFlight tracking={tracking} />;
  return (
    <OfferFrame
      pin={pin || t(isHotel ? 'trip_trackings.any_room' : 'trip_trackings.any_fare')}
      hint={t(`trip_trackings.watching_hint_${pin ? '' : 'any_'}${tracking.kind}`)}
    >
      {offer}
    </OfferFrame>
  );
}

function LatestFlight({ tracking }: { tracking: FlightTracking }) {
  const offer = flightFromSummary(tracking);
  if (!offer) return null;
  const shown = { ...offer, price: offerPrice(offer.price, tracking) };
  return <FlightOfferCard offer={shown} travellers={trackingTravelers(tracking) ?? 1} />;
}

function LatestRoom({ tracking }: { tracking: HotelTracking }) {
  const { viewer, viewPhotos } = usePhotoViewer();
  const room = roomFromSummary(tracking.last_offer_summary ?? {});
  if (!room) return null;
  const { price, currency = tracking.currency } = room;
  const { total, ...money } = offerPrice({ total: price ?? NaN, currency }, tracking);
  const shown = price === undefined ? room : { ...room, ...money, price: total };
  return (
    <>
      <HotelRoomCard room={shown} onPhotoPress={viewPhotos} />
      {viewer}
    </>
  );
}
