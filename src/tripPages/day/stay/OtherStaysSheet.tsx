import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { useAfterSheet } from '@/core/ui/useAfterSheet';
import { stayTexts } from '@/itinerary/stayTexts';

import { setHotel } from './stayDeeds';

interface Props {
  visible: boolean;
  onClose: () => void;
  dayId: number;
  /** Of hotels that would do as well. */
  names: string[];
}

/** Each of them leads to the search for hotels, where it is looked for at once. */
export function OtherStaysSheet({ visible, onClose, dayId, names }: Props) {
  const t = useTexts(stayTexts);
  const afterSheet = useAfterSheet();
  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      title={t('stay.other_options', { count: names.length })}
    >
      <RowGroup>
        {names.map((name) => (
          <Row
            key={name}
            opens
            icon="hotel"
            title={name}
            onPress={() => {
              onClose();
              afterSheet(() => setHotel(dayId, name));
            }}
          />
        ))}
      </RowGroup>
    </BottomSheet>
  );
}
