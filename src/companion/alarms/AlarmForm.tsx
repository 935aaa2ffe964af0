import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import type { DayAlarm } from './alarm.types';
import { AlarmTimeForm } from './AlarmTimeForm';
import { alarmReason } from './alarmWords';
import type { DayAlarms, MoveOptions } from './dayAlarms.types';
import { dayAlarmTexts } from './dayAlarmTexts';

export interface AlarmFormProps {
  alarm: DayAlarm;
  day: Pick<DayAlarms, 'preview' | 'isAhead' | 'hasDirections'>;
  onSave: (minutes: number, options: MoveOptions) => void;
  onRemove: () => void;
  onDirections: () => void;
}

/** What can be done with an alarm. One that says that a place is closed has no time to change. */
export function AlarmForm({ alarm, day, onSave, onRemove, onDirections }: AlarmFormProps) {
  const t = useTexts(dayAlarmTexts);
  return (
    <View style={styles.form}>
      <Text size="small" color="textSecondary" numberOfLines={2}>
        {alarmReason(alarm, t)}
      </Text>
      {alarm.kind !== 'closed_today' && <AlarmTimeForm alarm={alarm} day={day} onSave={onSave} />}
      <RowGroup>
        <Row
          icon="navigate"
          title={t('day_alarms.directions_now')}
          disabled={!day.hasDirections(alarm)}
          onPress={onDirections}
        />
        <Row icon="trash" danger title={t('day_alarms.remove')} onPress={onRemove} />
      </RowGroup>
    </View>
  );
}

const styles = StyleSheet.create({ form: { gap: space.l } });
