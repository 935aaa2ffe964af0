import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { FoldingTitle } from '@/core/ui/FoldingTitle';
import { space } from '@/core/ui/scale';
import { StopCard } from '@/place/card/StopCard';
import { stopsOfDay } from '@/place/shownStop';

import type { DayPage } from '../day.types';
import { dayTexts } from '../dayTexts';

/** The stops in their order, with all that the trip knows of them. */
export function StopsBlock({ page }: { page: DayPage }) {
  const t = useTexts(dayTexts);
  const { day, address, canEdit, offline, selected, stopsOpen, setStopsOpen } = page;
  const { showOnMap, placeStop } = page;
  const stops = stopsOfDay(day);
  const title = t('trip.attractions_count', { count: stops.length });
  return (
    <View style={styles.block}>
      <FoldingTitle title={title} isOpen={stopsOpen} onToggle={() => setStopsOpen(!stopsOpen)} />
      {stopsOpen &&
        stops.map(({ key, stop, place }) => (
          <View key={key} ref={placeStop(place.index)}>
            <StopCard
              stop={stop}
              place={place}
              trip={address}
              offline={offline}
              canRecommend={canEdit && address.type === 'user_trip'}
              selected={!!selected?.indices.includes(place.index)}
              onShowOnMap={() => showOnMap(place.index)}
            />
          </View>
        ))}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: space.l },
});
