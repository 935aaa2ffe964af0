/*
 * Shows a stop in little room. Name, facts and address are drawn by this code at once, while
 * photos, text and tags are children of `LateDetails`, which adds what is loaded later. The
 * address gets no `onPress` and so stays plain text. The text is cut to three lines, and
 * `onDetails` leads to the rest.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { ShownFrom } from '@/trips/copies/loadDetails';
import { TripTags } from '@/trips/tags/TripTags';

import { LateDetails } from './card/LateDetails';
import { PlacePhotos } from './photos/PlacePhotos';
import { stopCardTexts } from './stopCardTexts';
import { type ShownStop, textOf } from './shownStop';
import { StopAddress } from './StopAddress';
import { StopFacts } from './StopFacts';
import { StopName } from './StopName';

/**
 * How many tags are shown at most; `slice` keeps the first ones, in their order.
 */
const TAGS = 3;

interface Props extends ShownStop {
  /**
   * Its fields are spread into `LateDetails`; left out, it adds no props there.
   */
  from?: ShownFrom;
  /** Goes to where there is more of it. */
  onDetails?: () => void;
}

/** The card of a stop where there is little height: several of them find room in a sheet. */
export function StopSummary({ onDetails, from, ...shown }: Props) {
  // `shown` stays whole for the parts that need the place too; the stop alone is enough for the
  // rest.
  const { stop } = shown;
  const t = useTexts(stopCardTexts);
  const text = textOf(stop);
  return (
    <View style={styles.summary}>
      <View style={styles.line}>
        <View style={styles.fill}>
          <StopName {...shown} />
        </View>
        {onDetails && (
          <Pressable
            accessibilityRole="button"
            accessibilityLabel={t('stop_card.details_of', { name: stop.name ?? '' })}
            hitSlop={space.s}
            onPress={onDetails}
            style={styles.details}
          >
            <Text size="small" weight="medium" color="primary">
              {t('stop_card.details')}
            </Text>
            <Icon name="chevron-forward" size={16} color="primary" />
          </Pressable>
        )}
      </View>
      <StopFacts {...shown} />
      <StopAddress stop={stop} />
      <LateDetails brief {...shown} {...from}>
        <PlacePhotos strip photos={stop.photos_with_attribution} name={stop.name ?? ''} />
        {!!text && (
          <Text size="small" numberOfLines={3}>
            {text}
          </Text>
        )}
        {!!stop.focus_tags?.length && <TripTags tags={stop.focus_tags.slice(0, TAGS)} />}
      </LateDetails>
    </View>
  );
}

/**
 * `fill` lets the name take the free width, which keeps the details button at the end of the row.
 */
const styles = StyleSheet.create({
  summary: { gap: space.s },
  fill: { flex: 1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  details: { flexDirection: 'row', alignItems: 'center', minHeight: touch, gap: 2 },
});
