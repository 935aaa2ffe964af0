import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import type { DayAlarm } from './alarm.types';
import { AlarmLink } from './AlarmLink';
import { DayAlarmRow } from './DayAlarmRow';
import type { DayAlarms } from './dayAlarms.types';
import { dayAlarmTexts } from './dayAlarmTexts';
import { zoneOfDay } from './zoneOfDay';

interface Props {
  day: DayAlarms;
  isOn: boolean;
  onEdit: (alarm: DayAlarm) => void;
  onRestore: (alarm: DayAlarm) => void;
  onAdd: () => void;
  onAuto: () => void;
}

/** All alarms of a day. They can be changed while they are off, too. */
export function DayAlarmsList({ day, isOn, onEdit, onRestore, onAdd, onAuto }: Props) {
  const t = useTexts(dayAlarmTexts);
  const { plan, alarms, conflicts } = day;
  const zone = plan && zoneOfDay(plan);
  return (
    <View style={[styles.list, !isOn && styles.off]}>
      {zone && (
        <Text size="caption" color="textSecondary">
          {t(zone.isOther ? 'day_alarms.trip_time_other_zone' : 'day_alarms.trip_time', {
            zone: zone.label,
          })}
        </Text>
      )}
      {alarms.map((alarm) => (
        <DayAlarmRow
          key={alarm.id}
          alarm={alarm}
          conflict={conflicts.get(alarm.id)}
          onEdit={() => onEdit(alarm)}
          onRestore={() => onRestore(alarm)}
        />
      ))}
      <View style={styles.foot}>
        <Chip icon="add" title={t('day_alarms.add')} onPress={onAdd} />
        <AlarmLink size="small" opens title={t('day_alarms.auto_every_day')} onPress={onAuto} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.s },
  off: { opacity: 0.5 },
  foot: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.m,
  },
});
