import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { radius, space } from '@/core/ui/scale';
import { Skeleton } from '@/core/ui/Skeleton';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { TrackingChip } from '@/offers/watches/trackingChips';
import { TRIP_WATCH_KINDS } from '@/offers/watches/trackingKinds';
import type { PriceTracking } from '@/records/priceTracking';

import { AddPriceWatchSheet } from '../add/AddPriceWatchSheet';
import { addTexts } from '../add/addTexts';
import { EditWatchSheet } from '../add/EditWatchSheet';
import { KindSwitch } from '../add/KindSwitch';
import type { WatchedTrip } from '../add/tripPresets';
import { WatchCard } from '../list/WatchCard';
import { WatchGroup } from '../list/WatchGroup';
import { sheetTexts } from './sheetTexts';
import { useSheetWatches } from './useSheetWatches';

export type TripTrackingsAction =
  | { type: 'add'; kind: (typeof TRIP_WATCH_KINDS)[number] }
  /** Opens the form of the watch with this id. */
  | { type: 'edit'; id: number };

type Props = {
  trip: WatchedTrip;
  /** What the sheet is opened for. Without it, to look at the watches. */
  initialAction?: TripTrackingsAction | null;
  /** Hears of the trip's watches whenever they are others. */
  onTrackingsChanged?: (chips: TrackingChip[]) => void;
};

/** The watched prices of one trip: to look at, to change, and to add to. */
export function TripTrackingsSheet({
  visible,
  onClose,
  ...content
}: Props & { visible: boolean; onClose: () => void }) {
  const t = useTexts(sheetTexts);
  return (
    <BottomSheet visible={visible} title={t('trip_trackings.title')} onClose={onClose}>
      <TripWatches key={content.trip.id} {...content} />
    </BottomSheet>
  );
}

function TripWatches({ trip, initialAction = null, onTrackingsChanged }: Props) {
  const t = useTexts(sheetTexts, addTexts);
  const { watches, entries, context, isLoaded, error, reload } = useSheetWatches(
    trip.id,
    onTrackingsChanged,
  );
  const { colors } = useColors();
  const [first] = useState(initialAction);
  const [action, setAction] = useState(first);
  const edited = action?.type === 'edit' && watches.find(({ id }) => id === action.id);
  // What the sheet was opened for needs what the backend knows of the trip. A press does without.
  const canAdd = isLoaded || (!!error && action !== first);
  const end = () => setAction(null);
  const card = (watch: PriceTracking) => (
    <WatchCard
      key={watch.id}
      watch={watch}
      tripId={trip.id}
      // The cabin of a cruise is chosen on its page.
      onEdit={watch.kind === 'cruise' ? undefined : () => setAction({ type: 'edit', id: watch.id })}
    />
  );
  return (
    <View style={styles.content}>
      <Text color="textSecondary">{t('trip_trackings.subtitle')}</Text>
      {!!error && <ErrorNotice text={getNetworkErrorMessage(error)} onRetry={reload} />}
      {!isLoaded && !error && !watches.length && <Skeleton height={130} radius={radius.l} />}
      {isLoaded && !watches.length && <Text>{t('trip_trackings.empty')}</Text>}
      {entries.length > 0 && (
        // The ground that cards stand out from.
        <View style={[styles.watches, { backgroundColor: colors.background }]}>
          {entries.map(({ group, rows }) =>
            group ? (
              <WatchGroup key={group.key} group={group} watches={rows}>
                {rows.map(card)}
              </WatchGroup>
            ) : (
              card(rows[0])
            ),
          )}
        </View>
      )}
      <View style={styles.add}>
        <Text heading weight="bold">
          {t('trip_trackings.add_title')}
        </Text>
        <KindSwitch kinds={TRIP_WATCH_KINDS} onPick={(kind) => setAction({ type: 'add', kind })} />
      </View>
      <AddPriceWatchSheet
        visible={action?.type === 'add' && canAdd}
        initialKind={action?.type === 'add' ? action.kind : 'flight'}
        trip={{ ...trip, context }}
        onClose={end}
      />
      <EditWatchSheet watch={edited && edited.kind !== 'cruise' ? edited : null} onClose={end} />
    </View>
  );
}

const styles = StyleSheet.create({
  content: { gap: space.l },
  watches: { gap: space.m, marginHorizontal: -space.xl, padding: space.l },
  add: { gap: space.m },
});
