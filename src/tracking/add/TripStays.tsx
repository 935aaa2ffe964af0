import { useLocale, useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Chip } from '@/core/ui/Chip';
import { ChipRow } from '@/core/ui/ChipRow';
import { space } from '@/core/ui/scale';
import type { createHotelForm } from '@/search/forms/createHotelForm';
import { formatCompactDateRange } from '@/trips/words/formatCompactDateRange';

import { addTexts } from './addTexts';
import type { TripPresets } from './tripPresets';

type Props = {
  form: ReturnType<typeof createHotelForm>;
  presets: TripPresets | null;
};

/** Fills the form with one of the trip's stays. */
export function TripStays({ form, presets }: Props) {
  const t = useTexts(addTexts);
  const locale = useLocale();
  const { place, start, end } = useStore(form.store).values;
  if (!presets?.stays.length) return null;
  return (
    <ChipRow title={t('trip_trackings.from_trip')} inset={space.xl}>
      {presets.stays.map((stay) => (
        <Chip
          key={`${stay.place.text} ${stay.start}`}
          role="radio"
          icon="hotel"
          title={[stay.place.text, formatCompactDateRange(stay.start, stay.end, locale)]
            .filter(Boolean)
            .join(' · ')}
          selected={place.text === stay.place.text && start === stay.start && end === stay.end}
          onPress={() => form.change(stay)}
        />
      ))}
    </ChipRow>
  );
}
