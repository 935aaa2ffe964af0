import { useState } from 'react';
import { View } from 'react-native';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { dialog } from '@/core/ui/dialog';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { priceWatches } from '@/offers/watches/priceWatches';
import type { NewTracking } from '@/offers/watches/trackingCalls';
import { trackingLabel } from '@/offers/watches/trackingLabel';
import { trackingPin } from '@/offers/watches/trackingPin';
import { watchTexts } from '@/offers/watches/watchTexts';
import type { FlightTracking, HotelTracking } from '@/records/priceTracking';
import { createFlightForm } from '@/search/forms/createFlightForm';
import { createHotelForm } from '@/search/forms/createHotelForm';

import { addTexts } from './addTexts';
import { FlightWatch } from './FlightWatch';
import { HotelWatch } from './HotelWatch';
import { useWatching, type Watching } from './useWatching';
import { flightValuesOf, hotelValuesOf } from './watchValues';

type Editable = FlightTracking | HotelTracking;

type Props = {
  /** Null while the sheet is closed. */
  watch: Editable | null;
  onClose: () => void;
  /** The watch follows something else now. */
  onChanged?: () => void;
};

/** Changes what a watch is about. It stays as it is until one of today's offers is picked. */
export function EditWatchSheet({ watch, onClose, onChanged }: Props) {
  const t = useTexts(commonTexts);
  return (
    <BottomSheet
      visible={!!watch}
      title={t('common.edit')}
      onClose={onClose}
      variant="fullscreen"
      scroll={false}
      padded={false}
    >
      {watch && <EditWatch key={watch.id} {...{ watch, onClose, onChanged }} />}
    </BottomSheet>
  );
}

function EditWatch({ watch, onClose, onChanged }: Props & { watch: Editable }) {
  const t = useTexts(addTexts);
  const watching = useWatching<NewTracking>(async ({ kind: _kind, ...change }, isHere) => {
    try {
      await priceWatches.change(watch.id, change);
      onChanged?.();
      if (isHere()) onClose();
    } catch (error) {
      dialog.notice(t('flight_tracking.save_failed'), getNetworkErrorMessage(error));
    }
  });
  return watch.kind === 'hotel' ? (
    <EditHotel watch={watch} watching={watching} />
  ) : (
    <EditFlight watch={watch} watching={watching} />
  );
}

type FormProps<T> = { watch: T; watching: Watching<NewTracking> };

function EditFlight({ watch, watching }: FormProps<FlightTracking>) {
  const [form] = useState(() => createFlightForm(flightValuesOf(watch)));
  return (
    <FlightWatch
      form={form}
      watching={watching}
      cabinClass={watch.cabin_class}
      above={<Present watch={watch} />}
    />
  );
}

function EditHotel({ watch, watching }: FormProps<HotelTracking>) {
  const [form] = useState(() => createHotelForm(hotelValuesOf(watch)));
  return (
    <HotelWatch
      form={form}
      watching={watching}
      isWanted={({ hotelId }) => hotelId === watch.hotel_id}
      above={<Present watch={watch} />}
    />
  );
}

/** What the watch follows, and how that is changed. */
function Present({ watch }: { watch: Editable }) {
  const t = useTexts(addTexts, watchTexts);
  const locale = useLocale();
  const any = watch.kind === 'hotel' ? 'trip_trackings.any_room' : 'trip_trackings.any_fare';
  return (
    <View style={{ gap: space.xs }}>
      <Text weight="bold">{trackingLabel(locale, watch)}</Text>
      <Text>{t('trip_trackings.watching', { offer: trackingPin(locale, watch) || t(any) })}</Text>
      <Text size="small" color="textSecondary">
        {t('trip_trackings.search_note')}
      </Text>
    </View>
  );
}
