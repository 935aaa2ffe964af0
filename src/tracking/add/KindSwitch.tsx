import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { space } from '@/core/ui/scale';
import { KIND_ICONS } from '@/offers/watches/trackingKinds';
import { watchTexts } from '@/offers/watches/watchTexts';
import type { PriceTracking } from '@/records/priceTracking';

export type WatchKind = PriceTracking['kind'];

type Props<Kind extends WatchKind> = {
  kinds: readonly Kind[];
  /** Left out, each is a plain way to its form. */
  selected?: WatchKind;
  onPick: (kind: Kind) => void;
};

/** What a new watch is about. */
export function KindSwitch<Kind extends WatchKind>({ kinds, selected, onPick }: Props<Kind>) {
  const t = useTexts(watchTexts);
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
