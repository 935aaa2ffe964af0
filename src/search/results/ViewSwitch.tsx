import { StyleSheet, View } from 'react-native';

import { defineTexts } from '@/core/texts/texts';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { FloatingActionBackdrop } from '@/core/ui/FloatingActionBackdrop';
import { radius, space } from '@/core/ui/scale';
import { useTabClearance } from '@/core/ui/useLayout';

const texts = defineTexts({
  'results.map': {
    en: 'Map',
    zh: '地图',
    es: 'Mapa',
    fr: 'Carte',
    ja: '地図',
    de: 'Karte',
    ko: '지도',
    ar: 'خريطة',
  },
  'results.list': {
    en: 'List',
    zh: '列表',
    es: 'Lista',
    fr: 'Liste',
    ja: 'リスト',
    de: 'Liste',
    ko: '목록',
    ar: 'قائمة',
  },
});

/** What a list leaves free for it at its end. */
export const VIEW_SWITCH_HEIGHT = 56;

type Props = { isMap: boolean; onChange: (isMap: boolean) => void };

/** Floats over results, and leads from their list to the map and back. */
export function ViewSwitch({ isMap, onChange }: Props) {
  const t = useTexts(texts);
  const bottom = useTabClearance();
  return (
    <View style={[styles.place, { bottom }]}>
      <FloatingActionBackdrop extendBelow={bottom} />
      <View style={styles.button}>
        <Button
          icon={isMap ? 'list' : 'map'}
          title={t(isMap ? 'results.list' : 'results.map')}
          onPress={() => onChange(!isMap)}
          testID="results-view-switch"
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  place: {
    position: 'absolute',
    start: 0,
    end: 0,
    alignItems: 'center',
    padding: space.xs,
    pointerEvents: 'box-none',
  },
  button: { borderRadius: radius.l, boxShadow: '0px 4px 16px rgba(0, 0, 0, 0.25)' },
});
