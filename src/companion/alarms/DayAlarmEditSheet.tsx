import { BottomSheet } from '@/core/ui/BottomSheet';
import { useTexts } from '@/core/texts/useTexts';

import type { DayAlarm } from './alarm.types';
import { alarmHeadline } from './alarmWords';
import { AlarmForm, type AlarmFormProps } from './AlarmForm';
import { dayAlarmTexts } from './dayAlarmTexts';

type Props = Omit<AlarmFormProps, 'alarm'> & { alarm: DayAlarm | null; onClose: () => void };

/** One alarm, to be moved or removed. Open as long as there is one. */
export function DayAlarmEditSheet({ alarm, onClose, ...form }: Props) {
  const t = useTexts(dayAlarmTexts);
  return (
    <BottomSheet visible={!!alarm} title={alarm ? alarmHeadline(alarm, t) : ''} onClose={onClose}>
      {alarm && <AlarmForm alarm={alarm} {...form} />}
    </BottomSheet>
  );
}
