/*
 * Shows one variant from top to bottom: the preview to write on, the finished picture if there is
 * one, its progress and the order button. The poster is looked up once from the page's state and
 * decides which of the lower parts appear. The preview stays in place beside a finished picture,
 * so the texts can still be changed.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { TripSummaryVariant } from '@/records/tripSummary';

import { MakeButton } from './MakeButton';
import type { PosterPage } from './posterPage.types';
import { PosterPicture } from './PosterPicture';
import { PosterPreview } from './PosterPreview';
import { PosterProgress } from './PosterProgress';
import { finishedImage, posterFor, VARIANT_TITLE_KEYS } from './posterRules';
import { posterTexts } from './posterTexts';

/** One of the two posters: how it will be, and what has become of it. */
export function PosterSection({
  page,
  variant,
}: {
  page: PosterPage;
  variant: TripSummaryVariant;
}) {
  const t = useTexts(posterTexts);
  const { colors } = useColors();
  const { posters, preview } = page.state;
  const poster = posterFor(posters, variant, preview);
  // The picture depends on this and the button on the status, so the two are decided apart from
  // each other.
  const image = finishedImage(poster);
  // The button is left out for a completed poster. With no poster at all the status is undefined
  // and the button is offered. While one is being made MakeButton hides itself, so that case isn't
  // checked here. Pressing the picture opens the 'poster' sheet through the page and not a view of
  // its own.
  return (
    <View
      style={[styles.section, { borderTopColor: colors.separator }]}
      testID={`trip-summary-section-${variant}`}
    >
      <Text size="title" weight="bold" heading>
        {t(VARIANT_TITLE_KEYS[variant])}
      </Text>
      <PosterPreview page={page} variant={variant} />
      <Text size="small" color="textSecondary" align="center">
        {t('trip_summary_generator.area.edit_hint')}
      </Text>
      {image && (
        <PosterPicture
          uri={image}
          variant={variant}
          onPress={() => page.open({ kind: 'poster', variant })}
        />
      )}
      <PosterProgress page={page} variant={variant} />
      {poster?.status !== 'completed' && <MakeButton page={page} variant={variant} />}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: space.m, paddingTop: space.l, borderTopWidth: StyleSheet.hairlineWidth },
});
