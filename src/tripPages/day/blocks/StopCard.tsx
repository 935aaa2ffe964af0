import { Pressable, StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { Icon, type IconName } from '@/core/ui/Icon';
import { radius, space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { Picture } from '@/platform/pictures';
import type { DayItinerary, TripStop } from '@/records/trip';
import { photoOf } from '@/trips/facts/dayPhotos';
import { stayOf } from '@/trips/facts/dayStay';
import { RouteBadge, TonightBadge } from '@/itinerary/RouteBadge';
import { getMarkerColor } from '@/maps/view/getMarkerColor';
import { stayTexts } from '@/itinerary/stayTexts';
import { stayChip } from '@/itinerary/stayView';
import { TonightChip } from '@/itinerary/TonightChip';

import { dayTexts } from '../dayTexts';
import { openingTimeOf } from '@/trips/facts/openingTime';
import { stopKindOf } from '@/trips/words/stopKind';
import { stopKindTexts } from '@/trips/words/stopKindTexts';

type Props = {
  stop: TripStop;
  index: number;
  count: number;
  /** Without the night's stay, which has no number. */
  number: number;
  /** The day, when the stop is its night's stay. */
  tonight: DayItinerary | null;
  selected: boolean;
  onShowOnMap: () => void;
};

function Fact({ icon, text }: { icon: IconName; text: string }) {
  return (
    <View style={styles.fact}>
      <Icon name={icon} size={15} color="textSecondary" />
      <Text size="small" color="textSecondary" style={styles.shrink}>
        {text}
      </Text>
    </View>
  );
}

/** A stop as something to look forward to, and where it is. */
export function StopCard({ stop, index, count, number, tonight, selected, onShowOnMap }: Props) {
  const t = useTexts(dayTexts, stopKindTexts, stayTexts, commonTexts);
  const { colors } = useColors();
  const photo = photoOf(stop);
  const kind = stopKindOf(stop);
  const opening = openingTimeOf(stop);
  const text = stop.description || stop.editorial_summary || stop.review_summary;
  const where = stop.formatted_address || stop.place_name;
  return (
    <Card padded={false}>
      {photo && <Picture uri={photo.uri} alt="" style={styles.picture} />}
      <View style={styles.words}>
        <View
          accessible
          accessibilityLabel={
            tonight
              ? t('common.labelled', { label: t('stay.tonight'), text: stop.name })
              : `${number}. ${stop.name}`
          }
          style={styles.line}
        >
          {tonight ? (
            <TonightBadge />
          ) : (
            <RouteBadge fill={getMarkerColor(index, count)} number={number} />
          )}
          <Text weight="bold" style={styles.name}>
            {stop.name}
          </Text>
        </View>
        <View style={styles.facts}>
          <Fact icon={kind.icon} text={t(kind.text)} />
          {opening && <Fact icon="clock" text={t('day.opens_at', { time: opening })} />}
        </View>
        {tonight && <TonightChip chip={stayChip(stayOf(tonight))} />}
        {!!text && <Text size="small">{text}</Text>}
        {!!stop.note && <Fact icon="edit" text={stop.note} />}
        {!!where && (
          <Pressable
            accessibilityRole="button"
            accessibilityLabel={t('day.show_on_map', { name: stop.name })}
            onPress={onShowOnMap}
            style={[styles.fact, styles.where]}
          >
            <Icon name="pin" size={15} color="link" />
            <Text size="small" weight="medium" color="link" style={styles.shrink}>
              {where}
            </Text>
          </Pressable>
        )}
      </View>
      {selected && <View style={[styles.frame, { borderColor: colors.primary }]} />}
    </Card>
  );
}

const styles = StyleSheet.create({
  frame: {
    ...StyleSheet.absoluteFill,
    borderWidth: 3,
    borderRadius: radius.l + 4,
    pointerEvents: 'none',
  },
  picture: { height: 150 },
  words: { padding: space.l, gap: space.s },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  name: { flex: 1 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.l, rowGap: space.xs },
  fact: { flexDirection: 'row', alignItems: 'center', gap: 6, maxWidth: '100%' },
  shrink: { flexShrink: 1 },
  where: { alignSelf: 'flex-start', minHeight: touch, marginBottom: -space.s },
});
