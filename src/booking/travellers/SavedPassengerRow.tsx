import { Chip } from '@/core/ui/Chip';
import { ChipRow } from '@/core/ui/ChipRow';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import type { SavedPassenger } from '@/records/booking';

import { nameOrder } from './nameOrder';
import { travellerTexts } from './travellerTexts';

type Props = { saved: SavedPassenger[]; onChoose: (passenger: SavedPassenger) => void };

/** Fills in one of the travellers with one press. */
export function SavedPassengerRow({ saved, onChoose }: Props) {
  const t = useTexts(travellerTexts);
  const locale = useLocale();
  if (!saved.length) return null;
  return (
    <ChipRow title={t('checkout.saved_travelers')}>
      {saved.map((one) => (
        <Chip
          key={one.id}
          small
          icon="user"
          title={nameOrder(locale)
            .map((part) => one[part])
            .join(' ')}
          onPress={() => onChoose(one)}
        />
      ))}
    </ChipRow>
  );
}
