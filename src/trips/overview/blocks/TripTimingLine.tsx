/*
 * Adds a line to an undated trip of the user's own kind, with the month it is planned for and the
 * reason, if there is one. Without a month it draws nothing.
 */
import { StyleSheet, View } from 'react-native';

import type { Trip } from '@/records/trip';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { isUndatedPlan, plannedMonthOf } from '@/trips/store/tripKind';
import { monthName } from '@/trips/texts/monthName';
import { tripTimingTexts } from '@/trips/texts/tripTimingTexts';

/** When a plan without dates is meant for, and why. */
export function TripTimingLine({ trip }: { trip: Trip }) {
  const t = useTexts(tripTimingTexts);
  // The locale hook has to run before the early return below, as hooks must be called in the same
  // order on each render.
  const month = monthName(plannedMonthOf(trip), useLocale());
  if (trip.type !== 'user_trip' || !isUndatedPlan(trip) || !month) return null;
  // An empty reason on the trip gives way to that of the nested `trip`. One of blanks only is
  // trimmed to nothing and not shown.
  const reason = (trip.planned_reason || trip.trip?.planned_reason)?.trim();
  // Double asterisks mark the bold part: "For **May**" splits into "For ", "May" and "", and odd
  // indexes are set in bold.
  return (
    <View style={styles.line}>
      <Icon name="calendar" size={18} color="primary" />
      <View style={styles.words}>
        <Text size="small" color="textSecondary">
          {t('trip_timing.planned_for', { month })
            .split('**')
            .map((part, i) =>
              i % 2 ? (
                <Text key={i} size="small" weight="bold">
                  {part}
                </Text>
              ) : (
                part
              ),
            )}
        </Text>
        {!!reason && (
          <Text size="small" color="textSecondary">
            {reason}
          </Text>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: space.s, marginTop: space.l, marginHorizontal: space.l },
  words: { flex: 1 },
});
