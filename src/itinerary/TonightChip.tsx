/*
 * Draws the chip for a night's stay. One text key chooses both the icon and the words, and without
 * a chip nothing is drawn.
 */
import { useTexts } from '@/core/texts/useTexts';
import type { IconName } from '@/core/ui/Icon';

import { RowChip } from './RowChip';
import { type StayTextKey, stayTexts } from './stayTexts';
import type { StayChip } from './stayView';

/**
 * Partial, so a key may be left out; it then gets the hotel icon.
 */
const ICONS: Partial<Record<StayTextKey, IconName>> = {
  'stay.booked': 'ticket',
  'stay.booked_number': 'ticket',
  'stay.suggested': 'sparkles',
};

/** Says where the night's stay comes from. */
export function TonightChip({ chip }: { chip: StayChip | null }) {
  const t = useTexts(stayTexts);
  if (!chip) return null;
  return <RowChip icon={ICONS[chip.key] ?? 'hotel'} text={t(chip.key, chip.parameters)} />;
}
