import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { UserTripView } from '@/trips/overview/UserTripView';

import { listTexts } from './listTexts';

/** The chosen trip. Another one needs another `key`. */
export function TripDetailColumn({ preferenceId }: { preferenceId: number | null }) {
  const t = useTexts(listTexts);
  if (preferenceId === null)
    return (
      <View style={styles.middle}>
        <EmptyState icon="map" title={t('my_trips.select_a_trip')} />
      </View>
    );
  return <UserTripView embedded preferenceId={preferenceId} />;
}

const styles = StyleSheet.create({ middle: { flex: 1, justifyContent: 'center' } });
