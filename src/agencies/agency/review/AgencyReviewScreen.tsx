import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { useLoaded } from '@/core/client/useLoaded';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { router } from '@/core/ui/router';
import { Screen } from '@/core/ui/Screen';
import { space } from '@/core/ui/scale';
import { SkeletonList } from '@/core/ui/Skeleton';
import { Text } from '@/core/ui/Text';
import { uiTexts } from '@/core/ui/uiTexts';

import { fetchReviewEligibility, submitReview } from '../../client/agencyCalls';
import { ReviewForm } from './ReviewForm';
import { reviewTexts } from './reviewTexts';

/** After a trip with an agency: what the traveller thinks of it. */
export function AgencyReviewScreen({ tripId }: { tripId: number }) {
  const t = useTexts(reviewTexts, uiTexts);
  const { data: trip, problem, refresh } = useLoaded(fetchReviewEligibility, tripId);
  const [isPosted, setPosted] = useState(false);
  const agency = trip?.agency_name;
  const note = isPosted
    ? agency
      ? t('agency_market.review.thanks', { agency })
      : t('agency_market.review.already')
    : trip && !trip.eligible
      ? t(trip.reviewed ? 'agency_market.review.already' : 'agency_market.review.not_eligible')
      : null;

  async function post(rating: number, body: string): Promise<void> {
    try {
      await submitReview(tripId, rating, body);
      setPosted(true);
    } catch (error) {
      // It may have arrived all the same, and no other one would be taken.
      await refresh();
      throw error;
    }
  }

  return (
    <Screen back title={t('agency_market.review.title')} contentStyle={styles.page}>
      {trip && (
        <Text weight="medium">
          {[trip.departure_name, trip.agency_name].filter(Boolean).join(' · ')}
        </Text>
      )}
      {note && <Banner kind={isPosted ? 'success' : 'info'} text={note} />}
      {isPosted && <Button wide title={t('ui.ok')} onPress={() => router.back()} />}
      {!trip && !problem && <SkeletonList picture={false} />}
      {/* Whether it may be reviewed is the backend's word in any case. */}
      {!note && (trip || problem) && (
        <ReviewForm agency={agency} problem={trip ? null : problem} onPost={post} />
      )}
    </Screen>
  );
}

const styles = StyleSheet.create({ page: { gap: space.l } });
