import { StyleSheet, View } from 'react-native';

import { useTripDownload } from '@/saving/useTripDownload';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Facts } from '@/core/ui/Facts';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { useAfterSheet } from '@/core/ui/useAfterSheet';
import { useNetworkState } from '@/core/ui/useNetworkState';
import type { TripListItem } from '@/records/trip';
import { useIsCallOpen } from '@/safety/watch/openCalls';

import { cardTexts } from '../card/cardTexts';
import { useOfflineCopy } from '../card/OfflineState';
import { useTripFacts } from '../card/useTripFacts';
import { ownTrip } from '../ownTrip';
import { type TripAction, type TripActionHost, tripActions } from './tripActions';

const GROUPS = [
  { key: 'trip', label: 'my_trips.sheet_group_trip' },
  { key: 'share', label: 'common.share' },
  { key: 'private', label: 'my_trips.sheet_group_private' },
  { key: 'end', label: null },
] as const;

type Props = {
  trip: TripListItem;
  visible: boolean;
  onClose: () => void;
  host: TripActionHost;
};

export function TripActionsSheet({ trip, visible, onClose, host }: Props) {
  const t = useTexts(cardTexts, commonTexts);
  const { range, days, travelers } = useTripFacts(trip);
  const { entry } = useTripDownload({ id: trip.id, type: 'user_trip' });
  const { label: offlineCopy } = useOfflineCopy({ trip, download: entry ?? undefined });
  const isCallOpen = useIsCallOpen(ownTrip(trip));
  const words = { t, offlineCopy, isCallOpen };
  const { online } = useNetworkState();
  const afterSheet = useAfterSheet();
  const choose = (action: TripAction) => {
    onClose();
    afterSheet(() => action.run(trip, host));
  };
  return (
    <BottomSheet visible={visible} onClose={onClose} title={trip.name ?? ''}>
      <Facts size="small" color="textSecondary" facts={[range, days, travelers]} />
      <View style={styles.groups}>
        {GROUPS.map(({ key, label }) => {
          const own = tripActions.filter(
            ({ group, when }) => group === key && (!when || when(trip, online)),
          );
          if (!own.length) return null;
          return (
            <RowGroup key={key} title={label ? t(label) : undefined}>
              {own.map((action) => {
                const note = action.note?.(words);
                return (
                  <Row
                    key={action.key}
                    icon={action.icon}
                    title={action.label(words)}
                    note={note ? { text: note } : undefined}
                    danger={action.isDanger}
                    busy={!!action.isBusy?.(host)}
                    onPress={() => choose(action)}
                  />
                );
              })}
            </RowGroup>
          );
        })}
      </View>
    </BottomSheet>
  );
}

const styles = StyleSheet.create({ groups: { gap: space.l, marginTop: space.l } });
