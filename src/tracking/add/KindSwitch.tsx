import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { space } from '@/core/ui/scale';
import { KIND_ICONS } from '@/offers/trackings/trackingKinds';
import { trackedOfferTexts } from '@/offers/trackings/trackedOfferTexts';
import type { PriceTracking } from '@/records/priceTracking';

export type TrackingKind = PriceTracking['kind'];

type Props<Kind extends TrackingKind> = {
  kinds: readonly Kind[];
  /** Left out, each is a plain way to its form. */
  selected?: TrackingKind;
  onPick: (kind: Kind) => void;
};

/** What a new tracking is about. */
export function KindSwitch<Kind extends TrackingKind>({ kinds, selected, onPick }: Props<Kind>) {
  const t = useTexts(trackedOfferTexts);
  return (
    <View style={styles.kinds}>
      {kinds.map((kind) => (
        <Chip
          key={kind}
          role="radio"
          icon={KIND_ICONS[kind]}
          title={t(`trip_trackings.kind_${kind}`)}
          selected={selected && kind === selected}
          onPress={() => onPick(kind)}
          style={styles.kind}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  kinds: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  kind: { flexGrow: 1, paddingHorizontal: space.m },
});
