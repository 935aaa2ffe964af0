import { StyleSheet, View } from 'react-native';

import { listComma } from '@/core/texts/listComma';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import type { DayAlarm } from './alarm.types';
import { AlarmLink } from './AlarmLink';
import { clockOfAlarm } from './clockOfAlarm';
import { DayAlarmRow } from './DayAlarmRow';
import type { DayAlarms } from './dayAlarms.types';
import { dayAlarmTexts } from './dayAlarmTexts';

interface Props {
  day: DayAlarms;
  isOn: boolean;
  onEdit: (alarm: DayAlarm) => void;
  onRestore: (alarm: DayAlarm) => void;
  onAdd: () => void;
  onAuto: () => void;
}

/** By whose clocks the alarms ring: on the way to another country there are two. */
function Clocks({ alarms }: Pick<DayAlarms, 'alarms'>) {
  const t = useTexts(dayAlarmTexts);
  const comma = listComma(useLocale());
  const clocks = alarms.map(clockOfAlarm);
  const zones = [...new Set(clocks.map(({ label }) => label))];
  const isOther = clocks.some((clock) => clock.isOther);
  return (
    <Text size="caption" color="textSecondary">
      {zones.length > 1
        ? t('day_alarms.place_times', { zones: zones.join(comma) })
        : t(isOther ? 'day_alarms.trip_time_other_zone' : 'day_alarms.trip_time', {
            zone: zones[0],
          })}
    </Text>
  );
}

/** All alarms of a day. They can be changed while they are off, too. */
export function DayAlarmsList({ day, isOn, onEdit, onRestore, onAdd, onAuto }: Props) {
  const t = useTexts(dayAlarmTexts);
  const { alarms, conflicts } = day;
  return (
    <View style={[styles.list, !isOn && styles.off]}>
      <Clocks alarms={alarms} />
      {alarms.map((alarm) => (
        <DayAlarmRow
          key={alarm.id}
          alarm={alarm}
          conflict={conflicts.get(alarm.id)}
          onEdit={() => onEdit(alarm)}
          onRestore={
            day.isAhead(alarm, alarm.suggestedMinutes) ? () => onRestore(alarm) : undefined
          }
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
