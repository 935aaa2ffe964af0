import { type ReactNode, useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import type { NewHotelTracking } from '@/offers/trackings/trackingCalls';
import type { HotelOffer, HotelSearchParams } from '@/records/hotelOffer';
import type { createHotelForm } from '@/search/forms/createHotelForm';
import { HotelFields } from '@/search/forms/HotelFields';
import { hotelFormTexts } from '@/search/forms/hotelFormTexts';
import { hotelSearchOf } from '@/search/forms/hotelValues';
import { SearchFormFrame } from '@/search/forms/SearchFormFrame';

import { HotelsToTrack } from './HotelsToTrack';
import type { Tracker } from './useTracker';

type Props = {
  form: ReturnType<typeof createHotelForm>;
  tracker: Tracker<NewHotelTracking>;
  /** Tells the hotel that the traveller has in mind. It comes first. */
  isWanted?: (hotel: HotelOffer) => boolean;
  /** Over the fields. */
  above?: ReactNode;
};

/** Says which nights a tracking is about, and finds hotels for them. */
export function TrackHotelForm({ form, tracker, isWanted, above }: Props) {
  const t = useTexts(hotelFormTexts);
  const { values, problem } = useStore(form.store);
  const [search, setSearch] = useState<HotelSearchParams | null>(null);
  if (search) {
    const back = ({ check_in_date: start, check_out_date: end }: HotelSearchParams) => {
      form.change({ start, end });
      setSearch(null);
    };
    return <HotelsToTrack search={search} isWanted={isWanted} tracker={tracker} onBack={back} />;
  }

  return (
    <SearchFormFrame
      inSheet="tall"
      title=""
      categories={above}
      problem={problem}
      button={{
        title: t('hotel.search_hotels'),
        disabled: tracker.isSaving,
        onPress: () => form.check() && setSearch(hotelSearchOf(values)),
      }}
    >
      <HotelFields form={form} disabled={tracker.isSaving} />
    </SearchFormFrame>
  );
}
