import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { checkInTexts } from '@/safety/watch/checkInTexts';
import { openWatchOverMe } from '@/safety/watch/openWatchOverMe';
import type { DayItinerary } from '@/records/trip';
import { localToday } from '@/trips/facts/tripDates';

import type { Overview } from '../overview.types';

type Props = {
  page: Overview;
  atHand: {
    day: Pick<DayItinerary, 'recent_visited_location_updated_at' | 'recent_visited_location_sos'>;
  };
};

/** Leads to the signs of life and the call for help. */
export function CardCheckIn({ page, atHand }: Props) {
  const t = useTexts(checkInTexts);
  const { recent_visited_location_updated_at: at, recent_visited_location_sos: isSos } = atHand.day;
  const last = isSos ? null : at;
  const isDone = !!last && localToday(new Date(last)) === page.today;
  const look = page.isCallOpen
    ? ({ kind: 'end', icon: 'warning', title: t('sharing.sos_open') } as const)
    : ({
        kind: 'secondary',
        icon: isDone ? 'refresh' : 'shield',
        title: t(isDone ? 'sharing.check_in_again' : 'sharing.check_in'),
      } as const);
  return (
    <View style={styles.foot}>
      <Button small wide {...look} onPress={() => openWatchOverMe(page.trip)} />
    </View>
  );
}

const styles = StyleSheet.create({ foot: { paddingHorizontal: space.l, paddingBottom: space.m } });
