/*
 * Shows the price hint and the button that orders a poster. It looks up the poster of its variant
 * and draws nothing while that one is being made or while it is unknown what exists. The button's
 * name follows from the state, and a press goes to desk.make, whose progress comes back through
 * state.ordering.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { TripSummaryVariant } from '@/records/tripSummary';

import type { PosterPage } from './posterPage.types';
import { costHint, isBeingMade, posterFor } from './posterRules';
import { posterTexts } from './posterTexts';

interface Props {
  page: PosterPage;
  variant: TripSummaryVariant;
  /** There is one already. */
  again?: boolean;
}

/** Orders a poster, and says what it costs. */
export function MakeButton({ page, variant, again = false }: Props) {
  const t = useTexts(posterTexts);
  const { state, desk } = page;
  const poster = posterFor(state.posters, variant, state.preview);
  // Until the backend has said what there is, one would pay for a second one.
  if (isBeingMade(poster) || (!state.heard && !state.ordering[variant])) return null;
  // key names the sentence, and what is left of the hint fills in its numbers.
  const { key, ...numbers } = costHint(state.quota);
  // again wins over the status, so a failed poster reads "regenerate" where the caller says that
  // there is one already.
  const name = again
    ? 'regenerate_button'
    : poster?.status === 'failed'
      ? 'try_again_button'
      : 'generate_button';
  return (
    <View style={styles.area}>
      <Text size="small" color="textSecondary" align="center">
        {t(key, numbers)}
      </Text>
      <Button
        wide
        icon="wand"
        title={t(`trip_summary_generator.${name}`)}
        busy={!!state.ordering[variant]}
        onPress={() => void desk.make(variant)}
        testID={`trip-summary-generate-${variant}`}
      />
    </View>
  );
}

const styles = StyleSheet.create({ area: { gap: space.s } });
