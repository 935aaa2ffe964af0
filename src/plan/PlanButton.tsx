import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { FloatingActionBackdrop } from '@/core/ui/FloatingActionBackdrop';
import { radius, readingWidth, space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { useKeyboardShown } from '@/core/ui/useKeyboardShown';
import { useTabClearance } from '@/core/ui/useLayout';

import { planTexts } from './planTexts';

type Props = { planning: boolean; onPress: () => void; maxWidth: number };

/** Floats above the bottom tab, or on top of the keyboard. */
export function PlanButton({ planning, onPress, maxWidth }: Props) {
  const t = useTexts(planTexts);
  const { colors } = useColors();
  const aboveTab = useTabClearance(space.s);
  const bottom = useKeyboardShown() ? space.m : aboveTab;
  return (
    <View style={[styles.bar, { paddingBottom: bottom }]}>
      <FloatingActionBackdrop />
      <View style={[styles.column, { maxWidth }]}>
        <View style={maxWidth > readingWidth && styles.atEnd}>
          {/* A button that is off lets through what lies under it. */}
          <View style={[styles.ground, { backgroundColor: colors.background }]}>
            <Button
              wide
              icon="send"
              title={t(planning ? 'trip.planning' : 'trip.plan_trip')}
              disabled={planning}
              onPress={onPress}
            />
          </View>
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { position: 'absolute', bottom: 0, start: 0, end: 0, pointerEvents: 'box-none' },
  column: {
    width: '100%',
    alignSelf: 'center',
    paddingHorizontal: space.l,
    pointerEvents: 'box-none',
  },
  ground: { borderRadius: radius.l },
  atEnd: { width: '50%', alignSelf: 'flex-end', paddingStart: space.m },
});
