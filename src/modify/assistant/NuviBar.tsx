/*
 * Draws a one-line bar that repeats the status line it is given and calls `onBack` wherever it is
 * pressed. It keeps no state of its own: `line` and `done` come from the parent, and `done`
 * reaches both the picture and the moving text. For a screen reader the whole bar is one button,
 * named by the way back and the line.
 */
import { Pressable, StyleSheet } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { NUVI_FLOW_ACTIVITY } from '@/plan/nuvi/activity';
import { NuviLine } from '@/plan/nuvi/NuviLine';
import { NuviWorkPicture } from '@/plan/nuvi/NuviWorkPicture';

import { assistantTexts } from './assistantTexts';

/**
 * The bar's style takes its height from here, so a layout that reckons with this number stays in
 * step. Because the height is fixed, the text is held to one line and its scaling is capped.
 */
export const NUVI_BAR_HEIGHT = 40;

type Props = { line: string; done?: boolean; onBack: () => void };

/** Stays in sight at the top when the assistant's card is scrolled away, and leads back to it. */
export function NuviBar({ line, done = false, onBack }: Props) {
  const t = useTexts(assistantTexts);
  const { colors } = useColors();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${t('modify.nuvi_back')}: ${line}`}
      onPress={onBack}
      style={[
        styles.bar,
        { backgroundColor: colors.cardBackground, borderColor: colors.separator },
      ]}
    >
      <NuviWorkPicture activity={NUVI_FLOW_ACTIVITY.modify} size={26} still done={done} />
      <NuviLine
        line={line}
        working={!done}
        size="small"
        weight="medium"
        color="textSecondary"
        numberOfLines={1}
        maxFontSizeMultiplier={1.3}
        // The card says the same.
        aria-live="off"
        style={styles.line}
      />
      <Icon name="arrow-up" size={18} color="primary" />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    height: NUVI_BAR_HEIGHT,
    paddingHorizontal: space.l,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  line: { flex: 1 },
});
