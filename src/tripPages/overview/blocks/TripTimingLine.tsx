import { Pressable, StyleSheet, View } from 'react-native';

import type { Trip } from '@/records/trip';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { BoldWords } from '@/modify/basics/BoldWords';
import { useTripBasicsEditor } from '@/modify/basics/useTripBasicsEditor';
import { isUndatedPlan, plannedMonthOf } from '@/trips/facts/tripKind';
import { monthName } from '@/trips/words/monthName';
import { tripTimingTexts } from '@/trips/words/tripTimingTexts';

import type { Overview } from '../overview.types';

/** When a plan without dates is meant for, and why. Its owner can give it dates here. */
export function TripTimingLine({ page }: { page: Overview }) {
  const { trip, isOwner, offline, postPlan, reload } = page;
  const t = useTexts(tripTimingTexts);
  const month = monthName(plannedMonthOf(trip), useLocale());
  if (trip.type !== 'user_trip' || !isUndatedPlan(trip) || !month) return null;
  const reason = (trip.planned_reason || trip.trip?.planned_reason)?.trim();
  const canPickDates = isOwner && !offline && !postPlan.locked && !trip.agency_departure;
  return (
    <View style={styles.line}>
      <Icon name="calendar" size={18} color="primary" />
      <View style={styles.words}>
        <View style={styles.first}>
          <BoldWords size="small" text={t('trip_timing.planned_for', { month })} />
          {canPickDates && <PickDates trip={trip} onSaved={reload} />}
        </View>
        {!!reason && (
          <Text size="small" color="textSecondary">
            {reason}
          </Text>
        )}
      </View>
    </View>
  );
}

function PickDates({ trip, onSaved }: { trip: Trip; onSaved: () => void }) {
  const t = useTexts(tripTimingTexts);
  const { openDates, sheets } = useTripBasicsEditor({ trip, onTripUpdate: onSaved });
  return (
    <>
      <Text aria-hidden size="small" color="textSecondary">
        ·
      </Text>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={t('trip_timing.pick_dates')}
        hitSlop={{ top: 12, bottom: 12 }}
        onPress={openDates}
        style={styles.link}
      >
        <Text size="small" weight="medium" color="link">
          {t('trip_timing.pick_dates')}
        </Text>
        <Icon name="chevron-forward" size={15} color="link" />
      </Pressable>
      {sheets}
    </>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: space.s, marginTop: space.l, marginHorizontal: space.l },
  words: { flex: 1 },
  first: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 6 },
  link: { flexDirection: 'row', alignItems: 'center' },
});
