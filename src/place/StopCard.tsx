/*
 * Lays out the large card of a stop: its picture, name, facts, text, tags, note, address and a
 * button for navigation. Parts without data are left out. The props of `ShownStop` are passed on
 * whole to `StopName` and `StopFacts`, so these two see the same stop and place.
 */
import { StyleSheet, View } from 'react-native';

import { Card } from '@/core/ui/Card';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { NavigateButton } from '@/maps/handOff/NavigateButton';
import { Picture } from '@/platform/pictures';
import { photoOf } from '@/trips/facts/dayPhotos';
import { TripTags } from '@/trips/tags/TripTags';

import { StopAddress } from './StopAddress';
import { StopFact, StopFacts } from './StopFacts';
import { StopName } from './StopName';
import { type ShownStop, textOf } from './shownStop';

interface Props extends ShownStop {
  /** It stands out, as on the map. */
  selected?: boolean;
  /**
   * Handed to `StopAddress`, which becomes a button only when this is given.
   */
  onShowOnMap?: () => void;
}

/** A stop as something to look forward to, and where it is. `StopSummary` is its form for sheets. */
export function StopCard({ selected = false, onShowOnMap, ...shown }: Props) {
  const { stop } = shown;
  const { colors } = useColors();
  const photo = photoOf(stop);
  const text = textOf(stop);
  return (
    <Card padded={false}>
      {photo && <Picture uri={photo.uri} alt="" style={styles.picture} />}
      <View style={styles.words}>
        <StopName {...shown} />
        <StopFacts {...shown} />
        {!!text && <Text size="small">{text}</Text>}
        {!!stop.focus_tags?.length && <TripTags tags={stop.focus_tags} />}
        {!!stop.note && <StopFact icon="edit" text={stop.note} />}
        <StopAddress stop={stop} onPress={onShowOnMap} />
        <NavigateButton stop={stop} />
      </View>
      {selected && <View style={[styles.frame, { borderColor: colors.primary }]} />}
    </Card>
  );
}

/**
 * The frame lies over the finished card, so selecting it doesn't shift the content. Without
 * `pointerEvents: 'none'` it would take the presses meant for the buttons beneath it.
 */
const styles = StyleSheet.create({
  frame: {
    ...StyleSheet.absoluteFill,
    borderWidth: 3,
    borderRadius: radius.l + 4,
    pointerEvents: 'none',
  },
  picture: { height: 150 },
  words: { padding: space.l, gap: space.s },
});
