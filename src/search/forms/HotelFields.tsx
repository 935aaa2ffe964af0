import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { PlaceField } from '@/maps/places/PlaceField';
import { DateRangeField } from '@/offers/fields/DateRangeField';
import { RoomsField } from '@/offers/fields/RoomsField';

import type { createHotelForm } from './createHotelForm';
import { hotelFormTexts } from './hotelFormTexts';

type Props = {
  form: ReturnType<typeof createHotelForm>;
  disabled?: boolean;
};

/** Where, for which nights, and who sleeps in which room. */
export function HotelFields({ form, disabled }: Props) {
  const t = useTexts(hotelFormTexts);
  const { place, start, end, rooms } = useStore(form.store).values;
  return (
    <>
      <PlaceField
        label={t('hotel.place')}
        placeholder={t('hotel.city_or_location')}
        icon="pin"
        types="cities"
        allowsCurrentLocation
        value={place}
        onChange={form.changePlace}
        disabled={disabled}
        testID="hotel-place-input"
      />
      <DateRangeField
        start={start}
        end={end}
        onChange={form.change}
        startLabel={t('hotel.checkin_date')}
        endLabel={t('hotel.checkout_date')}
        disabled={disabled}
      />
      <RoomsField
        rooms={rooms}
        onChange={(all) => form.change({ rooms: all })}
        disabled={disabled}
      />
    </>
  );
}
