/*
 * Tells how the poster of one variant stands: being made, failed, or held up by a problem on this
 * side. The first two come from the poster record, the third from the desk's problems. With none
 * of them it draws nothing, so callers can include it without asking first.
 */
import { StyleSheet, View } from 'react-native';

import { signInReasonTexts } from '@/core/session/signInReasonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { LoadingOverlay } from '@/core/ui/LoadingOverlay';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { TripSummaryVariant } from '@/records/tripSummary';

import type { PosterPage } from './posterPage.types';
import { isBeingMade, posterFor } from './posterRules';
import { posterTexts } from './posterTexts';

/** How far a poster is, and why there is none. */
export function PosterProgress({
  page,
  variant,
}: {
  page: PosterPage;
  variant: TripSummaryVariant;
}) {
  // A problem is stored as a text key and translated here. Both tables are given, so the key may
  // come from either.
  const t = useTexts(posterTexts, signInReasonTexts);
  const { posters, preview, problems } = page.state;
  // May be undefined when nothing was ordered yet. A problem can still be shown then, and it can
  // also stand next to a failed poster. The note about the map appears within the waiting block,
  // so waiting_for_map has no effect once the poster is no longer being made.
  const poster = posterFor(posters, variant, preview);
  const problem = problems[variant];
  return (
    <>
      {isBeingMade(poster) && (
        <View style={styles.waiting} testID={`trip-summary-pending-${variant}`}>
          <LoadingOverlay position="inline" message={t('trip_summary_generator.in_progress')} />
          {poster?.waiting_for_map && (
            <Text size="small" color="textSecondary" align="center">
              {t('trip_summary_generator.creating_styled_map')}
            </Text>
          )}
        </View>
      )}
      {poster?.status === 'failed' && (
        <Banner
          kind="error"
          title={t('trip_summary_generator.failed_title')}
          text={poster.error_message || t('trip_summary_generator.error.generic')}
          testID={`trip-summary-failed-${variant}`}
        />
      )}
      {problem && <Banner kind="error" text={t(problem)} />}
    </>
  );
}

const styles = StyleSheet.create({ waiting: { gap: space.xs, alignItems: 'center' } });
