import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';

import { dayAlarmTexts } from './dayAlarmTexts';

interface Props {
  visible: boolean;
  autoEnabled: boolean;
  onClose: () => void;
  onChange: (on: boolean) => void;
}

/** The switch for all days of a trip. */
export function DayAlarmsAutoSheet({ visible, autoEnabled, onClose, onChange }: Props) {
  const t = useTexts(dayAlarmTexts);
  return (
    <BottomSheet visible={visible} label={t('day_alarms.auto_every_day')} onClose={onClose}>
      <RowGroup>
        <Row
          icon="bell"
          title={t('day_alarms.auto_every_day')}
          text={t('day_alarms.auto_desc')}
          checked={autoEnabled}
          onPress={() => onChange(!autoEnabled)}
        />
      </RowGroup>
    </BottomSheet>
  );
}
