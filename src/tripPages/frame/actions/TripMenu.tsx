import { StyleSheet, View } from 'react-native';

import { space } from '@/core/ui/scale';
import type { Trip } from '@/records/trip';
import { useOfflineMode } from '@/saving/useOfflineMode';
import { useCloneTrip } from '@/sharing/useCloneTrip';
import { countriesOf } from '@/trips/facts/tripCountries';
import { allDaysOf } from '@/trips/facts/tripDays';

import type { BlockProps } from '../tripPage.types';
import type { ActionPage } from './action.types';
import { ActionMenu } from './ActionMenu';
import { OfflinePill } from './OfflinePill';
import { tripActions } from './tripActions';

type Props = BlockProps<Omit<ActionPage, 'copying' | 'saving'>>;

function MenuOf({ trip, page, buttonKind }: Props & { trip: Trip }) {
  const { id, user_id: userId, share_token: shareToken } = trip;
  const copying = useCloneTrip();
  const saving = useOfflineMode(
    { id, type: page.tripType, userId, shareToken },
    {
      name: trip.name || trip.region,
      dayCount: allDaysOf(trip).length,
      to_date: trip.to_date,
      country_codes: countriesOf(trip),
      serverUpdatedAt: trip.updated_at,
    },
  );
  return (
    <View style={styles.row}>
      <OfflinePill status={saving.status} percent={saving.percent} onPress={saving.toggle} />
      <ActionMenu
        page={{ ...page, copying, saving }}
        buttonKind={buttonKind}
        actions={tripActions}
        onOpen={saving.refresh}
      />
      {saving.sheet}
    </View>
  );
}

/** What can be done with the trip as a whole, and how far it is saved. */
export const TripMenu = (props: Props) =>
  props.page.trip && <MenuOf key={props.page.trip.id} trip={props.page.trip} {...props} />;

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s },
});
