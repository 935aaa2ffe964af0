import { StyleSheet, View } from 'react-native';

import { offlineLabel } from '@/saving/offlineLabel';
import { offlineTexts } from '@/saving/offlineTexts';
import { useOfflineMode } from '@/saving/useOfflineMode';
import { useTexts } from '@/core/texts/useTexts';
import type { MenuItem } from '@/core/ui/Menu';
import { MenuButton } from '@/core/ui/MenuButton';
import { space } from '@/core/ui/scale';

import type { Overview } from '../overview.types';
import { menuTexts } from './menuTexts';
import { OfflinePill } from './OfflinePill';
import { useServerUpdate } from './useServerUpdate';

/** What can be done with the trip as a whole, behind a button in its title row. */
export function TripMenu({ overview }: { overview: Overview }) {
  const { trip, tripType } = overview;
  const t = useTexts(menuTexts, offlineTexts);
  const serverUpdatedAt = useServerUpdate(overview);
  const offline = useOfflineMode(
    {
      id: trip.id,
      type: tripType,
      name: trip.name || trip.region,
      userId: trip.user_id,
      shareToken: trip.share_token,
    },
    { serverUpdatedAt },
  );

  const actions: MenuItem[] = [
    {
      key: 'offline',
      label: offlineLabel(t, offline.status, offline.percent),
      icon: offline.isOfflineMode ? 'cloud-check' : 'cloud-download',
      color: offline.isOfflineMode ? 'priceLowest' : undefined,
      disabled: offline.status === 'checking',
      onPress: offline.toggle,
    },
  ];
  return (
    <View style={styles.row}>
      <OfflinePill status={offline.status} percent={offline.percent} onPress={offline.toggle} />
      <MenuButton
        kind={overview.isUnderBar ? 'floating' : 'plain'}
        label={t('sharing.more_actions')}
        items={actions}
        onOpen={offline.refresh}
      />
      {offline.sheet}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s },
});
