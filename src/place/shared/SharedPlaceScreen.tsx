/*
 * Loads the place behind a share token and shows one of four things: a notice that it doesn't
 * exist, an error with a retry, a skeleton while neither place nor problem is known, or the stop
 * with the public trips that go there. `useSharedPlace` supplies both the place and the problem. A
 * comments link is noted at the first render and passed to the stop's card together with the
 * screen's scroller, so that the card can bring the comments into view.
 */
import { useRef, useState } from 'react';
import { type ScrollView, View } from 'react-native';

import { pendingCommentsScroll } from '@/core/push/pendingMarks';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { pushOnce } from '@/core/ui/pushOnce';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { Screen } from '@/core/ui/Screen';
import { radius, space } from '@/core/ui/scale';
import { Skeleton, SkeletonList } from '@/core/ui/Skeleton';
import { likeTexts } from '@/sharing/likeTexts';

import { StopCard } from '../card/StopCard';
import type { PublicTrip } from './sharedPlace';
import { sharedPlaceTexts } from './sharedPlaceTexts';
import { useSharedPlace } from './useSharedPlace';

interface Props {
  /** Others need another `key`. */
  shareToken: string;
  /** Where the link leads to on the page. */
  focus?: string;
}

/** The page of a place for anybody who has its link. */
export function SharedPlaceScreen({ shareToken, focus }: Props) {
  const t = useTexts(sharedPlaceTexts);
  const { place, problem, retry } = useSharedPlace(shareToken);
  const scroller = useRef<ScrollView>(null);
  // The initialiser runs for the first render only, so later renders don't consume the mark again
  // and the answer stays the same. `consume` stands before the `||` so that it is also called when
  // `focus` already says comments.
  const [isAboutComments] = useState(
    () => pendingCommentsScroll.consume(shareToken) || focus === 'comments',
  );
  // An answer without a destination leaves this empty, and the hook then reports 'not_found', so
  // the page is never blank.
  const stop = place?.destination;
  const trips = place?.public_trips ?? [];
  return (
    <Screen
      title={stop?.name ?? ''}
      subtitle={stop?.region ?? ''}
      back
      scroller={(view) => void (scroller.current = view)}
    >
      {problem === 'not_found' && (
        <EmptyState
          icon="pin"
          title={t('destination.not_found')}
          text={t('destination.not_found_text')}
        />
      )}
      {problem === 'failed' && <ErrorNotice text={t('destination.load_failed')} onRetry={retry} />}
      {!place && !problem && (
        <View style={{ gap: space.l }}>
          <Skeleton height={220} radius={radius.l} />
          <SkeletonList rows={3} picture={false} />
        </View>
      )}
      {stop && (
        <View style={{ gap: space.xl }}>
          <StopCard stop={stop} toComments={isAboutComments ? scroller : undefined} />
          {trips.length > 0 && (
            <RowGroup title={t('destination.trips_featuring')}>
              {trips.map((trip) => (
                <TripRow key={trip.share_token} trip={trip} />
              ))}
            </RowGroup>
          )}
        </View>
      )}
    </Screen>
  );
}

function TripRow({ trip }: { trip: PublicTrip }) {
  const t = useTexts(sharedPlaceTexts, likeTexts, commonTexts);
  const { name, region, no_of_days: days, views_count: views, user, share_token } = trip;
  // Empty parts drop out below, and a count of 0 does too. The region is a fact only when the name
  // has taken the title: "By the sea" gets "by Ana · 4 days · Lisbon · 12 views", while a nameless
  // trip to Lisbon gets just "4 days".
  const facts = [
    user?.full_name && t('destination.trip_by', { name: user.full_name }),
    days && t('common.days_count', { count: days }),
    name && region,
    views && t('sharing.views', { count: views }),
  ];
  // The token is encoded so that a slash or question mark in it stays within one segment of the
  // route.
  return (
    <Row
      title={name || region || ''}
      text={facts.filter(Boolean).join(' · ')}
      opens
      onPress={() => pushOnce(`/public-trip/${encodeURIComponent(share_token)}`)}
    />
  );
}
