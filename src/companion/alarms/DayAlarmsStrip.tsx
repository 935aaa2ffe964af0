import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useAfterSheet } from '@/core/ui/useAfterSheet';
import { useColors } from '@/core/ui/useColors';

import type { DayAlarm } from './alarm.types';
import { alarmHeadline } from './alarmWords';
import { DayAlarmAddSheet } from './DayAlarmAddSheet';
import { DayAlarmEditSheet } from './DayAlarmEditSheet';
import type { DayAlarmsOf } from './dayAlarms.types';
import { DayAlarmsAutoSheet } from './DayAlarmsAutoSheet';
import { DayAlarmsHead } from './DayAlarmsHead';
import { DayAlarmsList } from './DayAlarmsList';
import { dayAlarmTexts } from './dayAlarmTexts';
import { LateAlarmsNote } from './LateAlarmsNote';
import { useDayAlarms } from './useDayAlarms';
import { useNoticePermission } from './useNoticePermission';

const tellFailure = (change: Promise<unknown>): void =>
  void change.catch((error) => dialog.notice(getNetworkErrorMessage(error)));

/** The alarms of a day at the foot of its card. Draws nothing for a trip that isn't saved. */
export function DayAlarmsStrip({ tripId, date, isToday }: DayAlarmsOf) {
  const t = useTexts(dayAlarmTexts);
  const { colors } = useColors();
  const day = useDayAlarms({ tripId, date, isToday });
  const permission = useNoticePermission();
  const afterSheet = useAfterSheet();
  const [isOpen, setOpen] = useState(false);
  const [edited, setEdited] = useState<DayAlarm | null>(null);
  const [sheet, setSheet] = useState<'add' | 'auto' | null>(null);
  const { plan, alarms, candidates } = day;
  if (!plan) return null;

  // Alarms that the phone keeps to itself are as good as off.
  const isOn = day.enabled && permission.isAllowed !== false;
  const none = isToday ? 'day_alarms.no_risks' : 'day_alarms.no_risks_tomorrow';
  const closeSheet = () => setSheet(null);
  const finish = (change: Promise<unknown>) => {
    tellFailure(change);
    setEdited(null);
    closeSheet();
  };
  const turn = async (on: boolean) => {
    if (on && !permission.isAllowed) await permission.ask();
    await day.setEnabled(on);
  };

  return (
    <View style={[styles.strip, { borderColor: colors.border }]}>
      {alarms.length > 0 ? (
        <>
          <DayAlarmsHead
            day={day}
            isToday={isToday}
            isOn={isOn}
            isOpen={isOpen}
            onOpen={() => setOpen(!isOpen)}
            onTurn={() => tellFailure(turn(!isOn))}
          />
          {isOn && !permission.isExact && <LateAlarmsNote />}
          {isOpen && (
            <DayAlarmsList
              day={day}
              isOn={isOn}
              onEdit={setEdited}
              onRestore={(alarm) => tellFailure(day.restore(alarm))}
              onAdd={() => setSheet('add')}
              onAuto={() => setSheet('auto')}
            />
          )}
        </>
      ) : (
        <View style={styles.quiet}>
          <Icon name="bell" size={20} color={day.due ? 'primary' : 'textSecondary'} />
          {day.due ? (
            <Text size="small" weight="bold" style={styles.words}>
              {alarmHeadline(day.due.alarm, t)}
            </Text>
          ) : (
            <Text size="small" color="textSecondary" style={styles.words}>
              {t(day.hasAlarms ? 'day_alarms.none_left' : none)}
            </Text>
          )}
          {candidates.length > 0 && (
            <Button
              small
              kind="quiet"
              title={t('day_alarms.add')}
              onPress={() => setSheet('add')}
            />
          )}
        </View>
      )}
      <DayAlarmEditSheet
        alarm={edited}
        day={day}
        onClose={() => setEdited(null)}
        onSave={(minutes, options) => edited && finish(day.move(edited, minutes, options))}
        onRemove={() => edited && finish(day.remove(edited))}
        onDirections={() => {
          setEdited(null);
          if (edited) afterSheet(() => day.startDirections(edited));
        }}
      />
      <DayAlarmAddSheet
        visible={sheet === 'add'}
        candidates={candidates}
        onClose={closeSheet}
        onPick={(candidate) => finish(day.add(candidate))}
      />
      <DayAlarmsAutoSheet
        visible={sheet === 'auto'}
        autoEnabled={day.autoEnabled}
        onClose={closeSheet}
        onChange={(on) => tellFailure(day.setAutoEnabled(on))}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  strip: { padding: space.l, gap: space.m, borderTopWidth: StyleSheet.hairlineWidth },
  quiet: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  words: { flex: 1 },
});
