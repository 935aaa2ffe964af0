import { useEffect, useRef } from 'react';
import { type ScrollView, StyleSheet, View } from 'react-native';

import { useLoaded } from '@/core/client/useLoaded';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { pushOnce } from '@/core/ui/pushOnce';
import { revealAnchorSoon } from '@/core/ui/revealInScroll';
import { Screen } from '@/core/ui/Screen';
import { space } from '@/core/ui/scale';
import { SkeletonList } from '@/core/ui/Skeleton';
import { Text } from '@/core/ui/Text';

import { fetchAgency } from '../../client/agencyCalls';
import { askAgencyRoute, askRoute, travelersIn } from '../../client/askRoute';
import { AgencyHead } from './AgencyHead';
import { AgencyReviewCard } from './AgencyReviewCard';
import { profileTexts } from './profileTexts';
import { TourCard } from './TourCard';

const ABOVE_TOUR = 16;

interface Props {
  slug: string;
  /** The tour that a link leads to. */
  tourId?: number;
  /** How many would come along, where that is known. */
  travelers?: number;
}

/** A travel agency as travellers see it: its tours, and what others say of them. */
export function AgencyProfileScreen({ slug, tourId, travelers }: Props) {
  const t = useTexts(profileTexts);
  const { data: agency, problem, retry } = useLoaded(fetchAgency, slug);
  const scroller = useRef<ScrollView>(null);
  const wanted = useRef<View>(null);
  const isLoaded = !!agency;
  useEffect(() => {
    if (isLoaded)
      return revealAnchorSoon(
        () => wanted.current,
        () => scroller.current,
        ABOVE_TOUR,
      );
  }, [isLoaded]);

  return (
    <Screen
      title={agency?.name ?? ''}
      back
      scroller={(view) => void (scroller.current = view)}
      contentStyle={styles.page}
    >
      {!agency && (problem ? <ErrorNotice text={problem} onRetry={retry} /> : <SkeletonList />)}
      {agency && (
        <>
          <AgencyHead agency={agency} />
          <Button
            wide
            icon="message"
            title={t('agency_market.profile.ask')}
            onPress={() => pushOnce(askAgencyRoute(agency, 'profile', travelersIn(travelers)))}
          />
          {!!agency.about && <Text>{agency.about}</Text>}
          <View style={styles.part}>
            <Text heading size="title" weight="bold">
              {t('agency_market.profile.packages')}
            </Text>
            {agency.packages.map((tour) => (
              <TourCard
                key={tour.id}
                tour={tour}
                wanted={tour.id === tourId ? wanted : undefined}
                onPress={() => pushOnce(askRoute(tour, 'package', travelers))}
              />
            ))}
          </View>
          <View style={styles.part}>
            <Text heading size="title" weight="bold">
              {t('agency_market.profile.reviews')}
            </Text>
            {!agency.reviews.length && (
              <Text color="textSecondary">{t('agency_market.profile.no_reviews')}</Text>
            )}
            {agency.reviews.map((review) => (
              <AgencyReviewCard key={review.id} review={review} agency={agency.name} />
            ))}
          </View>
        </>
      )}
    </Screen>
  );
}

const styles = StyleSheet.create({ page: { gap: space.xl }, part: { gap: space.m } });
