import { StyleSheet, View } from 'react-native';

import { space } from '@/core/ui/scale';
import { useOfflineMode } from '@/saving/useOfflineMode';
import { allDaysOf } from '@/trips/facts/tripDays';

import { ActionMenu } from '../../frame/ActionMenu';
import type { BlockProps } from '../../frame/tripPage.types';
import type { Overview } from '../overview.types';
import { OfflinePill } from './OfflinePill';
import { tripActions } from './tripActions';

/** What can be done with the trip as a whole, and how far it is saved. */
export function TripMenu({ page, buttonKind }: BlockProps<Overview>) {
  const { trip, tripType } = page;
  const { id, user_id: userId, share_token: shareToken } = trip;
  const saving = useOfflineMode(
    { id, type: tripType, userId, shareToken },
    {
      name: trip.name || trip.region,
      dayCount: allDaysOf(trip).length,
      country_codes: trip.country_codes ?? trip.trip?.country_codes,
      serverUpdatedAt: trip.updated_at,
    },
  );
  return (
    <View style={styles.row}>
      <OfflinePill status={saving.status} percent={saving.percent} onPress={saving.toggle} />
      <ActionMenu
        page={{ ...page, saving }}
        buttonKind={buttonKind}
        actions={tripActions}
        onOpen={saving.refresh}
      />
      {saving.sheet}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s },
});
