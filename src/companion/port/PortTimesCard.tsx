/*
 * Shows when the ship arrives and when all must be aboard on one day, with a switch for the alarms
 * if the viewer owns the trip. The day's times are looked up in `info`, while the alarm hook
 * receives the whole of it because it arms the other days as well. A day with neither time renders
 * nothing, but the hook has run by then.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { AgencyDepartureInfo } from '@/records/trip';

import { LateAlarmsNote } from '../alarms/LateAlarmsNote';
import { portTexts } from './portTexts';
import { clockBefore, minutesOf, PORT_ALARM_LEADS } from './portTimes';
import { usePortAlarms } from './usePortAlarms';

interface Props {
  info: AgencyDepartureInfo;
  /** From 1. */
  dayNumber: number;
  tripId: number;
  /**
   * Turns day numbers into dates. Without it no alarm can be built.
   */
  fromDate: string | null | undefined;
  /**
   * False still shows the times, but no alarms are armed or offered.
   */
  owner: boolean;
}

/** When the ship comes and goes on a day. Calls the trip's owner back in time, on every day of it. */
export function PortTimesCard({ info, dayNumber, tripId, fromDate, owner }: Props) {
  const t = useTexts(portTexts);
  // Has to stay above the early return, since hooks must run in the same order on every render.
  // Passing null switches it off for anyone but the owner without skipping the call.
  const { enabled, isExact, toggle } = usePortAlarms(owner ? tripId : null, fromDate, info);
  // A missing table or day falls back to an empty object, so all three are undefined and the card
  // returns null below.
  const { port, arrive, all_aboard } = info.port_times?.[dayNumber] ?? {};
  if (!arrive && !all_aboard) return null;
  const zone = info.ship_time_zone;
  const where = [
    port && t('agency_tools.port.in_port', { port }),
    zone && t('agency_tools.port.ship_time', { zone }),
  ].filter(Boolean);
  // The clock times named in the banner: 16:00 and 17:00 for a ship that wants all aboard at
  // 17:30. The empty fallback just keeps the call valid, as the banner isn't drawn without a
  // readable time.
  const [first, second] = PORT_ALARM_LEADS.map((lead) => clockBefore(all_aboard ?? '', lead));
  // A time that can't be read rings nothing, and nothing may be promised for it.
  const hasAlarms = owner && minutesOf(all_aboard) !== null;
  // The banner waits until `enabled` is known, so the switch never shows a guessed position first.
  // The note on late alarms needs them to be on and the phone unable to ring exactly.
  return (
    <Card style={styles.card}>
      {where.length > 0 && (
        <View style={styles.where}>
          <Icon name="boat" size={18} color="textSecondary" />
          <Text size="small" color="textSecondary" style={styles.words}>
            {where.join(' · ')}
          </Text>
        </View>
      )}
      <View style={styles.times}>
        {!!arrive && (
          <View accessible style={styles.words}>
            <Text size="small" color="textSecondary">
              {t('agency_tools.port.arrive')}
            </Text>
            <Text size="large" weight="bold">
              {arrive}
            </Text>
          </View>
        )}
        {!!all_aboard && (
          <View accessible style={styles.words}>
            <Text size="small" color="textSecondary">
              {t('agency_tools.port.all_aboard')}
            </Text>
            <Text size="large" weight="bold" color="warningText">
              {all_aboard}
            </Text>
          </View>
        )}
      </View>
      {hasAlarms && enabled !== null && (
        <Banner
          kind="warning"
          icon={enabled ? 'bell' : 'bell-off'}
          text={t(`agency_tools.port.alarms_${enabled ? 'on' : 'off'}`, { first, second })}
        >
          <Button
            small
            kind="secondary"
            title={t(`agency_tools.port.turn_${enabled ? 'off' : 'on'}`)}
            onPress={toggle}
          />
        </Banner>
      )}
      {hasAlarms && enabled && !isExact && <LateAlarmsNote />}
    </Card>
  );
}

/**
 * `words` is shared: it lets the line about the port fill its row and gives the two times equal
 * halves of theirs.
 */
const styles = StyleSheet.create({
  card: { gap: space.m },
  where: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  times: { flexDirection: 'row', gap: space.l },
  words: { flex: 1 },
});
