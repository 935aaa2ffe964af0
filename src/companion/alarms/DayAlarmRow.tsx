import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon, type IconName } from '@/core/ui/Icon';
import { radius, space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { ColorName } from '@/core/ui/themeColors';
import { useColors } from '@/core/ui/useColors';
import { minutesToHHMM } from '@/trips/words/minutesToHHMM';

import type { AlarmConflict, AlarmKind, DayAlarm } from './alarm.types';
import { AlarmLink } from './AlarmLink';
import { alarmReason, conflictReason } from './alarmWords';
import { dayAlarmTexts } from './dayAlarmTexts';

const MARKS: Record<AlarmKind, [IconName, ColorName]> = {
  depart: ['route', 'primary'],
  closing: ['clock', 'warningText'],
  closed_today: ['error', 'errorText'],
};

interface Props {
  alarm: DayAlarm;
  conflict: AlarmConflict | undefined;
  onEdit: () => void;
  /** Absent when the suggested time has passed. */
  onRestore?: () => void;
}

/** An alarm: when, for which stop, and why. */
export function DayAlarmRow({ alarm, conflict, onEdit, onRestore }: Props) {
  const t = useTexts(dayAlarmTexts);
  const { colors } = useColors();
  const { destinationName, fireAtMinutes, suggestedMinutes } = alarm;
  const isOwn = alarm.source === 'manual';
  const [icon, ink]: [IconName, ColorName] = conflict
    ? ['warning', 'errorText']
    : MARKS[alarm.kind];
  const time = minutesToHHMM(fireAtMinutes);
  const reason = conflict ? conflictReason(conflict, t) : isOwn ? null : alarmReason(alarm, t);
  const edge = conflict ? 'errorText' : isOwn ? 'primary' : 'border';
  return (
    <View>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={[time, destinationName, reason].filter(Boolean).join(', ')}
        onPress={onEdit}
        style={({ pressed }) => [
          styles.row,
          pressed && { backgroundColor: colors.backgroundTertiary },
        ]}
      >
        <Icon name={icon} size={20} color={ink} />
        <View style={[styles.time, { borderColor: colors[edge] }]}>
          <Text size="small" weight="bold" style={styles.digits}>
            {time}
          </Text>
        </View>
        <View style={styles.words}>
          <Text size="small" weight="medium" numberOfLines={2}>
            {destinationName}
          </Text>
          {!!reason && (
            <Text size="caption" color={conflict ? 'errorText' : 'textSecondary'}>
              {reason}
            </Text>
          )}
        </View>
      </Pressable>
      {isOwn && (
        <View style={styles.own}>
          <Text size="caption" color="textSecondary">
            {t('day_alarms.set_by_you') + (onRestore ? ' · ' : '')}
          </Text>
          {onRestore && (
            <AlarmLink
              size="caption"
              icon="undo"
              title={t('day_alarms.suggested', { time: minutesToHHMM(suggestedMinutes) })}
              onPress={onRestore}
            />
          )}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: touch,
    borderRadius: radius.s,
  },
  time: {
    paddingHorizontal: space.s,
    paddingVertical: space.xs,
    borderWidth: 1,
    borderRadius: radius.round,
  },
  digits: { fontVariant: ['tabular-nums'] },
  words: { flex: 1 },
  // Below the words of the row.
  own: { flexDirection: 'row', flexWrap: 'wrap', paddingStart: 32, paddingBottom: space.s },
});
