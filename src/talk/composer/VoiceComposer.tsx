import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { FloatingActionBackdrop } from '@/core/ui/FloatingActionBackdrop';
import { TABLET_MAX_FORM_WIDTH } from '@/core/ui/layout';
import { space } from '@/core/ui/scale';
import { KeyboardStickyView } from '@/platform/screen/keyboard';

import { ComposerField, type ComposerFieldProps, FIELD_HEIGHT } from './ComposerField';
import { ComposerStatus } from './ComposerStatus';

/** Above what lies below it: the tabs, or the keyboard. */
const GAP = space.s;

/** What the composer covers with one line in it, from `bottom` up. */
export const COMPOSER_HEIGHT = FIELD_HEIGHT + GAP;
/** What scrolls beneath the composer fades out above it. */
export const COMPOSER_FADE_HEIGHT = 40;

type Props = ComposerFieldProps & {
  /** Above the screen's edge, while the keyboard is closed. */
  bottom: number;
  status?: { text: string; tone: 'info' | 'error' } | null;
  /** Stands between the status and the field. */
  accessory?: ReactNode;
  /** Hears how much it covers, from `bottom` up. */
  onHeight?: (height: number) => void;
};

/** Where requests are written and spoken. It floats over the foot of the conversation. */
export function VoiceComposer({ bottom, status, accessory, onHeight, ...field }: Props) {
  return (
    <KeyboardStickyView
      offset={{ closed: 0, opened: bottom }}
      style={[styles.dock, { bottom: bottom + GAP }]}
    >
      <FloatingActionBackdrop fadeHeight={COMPOSER_FADE_HEIGHT} extendBelow={bottom + GAP} />
      <View
        style={styles.column}
        onLayout={({ nativeEvent }) => onHeight?.(nativeEvent.layout.height + GAP)}
      >
        {!!status?.text && <ComposerStatus {...status} />}
        {accessory}
        <ComposerField {...field} />
      </View>
    </KeyboardStickyView>
  );
}

const styles = StyleSheet.create({
  dock: { position: 'absolute', start: 0, end: 0, pointerEvents: 'box-none' },
  column: {
    width: '100%',
    maxWidth: TABLET_MAX_FORM_WIDTH,
    alignSelf: 'center',
    paddingHorizontal: space.l,
    gap: space.s,
    pointerEvents: 'box-none',
  },
});
