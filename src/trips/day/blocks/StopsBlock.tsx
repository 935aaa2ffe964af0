/*
 * Lists the stops of a day either as picture cards or as compact rows, with a button to switch.
 * Both share the page's selection with the map. Cards register their position for scrolling; rows
 * do not, and so a press on a row leads over to the cards.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { tonightIndexOf } from '@/trips/route/dayStay';
import { RoutePointsList } from '@/trips/route/RoutePointsList';
import { stopKeyOf } from '@/trips/store/stopKey';

import type { DayPage } from '../day.types';
import { dayTexts } from '../dayTexts';
import { StopCard } from './StopCard';

/** The stops in their order: with pictures, or as short rows for a quick look. */
export function StopsBlock({ page }: { page: DayPage }) {
  const t = useTexts(dayTexts);
  const { day, tripType, canEdit, selected, select, pictures, setPictures, placeStop } = page;
  const stops = day.destinations ?? [];
  // Below 0 when no stop is the place for the night. Stops after that place count one less, so
  // that it uses up no number: with it at index 2, the stop at index 3 gets 3 instead of 4, and
  // the one at index 4 gets 4.
  const tonight = tonightIndexOf(day, stops);
  // Selects exactly one stop, in the same shape a marker uses for several. A card inside a
  // selected group counts as selected too, so pressing it clears the whole group.
  const choose = (index: number) => select({ indices: [index], stops: [stops[index]] });
  return (
    <View style={styles.block}>
      <View style={styles.line}>
        <Text heading size="title" weight="bold" style={styles.title}>
          {t('trip.attractions_count', { count: stops.length })}
        </Text>
        <IconButton
          icon={pictures ? 'list' : 'image'}
          label={t(pictures ? 'day.show_list' : 'day.show_pictures')}
          onPress={() => setPictures(!pictures)}
        />
      </View>
      {pictures ? (
        stops.map((stop, index) => (
          <View key={`${stopKeyOf(stop) ?? stop.name}-${index}`} ref={placeStop(index)}>
            <StopCard
              stop={stop}
              index={index}
              count={stops.length}
              number={tonight >= 0 && index > tonight ? index : index + 1}
              tonight={index === tonight ? day : null}
              selected={!!selected?.indices.includes(index)}
              onPress={() => (selected?.indices.includes(index) ? select(null) : choose(index))}
            />
          </View>
        ))
      ) : (
        <RoutePointsList
          route={stops}
          dayItineraries={[day]}
          isInDayItinerary
          tripType={tripType}
          isOwner={canEdit}
          onPointClick={(index) => {
            // Selecting alone would not move the list. `showStop` then brings the pictures back
            // and scrolls to the card after a short wait.
            choose(index);
            page.showStop(index);
          }}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: space.l },
  line: { flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1 },
});
