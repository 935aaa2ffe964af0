import { useState } from 'react';
import { View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useAfterSheet } from '@/core/ui/useAfterSheet';
import type { NewTracking } from '@/offers/watches/trackingCalls';
import { TRACKING_KINDS, TRIP_WATCH_KINDS } from '@/offers/watches/trackingKinds';
import { trackPrice } from '@/offers/watches/trackPrice';
import type { PriceTracking, TrackingTripContext } from '@/records/priceTracking';
import { CruiseForm } from '@/search/forms/CruiseForm';
import type { ResultsRoute } from '@/search/forms/searchForm.types';

import { addTexts } from './addTexts';
import { FlightStart } from './FlightStart';
import { FlightWatch } from './FlightWatch';
import { HotelWatch } from './HotelWatch';
import { KindSwitch, type WatchKind } from './KindSwitch';
import { tripPresets, type WatchedTrip } from './tripPresets';
import { TripStays } from './TripStays';
import { useWatching } from './useWatching';
import { createWatchForms, type StayToWatch } from './watchForms';

type Given = {
  initialKind: WatchKind;
  onClose: () => void;
  /** Hears of the new watch. */
  onCreated?: (watch: PriceTracking) => void;
  /** What the form for hotels begins with. */
  initialHotel?: StayToWatch;
  /** The trip that the watch is to belong to, with what the backend knows of it. */
  trip?: WatchedTrip & { context: TrackingTripContext | null };
};

export type AddPriceWatchSheetProps = Given & { visible: boolean };

/** Looks for a flight, a hotel or a cruise whose price is then watched. */
export function AddPriceWatchSheet({ visible, ...given }: AddPriceWatchSheetProps) {
  const t = useTexts(addTexts);
  const afterSheet = useAfterSheet();
  const showCruises = (results: ResultsRoute) => {
    given.onClose();
    afterSheet(() => pushOnce(results));
  };
  return (
    <BottomSheet
      visible={visible}
      title={t('trip_trackings.add_title')}
      onClose={given.onClose}
      variant="fullscreen"
      scroll={false}
      padded={false}
    >
      <AddWatch key={given.initialKind} {...given} onCruises={showCruises} />
    </BottomSheet>
  );
}

function AddWatch(props: Given & { onCruises: (results: ResultsRoute) => void }) {
  const { initialKind, onClose, onCreated, initialHotel, trip, onCruises } = props;
  const t = useTexts(addTexts);
  const [kind, setKind] = useState(initialKind);
  const [presets] = useState(() => (trip ? tripPresets(trip, trip.context) : null));
  const [forms] = useState(() => createWatchForms(presets, initialHotel));
  const [leg, setLeg] = useState(presets?.firstLeg ?? null);
  const watching = useWatching<NewTracking>((wish, isHere) =>
    trackPrice({ ...wish, ...(trip && { user_trip_preference_id: trip.id }) }, (watch) => {
      onCreated?.(watch);
      if (isHere()) onClose();
    }),
  );
  const above = (
    <KindSwitch kinds={trip ? TRIP_WATCH_KINDS : TRACKING_KINDS} selected={kind} onPick={setKind} />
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
  if (kind === 'hotel')
    return (
      <HotelWatch
        form={forms.hotel}
        watching={watching}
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
    <FlightWatch
      isNew
      form={forms.flight}
      watching={watching}
      above={
        <>
          {above}
          <FlightStart form={forms.flight} presets={presets} leg={leg} onLeg={setLeg} />
        </>
      }
    />
  );
}
