import type { ReactNode, Ref } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '../texts/useTexts';
import { Button } from '../ui/Button';
import { radius, space } from '../ui/scale';
import { Text } from '../ui/Text';
import { useColors } from '../ui/useColors';

import { SpeakingNuvi } from './SpeakingNuvi';
import { tutorialTexts } from './tutorialTexts';
import { useSpoken } from './useSpoken';

/** How far the assistant looks over the card's edge. */
export const HEAD = 40;

const places = { start: 'flex-start', center: 'center', end: 'flex-end' } as const;
/** The name stands where the picture leaves room. */
const beside = { start: 'flex-end', center: 'center', end: 'flex-start' } as const;

type Props = {
  title: string;
  description: string;
  /** Such as "2/9". */
  counter?: string;
  /** In the middle it is larger, and the words are centred too. */
  picture: 'start' | 'center' | 'end';
  onSkip?: () => void;
  /** The buttons that lead on. */
  children: ReactNode;
  ref?: Ref<View>;
};

/** The assistant looks over the edge of a card and says what stands on it. */
export function NuviCard({ title, description, counter, picture, onSkip, children, ref }: Props) {
  const { colors } = useColors();
  const t = useTexts(tutorialTexts);
  const { said, rest } = useSpoken(description);
  const centred = picture === 'center';
  const size = centred ? 96 : 72;
  const align = centred ? 'center' : undefined;
  return (
    <View ref={ref} role="alertdialog" aria-label={title} tabIndex={-1} style={styles.frame}>
      <View
        style={[
          styles.card,
          { marginTop: centred ? size * 0.55 : HEAD, backgroundColor: colors.cardBackground },
          centred && { paddingTop: size * 0.45 + space.s },
        ]}
      >
        <View style={[styles.row, { justifyContent: beside[picture] }]}>
          <Text size="small" weight="bold" color="primary" maxFontSizeMultiplier={1.4}>
            Nuvi
          </Text>
          {!!counter && (
            <Text size="small" color="textSecondary" maxFontSizeMultiplier={1.4}>
              {counter}
            </Text>
          )}
        </View>
        <Text heading size="title" weight="bold" align={align} maxFontSizeMultiplier={1.4}>
          {title}
        </Text>
        {/* What is still to be said has its room already, so that the card keeps its size. */}
        <Text
          color="textSecondary"
          align={align}
          maxFontSizeMultiplier={1.4}
          accessibilityLabel={description}
        >
          {said}
          <Text style={styles.unsaid}>{rest}</Text>
        </Text>
        <View style={styles.buttons}>
          {onSkip && (
            <View style={styles.skip}>
              <Button small kind="quiet" title={t('tutorial.skip')} onPress={onSkip} />
            </View>
          )}
          {children}
        </View>
      </View>
      <View style={[styles.picture, { alignItems: places[picture] }]}>
        <SpeakingNuvi size={size} speaking={!!rest} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { width: '100%', outlineStyle: 'none' as 'solid' },
  card: {
    padding: space.l,
    gap: space.s,
    borderRadius: radius.xl,
    boxShadow: '0px 12px 40px rgba(0, 0, 0, 0.3)',
  },
  row: { flexDirection: 'row', gap: space.s },
  unsaid: { color: 'transparent' },
  buttons: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: space.s,
    paddingTop: space.s,
  },
  /** Its word begins where the others do. */
  skip: { marginStart: -space.l, marginEnd: 'auto' },
  picture: { position: 'absolute', top: 0, start: space.l, end: space.l, pointerEvents: 'none' },
});
