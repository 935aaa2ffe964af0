import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { TripSummaryVariant } from '@/records/tripSummary';
import { Picture } from '@/platform/pictures/pictures';

import type { PosterPage } from './posterPage.types';
import { PosterProgress } from './PosterProgress';
import { finishedImage, isBeingMade, posterFor, VARIANT_TITLE_KEYS } from './posterRules';
import { posterTexts } from './posterTexts';
import { savePoster } from './savePoster';

interface Props {
  page: PosterPage;
  variant: TripSummaryVariant;
  onEdit: () => void;
  choose: (variant: TripSummaryVariant) => void;
}

/** What can be done with a finished poster, and the way to the other one. */
export function ReadyPanel({ page, variant, onEdit, choose }: Props) {
  const t = useTexts(posterTexts);
  const { posters, preview } = page.state;
  const [isSaving, setSaving] = useState(false);
  const image = finishedImage(posterFor(posters, variant, preview));
  const otherVariant = variant === 'itinerary_map' ? 'details_table' : 'itinerary_map';
  const other = posterFor(posters, otherVariant, preview);
  const otherImage = finishedImage(other);

  async function save(): Promise<void> {
    if (!image) return;
    setSaving(true);
    await savePoster(image, variant);
    setSaving(false);
  }
  const missing = isBeingMade(other) ? 'in_progress' : 'split.not_generated';
  return (
    <View style={styles.panel}>
      <Text size="title" weight="bold" heading>
        {t('trip_summary_generator.split.ready_title')}
      </Text>
      <Button
        wide
        icon="share"
        title={t('trip_summary_generator.split.share')}
        onPress={() => page.open({ kind: 'share', variant })}
        testID="posters-share"
      />
      <Button
        wide
        kind="secondary"
        icon="download"
        busy={isSaving}
        title={t('trip_summary_generator.split.save')}
        onPress={() => void save()}
        testID="posters-save"
      />
      <Button
        wide
        kind="secondary"
        icon="edit"
        title={t('trip_summary_generator.split.edit_regenerate')}
        onPress={onEdit}
        testID="posters-edit-regenerate"
      />
      <PosterProgress page={page} variant={variant} />
      <RowGroup title={t('trip_summary_generator.split.also_for_trip')}>
        <Row
          title={t(VARIANT_TITLE_KEYS[otherVariant])}
          text={otherImage ? undefined : t(`trip_summary_generator.${missing}`)}
          value={t(`trip_summary_generator.split.${otherImage ? 'open' : 'create'}`)}
          leading={
            otherImage && (
              <Picture uri={other?.thumbnail_url || otherImage} alt="" style={styles.thumbnail} />
            )
          }
          icon={otherImage ? undefined : 'image'}
          opens
          onPress={() =>
            otherImage ? page.open({ kind: 'poster', variant: otherVariant }) : choose(otherVariant)
          }
          testID={`posters-other-${otherVariant}`}
        />
      </RowGroup>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { gap: space.m },
  thumbnail: { width: 44, height: 60, borderRadius: radius.s },
});
