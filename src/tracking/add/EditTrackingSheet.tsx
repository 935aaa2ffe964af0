/*
 * Changes an existing tracking in a full-screen sheet, with one form for flights and one for
 * hotels. EditForm makes the tracker that both ways of changing share: picking an offer in the
 * form, and the button in Present that lets go of the pinned one. Either way the change goes to
 * priceTrackings.change; after a success the owner is told and the sheet may close.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { priceTrackings } from '@/offers/trackings/priceTrackings';
import type { NewTracking } from '@/offers/trackings/trackingCalls';
import { trackingLabel } from '@/offers/trackings/trackingLabel';
import { trackingPin } from '@/offers/trackings/trackingPin';
import { trackedOfferTexts } from '@/offers/trackings/trackedOfferTexts';
import type { FlightTracking, HotelTracking } from '@/records/priceTracking';
import { createFlightForm } from '@/search/forms/createFlightForm';
import { createHotelForm } from '@/search/forms/createHotelForm';

import { addTexts } from './addTexts';
import { TrackFlightForm } from './TrackFlightForm';
import { TrackHotelForm } from './TrackHotelForm';
import { isWayHome, type KnownTrip, type TripPresets, tripPresets } from './tripPresets';
import { TripStays } from './TripStays';
import { useTracker, type Tracker } from './useTracker';
import { flightValuesOf, hotelValuesOf } from './formValues';

type Editable = FlightTracking | HotelTracking;

type Props = {
  /** Null while the sheet is closed. */
  tracking: Editable | null;
  /** The trip from which it is changed. */
  trip?: KnownTrip;
  onClose: () => void;
  /** The tracking follows something else now. */
  onChanged?: () => void;
};

/** Changes what a tracking is about. It stays as it is until one of today's offers is picked. */
export function EditTrackingSheet({ tracking, ...props }: Props) {
  const t = useTexts(commonTexts);
  // The key gives each tracking a form of its own: going from id 7 to id 8 drops what was entered
  // and found for 7. While tracking is null no form is mounted, so EditForm can count on having
  // one.
  return (
    <BottomSheet
      visible={!!tracking}
      title={t('common.edit')}
      onClose={props.onClose}
      variant="fullscreen"
      scroll={false}
      padded={false}
    >
      {tracking && <EditForm key={tracking.id} tracking={tracking} {...props} />}
    </BottomSheet>
  );
}

function EditForm({ tracking, trip, onClose, onChanged }: Props & { tracking: Editable }) {
  const t = useTexts(addTexts);
  const presets = trip ? tripPresets(trip, trip.context) : null;
  // The kind is taken out and the rest is sent, so a change of kind 'flight' with empty
  // flight_numbers arrives as the empty flight_numbers alone.
  const tracker = useTracker<NewTracking>(async ({ kind: _kind, ...change }, isHere) => {
    try {
      // Once this succeeds the tracking has changed, so onChanged is called even if the form is
      // gone. Closing depends on isHere, or else a late answer would close the sheet over another
      // tracking.
      await priceTrackings.change(tracking.id, change);
      onChanged?.();
      if (isHere()) onClose();
    } catch (error) {
      // The failure ends here in a notice. The sheet stays open with its form, and the same offer
      // can be picked again.
      dialog.notice(t('flight_tracking.save_failed'), getNetworkErrorMessage(error));
    }
  }, tracking.user_trip_preference_id);
  return tracking.kind === 'hotel' ? (
    <EditHotel tracking={tracking} tracker={tracker} presets={presets} />
  ) : (
    <EditFlight tracking={tracking} tracker={tracker} presets={presets} />
  );
}

/** Lets go of the one offer. All else stays as it is. */
const NO_PIN = {
  flight: { kind: 'flight', flight_numbers: [] },
  hotel: { kind: 'hotel', room_name: '', board: '' },
} satisfies Record<Editable['kind'], NewTracking>;

type PresentProps<T> = { tracking: T; tracker: Tracker<NewTracking> };
/**
 * The presets are null when the tracking isn't changed from a trip.
 */
type FormProps<T> = PresentProps<T> & { presets: TripPresets | null };

function EditFlight({ tracking, tracker, presets }: FormProps<FlightTracking>) {
  // Made on the first render only, so new values under the same id don't overwrite what has been
  // entered since.
  const [form] = useState(() => createFlightForm(flightValuesOf(tracking)));
  return (
    <TrackFlightForm
      isWayHome={!!presets && isWayHome(flightValuesOf(tracking), presets)}
      form={form}
      tracker={tracker}
      cabinClass={tracking.cabin_class}
      above={<Present tracking={tracking} tracker={tracker} />}
    />
  );
}

function EditHotel({ tracking, tracker, presets }: FormProps<HotelTracking>) {
  // Starts from the tracking's own stay. The results are then matched by hotel id, not by name as
  // in the sheet that adds a tracking.
  const [form] = useState(() => createHotelForm(hotelValuesOf(tracking)));
  return (
    <TrackHotelForm
      form={form}
      tracker={tracker}
      isWanted={({ hotelId }) => hotelId === tracking.hotel_id}
      above={
        <>
          <Present tracking={tracking} tracker={tracker} />
          <TripStays form={form} presets={presets} />
        </>
      }
    />
  );
}

/** What the tracking follows, and how that is changed. */
function Present({ tracking, tracker }: PresentProps<Editable>) {
  const t = useTexts(addTexts, trackedOfferTexts);
  const locale = useLocale();
  // Stands in for the offer when none is pinned.
  const any = tracking.kind === 'hotel' ? 'trip_trackings.any_room' : 'trip_trackings.any_fare';
  // An empty pin means that no particular offer is followed. The text then speaks of any room or
  // any fare, and the button is left out because there is nothing to let go of.
  const pin = trackingPin(locale, tracking);
  return (
    <View style={{ gap: space.xs }}>
      <Text weight="bold">{trackingLabel(locale, tracking)}</Text>
      <View style={styles.pin}>
        <Text style={styles.offer}>{t('trip_trackings.watching', { offer: pin || t(any) })}</Text>
        {!!pin && (
          <Button
            small
            kind="secondary"
            title={t('trip_trackings.use_cheapest')}
            busy={tracker.isSaving}
            onPress={() => void tracker.track(NO_PIN[tracking.kind])}
          />
        )}
      </View>
      <Text size="small" color="textSecondary">
        {t('trip_trackings.search_note')}
      </Text>
    </View>
  );
}

/**
 * The text starts at a width of 160 and takes the spare room. Where the button doesn't fit beside
 * it, the button wraps to the next line.
 */
const styles = StyleSheet.create({
  pin: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s },
  offer: { flexGrow: 1, flexShrink: 1, flexBasis: 160 },
});
