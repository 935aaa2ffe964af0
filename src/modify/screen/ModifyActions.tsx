import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { FloatingActionBackdrop } from '@/core/ui/FloatingActionBackdrop';
import { radius, space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { useTabClearance } from '@/core/ui/useLayout';
import { KeyboardStickyView } from '@/platform/screen/keyboard';

import { askToReset } from '../waiting/askToReset';
import { resetTexts } from '../waiting/resetTexts';
import { modifyTripTexts } from './modifyTripTexts';
import type { ModifyTrip } from './useModifyTrip';

const MAX_WIDTH = 480;

/** Sends the wishes, or keeps or drops what has become of them. */
export function ModifyActions({ page }: { page: ModifyTrip }) {
  const t = useTexts(modifyTripTexts, resetTexts);
  const { colors } = useColors();
  const clearance = useTabClearance(space.l);
  const { mode, doing, editor, notes, isLockedForEdits: isLocked } = page;
  if (!mode.cta) return null;
  const off = isLocked || page.isDimmed || page.behind || !!doing;

  // A disabled button is see-through, and the page runs on behind it.
  const ground = [styles.ground, { backgroundColor: colors.background }];
  return (
    <KeyboardStickyView
      offset={{ closed: 0, opened: clearance - space.m }}
      style={[styles.bar, { bottom: clearance }]}
    >
      <FloatingActionBackdrop extendBelow={clearance} />
      <View style={styles.buttons}>
        {mode.cta === 'save' && (
          <View style={ground}>
            <Button
              kind="secondary"
              title={t('modify.cta_reset')}
              busy={doing === 'reset'}
              disabled={off}
              onPress={() => askToReset(editor.reset)}
            />
          </View>
        )}
        <View style={[ground, styles.main]}>
          {mode.cta === 'save' ? (
            <Button
              wide
              icon={isLocked ? 'lock' : 'check'}
              title={t('modify.cta_save')}
              busy={doing === 'save'}
              disabled={off}
              onPress={editor.save}
            />
          ) : (
            <Button
              wide
              icon={isLocked ? 'lock' : 'sparkles'}
              title={t('modify.cta_update', { count: notes.count })}
              busy={doing === 'send'}
              disabled={off}
              onPress={editor.send}
            />
          )}
        </View>
      </View>
    </KeyboardStickyView>
  );
}

const styles = StyleSheet.create({
  bar: { position: 'absolute', start: 0, end: 0, paddingHorizontal: space.l },
  buttons: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: space.m,
    width: '100%',
    maxWidth: MAX_WIDTH,
    alignSelf: 'center',
  },
  ground: { borderRadius: radius.l },
  main: { flexGrow: 1, flexShrink: 1 },
});
