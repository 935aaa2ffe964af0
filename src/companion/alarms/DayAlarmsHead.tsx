import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { space, touch } from '@/core/ui/scale';
import { Switch } from '@/core/ui/Switch';
import { Text } from '@/core/ui/Text';

import { alarmHeadline } from './alarmWords';
import { clockOfAlarm } from './clockOfAlarm';
import type { DayAlarms } from './dayAlarms.types';
import { dayAlarmTexts } from './dayAlarmTexts';

interface Props {
  day: DayAlarms;
  isToday: boolean;
  isOn: boolean;
  isOpen: boolean;
  onOpen: () => void;
  onTurn: () => void;
}

/** When to leave next and the number of alarms, with the switch of the day. */
export function DayAlarmsHead({ day, isToday, isOn, isOpen, onOpen, onTurn }: Props) {
  const t = useTexts(dayAlarmTexts);
  const { alarms, conflicts, due } = day;
  const count = alarms.length;
  const clock = clockOfAlarm(alarms[0]);
  const headline = isOn
    ? alarmHeadline(due?.alarm ?? alarms[0], t, isToday)
    : t(isToday ? 'day_alarms.off_today' : 'day_alarms.off_tomorrow');
  const facts = [
    t(isOn ? 'day_alarms.count' : 'day_alarms.turn_on_to_arm', { count }),
    clock.isOther && clock.label,
  ].filter(Boolean);
  const trouble = conflicts.size > 0 && t('day_alarms.conflict_count', { count: conflicts.size });
  return (
    <View style={styles.head}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={[headline, ...facts, trouble].filter(Boolean).join(', ')}
        aria-expanded={isOpen}
        onPress={onOpen}
        style={styles.summary}
      >
        <Icon name={isOn ? 'bell' : 'bell-off'} size={20} color={isOn ? 'primary' : 'textMuted'} />
        <View style={styles.words}>
          <Text size="small" weight="bold">
            {headline}
          </Text>
          <Text size="caption" color="textSecondary" numberOfLines={2}>
            {facts.join(' · ')}
            {trouble && (
              <Text size="caption" color="errorText">
                {` · ${trouble}`}
              </Text>
            )}
          </Text>
        </View>
        <Icon name={isOpen ? 'chevron-down' : 'chevron-forward'} size={16} color="textSecondary" />
      </Pressable>
      <Pressable
        accessibilityRole="switch"
        accessibilityLabel={t('day_alarms.switch_label')}
        aria-checked={isOn}
        hitSlop={space.s}
        onPress={onTurn}
      >
        <Switch on={isOn} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  summary: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: touch,
  },
  words: { flex: 1 },
});
