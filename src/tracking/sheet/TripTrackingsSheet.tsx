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
import type { TrackingChip } from '@/offers/trackings/trackingChips';
import { TRIP_TRACKING_KINDS } from '@/offers/trackings/trackingKinds';
import type { PriceTracking } from '@/records/priceTracking';

import { AddPriceWatchSheet } from '../add/AddPriceWatchSheet';
import { addTexts } from '../add/addTexts';
import { EditTrackingSheet } from '../add/EditTrackingSheet';
import { KindSwitch } from '../add/KindSwitch';
import type { TrackedTrip } from '../add/tripPresets';
import { TrackingCard } from '../list/TrackingCard';
import { TrackingGroup } from '../list/TrackingGroup';
import { sheetTexts } from './sheetTexts';
import { useSheetTrackings } from './useSheetTrackings';

type TripTrackingsAction =
  | { type: 'add'; kind: (typeof TRIP_TRACKING_KINDS)[number] }
  /** Opens the form of the tracking with this id. */
  | { type: 'edit'; id: number };

type Props = {
  trip: TrackedTrip;
  /** What the sheet is opened for. Without it, to look at the trackings. */
  initialAction?: TripTrackingsAction | null;
  /** Hears of the trip's trackings whenever they are others. */
  onTrackingsChanged?: (chips: TrackingChip[]) => void;
};

/** The tracked prices of one trip: to look at, to change, and to add to. */
export function TripTrackingsSheet({
  visible,
  onClose,
  ...content
}: Props & { visible: boolean; onClose: () => void }) {
  const t = useTexts(sheetTexts);
  return (
    <BottomSheet visible={visible} title={t('trip_trackings.title')} onClose={onClose}>
      <TripTrackings key={content.trip.id} {...content} />
    </BottomSheet>
  );
}

function TripTrackings({ trip, initialAction = null, onTrackingsChanged }: Props) {
  const t = useTexts(sheetTexts, addTexts);
  const { trackings, entries, best, context, isLoaded, error, reload } = useSheetTrackings(
    trip.id,
    onTrackingsChanged,
  );
  const { colors } = useColors();
  const [first] = useState(initialAction);
  const [action, setAction] = useState(first);
  const edited = action?.type === 'edit' && trackings.find(({ id }) => id === action.id);
  // What the sheet was opened for needs what the backend knows of the trip. A press does without.
  const canAdd = isLoaded || (!!error && action !== first);
  const end = () => setAction(null);
  const card = (tracking: PriceTracking) => (
    <TrackingCard
      key={tracking.id}
      tracking={tracking}
      tripId={trip.id}
      best={best}
      // The cabin of a cruise is chosen on its page.
      onEdit={
        tracking.kind === 'cruise' ? undefined : () => setAction({ type: 'edit', id: tracking.id })
      }
    />
  );
  return (
    <View style={styles.content}>
      <Text color="textSecondary">{t('trip_trackings.subtitle')}</Text>
      {!!error && <ErrorNotice text={getNetworkErrorMessage(error)} onRetry={reload} />}
      {!isLoaded && !error && !trackings.length && <Skeleton height={130} radius={radius.l} />}
      {isLoaded && !trackings.length && <Text>{t('trip_trackings.empty')}</Text>}
      {entries.length > 0 && (
        // The ground that cards stand out from.
        <View style={[styles.trackings, { backgroundColor: colors.background }]}>
          {entries.map(({ group, rows }) =>
            group ? (
              <TrackingGroup key={group.key} group={group} trackings={rows}>
                {rows.map(card)}
              </TrackingGroup>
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
        <KindSwitch
          kinds={TRIP_TRACKING_KINDS}
          onPick={(kind) => setAction({ type: 'add', kind })}
        />
      </View>
      <AddPriceWatchSheet
        visible={action?.type === 'add' && canAdd}
        initialKind={action?.type === 'add' ? action.kind : 'flight'}
        trip={{ ...trip, context }}
        onClose={end}
      />
      <EditTrackingSheet
        tracking={edited && edited.kind !== 'cruise' ? edited : null}
        trip={{ ...trip, context }}
        onClose={end}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  content: { gap: space.l },
  trackings: { gap: space.m, marginHorizontal: -space.xl, padding: space.l },
  add: { gap: space.m },
});
