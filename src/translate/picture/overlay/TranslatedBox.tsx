/*
 * Draws one translation at the place worked out for it, as a button if it can be pressed and as a
 * plain labelled view if not. Both forms share the same style and content, so they look alike
 * apart from tint, border and shadow. Uncertain texts also get a dashed edge and a badge, and the
 * spoken label says so in words.
 */
import { Pressable, StyleSheet, Text as SystemText, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { WordsLayout } from '@/core/ui/PhysicalLayout';
import { useColors } from '@/core/ui/useColors';
import type { TranslatedTextBlock } from '@/translate/kept/pictureResult.types';
import { LanguageText } from '@/translate/lines/LanguageText';

import { boxColors, UNSURE_COLOR, UNSURE_ON_COLOR } from './boxColors';
import { overlayTexts } from './overlayTexts';
import type { PlacedTranslation } from './translatedPhoto';

/**
 * The index is left out because the overlay has already used it to find the block and to bind
 * onPress.
 */
type Props = Omit<PlacedTranslation, 'index'> & {
  block: TranslatedTextBlock;
  /** Of the translation. */
  language: string;
  /** Of the view. */
  width: number;
  onPress?: () => void;
};

/** A translation on the photo, on the colour behind the printed text. */
export function TranslatedBox({ block, text, padding, place, language, width, onPress }: Props) {
  const t = useTexts(overlayTexts);
  const { colors } = useColors();
  const { background, uncertain } = block;
  // The tint is passed only for a box that can be pressed. The ink is chosen for the tinted
  // ground, so it must come from the same call as the fill.
  const { fill, ink } = boxColors(background, onPress ? colors.primary : null);
  // The anchored side stays put while the box takes the width of its text. Anchored right, the
  // distance from the right edge is needed: in a view of 360, a box at 200 that is 100 wide gets
  // an end of 60. Start has to mean left here, so the parent must not mirror its layout.
  const side =
    place.anchor === 'left' ? { start: place.left } : { end: width - place.left - place.width };
  const label = uncertain ? `${text}, ${t('picture_translate.may_be_inaccurate')}` : text;
  // Limits are set instead of a fixed size, because the real width of the letters can differ from
  // the one reckoned.
  const { minWidth, maxWidth, minHeight, maxHeight, fontSize, lineHeight } = place;
  // The shadow sets off a box whose ground colour is unknown; one that can be pressed has a border
  // for that.
  const style = [
    styles.box,
    side,
    { top: place.top, minWidth, maxWidth, minHeight, maxHeight, backgroundColor: fill },
    !background && !onPress && styles.lifted,
  ];
  // The border colour gets B3 appended as its opacity, about 70%, which works only while the
  // theme's primary colour is written with six hex digits.
  const content = (
    <>
      <WordsLayout style={{ paddingHorizontal: padding }}>
        <LanguageText
          language={language}
          weight="medium"
          lightColor={ink}
          darkColor={ink}
          // The box was laid out for this size.
          maxFontSizeMultiplier={1}
          numberOfLines={place.numberOfLines}
          style={[styles.text, { fontSize, lineHeight }]}
        >
          {text}
        </LanguageText>
      </WordsLayout>
      {(onPress || uncertain) && (
        <View
          style={[styles.edge, { borderColor: `${colors.primary}B3` }, uncertain && styles.unsure]}
        />
      )}
      {uncertain && (
        <View style={styles.badge} aria-hidden importantForAccessibility="no-hide-descendants">
          <SystemText allowFontScaling={false} style={styles.mark}>
            !
          </SystemText>
        </View>
      )}
    </>
  );
  // Grouped as one accessible element, so that a screen reader speaks the label once.
  if (!onPress)
    return (
      <View accessible accessibilityLabel={label} style={style}>
        {content}
      </View>
    );
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityHint={t('picture_translate.block_hint')}
      onPress={onPress}
      style={({ pressed }) => [style, pressed && styles.pressed]}
    >
      {content}
    </Pressable>
  );
}

/**
 * Half of it serves as the corner radius and as the outward offset, which makes a circle centred
 * on the end edge of the box.
 */
const BADGE = 18;

const styles = StyleSheet.create({
  box: { position: 'absolute', justifyContent: 'center', borderRadius: 3 },
  lifted: { boxShadow: '0px 1px 2px rgba(0, 0, 0, 0.25)' },
  // Lies over the box, so that its text keeps the room it was laid out for.
  edge: {
    ...StyleSheet.absoluteFill,
    borderRadius: 3,
    borderWidth: 1,
    pointerEvents: 'none',
  },
  unsure: { inset: -2, borderWidth: 2, borderStyle: 'dashed', borderColor: UNSURE_COLOR },
  pressed: { opacity: 0.6 },
  text: { includeFontPadding: false },
  badge: {
    position: 'absolute',
    // A little above the corner, so that the last letter can be read.
    top: -13,
    end: -BADGE / 2,
    width: BADGE,
    height: BADGE,
    borderRadius: BADGE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: UNSURE_COLOR,
    pointerEvents: 'none',
  },
  mark: { color: UNSURE_ON_COLOR, fontSize: 12, lineHeight: 15, fontWeight: '800' },
});
