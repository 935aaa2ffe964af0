/*
 * Shows up to two labels for a result: one for its kind of content and one if it is laid out as a
 * table. The two are independent, so a menu printed as a table gets both.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import type { IconName } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import type { PictureTranslationResult } from '@/translate/kept/pictureResult.types';

import { Mark } from './Mark';
import { overlayTexts } from './overlayTexts';

/**
 * The satisfies check keeps the exact keys, so a kind without an icon here fails to compile where
 * ICONS is read.
 */
const ICONS = {
  menu: 'restaurant',
  sign: 'flag',
  label: 'tag',
  document: 'document',
} satisfies Record<string, IconName>;

/** What the photo was taken for. */
export function ResultBadges({
  result: { contentType, layout },
}: {
  result: PictureTranslationResult;
}) {
  const t = useTexts(overlayTexts);
  const kind = contentType === 'general' ? undefined : contentType;
  // Returns null instead of an empty row, which would still take up a gap in the panel's column.
  if (!kind && layout !== 'table') return null;
  return (
    <View style={styles.badges}>
      {kind && (
        <Mark kind="info" icon={ICONS[kind]} text={t(`picture_translate.content_type_${kind}`)} />
      )}
      {layout === 'table' && (
        <Mark kind="info" icon="grid" text={t('picture_translate.layout_table')} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
