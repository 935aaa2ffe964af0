/*
 * Lays the button that starts planning over the bottom of its parent, on a backdrop. The parent
 * owns `planning`: while it is true the title changes and the button takes no press.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { FloatingActionBackdrop } from '@/core/ui/FloatingActionBackdrop';
import { readingWidth, space } from '@/core/ui/scale';
import { useKeyboardShown } from '@/core/ui/useKeyboardShown';
import { useTabClearance } from '@/core/ui/useLayout';

import { planTexts } from './planTexts';

/** Floats above the bottom tab, or on top of the keyboard. */
export function PlanButton({ planning, onPress }: { planning: boolean; onPress: () => void }) {
  const t = useTexts(planTexts);
  const aboveTab = useTabClearance(space.s);
  // The keyboard needs only a small gap above it; the tab's clearance would leave the button too
  // high.
  const bottom = useKeyboardShown() ? space.m : aboveTab;
  return (
    <View style={[styles.bar, { paddingBottom: bottom }]}>
      <FloatingActionBackdrop />
      <View style={styles.column}>
        <Button
          wide
          icon="send"
          title={t(planning ? 'trip.planning' : 'trip.plan_trip')}
          disabled={planning}
          onPress={onPress}
        />
      </View>
    </View>
  );
}

/**
 * `box-none` lets touches beside the button reach the content scrolled underneath.
 */
const styles = StyleSheet.create({
  bar: { position: 'absolute', bottom: 0, start: 0, end: 0, pointerEvents: 'box-none' },
  column: {
    width: '100%',
    maxWidth: readingWidth,
    alignSelf: 'center',
    paddingHorizontal: space.l,
  },
});
