import { useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import type { TripStop } from '@/records/trip';

import { placeSheetTexts } from './placeSheetTexts';

interface Props {
  stops: readonly TripStop[];
  /** The new stop goes before the one that has this place now. */
  position: number;
  onChange: (position: number) => void;
}

/** Where in the day a new stop goes. */
export function StopPosition({ stops, position, onChange }: Props) {
  const t = useTexts(placeSheetTexts);
  const [open, setOpen] = useState(false);
  const nameOf = (index: number) => stops[index]?.name ?? '';
  const words = () => {
    if (!stops.length) return t('place_sheet.position_only');
    if (!position) return t('place_sheet.position_first', { name: nameOf(0) });
    return t('place_sheet.position_after', { n: position + 1, name: nameOf(position - 1) });
  };
  if (!stops.length)
    return (
      <RowGroup>
        <Row title={words()} />
      </RowGroup>
    );
  return (
    <RowGroup>
      <Row
        title={words()}
        value={t('place_sheet.position_change')}
        onPress={() => setOpen(!open)}
      />
      {open &&
        [...stops, null].map((_, index) => (
          <Row
            key={index}
            role="radio"
            checked={index === position}
            title={
              index
                ? t('place_sheet.position_option_after', { n: index + 1, name: nameOf(index - 1) })
                : t('place_sheet.position_option_first', { name: nameOf(0) })
            }
            onPress={() => {
              onChange(index);
              setOpen(false);
            }}
          />
        ))}
    </RowGroup>
  );
}
