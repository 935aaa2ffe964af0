/*
 * Shows the photo of a result with its hint and badges, and holds what is open on it: the full
 * screen view or the details of one text. In a narrow layout a photo with placed texts can be
 * compared with its translation; otherwise the plain photo is a button that opens the full screen.
 * A pressed translation hands its index up to the panel, which passes it on to the detail sheet.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space, touch } from '@/core/ui/scale';
import type { PictureTranslationResult } from '@/translate/kept/pictureResult.types';

import { BlockDetailSheet, type ReadingProps } from './BlockDetailSheet';
import { ComparedPhoto } from './ComparedPhoto';
import { DrawnPhoto } from './DrawnPhoto';
import { FullscreenTranslationModal } from './FullscreenTranslationModal';
import { overlayTexts } from './overlayTexts';
import { PhotoTag } from './PhotoTag';
import { ResultBadges } from './ResultBadges';
import { isPositioned } from './translatedPhoto';
import { UnclearTextHint } from './UnclearTextHint';
import { usePhotoHeight } from './usePhotoHeight';

type Props = ReadingProps & {
  result: PictureTranslationResult;
  /** It fills its column, and the translated copy stands in the other one. */
  isWide?: boolean;
};

/** The photo of a result. What is open on it closes when another result comes. */
export const PictureImagePanel = (props: Props) => <Panel key={props.result.id} {...props} />;

/**
 * The key on the result's id mounts this anew for another result, which resets both states.
 * Without it, an index kept from the old result would point into the new one's blocks.
 */
function Panel({ result, isWide = false, ...reading }: Props) {
  const [isFullscreen, setFullscreen] = useState(false);
  // Null means that nothing is open. Test for null and not for a falsy value, as 0 is the first
  // block.
  const [opened, setOpened] = useState<number | null>(null);
  const expand = () => setFullscreen(true);
  // Both the full screen view and the sheet stay mounted while closed, and are steered by their
  // props alone.
  return (
    <View style={[styles.panel, isWide && styles.column]}>
      {isPositioned(result) && !isWide ? (
        <ComparedPhoto photo={result} onPressBlock={setOpened} onExpand={expand} />
      ) : (
        <PlainPhoto result={result} isWide={isWide} onPress={expand} />
      )}
      <UnclearTextHint result={result} onRetake={reading.onRetake} />
      <ResultBadges result={result} />
      <FullscreenTranslationModal
        visible={isFullscreen}
        onClose={() => setFullscreen(false)}
        result={result}
      />
      <BlockDetailSheet
        result={result}
        index={opened}
        onClose={() => setOpened(null)}
        {...reading}
      />
    </View>
  );
}

type PlainProps = { result: PictureTranslationResult; isWide: boolean; onPress: () => void };

/**
 * Used where the texts have no places, and in the wide layout. There, a photo with places is
 * tagged as the original, because the translated copy stands beside it.
 */
function PlainPhoto({ result, isWide, onPress }: PlainProps) {
  const t = useTexts(overlayTexts);
  // Read even in the wide layout, where it isn't used, because a hook must run on each render.
  const height = usePhotoHeight();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={t('picture_translate.expand')}
      onPress={onPress}
      style={isWide ? styles.column : { height }}
    >
      <DrawnPhoto uri={result.imageUri} style={styles.column}>
        {isPositioned(result) && (
          <PhotoTag text={t('picture_translate.compare_original')} side="start" />
        )}
        <View style={styles.expand}>
          <Icon name="expand" size={20} tint="#FFFFFF" />
        </View>
      </DrawnPhoto>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  panel: { gap: space.m },
  column: { flex: 1 },
  expand: {
    position: 'absolute',
    bottom: space.s,
    end: space.s,
    width: touch - space.s,
    height: touch - space.s,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
});
