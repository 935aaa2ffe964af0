/*
 * Lets a traveller choose a kind of price to track and shows the form for it in a full-screen
 * sheet. AddForm keeps the flight form, the hotel form, the presets of the trip and the chosen leg
 * in its state, so they outlast a switch between kinds. Offers from those two forms go through the
 * tracker to trackPrice, whereas a cruise search closes the sheet and leads to a page of results.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useAfterSheet } from '@/core/ui/useAfterSheet';
import type { NewTracking } from '@/offers/trackings/trackingCalls';
import { TRACKING_KINDS, TRIP_TRACKING_KINDS } from '@/offers/trackings/trackingKinds';
import { trackPrice } from '@/offers/trackings/trackPrice';
import type { PriceTracking } from '@/records/priceTracking';
import { CruiseForm } from '@/search/forms/CruiseForm';
import type { ResultsRoute } from '@/search/forms/searchForm.types';

import { addTexts } from './addTexts';
import { FlightStart } from './FlightStart';
import { TrackFlightForm } from './TrackFlightForm';
import { TrackHotelForm } from './TrackHotelForm';
import { KindSwitch, type TrackingKind } from './KindSwitch';
import { type KnownTrip, tripPresets } from './tripPresets';
import { TripStays } from './TripStays';
import { useTracker } from './useTracker';
import { createTrackingForms, type StayToTrack } from './trackingForms';

type Given = {
  initialKind: TrackingKind;
  onClose: () => void;
  /** Hears of the new tracking. */
  onCreated?: (tracking: PriceTracking) => void;
  /** What the form for hotels begins with. */
  initialHotel?: StayToTrack;
  /** The trip that the tracking is to belong to. */
  trip?: KnownTrip;
};

export type AddPriceWatchSheetProps = Given & { visible: boolean };

/** Looks for a flight, a hotel or a cruise whose price is then tracked. */
export function AddPriceWatchSheet({ visible, ...given }: AddPriceWatchSheetProps) {
  const t = useTexts(addTexts);
  const afterSheet = useAfterSheet();
  // Closing is asked for first, and the push is handed to afterSheet instead of being made at
  // once.
  const showCruises = (results: ResultsRoute) => {
    given.onClose();
    afterSheet(() => pushOnce(results));
  };
  // The key mounts AddForm anew when initialKind changes. A change of trip or initialHotel alone
  // doesn't rebuild the forms.
  return (
    <BottomSheet
      visible={visible}
      title={t('trip_trackings.add_title')}
      onClose={given.onClose}
      variant="fullscreen"
      scroll={false}
      padded={false}
    >
      <AddForm key={given.initialKind} {...given} onCruises={showCruises} />
    </BottomSheet>
  );
}

function AddForm(props: Given & { onCruises: (results: ResultsRoute) => void }) {
  const { initialKind, onClose, onCreated, initialHotel, trip, onCruises } = props;
  const t = useTexts(addTexts);
  const [kind, setKind] = useState(initialKind);
  // Worked out once, on the first render; without a trip there are no presets.
  const [presets] = useState(() => (trip ? tripPresets(trip, trip.context) : null));
  const [forms] = useState(() => createTrackingForms(presets, initialHotel));
  // Shared by FlightStart, which can change it, and the flight form, which needs to know whether
  // this is the way home.
  const [leg, setLeg] = useState(presets?.firstLeg ?? null);
  // For a trip with id 12 the wish gains user_trip_preference_id 12; without a trip the spread
  // adds nothing.
  const tracker = useTracker<NewTracking>(
    (wish, isHere) =>
      trackPrice({ ...wish, ...(trip && { user_trip_preference_id: trip.id }) }, (tracking) => {
        // The owner hears of the tracking even if this form is no longer in use, but only a form
        // that still is may close the sheet.
        onCreated?.(tracking);
        if (isHere()) onClose();
      }),
    trip?.id,
  );
  const above = (
    <KindSwitch
      kinds={trip ? TRIP_TRACKING_KINDS : TRACKING_KINDS}
      selected={kind}
      onPick={setKind}
    />
  );
  if (kind === 'cruise')
    return (
      <CruiseForm
        inSheet="tall"
        title=""
        categories={
          <View style={{ gap: space.m }}>
            {above}
            <Text color="textSecondary">{t('trip_trackings.cruise_hint')}</Text>
          </View>
        }
        address={{}}
        isAsked={false}
        onFound={onCruises}
      />
    );
  // The hotel is recognised by name here. Without initialHotel the name is compared with
  // undefined, so no named hotel is singled out.
  if (kind === 'hotel')
    return (
      <TrackHotelForm
        form={forms.hotel}
        tracker={tracker}
        isWanted={({ name }) => name === initialHotel?.hotelName}
        above={
          <>
            {above}
            <TripStays form={forms.hotel} presets={presets} />
          </>
        }
      />
    );
  return (
    <TrackFlightForm
      isNew
      isWayHome={leg === 'return'}
      form={forms.flight}
      tracker={tracker}
      above={
        <>
          {above}
          <FlightStart form={forms.flight} presets={presets} leg={leg} onLeg={setLeg} />
        </>
      }
    />
  );
}
