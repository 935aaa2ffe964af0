/*
 * Stacks what can be set before ordering a poster: style, signature, progress and the order
 * button. All parts work on the same page object, so a change made in one reaches the others
 * through the desk's state. The variant matters to the progress and the button; style and
 * signature are not tied to it here.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { TripSummaryVariant } from '@/records/tripSummary';

import { MakeButton } from './MakeButton';
import type { PosterPage } from './posterPage.types';
import { PosterProgress } from './PosterProgress';
import { posterTexts } from './posterTexts';
import { SignatureField } from './SignatureField';
import { StyleCard } from './StyleCard';

interface Props {
  page: PosterPage;
  variant: TripSummaryVariant;
  /** There is a finished poster to go back to. */
  onBack?: () => void;
}

/** What a poster needs before it is ordered. */
export function ComposePanel({ page, variant, onBack }: Props) {
  // onBack does two things: it shows the way back, and its mere presence tells MakeButton that
  // this would be another poster, which changes the button's name.
  const t = useTexts(posterTexts);
  return (
    <View style={styles.panel}>
      <StyleCard page={page} />
      <SignatureField key={`${page.scope.kind} ${page.scope.id}`} desk={page.desk} />
      <Text size="small" color="textSecondary">
        {t('trip_summary_generator.area.edit_hint')}
      </Text>
      <PosterProgress page={page} variant={variant} />
      <MakeButton page={page} variant={variant} again={!!onBack} />
      {onBack && (
        <Button
          wide
          kind="quiet"
          title={t('trip_summary_generator.split.back_to_poster')}
          onPress={onBack}
          testID="posters-back-to-poster"
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ panel: { gap: space.l } });
