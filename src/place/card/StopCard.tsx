/*
 * Draws the large card of a stop: photos, name, facts and then the details. `StopCard` only wraps
 * `Shown` in a key made from the stop, so another stop mounts a new card with fresh state. `Shown`
 * keeps one thing itself, a corrected name, which `FixNameButton` delivers and `StopName`
 * displays. What the trip tells of the stop is passed as children to `LateDetails`, together with
 * the remaining props.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Card } from '@/core/ui/Card';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { TripTags } from '@/trips/tags/TripTags';

import { PlacePhotos } from '../photos/PlacePhotos';
import { stopCardKey, textOf } from '../shownStop';
import { StopAddress } from '../StopAddress';
import { StopFact, StopFacts } from '../StopFacts';
import { StopName } from '../StopName';
import { FixNameButton } from './FixNameButton';
import { LateDetails } from './LateDetails';
import { ShareButton } from './ShareButton';
import type { StopDetailsProps } from './StopDetails';

/**
 * The card supplies the children itself and has no brief form, so callers can set neither.
 */
interface Props extends Omit<StopDetailsProps, 'brief' | 'children'> {
  /** It stands out, as on the map. */
  selected?: boolean;
  onShowOnMap?: () => void;
}

/**
 * A stop shown large, wherever that is: its photos, all that is known of its place, and what others
 * say of it. `StopSummary` is its form for sheets.
 */
export const StopCard = (props: Props) => (
  // What was loaded, opened or written on the card belongs to one stop alone.
  <Shown key={stopCardKey(props.stop)} {...props} />
);

function Shown({ stop, place, selected = false, onShowOnMap, ...more }: Props) {
  const { colors } = useColors();
  // This replaces the name in the heading alone; the photos, the share button and the details go
  // on with the stop as it was passed in.
  const [fixedName, setFixedName] = useState<string | null>(null);
  const text = textOf(stop);
  return (
    <Card padded={false}>
      <PlacePhotos photos={stop.photos_with_attribution} name={stop.name ?? ''} />
      <View style={styles.words}>
        <View style={styles.head}>
          <View style={styles.name}>
            <StopName stop={fixedName ? { ...stop, name: fixedName } : stop} place={place} />
          </View>
          {!more.offline && <ShareButton stop={stop} />}
        </View>
        <FixNameButton stop={stop} onFixed={setFixedName} />
        <StopFacts stop={stop} place={place} />
        <LateDetails stop={stop} place={place} {...more}>
          {!!text && <Text size="small">{text}</Text>}
          {!!stop.focus_tags?.length && <TripTags tags={stop.focus_tags} />}
          {!!stop.note && <StopFact icon="edit" text={stop.note} />}
          <StopAddress stop={stop} onPress={onShowOnMap} />
        </LateDetails>
      </View>
      {selected && <View style={[styles.frame, { borderColor: colors.primary }]} />}
    </Card>
  );
}

/**
 * The frame lies over the card instead of being its border, so selecting a card doesn't move its
 * content. Without `pointerEvents: 'none'` it would catch the taps meant for what is beneath.
 */
const styles = StyleSheet.create({
  frame: {
    ...StyleSheet.absoluteFill,
    borderWidth: 3,
    borderRadius: radius.l + 4,
    pointerEvents: 'none',
  },
  words: { padding: space.l, gap: space.s },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  name: { flex: 1 },
});
