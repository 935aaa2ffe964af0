import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { Icon } from '@/core/ui/Icon';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { uiTexts } from '@/core/ui/uiTexts';
import { useColors } from '@/core/ui/useColors';
import { pickTime } from '@/platform/screen/timePicker';
import type { PlaceDay } from '@/trips/timing/timing.types';
import { zonedTimeToEpoch } from '@/trips/timing/tripClock';
import { minutesToHHMM } from '@/trips/words/minutesToHHMM';

import type { DayAlarm } from './alarm.types';
import { type AlarmWords, cascadeLabel, conflictMessage } from './alarmWords';
import type { DayAlarms, MoveOptions } from './dayAlarms.types';
import { dayAlarmTexts } from './dayAlarmTexts';
import { differsFromDevice, phoneClock, zoneLabel } from './timeZones';

/** "Trip time (GMT+9) · 16:00 (−1) on this phone" */
function zoneLine({ date, timezone }: PlaceDay, minutes: number, t: AlarmWords) {
  const instant = zonedTimeToEpoch(date, minutes, timezone);
  if (instant === null) return null;
  const zone = zoneLabel(timezone, instant);
  return differsFromDevice(timezone, instant)
    ? t('day_alarms.zone_and_phone', { zone, phone: phoneClock(instant, date) })
    : t('day_alarms.zone_only', { zone });
}

type Props = {
  alarm: DayAlarm;
  day: Pick<DayAlarms, 'preview' | 'isAhead'>;
  onSave: (minutes: number, options: MoveOptions) => void;
};

/** Moves an alarm, and shows what that does to the rest of the day before it is saved. */
export function AlarmTimeForm({ alarm, day, onSave }: Props) {
  const t = useTexts(dayAlarmTexts, uiTexts, commonTexts);
  const { colors } = useColors();
  const { fireAtMinutes, suggestedMinutes } = alarm;
  const [minutes, setMinutes] = useState(fireAtMinutes);
  const [cascade, setCascade] = useState(true);
  const time = minutesToHHMM(minutes);
  const zone = zoneLine(alarm, minutes, t);
  const whole = day.preview(alarm, minutes, { cascade: true });
  const later = whole.shifts.length - 1;
  const { conflicts } = cascade ? whole : day.preview(alarm, minutes, { cascade });
  const troubles = conflicts.map((conflict) => conflictMessage(conflict, t)).join('\n');
  const isAhead = day.isAhead(alarm, minutes);

  async function choose() {
    const question = {
      title: t('day_alarms.alarm_time'),
      ok: t('ui.ok'),
      cancel: t('common.cancel'),
    };
    const chosen = await pickTime({ minutes, ...question });
    if (chosen !== null) setMinutes(chosen);
  }
  function save() {
    const go = () => onSave(minutes, { cascade });
    if (!troubles) return go();
    dialog.ask({
      title: t('day_alarms.conflict_alert_title'),
      message: troubles,
      buttons: [
        { text: t('day_alarms.conflict_alert_change'), style: 'cancel' },
        { text: t('day_alarms.conflict_alert_save'), style: 'destructive', onPress: go },
      ],
    });
  }

  return (
    <>
      <View style={styles.when}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={t('common.labelled', {
            label: t('day_alarms.alarm_time'),
            text: time,
          })}
          onPress={() => void choose()}
          style={({ pressed }) => [
            styles.time,
            { backgroundColor: pressed ? colors.buttonSecondaryPressed : colors.primaryLight },
          ]}
        >
          <Icon name="clock" size={24} color="primary" />
          <Text tinted size="hero" weight="bold" color="primary" style={styles.digits}>
            {time}
          </Text>
        </Pressable>
        {!!zone && (
          <Text size="small" color="textSecondary" align="center">
            {zone}
          </Text>
        )}
        <View style={styles.suggested}>
          <Text size="small" color="textSecondary">
            {t('day_alarms.suggested', { time: minutesToHHMM(suggestedMinutes) })}
            {minutes === suggestedMinutes && ` — ${t('day_alarms.following_plan')}`}
          </Text>
          {minutes !== suggestedMinutes && (
            <Button
              small
              kind="quiet"
              title={t('day_alarms.use_suggested')}
              onPress={() => setMinutes(suggestedMinutes)}
            />
          )}
        </View>
      </View>
      {later > 0 && (
        <RowGroup>
          <Row
            title={cascadeLabel(later, minutes - fireAtMinutes, t)}
            checked={cascade}
            onPress={() => setCascade(!cascade)}
          />
        </RowGroup>
      )}
      {!!troubles && <Banner kind="error" icon="warning" text={troubles} />}
      {!isAhead && <Banner kind="warning" text={t('day_alarms.time_passed')} />}
      <Button wide title={t('day_alarms.save_time', { time })} disabled={!isAhead} onPress={save} />
    </>
  );
}

const styles = StyleSheet.create({
  when: { alignItems: 'center', gap: space.xs },
  time: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.xl,
    paddingVertical: space.m,
    borderRadius: radius.l,
  },
  digits: { fontVariant: ['tabular-nums'] },
  suggested: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: 40,
  },
});
