import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import type { Trip } from '@/records/trip';
import { cruiseResultsRoute } from '@/search/criteria/cruiseResultsRoute';

import { LateTripTrackingsSheet } from './LateTripTrackingsSheet';
import { cruiseSearchFor } from './cruiseSearchFor';
import { tripWatchTexts } from './tripWatchTexts';

const KINDS = ['flight', 'hotel'] as const;

/** More prices to watch for a trip. */
export function AddWatches({ trip }: { trip: Trip }) {
  const t = useTexts(tripWatchTexts);
  const [shown, setShown] = useState<(typeof KINDS)[number] | null>(null);
  const [open, setOpen] = useState(false);
  return (
    <View style={styles.chips}>
      {KINDS.map((kind) => (
        <Chip
          key={kind}
          small
          icon="add"
          title={t(`trip_trackings.add_${kind}`)}
          onPress={() => {
            setShown(kind);
            setOpen(true);
          }}
        />
      ))}
      {trip.focus_tags?.includes('cruise') && (
        <Chip
          small
          icon="add"
          title={t('trip_trackings.add_cruise')}
          onPress={() => void pushOnce(cruiseResultsRoute(cruiseSearchFor(trip), trip.id))}
        />
      )}
      {shown && (
        <LateTripTrackingsSheet
          visible={open}
          onClose={() => setOpen(false)}
          trip={trip}
          initialAction={{ type: 'add', kind: shown }}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
