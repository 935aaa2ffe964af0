import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Card } from '@/core/ui/Card';
import { IconButton } from '@/core/ui/IconButton';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useTablet } from '@/core/ui/useLayout';
import type { DayItinerary, Photo, RoutePoint } from '@/records/trip';

import type { FilmPlayer } from '../engine/film.types';
import { filmStory } from '../engine/filmStory';
import { filmTexts } from './filmTexts';
import { StopPhotos } from './StopPhotos';
import { stopWords } from './stopWords';
import { WayThere } from './WayThere';

interface Props {
  player: FilmPlayer;
  /** All of the trip. */
  days: DayItinerary[];
  photosOf: (stop: RoutePoint) => Photo[];
  isFolded?: boolean;
  /** Absent where it can't be folded away. */
  onFold?: (fold: boolean) => void;
}

/** Where the film has come to: the day, the stop and its pictures. */
export function DayCard({ player, days, photosOf, isFolded = false, onFold }: Props) {
  const t = useTexts(filmTexts, commonTexts);
  const state = useStore(player);
  const { isLandscape } = useTablet();
  const { film, stop } = state;
  if (isFolded && onFold)
    return (
      <View style={styles.folded}>
        <IconButton
          kind="floating"
          icon="chevron-up"
          label={t('trip.expand_footer')}
          onPress={() => onFold(false)}
        />
      </View>
    );

  const at = Math.max(stop, 0);
  const { dayNumber, dayName, current } = filmStory(film, at, days);
  const day = [dayNumber && t('trip.day_count', { current: dayNumber }), dayName];
  const name = current ? stopWords(current) : t('trip.animation_no_stops');
  const photos = current && <StopPhotos photos={photosOf(film.stops[at].point)} />;
  return (
    <Card style={styles.card}>
      <View style={styles.words}>
        <Text size="small" weight="medium" color="textSecondary" numberOfLines={1}>
          {day.filter(Boolean).join(' · ')}
        </Text>
        {!!name && (
          <Text weight="bold" numberOfLines={isLandscape ? 1 : 2} testID="film-stop">
            {name}
          </Text>
        )}
        <WayThere state={state} />
        {!isLandscape && photos}
      </View>
      {isLandscape && <View style={styles.beside}>{photos}</View>}
      {onFold && (
        <IconButton
          icon="chevron-down"
          label={t('trip.minimize_footer')}
          onPress={() => onFold(true)}
        />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  folded: { flexGrow: 1, alignItems: 'flex-end' },
  card: { flexGrow: 1, flexShrink: 1, flexDirection: 'row', alignItems: 'flex-start' },
  words: { flex: 1, minWidth: 0 },
  beside: { maxWidth: '40%', marginStart: space.s },
});
