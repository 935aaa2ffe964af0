import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { space } from '@/core/ui/scale';
import { watchTexts } from '@/offers/watches/watchTexts';

export const ADD_WATCH_KINDS = ['flight', 'hotel', 'cruise'] as const;
export type WatchKind = (typeof ADD_WATCH_KINDS)[number];

const ICONS = { flight: 'plane', hotel: 'hotel', cruise: 'boat' } as const;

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
          icon={ICONS[kind]}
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
